// The meshed P-M engine: turns a section with its bars, materials and code parameters into a 3D P-M surface
// and checks design forces against it.
// Limits: docs/limits.md, "P-M surfaces".
//
// Calls: fill a DGN_MESH_PMCV_INP (mesh_pmcv_request.h; its places and kinds are named in
// mesh_pmcv_places.h), call CALC_PMCV, or MEMO_PMCV for sections that come again, and read one entry of Dsgn
// per force: GetMaxRatio is demand over design strength and passes up to 1. See examples/column_check.cpp.
//
// The engine knows no design-code id: the request carries the code's values. It must have
//   Sect     Kind and the dimensions of that kind; else status BadSection. So too for Regions with parts that
//            count twice, as when they are filled again without being emptied (mesh_pmcv_request.h).
//   Conc     Fc and Ec. PMCvShape::General reads the concrete of its Regions instead, a user mesh that of
//            its cells; but with tendons every shape takes their decompression strain from this Ec.
//   Bars     Pos, Area, Fy and Es of each. Pos counts from the CENTRE of a standard shape (in the RC column:
//            from its lower left corner); polygons and their bars may lie anywhere.
//   Code     PhiCompression, PhiTension, MaxAxialFactor, Beta1, Eta (Alpha1 for the parabolas),
//            ConcreteFactor, UltimateStrain and both control strains. None of them has a default. Eta or
//            ConcreteFactor left at 0 gives a section without concrete; TensionControlStrain left at 0 gives
//            the factor of tension as soon as the bars yield, which is unsafe.
//
// Bars are NOT CHECKED: one outside the section counts, and one that is listed twice counts twice, as when
// Bars are filled again without being emptied.
//
// Accuracy: L- AND T-SHAPED WALLS AND CHANNELS WANT PMCvFlag::KeepLines and `angles` every 5 degrees, which
// takes twice the time. Without them ratios are up to 24 % low where the strength factor rises steeply (0.298
// for 0.391), with them 4 %; one in a hundred stays more than 18 % high, with an angle every degree 10 %.
// The surface has plane faces between lines about 15 degrees apart. Ratios of other sections are mostly 1 %
// high, in one load of a hundred by more than 6 %, of slender and unsymmetric ones 13 % (seen: 39 %); of L-
// and T-shaped columns they can be 7 % low. The same flag and angles hold columns within -2 and +6 %.
// A rectangle whose forces bend it about one axis each (or that has none) gets only the lines of its axes:
// set PMCvFlag::FullSweep for a surface from MAKE_PMCV that will serve other forces.
//
// A result keeps some 50 kB and 3.6 kB per bar for each force: pass long force lists in batches.
//
// The cache of MEMO_PMCV keeps about 1.2 MB per section until its SetCacheLimit or ClearAll is called
// (dgn_memoization.h; IDgnMemoizationLib of platform/wendrel.h hands it out).
//
// Compression is positive. Neutral-axis angles are in degrees: the section is turned by the angle, then its
// upper side is compressed. Any consistent units will do.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "keldra/keldra_pmcv_base.h"
#include "platform/wendrel.h"

class CKeldraPMCvStressStrain;
class CKeldraPMCvStrnFact;
struct DGN_MESH_PMCV_NAXIS;
struct PMCvLineSpace;

// Bars of one state by kind: reinforcing bars, steel fibres, tendons.
struct DGN_MESH_PMCV_NODE_TNS
{
    DGN_MESH_PMCV_NODE_BAR Group[3];
};

class KELDRA_API CKeldraMeshPMCv : public CKeldraPMCvBase
{
public:
    CKeldraMeshPMCv();
    // A copy shares nothing with its source.
    CKeldraMeshPMCv(const CKeldraMeshPMCv& other);
    CKeldraMeshPMCv& operator=(const CKeldraMeshPMCv& other);
    ~CKeldraMeshPMCv() override;

    // All requests leave the caller's input as it is. After `false` the status of a result tells the step
    // that failed (0: a step without a code of its own); GetMsg has its message. Forces that it left
    // unchecked have the ratio 99.99.

