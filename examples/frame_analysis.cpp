// Solves a concrete portal frame, 8 m wide and 4 m high with fixed feet, under its weight, 30 N/mm on the
// girder and 50 kN of wind. N and mm, z upward; moments are positive when sagging.
#include <cmath>
#include <cstdio>

#include "keldra/keldra_analysis.h"

struct Frame : CKeldra_Analysis
{
    bool Run() { return RunBatchAnalysis(false, false); }
};

// Keys count from 1 in the order of the arrays.
enum Node
{
    LeftFoot = 1,
    LeftCorner,
    RightCorner,
    RightFoot
};
enum Member
{
    LeftColumn = 1,
    Girder,
    RightColumn
};
constexpr UINT kConcrete = 1, kSection = 1, kLoadCase = 1;

int main()
{
    // 1. Material and section.
    FEM_ANAL_MATERIAL concrete;
    concrete.dE = 30000.0;
    concrete.dPoisson = 0.2;
    concrete.dWeight = 25e-6;
    FEM_ANAL_SECT section;
    section.strShape = L"SB";
    section.dDim[FEM_ANAL_SECT::Depth] = 600.0;
    section.dDim[FEM_ANAL_SECT::Width] = 400.0;

    // 2. Nodes, supports and members.
    const CArray<FEM_ANAL_NODE> nodes = {{.x = 0.0, .bBoundary = true, .nBoundary = BoundaryKind::Fix},
                                         {.x = 0.0, .z = 4000.0},
                                         {.x = 8000.0, .z = 4000.0},
                                         {.x = 8000.0, .bBoundary = true, .nBoundary = BoundaryKind::Fix}};
    const CArray<FEM_ANAL_BEAM> members = {{{LeftFoot, LeftCorner}, kSection, kConcrete},
                                           {{LeftCorner, RightCorner}, kSection, kConcrete},
                                           {{RightFoot, RightCorner}, kSection, kConcrete}};

    // 3. Loads.
    FEM_ANAL_POINT_LOAD wind;
    wind.nLoadCase = kLoadCase;
    wind.nNode = LeftCorner;
    wind.dValue[Dof::X] = 50e3;
    FEM_ANAL_BEAM_LOAD floor;
    floor.nLoadCase = kLoadCase;
    floor.nType = BeamLoadType::DistributedForce;
    floor.nDirection = BeamLoadDirection::GlobalZ;
    floor.nStartNode = LeftCorner;
    floor.nEndNode = RightCorner;
    for (const int end : {0, 1}) {
        floor.dPosition[end] = end;  // a ratio of the line between the two nodes
        floor.dValue[floor.nType - 1][end] = -30.0;
    }

    // 4. Enter and solve.
    Frame frame;
    const bool entered = frame.ADD_MaterialData(concrete) && frame.ADD_SectionData({section}) &&
                         frame.ADD_StaticLoadCase() && frame.ADD_NodeData(nodes) &&
                         frame.ADD_BeamData(members, LeftColumn) && frame.ADD_BoundaryCondition(nodes) &&
                         frame.ADD_SelfWeightData(kLoadCase, -1.0) && frame.ADD_PointLoadData({wind}) &&
                         frame.ADD_BeamLoadData(floor);
    if (!entered || !frame.Run()) return 1;

    // 5. Read the girder's forces and the reactions.
    DGNFES_BEAM_FORCE girder;
    DGNFES_REACTION left, right;
    if (!frame.Get_BeamForce(Girder, girder) || !frame.Get_Reaction(LeftFoot, left) ||
        !frame.Get_Reaction(RightFoot, right))
        return 1;
    std::printf("girder, left end:  V = %7.1f kN, M = %7.1f kNm\n", girder.dStartFz / 1e3,
                girder.dStartMy / 1e6);
    std::printf("girder, right end: V = %7.1f kN, M = %7.1f kNm\n", girder.dEndFz / 1e3, girder.dEndMy / 1e6);
    const double vertical = left.dValue[Dof::Z] + right.dValue[Dof::Z];
    std::printf("both feet carry %.1f kN\n", vertical / 1e3);

    // 240 kN on the girder and 96 kN of weight.
    return std::fabs(vertical - 336e3) < 1e-3 ? 0 : 1;
}
