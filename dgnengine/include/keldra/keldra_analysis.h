// Linear static analysis of a space frame of beams and four-node plates: section forces and reactions.
// Limits: docs/limits.md, "Frames of beams and plates".
//
// Running is protected: derive a class (examples/frame_analysis.cpp). Calls in order:
//   1. ADD_MaterialData, ADD_SectionData, ADD_ThicknessData, ADD_StaticLoadCase, ADD_NodeData. A record's key
//      is its place in the array plus one, so each kind is entered in one call: a second one replaces.
//   2. ADD_BeamData, ADD_PlateData; then releases, boundary conditions and loads in any order.
//   3. RunBatchAnalysis.
//   4. Get_BeamForce, Get_PlateForce, Get_Reaction: the results of load case 1 at factor 1. Other cases,
//      combinations and section forces are read through the document's CPostCtrlD, displacements (of all load
//      cases together) from the first array of RunSectionSolver. Both: platform/yssark.h.
// An object holds one model. Releases and the loads on nodes and beams add up with each call.
//
// Units are the caller's, one consistent set; there are no design codes. Global z points up. A beam's x runs
// from its first node to its second; its z lies in the vertical plane and points up, or along global x in a
// vertical beam, one whose ends differ in plan by at most 1/1000 of its length. Moments are positive with
// tension on the side -z (sagging), shears are their slope along x. Reactions act on the structure.
//
// What gives wrong forces without a sign of failure, with an example for the right value:
// - A plane frame that spans ALONG Y: its columns have Width as their depth (45 for 203 kNm), and
//   Get_BeamForce gives 0 for them. Let it span along x.
// - A column that leans along y by more than 1/1000: depth and width change places. Enter it plumb.
// - A beam that ends at a node of a wall: it turns freely in the wall's plane. Continue it through the
//   plates, with beams along their edges, for at least its own depth.
// - A line load that partly falls beside the beams: that part is lost (ADD_BeamLoadData).
// - A loaded floor of one plate per bay: the load goes to the columns, and the beams get no moment (2 for 135
//   kNm). Load the beams, or give each bay 16 x 16 plates: with 4 x 4 a thick slab leaves them half of it.
// - Reading on in CPostCtrlD after one of the readers of step 4: they leave load case 1 selected (526 for
//   1136 kN). Select your combination again. With springs that act one way this solves anew each time: read
//   in two passes.
// - Plate edges that only Pin holds: the shears at the corners grow with the mesh, and the twist there
//   vanishes. Make them Semi with stiff X, Y, Z and RY (RX for an edge along y).
//
// An ADD operation gives false at the first record that is refused (unknown key, a value that is no number);
// those before it stay. A run gives false for a mechanism, also one that the loads wouldn't move: a plane
// frame needs supports across its plane, and a single row of beams with Pin at every support can spin about
// its axis, so make one of them Semi with stiff X, Y, Z and RX (RY for a row along y). platform/yssark.h
// lists the other reasons. A reader gives false and zeros when there is no result for the key, and after any
// change to the model.
//
// Theory of first order, linear elastic but for springs that act one way. Beam forces are exact without
// plates. Plate forces, and those of beams below a floor, converge with the mesh: with 16 elements per span
// moments are good to a few percent. A plate's shear is the mean along the element, so at a support it is too
// small by the load on half an element. Keep plates flat and nearly rectangular: warped ones are too soft,
// and on a distorted mesh shears can err by half.
#pragma once

#include <memory>

#include "keldra/fem_anal_records.h"
#include "keldra/keldra_export.h"
#include "platform/yssark.h"

class KELDRA_API CKeldra_Analysis
{
public:
    CKeldra_Analysis();
    CKeldra_Analysis(const CKeldra_Analysis&) = delete;
    CKeldra_Analysis& operator=(const CKeldra_Analysis&) = delete;
    virtual ~CKeldra_Analysis();

    // --- Settings: stored, without effect on the results. Every structure type is solved in space.
    bool ADD_AnalysisControlData();
    bool ADD_StructureType(int type);
    void SetUnitIndexCurrent(T_DGN_UNIT_INDEX& unit);
    // "PIM" for an empty name.
    void SetMainProgramName(CString name);
    void SetFilePathName4FES(CString path);
    CString GetProgramPath();