    // Mesh, section properties, surface and the check of the input's design forces. `angles` are further
    // neutral-axis angles, of any value; in a doubly symmetric section each gives a line in every quadrant.
    bool CALC_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result);
    bool CALC_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result,
                   const std::vector<double>& angles);
    // Checks the input's forces against a surface made before.
    bool CALC_PMCV(const DGN_MESH_PMCV_INP& input, const DGN_MESH_PMCV_3DPM& surface,
                   DGN_MESH_PMCV_RES& result);
    // Checks the force of a member. `expand` rebuilds the bars of compacted lines and hands over the curve.
    // False for a force per width on a section without a width, such as a polygon. Without an option item in
    // `dgnInput` the axial force is constant when `part` or `input` says so; critical.bPart tells it.
    bool CALC_PMCV(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                   const DGN_MESH_PMCV_INP& input, const DGN_MESH_PMCV_3DPM& surface,
                   dgn::def::TPMCurveCritData& critical, bool expand);
    bool CALC_PMCV(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                   const dgn::def::CArrdMain& bars, const DGN_MESH_PMCV_3DPM& surface,
                   dgn::def::TPMCurveCritData& critical, bool expand);

    // The surface without a check.
    bool MAKE_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_3DPM& surface);
    bool MAKE_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result);
    bool MAKE_PMCV(const dgn::link::PMDgnPart& part, const DGN_MESH_PMCV_INP& input,
                   DGN_MESH_PMCV_3DPM& surface);
    bool MAKE_PMCV(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                   const dgn::def::CArrdMain& bars, DGN_MESH_PMCV_3DPM& surface);

    // As CALC_PMCV, with the surface from the result cache of the process. The result gets the section
    // properties and the checks; its mesh and surface stay as they are.
    bool MEMO_PMCV(const DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result);

    // The request of a member. Its one force is 0, which has the ratio 0 with true: set Forces.
    bool CONVERT_INP(const dgn::link::PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                     const dgn::def::CArrdMain& bars, DGN_MESH_PMCV_INP& input);
    bool ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM& surface, std::vector<dgn::def::C2DPMCurveData>& curves);

    // Least number of nodes of a valid line.
    static long GetPMCvNodeMin();
    static bool IsValid3DPM(const DGN_MESH_PMCV_3DPM* surface);

