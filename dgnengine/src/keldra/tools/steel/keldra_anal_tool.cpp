/*
 * Supplies the small calculations around a steel connection or base plate model: section and bolt
 * group sums, bolt loads from a moment, shear and moment in ribs and plates, and the records for
 * beam releases and loads. The functions here read no member state; results go out through
 * references, which several functions set to zero before they check their input. For bolts,
 * CalcBoltProp gives the sums that SetLoadToPoint divides by, AdjustPointLoadBySign then sets the
 * directions, and CalcMomentByPointLoad adds the loads up to a moment again. The overloads of
 * SetBeamLoad all end in the one that takes four values.
 */
#include "keldra/keldra_anal_tool.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

namespace {

// Whether the index names a force and every force has its position.
bool HasForce(const CArray<double>& forces, const CArray<double>& positions, int index)
{
    return index >= 0 && index < forces.GetSize() && forces.GetSize() <= positions.GetSize();
}

}  // namespace

bool CKeldraAnalTool::CalcSectProp(bool circular, double D, double B, double H, double& A, double& I1,
                                   double& I2)
{
    const double pi = CDgnMathFunc::Get_pi();
    A = circular ? pi * D * D / 4.0 : B * H;
    I1 = circular ? pi * std::pow(D, 4) / 64.0 : B * H * H * H / 12.0;
    I2 = circular ? I1 : H * B * B * B / 12.0;
    // The values are written even when the result is false. A rectangle with B = 200 and H = 300
    // gives I1 = 4.5e8 and I2 = 2e8.
    return !IsZeroTol(A, DGN_TOLERANCE) && !IsZeroTol(I1, DGN_TOLERANCE) && !IsZeroTol(I2, DGN_TOLERANCE);
}

// The sums are taken about zero, so the coordinates must be measured from the centre of the bolt
// group. SetLoadToPoint needs sumY2 for direction 0 and sumX2 for direction 1.
bool CKeldraAnalTool::CalcBoltProp(const CArray<BOLT_COORDINATE>& bolts, double& sumX2, double& sumY2)
{
    sumX2 = sumY2 = 0.0;
    for (const BOLT_COORDINATE& bolt : bolts) {
        sumX2 += bolt.x * bolt.x;
        sumY2 += bolt.y * bolt.y;
    }
    return !bolts.IsEmpty();
}

// Each load grows with the distance from the axis. Points at y = 100 and y = -100 have the sum
// 20000, so a moment of 2000 gives P = 10 and P = -10.
void CKeldraAnalTool::SetLoadToPoint(PointMap& points, double moment, double sum, int direction)
{
    for (auto& [key, point] : points) {
        if (direction == 0) point.P = moment * SafeDivideTol(point.y, sum, DGN_TOLERANCE);
        if (direction == 1) point.Q = moment * SafeDivideTol(point.x, sum, DGN_TOLERANCE);
    }
}

// Meant for loads that were found from the amounts of the moments. Loads that already carry the
// sign of a negative moment would be turned back, and a second call undoes the first.
void CKeldraAnalTool::AdjustPointLoadBySign(PointMap& points, double Mx, double My)
{
    for (auto& [key, point] : points) {
        if (IsNegativeTol(Mx, DGN_TOLERANCE)) point.P = -point.P;
        if (IsNegativeTol(My, DGN_TOLERANCE)) point.Q = -point.Q;
    }
}

// Adds amounts, so opposite loads on both sides of the axis do not cancel: 100 * 10 twice gives
// 2000. The sign of the moment is lost.
double CKeldraAnalTool::CalcMomentByPointLoad(const PointMap& points, int direction)
{
    double moment = 0.0;
    for (const auto& [key, point] : points) {
        if (direction == 0) moment += std::fabs(point.y * point.P);
        if (direction == 1) moment += std::fabs(point.x * point.Q);
    }
    return moment;
}

void CKeldraAnalTool::CalcRibForce(const CArray<double>& forces, const CArray<double>& positions,
                                   double& shear, double& moment, int index)
{
    shear = moment = 0.0;
    if (!HasForce(forces, positions, index)) return;
    for (int64_t i = index; i < forces.GetSize(); ++i) {
        shear += forces[i];
        // The lever arm is the position itself, so the moment is taken about position zero for
        // every index.
        moment += forces[i] * positions[i];
    }
}

void CKeldraAnalTool::CalcWingForce(const CArray<double>& forces, const CArray<double>& positions,
                                    double& shear, double& moment, int index)
{
    shear = moment = 0.0;
    if (!HasForce(forces, positions, index)) return;
    double sum, sumMoment;
    CalcRibForce(forces, positions, sum, sumMoment, 0);
    const double length = positions[positions.GetUpperBound()], x = positions[index];
    // R is the support reaction at position zero of a beam that ends at the last position. Forces
    // of 10 at 1 and 3 with a last position of 4 give R = 20 - 40 / 4 = 10; at index 1 the shear
    // is 10 - 10 = 0 and the moment 10 * 2 - 10 * 3 = -10.
    const double R = sum - SafeDivideTol(sumMoment, length, DGN_TOLERANCE);
    for (int64_t i = 0; i < index; ++i) {
        shear += forces[i];
        moment += forces[i] * (x - positions[i]);
    }
    shear -= R;
    moment -= R * x;
}