    // --- Structure
    bool ADD_MaterialData(const FEM_ANAL_MATERIAL& material);
    bool ADD_MaterialData(const CArray<FEM_ANAL_MATERIAL>& materials);
    // False for any shape but "SB". A derived class enters others, such as a rolled H, by their stiffness:
    // m_pDoc->GetEditData()->AddSect.
    bool ADD_SectionData(const CArray<FEM_ANAL_SECT>& sections);
    bool ADD_ThicknessData(const CArray<FEM_ANAL_THICK>& thicknesses);
    bool ADD_NodeData(const CArray<FEM_ANAL_NODE>& nodes);
    // Beams and plates share one range of keys.
    bool ADD_BeamData(const CArray<FEM_ANAL_BEAM>& beams, __int64 firstKey);
    bool ADD_PlateData(const CArray<FEM_ANAL_PLATE>& plates, __int64 firstKey);
    // For a truss bar release RY and RZ at both ends and RX at one: joints that bars hold by torsion alone
    // can spin together, which is a mechanism.
    bool ADD_BeamEndRelease(const CArray<FEM_ANAL_BEAM_RELEASE>& releases);
    // Takes the array that ADD_NodeData got. Supports and loads go on the first 1 048 575 nodes and plates
    // only. A second call replaces supports but leaves springs: so a raft on one-way springs gets the
    // horizontal holds that it needs, HeldX at two corners with different y and HeldY at a third. Not Semi: a
    // node keeps its last spring alone (-55 for 35 kNm).
    bool ADD_BoundaryCondition(const CArray<FEM_ANAL_NODE>& nodes);
    // BoundaryKind of "Pin", "Fix", "Semi", "Free" in any case; Pin for other names.
    int GetBoundaryConditionNo(const CString& name);

    // --- Loads
    bool ADD_StaticLoadCase(const CArray<FEM_ANAL_LOADCASE>& loadCases);
    // The one load case "UL".
    bool ADD_StaticLoadCase();
    // Along z: -1 is gravity. A second call replaces the first, also one for another load case: that has no
    // weight then (0 for 25 kN).
    bool ADD_SelfWeightData(const UINT& loadCase, const double& factor);
    // At most 4095 on a node.
    bool ADD_PointLoadData(const CArray<FEM_ANAL_POINT_LOAD>& loads);
    // In load case 1, on the plate with the record's nodes in their order. A record without one loads the
    // plate whose key is its place plus one, also when it only begins at another corner or runs the other way
    // round: a wall's 40 kN then act on the floor. False when two records fall on one plate. A later call
    // replaces the loads of its plates; each call looks through the whole model, so give all plates in one.
    bool ADD_PressureLoad(const CArray<FEM_ANAL_PLATE>& plates);
    // Loads the beams that lie between the two nodes; false when there is none. What falls beside the beams
    // is lost: give each unbroken row of beams its own load. A distributed load needs dPosition: without it
    // nothing is entered; {0, 1} is the whole line. A record whose nodes are 0 or unknown adds nothing and
    // gives true. The repeat flag gives false, as the record has no direction to repeat along;
    // LineLoadMode::ListedProjected ignores it. Of an array every record is entered, also after a false.
    // Of beams that lie on one another each gets the whole load: name one in arElem, with
    // LineLoadMode::Listed.
    bool ADD_BeamLoadData(const FEM_ANAL_BEAM_LOAD& load);
    bool ADD_BeamLoadData(const CArray<FEM_ANAL_BEAM_LOAD>& loads);

    // --- Results
    // Whether there are any.
    bool MakeMainAnalysisData();
    // Shear and moment in the beam's x-z plane alone.
    bool Get_BeamForce(UINT element, DGNFES_BEAM_FORCE& out);
    bool Get_BeamForce(UINT element, DGNFES_BEAM_FORCE_SINGLE& out);
    // In global x and y for a horizontal plate. In any other, x is the projection of global x (of global y in
    // a plate across x), and z the upward normal, or that of the node order in a vertical plate; plates up to
    // 1/1000 off such a position count as standing in it. With `envelope` all four nodes get the value of the
    // largest magnitude.
    bool Get_PlateForce(UINT element, DGNFES_PLATE_FORCE& out, bool envelope);
    // Over the stiffness of the node's spring it is the settlement.
    bool Get_Reaction(UINT node, DGNFES_REACTION& out);