private:
    friend struct KeldraTestAccess<CKeldraMeshPMCv>;
    using Lines = std::vector<DGN_MESH_PMCV_LINE>;
    using RSEC = DGN_MESH_PMCV_RSEC;
    using NAXIS = DGN_MESH_PMCV_NAXIS;

    // --- The run ---------------------------------------------------------------------------------
    void SetRun(DGN_MESH_PMCV_INP& input, DGN_MESH_PMCV_RES& result, const dgn::link::PMDgnPart& table);
    bool MakePMCv3D(DGN_MESH_PMCV_3DPM& surface);
    bool MakePMCv3D(DGN_MESH_PMCV_3DPM& surface, const std::vector<double>& angles);
    bool SetDataForStressStrain();
    bool SetDataForStrengthFactor();
    bool MakeMesh();
    bool CalcProp();
    bool MakePMCv(const std::vector<double>& angles);
    // `maxFactor` is the factor of the largest axial strength.
    bool CalcRatio(std::vector<DGN_MESH_PMCV_DSGN>& results, double maxFactor,
                   const std::vector<DGN_MESH_PMCV_FORC>& forces, const DGN_MESH_PMCV_3DPM& surface,
                   const std::shared_ptr<const PMCvSurfacePoints>& points = nullptr);
    // Keeps the code of a failed step; always false.
    bool Fail(uint32_t status);
    bool IsCodeDependReductFact() const;
    bool IsNonlinearConc() const;
    bool IsNonlinearMatl() const;
    bool IsMultiConcMatl() const;

    // --- Neutral-axis angles and turned sections -------------------------------------------------
    bool GetPMCvLineAngle(std::vector<double>& angles);
    bool GetPMCvLineAngle(std::vector<double>& angles, const std::vector<double>& further);
    // The part of the full circle that is calculated: a quarter where section and bars mirror about both
    // axes, else all of it.
    double GetSweepSpan() const;
    bool IsUniAxialSect();
    bool GetRotatedData(const double& angle, RSEC& section);
    long GetMeshMinMaxY(const DGN_MESH_PMCV_MESH& mesh,
                        std::vector<std::pair<double, double>>& extents) const;
    void WriteRotatedMesh(const RSEC& section, const double& angle);

    // --- One line --------------------------------------------------------------------------------
    // Turns the section of the work space and finds its balance depth.
    bool TurnSection(double angle);
    bool FindLineStates(std::vector<NAXIS>& states, const RSEC& section);
    // Balance angle that the line of a neutral-axis angle would have.
    bool CalcBalanceAngle(double& direction, double angle);
    bool MakePMCvLine(DGN_MESH_PMCV_LINE& line, const double& angle);
    bool MakePMCvLine(DGN_MESH_PMCV_LINE& line, const RSEC& section);
    double CalcBalanceAxis(const RSEC& section);
    double CalcBalanceAxisByPMCvLine(const DGN_MESH_PMCV_LINE& line);
    double GetTensionPos(const RSEC& section);
    bool AddPMCvNodeForTensionStrain(DGN_MESH_PMCV_LINE& line, const RSEC& section, const NAXIS& axis,
                                     const double&);

    // --- One node --------------------------------------------------------------------------------
    // `full` is the second state of pure compression: the whole section at its peak stress.
    bool CalcPMCvNode(DGN_MESH_PMCV_NODE& node, const RSEC& section, const NAXIS& axis, bool full);
    // Tensile strain of the lowest active tendon without its prestrain; 0 without one, and in pure tension.
    double GetTendonBendingStrain(const DGN_MESH_PMCV_NODE& node, const RSEC& section) const;
    // The concrete laws of the state, for the two steps that follow.
    void SetConcLaws(const NAXIS& axis, bool full);
    bool CalcPMCvNodeCBAR(DGN_MESH_PMCV_NODE_CMP& displaced, const RSEC& section, const NAXIS& axis,
                          bool full);
    bool CalcPMCvNodeCCON(DGN_MESH_PMCV_NODE_CON& concrete, const RSEC& section, const NAXIS& axis,
                          bool full);
    bool CalcPMCvNodeTBAR(DGN_MESH_PMCV_NODE_TNS& bars, const RSEC& section, const NAXIS& axis, bool full);
    bool CalcPMCvNodeTNDN(DGN_MESH_PMCV_NODE_TNS& bars, const RSEC& section, const NAXIS& axis, bool full);
    // The bars of two kinds, their yield strength capped.
    bool AddNodeBars(DGN_MESH_PMCV_NODE_TNS& bars, const RSEC& section, const NAXIS& axis,
                     std::pair<uint32_t, uint32_t> kinds, double cap);
    void SumPMCvNodeBar(DGN_MESH_PMCV_NODE_BAR& group, const DGN_MESH_PMCV_NODE_BAR1& bar);
    void CalcPMCvNodeBarMN(DGN_MESH_PMCV_NODE_BAR& group);
    // Centroid and area of the part of a cell above a height; false when nothing is.
    bool GetCompZone(const DGN_MESH_PMCV_MESH_ELEM& cell, const double& height, const RSEC& section,
                     double& x, double& y, double& area);
    void GetMeshIncludeBAR();
    const DGN_MESH_PMCV_MESH_ELEM* GetMeshDataAtBarPos(long long bar) const;
    double GetAlpha1(bool full) const;
    double GetBeta1() const;
    double GetEta(bool full) const;
    double GetUltimateStrainComp() const;
    // Divides forces and moments by unit factors.
    void ConvertPMCvNode(DGN_MESH_PMCV_NODE& node, const double& force, const double& moment);

    // --- The surface -----------------------------------------------------------------------------
    bool TunePMCv();
    bool IsAutoTuningApplicable();
    bool TuningPMCvLine(Lines& lines);
    bool DoublePMCvLine(Lines& lines);
    // A line by its neutral-axis and balance angles, before or after it is made.
    struct TunedLine
    {
        double Angle;
        double Balance;
        DGN_MESH_PMCV_LINE* Made;
    };
    bool RemoveAutoTuningData(std::vector<TunedLine>& lines, const std::vector<double>& baseAngles);
    bool MakeFull();
    bool MirrorPMCvX();
    bool MirrorPMCvY();
    void CompactPMCvLine(DGN_MESH_PMCV_LINE& line, const RSEC& section);
    void WritePMCurve3D(const DGN_MESH_PMCV_3DPM& surface);

    // Valid during one request only.
    DGN_MESH_PMCV_INP* m_input = nullptr;
    DGN_MESH_PMCV_RES* m_result = nullptr;
    std::unique_ptr<CKeldraPMCvStressStrain> m_stressStrain;
    std::unique_ptr<CKeldraPMCvStrnFact> m_strnFact;
    std::vector<int64_t> m_barCell;  // the cell around each bar
    const dgn::link::PMDgnPart* m_table = nullptr;
    bool m_hasConcrete = false;              // the section has a shape
    std::unique_ptr<PMCvLineSpace> m_space;  // work space of a line
};
