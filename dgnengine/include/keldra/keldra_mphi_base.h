// The moment-curvature curve of a reinforced, prestressed, composite or steel section under an axial load,
// with its key states and its idealised yield point. This is what the two calculators share; a host makes a
// CKeldra_MPhiDesign (one law per material, or code curves) or a CKeldra_MPhiDesign_Renew (laws by material
// id), fills a DGN_CALC_MPHI_SECT and calls Calc_MPhiCurve. See examples/moment_curvature.cpp.
// Limits: docs/limits.md, "Moment-curvature curves".
//
// Units and signs. The request names its units, and a result with status 0 has them; after any other status
// the result is incomplete and in N and mm, AxialLimit too. LOADS ARE POSITIVE IN TENSION, unlike those of
// column calculators; strains and forces of a result are positive in compression. The angle, in degrees,
// turns the section counter-clockwise about its reference point, and what then lies on top is compressed.
//
// Directions. The second direction of a result is the negated angle, so at 0 and 180 degrees both are equal,
// and regular shapes with two axes of symmetry copy the first whatever their bars. For the opposite face ask
// for the angle + 180.
//
// What must be set:
//   MemberType, Matl.MatlKind and a Shape that goes with them (else BadSection)
//     concrete column    regular "B", "P", "SR", "SB", "OCT", "SOCT", "TRK", "STRK", "HTRK", or "ZUV"
//     concrete beam      regular "T", "SB", or any prestressed shape: those have nKindA Prestressed, without
//                        bars they are named "ZUV"
//     steel              regular "B", "P", "BSTF", "PSTF", or general "ZUV"
//     composite          "SBSF", "SPSF", "EPC", or general "ZUV"
//   Shape.dCentX, dCentY: moments are taken about this point. It starts at (0, 0), the lower left corner of a
//     regular shape; under an axial load only the centroid gives the usual moments.
//   Stiff, as Calc_SectRegular or Calc_SectGeneral fill it: its fibre distances are the depth at 0 and 90
//     degrees (without them NoCurve).
//   Shape.arCoreOuter, for a confined core: in the coordinates of the outlines, so for a regular shape from
//     its lower left corner, not from its centroid. arCoreInner is what isn't confined within them; the
//     section's own holes need no entry. In a filled tube it is the inside: entered as the tube it counts
//     the wall as concrete too (squash load 15.1 for 13.9 MN).
//   The bars of a concrete section (else NoRebarUnits; "ZUV" may have none). Those of a composite section
//     count only with UltOption.UseMaxStrain. Without bars no law for them is needed.
//     In regular shapes arBar counts from the lower left corner.
//     A "ZUV" column has them in RebarColumn.arBar: with arRow alone it is computed as plain concrete.
//     A prestressed shape has them in RebarPsc.arBar, in the coordinates of its outlines.
//     A column refuses bars that lie outside its concrete by more than a quarter of its size. Those of a beam
//     count wherever they lie: 1714 for 1074 kNm with places from the centroid.
//   Tendon, for prestressed sections: its places count from the reference point, unlike those of bars.
//   Shape.arSteelOuter, for the encased steel of a "ZUV": the same outline in Shape.arInnerPolygon takes away
//     the concrete that it displaces.
//   A law for every material, with its ultimate strain: a material without a law carries nothing.
//     In a filled tube the concrete's must reach the allowable strain of the steel, or the curve is too weak.
// A value that is read and is no finite number is refused.
//
// Strengths. The laws are used as given: for a design curve enter design strengths. The design-code id does
// no more than lower the strength of the bars, and few ids do (docs/design-codes.md); 122 and 189 don't.
//
// Above half of the squash load read the largest moment of Curve: that of UltimateState lies on a steep
// descent. There GovernOption = EndAtLastLimit keeps few points, unless there are 200 steps and AxialTolRatio
// is 0.002.
//
// The idealised curve stays level where the moment falls. If it does, idealise only up to the curvature at
// which it has fallen to that level: UseMaxPhi and MaxPhi. Leave them out where that lies beyond the ultimate
// state: the idealised moment can come out too low (87 for 96 kNm).
//
// Every call appends the concrete strains of its curve to the file "Result" in the working folder. An object
// serves one call at a time; any number of objects, copies among them, may work at once.
#pragma once