    // --- Helpers
    // The ascending positions with each gap divided into equal steps of about maxLength at most: remainders
    // below one length unit are ignored when maxLength is 1 or more. No division for maxLength not above 0.
    // False and empty for more than 1 000 000 steps.
    bool CreateNodeAxis(const CArray<double>& positions, double maxLength, CArray<double>& out);
    // a b, and b a³.
    double GetStiffness_Axial(double a, double b);
    double GetStiffness_Bending(double a, double b);
    // Modulus and unit weight of concrete of the strength fck, in N and mm.
    double Get_Ec(const CString& code, const CString& grade, double fck);
    double Get_Wc(const CString& code, const CString& grade, double fck, bool flag);

    // As CDgnCalc_Analysis_Converter, with the input first.
    void ConvertNode(const DGNFES_NODE& node, FEM_ANAL_NODE& out);
    void ConvertBeam(const DGNFES_BEAM& beam, FEM_ANAL_BEAM& out);
    void ConvertPlate(const DGNFES_PLATE& plate, FEM_ANAL_PLATE& out);
    void ConvertSect(const DGNFES_SECT& section, FEM_ANAL_SECT& out);
    void ConvertThick(const double& thickness, FEM_ANAL_THICK& out);
    void ConvertBeamLoad(const DGNFES_BEAM_LOAD& load, FEM_ANAL_BEAM_LOAD& out);
    void ConvertPointLoad(const DGNFES_POINT_LOAD& load, FEM_ANAL_POINT_LOAD& out);
    void ConvertRelease(const DGNFES_BEAM_RELEASE& release, FEM_ANAL_BEAM_RELEASE& out);

protected:
    // Results of CheckBndr.
    enum PointPlace : int
    {
        OffLine,
        AtStart,
        AtEnd,
        Between,
        Beyond
    };
    // The kind of the beam loads that a line load makes.
    static constexpr UINT kLineLoadKind = 6;

    void ClearAnalysisData();
    // As those of CYssarkDoc; the two flags have no effect.
    bool RunBatchAnalysis(bool a, bool b);
    bool RunSectionSolver(double* first, double* second, double* third);
    bool Set_LoadCombination(T_LCOMD_D& combination);
    // The value of the larger magnitude, b on a tie.
    double AbsMax(const double& a, const double& b);

    bool CalculateStiffness(const CString& shape, const double* dims, FEM_ANAL_SECT_STIFF& out);
    bool CalculateStiffness_SB(const double* dims, FEM_ANAL_SECT_STIFF& out);
    void ConvertStiffness(const FEM_ANAL_SECT_STIFF& properties, T_SECTD_STIFFNESS& out);
    void ConvertDesignData(const FEM_ANAL_SECT_STIFF& properties, T_SECTD_DESIGN& out);

    // i is the node's place, from 0.
    bool ADD_Support_Fix(int i);
    bool ADD_Support_Pin(int i, UINT kind);
    bool ADD_NodalSpring(int i, const FEM_ANAL_NODE& node, int type);

    // Enters a load along the line between two nodes, and with `repeat` along its copies at successive
    // offsets in the direction (dx, dy, dz), up to the first copy without nodes or beams. With `absolute` the
    // positions of `load` are distances and become ratios.
    bool MakeLineBeamLoad(UINT node1, UINT node2, T_BMLDD_D& load, bool replace, int mode,
                          CArray<UINT>& elements, bool repeat, double dx, double dy, double dz,
                          CArray<double>& offsets, bool absolute, bool, int, double, double, double);
    // The beams on one line and the part of the load on each; the model stays as it is. Both give false
    // without a beam on the line.
    bool MakeLineBeamLoad(UINT node1, UINT node2, T_BMLDD_D& load, int mode, CArray<UINT>& elements,
                          CArray<UINT>& outElements, CArray<T_BMLDD_D>& outLoads);
    // Where c lies with respect to the segment from a to b.
    int CheckBndr(T_NODED_D& a, T_NODED_D& b, T_NODED_D& c);

    // A load entered through it for a node or a plate needs a key of its own (platform::PackKey), with a
    // sequence number above 1 that no load there has: of two with one key the later replaces the other (150
    // for 200 kN). ADD_PointLoadData takes the first free number, ADD_PressureLoad always 1.
    const std::unique_ptr<CYssarkDoc> m_pDoc;

private:
    CPostCtrlD* SelectResults();
};