void CKeldraAnalTool::GetBeamMV(CArray<double>& values, double start, double end)
{
    if (values.GetSize() < 8) {
        for (double& value : values) value = 0.0;
        return;
    }
    const double step = (start - end) / 4.0;
    // The integer division repeats each inner value, as the end of one quarter and the start of
    // the next: from 8 to 0 the values are 8, 6, 6, 4, 4, 2, 2, 0.
    for (int i = 0; i < 7; ++i) values[i] = start - (i + 1) / 2 * step;
    values[7] = end;
}

void CKeldraAnalTool::GetForceByPosition(const NodeMap& nodes, const T_GUS_LINE_D& line, __int64 position,
                                         double start, double end, double& force1, double& force2)
{
    force1 = force2 = 0.0;
    // An element needs the node after it as well, so the last node is no valid position.
    if (position < 0 || position >= line.arNode.GetSize() - 1) return;
    const T_MESH_NODE_D* first = nodes.Lookup(line.nStartNode);
    const T_MESH_NODE_D* last = nodes.Lookup(line.nEndNode);
    const T_MESH_NODE_D* node1 = nodes.Lookup(line.arNode[position]);
    const T_MESH_NODE_D* node2 = nodes.Lookup(line.arNode[position + 1]);
    if (!first || !last || !node1 || !node2) return;
    const double length = GetLength(*first, *last);
    if (IsZeroTol(length, DGN_TOLERANCE)) return;
    // Linear between the line's ends by straight distance from its start node: 10 to 30 over a
    // length of 4 gives 15 and 20 for nodes at 1 and 2.
    force1 = start + (end - start) * GetLength(*first, *node1) / length;
    force2 = start + (end - start) * GetLength(*first, *node2) / length;
}

bool CKeldraAnalTool::IsCompressionBlock(const DGNFES_PLATE& plate)
{
    const double* p = plate.dPressure;
    if (p[0] < 0.0 || p[1] < 0.0 || p[2] < 0.0) return false;
    // The fourth pressure counts only for a plate with four corners. Zero pressure still passes as
    // compression.
    return plate.bTriangle || !(p[3] < 0.0);
}

bool CKeldraAnalTool::AddBeamRelease(CArray<DGNFES_BEAM_RELEASE>& releases, __int64 element, __int64 end)
{
    DGNFES_BEAM_RELEASE release;
    release.nElem = uint32_t(element);
    // The test guards the array index; with another end the record is added without these two
    // marks.
    if (end == 0 || end == 1) release.cRelease[end][4] = release.cRelease[end][5] = '1';
    releases.Add(release);
    return true;
}

void CKeldraAnalTool::SetBeamLoad(DGNFES_BEAM_LOAD& load, int i, int j, double w, UINT element)
{
    SetBeamLoad(load, i, j, w, w, element);
}

void CKeldraAnalTool::SetBeamLoad(DGNFES_BEAM_LOAD& load, int i, int j, double w1, double w2, UINT element)
{
    double values[4] = {w1, w2, 0.0, 0.0};
    SetBeamLoad(load, i, j, values, CArray<UINT>{element});
}

void CKeldraAnalTool::SetBeamLoad(DGNFES_BEAM_LOAD& load, int i, int j, double values[4],
                                  const CArray<UINT>& elements)
{
    // When all four values are near zero, load keeps its former content, so the caller must have
    // it in a defined state.
    if (std::all_of(values, values + 4, [](double w) { return IsZeroTol(w, DGN_TOLERANCE); })) return;
    DGNFES_BEAM_LOAD next;
    next.nLoadCase = 1;
    next.nKind = 1;
    next.nType = 3;
    next.nDirection = 6;
    next.dPosition[1] = 1.0;
    std::copy_n(values, 4, next.dValue[2]);
    // The model numbers nodes from 1, the callers from 0.
    next.nStartNode = uint32_t(i) + 1;
    next.nEndNode = uint32_t(j) + 1;
    next.nMode = 1;
    next.arElem = elements;
    load = next;
}

void CKeldraAnalTool::SetPointLoad(DGNFES_POINT_LOAD& load, int node, double value)
{
    // Unlike SetBeamLoad, a zero value still replaces the whole record.
    load.Init();
    load.nNode = uint32_t(node) + 1;
    load.nLoadCase = 1;
    load.nGroup = 1;
    load.dValue[2] = value;
}

void CKeldraAnalTool::SetSectionData(DGNFES_SECT& section, double size1, double size2, CString name)
{
    section = {name, {size1, size2}, 1, L"SB"};
}