#include <memory>
#include <vector>

#include "keldra/keldra_rc.h"
#include "keldra/mphi_records.h"

namespace mphi {
class FibreSection;
enum class Family;
struct PlaneSearch;
struct Resultants;
struct SearchStrains;
struct StrainLimits;
struct Trial;

// What a calculator makes for itself when it needs it: a copy starts without it.
template <class T>
struct Own : std::unique_ptr<T>
{
    Own() = default;
    Own(const Own&) : std::unique_ptr<T>() {}
    Own& operator=(const Own&)
    {
        this->reset();
        return *this;
    }
    using std::unique_ptr<T>::operator=;
};
}  // namespace mphi

class KELDRA_API CKeldra_MPhiBase : public CKeldraRC
{
    friend struct KeldraTestAccess<CKeldra_MPhiBase>;

public:
    ~CKeldra_MPhiBase() override;

    // The curve in n steps, 1 to 46340, that grow with the square. Returns an MPhiStatus. Without
    // UltOption.UseMaxStrain it ends where, by GovernOption, the first or the last material reaches its
    // ultimate strain. States that miss the axial load by more than 1/200 of the squash load are left out.
    int Calc_MPhiCurve(const DGN_CALC_MPHI_SECT& sect, double angle, int n, DGN_CALC_MPHI_RESULT& result);

protected:
    using State = DGN_CALC_MPHI_UNIT_RESULT;
    using Regions = CArray<DGN_CALC_MPHI_POLYGON_DATA>;

    // With `lawsById` slices, bars and states carry material ids.
    CKeldra_MPhiBase(int code, bool lawsById);
    CKeldra_MPhiBase(const CKeldra_MPhiBase&);
    CKeldra_MPhiBase& operator=(const CKeldra_MPhiBase&);

    // --- Input; everything below is in N and mm ---

    // The readers get the converted request.
    virtual bool Get_MatlData(DGN_CALC_MPHI_SECT& sect);
    virtual bool Get_SectData(DGN_CALC_MPHI_SECT& sect);
    virtual bool Get_RbarData(DGN_CALC_MPHI_SECT&) { return true; }
    virtual bool Get_AreaUnit(DGN_CALC_MPHI_SECT& sect) = 0;
    virtual bool Get_RbarUnit(DGN_CALC_MPHI_SECT& sect);
    virtual bool Get_UserData(DGN_CALC_MPHI_SECT& sect);
    virtual void Init_InputData();

    virtual bool Get_MatlData_CON(DGN_CALC_MPHI_SECT& sect) = 0;
    virtual bool Get_MatlData_SRC(DGN_CALC_MPHI_SECT& sect) = 0;
    virtual bool Get_MatlData_STL(DGN_CALC_MPHI_SECT& sect) = 0;
    bool Get_SectData_CON(DGN_CALC_MPHI_SECT& sect);
    virtual bool Get_SectData_SRC(DGN_CALC_MPHI_SECT& sect);
    virtual bool Get_SectData_STL(DGN_CALC_MPHI_SECT& sect);
    virtual bool Get_TndnUnit(DGN_CALC_MPHI_SECT& sect);
    bool Get_EtcData(DGN_CALC_MPHI_SECT&) const { return true; }
    // An MPhiStatus.
    int Get_InputData(const DGN_CALC_MPHI_SECT& request);
    // `plainSteel`: a regular or general shape of steel. Returns 0.
    int Get_GenlData(const DGN_CALC_MPHI_SECT& sect, int& memberType, bool& plainSteel) const;
    // Fills ConcPolys and SteelPolys, with the core cut out of the concrete. A polygon's factor is the
    // modulus of its law in MatlMap over the reference modulus, where both are known.
    bool MakeRegions(const DGN_CALC_MPHI_SECT& sect, bool withCore, bool withFactors);

    bool Is_Deg00(double angle) const;
    bool Is_Deg90(double angle) const;
    bool Is_Frame() const { return MemberType >= MPhiMember::Column && MemberType <= MPhiMember::OtherFrame; }
    bool Is_ReqCrck() const { return Matl.MatlKind == Matl.ConcreteSection; }

    // --- Units ---

    // Factors that multiply a value in the caller's units, or in N and mm, into the given unit.
    double Cng_UnitLen(int unit) const;
    double Cng_UnitFor(int unit) const;
    double Cng_UnitLenFromCode(int unit) const;
    double Cng_UnitForFromCode(int unit) const;
    bool Cng_UnitFromCodeData(DGN_CALC_MPHI_SECT& sect) const;
    bool Cng_PmcvDataFromCodeUnitToCurrUnit(DGN_CALC_MPHI_PMCV_DATA& data) const;

    // In place; false, with nothing changed, for an unknown unit. Of the materials a calculator converts
    // those that it reads.
    using Units = T_DGN_UNIT_INDEX;
    bool ConvertUnit_DGN_CALC_MPHI_SECT(DGN_CALC_MPHI_SECT& sect, Units from, Units to) const;
    virtual bool ConvertUnit_DGN_CALC_MPHI_MATL(DGN_CALC_MPHI_MATL& matl, Units from, Units to) const = 0;
    static bool ConvertUnit_DGN_CALC_FIMP_D(DGN_CALC_FIMP_D& law, Units from, Units to);
    static bool ConvertUnit_DGN_CALC_FIMP_PROP(DGN_CALC_FIMP_PROP& prop, Units from, Units to);
    static bool ConvertUnit_DGN_CALC_CODE_CON_MATL(DGN_CALC_CODE_CON_MATL& matl, Units from, Units to);
    static bool ConvertUnit_DGN_CALC_CODE_STL_MATL(DGN_CALC_CODE_STL_MATL& matl, Units from, Units to);
    static bool ConvertUnit_DGN_CALC_CODE_REBAR_MATL(DGN_CALC_CODE_REBAR_MATL& matl, Units from, Units to);
    static bool ConvertUnit_DGN_CALC_MPHI_TNDN_UNIT(DGN_CALC_MPHI_TNDN_UNIT& tendon, Units from, Units to);
    static bool ConvertUnit_DGN_CALC_MPHI_ULTIMATE_OPTION(DGN_CALC_MPHI_ULTIMATE_OPTION&, Units from,
                                                          Units to);
    static bool ConvertUnit_DGN_CALC_MPHI_UNIT_RESULT(State& state, Units from, Units to);
    static bool ConvertUnit_DGN_CALC_MPHI_RESULT(DGN_CALC_MPHI_RESULT& result, Units from, Units to);

    // --- Logs ---

    // Leaves a column of the developer log empty.
    static constexpr double kNoValue = 0.1234;
    // A row; with a number below 1 only its text.
    void Print_Text_Dev(const CString& text, int number, double a, double b, double c) const;
    void Print_Text_Dev(const CString& text, double value) const;
    // UserLogOn decides, not the flag.
    void Print_Text_User(bool, const CString& text) const;
    void Print_Text_User_Table_Top(bool on) const;
    void Print_Text_User_Table_Bottom(bool on) const;

    // --- The section at an angle ---

    // Turns and cuts the section, unless it stands at the angle already. A cut makes every unit sound.
    bool Cng_CurrAngleSectUnit(double angle, bool force);
    // Turned copies and their extents: greatest and least y, greatest and least z.
    bool Cng_AxisDir(double angle, Regions& conc, Regions& steel, CArray<DGN_CALC_MPHI_RBAR_UNIT>& bars,
                     CArray<DGN_CALC_MPHI_TNDN_UNIT>& tendons, double extAll[4], double extConc[4],
                     double extSteel[4], double extRbar[4], double extTndn[4]) const;
    bool Get_SliceData(const Regions& regions, CArray<DGN_CALC_MPHI_PART_UNIT>& units, double maxY,
                       double minY, double maxZ, double minZ) const;
    static bool Cng_PolyData(const DGN_GSEC_POLYGON& polygon, CArray<DGL_3dp>& points);
    // Depth of the section.
    double Cal_Dmax(double angle) const;
    // Second moment, area and centroid; of polygons about their centroid, else about the reference axis.
    static bool Cal_Iyy_curr(const Regions& regions, double& Iyy, double& A, double& cy, double& cz);
    static bool Cal_Iyy_curr(const CArray<DGN_CALC_MPHI_RBAR_UNIT>& bars, double& Iyy, double& A, double& cy,
                             double& cz);
    static bool Cal_Iyy_curr(const CArray<DGN_CALC_MPHI_TNDN_UNIT>& tendons, double& Iyy, double& A,
                             double& cy, double& cz, double& Emean);
    // Marks the units that the plane strains beyond their ultimate strain.
    void ReSetState_CurrAngleSectUnit(double angle, const double& eTop, const double& eBot);
    // How far the bars of a concrete section, or the tendons, reach below and above the level f D over the
    // bottom. The second also lowers EpyTndn to the least yield strain, and tells whether there is one.
    bool Cal_MaxDistRbar(double f, double angle, double D, double& down, double& up);
    bool Cal_MaxDistTndn(double f, double angle, double D, double& down);

    // --- States ---

    // The state of the plane with the strains et and eb at the top and the bottom.
    bool Get_PmcvUnit(double angle, double et, double eb, double& P, double& M, State& state, bool printLog,
                      bool forceRecut);
    // The state that carries P (compression positive) at a curvature, or with the strain eps at one fibre.
    // True also where the search ended without carrying P: the caller compares.
    bool Get_PmcvUnit_P_Phi(double angle, double phi, double P, double& M, double& et, double& eb,
                            State& state, bool printLog);
    enum : int
    {
        AtTopFibre,
        AtBottomFibre,
        AtDeepestBar,
        AtTopOfCore
    };
    bool Get_PmcvUnit_P_Epsilon(double angle, double eps, int mode, double P, double& M, double& phi,
                                double& et, double& eb, State& state, bool printLog);
    // The squash load: the most that a few uniform strains give. Leaves the section cut at 0 degrees.
    double Get_SimpPmax();
    // The yield point of the elastic-plastic curve of equal area between first yield and phiU.
    static bool Cal_YieldIdeal(const CArray<State>& curve, double phiY, double phiU, double& My,
                               double& phiYield);

    // The units of the current cut with their laws looked up. It is kept until the next cut: whoever changes
    // a unit or a law in between calls ForgetFibres.
    const mphi::FibreSection& Fibres();
    void ForgetFibres();
    // The curvature that MaxStrain asks for; false where the calculator is to find its own.
    bool GivenMaxCurvature(double& phiMax) const;
    // By the curvatures at which the top, or that of the core, reaches `comp` and the lowest bar or the
    // bottom `tens`, magnitudes.
    bool SearchMaxCurvature(double angle, double P, double comp, double tens, double& phiMax,
                            int compFibre = AtTopFibre);
    // The bars' ultimate strain eu, by which the searches step; a usual one without bars and their law.
    double BarSearchStrain(double eu) const;

    T_DGN_UNIT_INDEX CurUnit, CodeUnit;  // the caller's; N and mm
    int MemberType = 0;
    int ShapeKind = SectionKind::Regular;
    CString ShapeName;
    double SectArea = 0.0, Inertia0 = 0.0, Inertia90 = 0.0;  // of the concrete
    // Centroid to the extreme fibres.
    enum : int
    {
        ToRight,
        ToLeft,
        ToTop,
        ToBottom
    };
    double ConcExtent[4] = {}, SteelExtent[4] = {}, SectExtent[4] = {};
    double Ec = 0.0;
    DGN_CALC_MPHI_MATL Matl;
    DGN_CALC_MPHI_ULTIMATE_OPTION UltOption;

    // In the section's own axes.
    Regions ConcPolys, SteelPolys;
    CArray<DGN_CALC_MPHI_RBAR_UNIT> BaseRbarUnits;
    CArray<DGN_CALC_MPHI_TNDN_UNIT> BaseTndnUnits;

    // At the current angle. Distances from the reference axis up to the top and down to the bottom.
    double CurrAngle = 0.0;
    double IyyCurr = 0.0, CentCurr = 0.0;  // of the concrete, about its centroid; the centroid's depth
    double DistTop = 0.0, DistBot = 0.0, ConcTop = 0.0, ConcBot = 0.0, SteelTop = 0.0, SteelBot = 0.0;
    double RbarTop = 0.0, RbarBot = 0.0, TndnTop = 0.0, TndnBot = 0.0;
    CArray<DGN_CALC_MPHI_PART_UNIT> ConcUnits, SteelUnits;
    CArray<DGN_CALC_MPHI_RBAR_UNIT> RbarUnits;
    CArray<DGN_CALC_MPHI_TNDN_UNIT> TndnUnits;

    double RbarAreaSum = 0.0;
    double EpyTndn = 0.0;
    int GovernOption = 0, SliceCount = 0, MaxIter = 0;
    double LoadSum[3] = {}, Load2[3] = {}, Load3[3] = {}, Load1[3] = {};
    double AxialTolRatio = 0.0;
    double MaxPhi = 0.0;
    bool UseLoad3 = false;
    bool DeductConc = false;  // the concrete in whose place the bars lie; never set
    bool DevLogOn = false;
    CString DevLogPath;
    bool UserLogOn = false;
    CString UserLogPath;
    // Trial planes per curvature: 101, or 1 more than the registry value "mphi_arsize" (1 to 1 000 000).
    int TrialCount;

private:
    // --- What the calculators do in their own way; strains are magnitudes ---

    virtual double BarYieldStrength(const DGN_CALC_MPHI_RBAR_UNIT& bar) const = 0;
    virtual double TendonYieldStrain(const DGN_CALC_MPHI_TNDN_UNIT& tendon) const = 0;
    // Sets IyyCurr and CentCurr from the turned regions; false refuses the angle.
    virtual bool FinishCut(const Regions& conc, const Regions& steel) = 0;
    // The law by whose ultimate strains a unit fails; null for one that never does.
    virtual const DGN_CALC_FIMP_D* FailureLaw(mphi::Family family, bool core, int matlId) const = 0;
    virtual mphi::FibreSection ResolveFibres() const = 0;
    virtual mphi::SearchStrains GetSearchStrains(double angle) const = 0;
    virtual void ScanTrials(const mphi::PlaneSearch& search, std::vector<mphi::Trial>& trials, double half);
    virtual bool FindMaxCurvature(double angle, double P, double& phiMax) = 0;
    // Whether the curve begins at the negative curvature that leaves no moment.
    virtual bool StartsWithoutMoment() const = 0;
    // Uniform strains: those of the squash load; those of the force by which a state's shortfall is measured.
    virtual std::vector<double> SquashStrains() const = 0;
    virtual std::vector<double> ReferenceStrains(double angle) const = 0;
    virtual double CrackingStrainOf(const State& state) const = 0;
    virtual mphi::StrainLimits YieldLimits(double angle, const State& state) const = 0;
    virtual mphi::StrainLimits UltimateLimits(double angle, const State& state) const = 0;

    void OpenLogs(const DGN_CALC_MPHI_SECT& sect);
    bool ReadConcreteSection(const DGN_CALC_MPHI_SECT& sect);
    template <class UNIT>
    void LogUnits(const wchar_t* heading, const wchar_t* label, const CArray<UNIT>& units) const;
    double DesignYieldStrength(const DGN_CALC_MPHI_RBAR_UNIT& bar) const;
    bool StartSearch(double angle, double P, mphi::PlaneSearch& search, mphi::SearchStrains& strains);
    State FindZeroMomentState(double angle, double P, double phiMax, int n);
    int TraceCurve(const DGN_CALC_MPHI_SECT& sect, double angle, double P, int n, CArray<State>& curve,
                   double& axialLimit);
    State BeforeCracking(double angle, double P, const CArray<State>& curve, const State& cracked);
    bool InsertState(double angle, double P, double phi, CArray<State>& curve);
    // False when the idealisation isn't asked for or fails.
    bool FindKeyStates(const DGN_CALC_MPHI_SECT& sect, double angle, double P, int direction,
                       DGN_CALC_MPHI_RESULT& result);
    static bool SetIdealizedModelOpt(const int& option, const double& phiU, const State& ultimate,
                                     State& yield, State& end);

    bool m_bLawsById;
    mphi::Own<const mphi::FibreSection> m_pFibres;  // refers to the laws of this object
    int64_t m_nSearchedPlanes = 0;                  // on the caller's thread, for the benchmark
};
