// Geotechnical design of footings and piles by the three standards of FdnStandard.
//
// Units are kN and m throughout: stresses and moduli in kN/m², unit weights in kN/m³, angles in degrees.
// Depths count downward from the ground surface; vertical loads are positive in compression.
// An operation that returns int gives 1 when it has calculated and 0 when it has not. A method that lacks its
// data, or whose data are no numbers, gives 0 and takes no part in a governing value. Nothing throws or shows
// a message. The object holds no state, the design charts are constants common to all objects, and any thread
// may call.
//
// FOOTINGS (examples/footing_design.cpp)
// 1. Fill a DGN_CALC_FDN_FOOTMODEL: the layers, the shape, sides and depth of the footing, the load at its
// base,
//    and in FbckOpt the standards and their groups of checks. To offer choices to a user, ask
//    Get_Checking_Footing_FuncID for the methods and Get_Footing_Design_NeedData for the properties they
//    read.
// 2. Calc_FootingDesign runs every method that fits the ground at the base and the tests at hand.
// 3. Read the block of each standard, each part only where its bCalc is set. Bearing values are ULTIMATE: the
//    host applies its safety factor and compares. The sliding resistance dHa is allowable. Read
//    Reaction.nCase: a footing that overturns or lifts off has pressures of 0. A method that finds a capacity
//    of 0 stands in its group's arrUnit but does not govern.
//
//    method                       reads, besides soil types, depths and unit weights
//    Terzaghi, Meyerhof           dC, dPhi (0 to 50); only Meyerhof reads the horizontal load
//    SPT                          arrSPT; rail: dAllowSettle
//    CPT; vane; pressuremeter     arrCPT; arrVST, dPI; arrPMT, nPmtCategory
//    plate test                   pbt.dLoad, pbt.dWidth; dC of sand with cohesion
//    rock strength; class; RQD    dQu, dJointSpace, dJointOpen; dQu, dRMR, dRQD, nRockType; dRQD
//    elastic settlement           dE, dPoisson of the layer at the base alone
//    saturated clay               dEu, else dE; the depth of rock, else the bottom of the profile
//    strain influence             dE of every layer down to 2 to 4 widths; one without it does not settle
//    settlement from the plate    pbt.dSettle, pbt.dWidth, nDensity
//    subgrade reaction            dE or arrSPT, by nModulusType
//    sliding                      dPhi; with a key dC and the three zones
//    The SPT, CPT, vane, pressuremeter and rock methods take the whole area, whatever the eccentricity; vane
//    and pressuremeter add the applied pressure to the capacity. See docs/limits.md.
//
// PILES
//
#pragma once

#include "keldra/fdn_check_tree.h"
#include "keldra/fdn_footing_records.h"
#include "keldra/fdn_footing_results.h"
#include "keldra/fdn_ground_records.h"
#include "keldra/keldra_export.h"

class KELDRA_API CKeldra_FDNDesign_Bearing
{
public:
    CKeldra_FDNDesign_Bearing();
    CKeldra_FDNDesign_Bearing(const CKeldra_FDNDesign_Bearing&) = default;
    CKeldra_FDNDesign_Bearing& operator=(const CKeldra_FDNDesign_Bearing&) = default;
    virtual ~CKeldra_FDNDesign_Bearing();

    // 1 when |x| < 1e-7.
    static int IsZero(double x);
    // The smaller of those values that are positive and finite; 0 when neither is.
    static double Get_AddMinValue(double a, double b);

    // === Ground ========================================================================================

    // --- Layers ---
    // Top and bottom of layer i; nothing is written for an index without a layer.
    static void Get_Depth(const CArray<DGN_CALC_FDN_BEARING_GMAT>& layers, int i, double& top,
                          double& bottom);
    // The layer at a depth, the last one below the profile; `mode` is a FdnBoundary. 0, with the layer reset,
    // above the surface and without layers.
    static int Get_GroundMatl(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth,
                              DGN_CALC_FDN_BEARING_GMAT& layer, int& index, int mode);
    // Effective unit weight; a layer that reaches the water table counts as wholly submerged.
    static double Get_Gamma_sub(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                const DGN_CALC_FDN_BEARING_GMAT& layer);
    // Effective vertical stress; no number where the weights or the water table are none.
    static double Get_Sigmav(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth);
    // Where the clay ends that lies at a depth, the depth itself in other ground. `found` is 0 when the clay
    // reaches the bottom of the profile, which is then returned.
    static double Get_UnClayDepth(const DGN_CALC_FDN_BEARING_GROUND& ground, int& found, double depth);
    // Where rock begins at or below a depth. `found` is 0 without rock; the bottom of the profile is
    // returned.
    static double Get_RockDepth(const DGN_CALC_FDN_BEARING_GROUND& ground, int& found, double depth);
    // Properties of the layers between two depths, weighted by thickness.
    static int Get_AvgGmatProp(const DGN_CALC_FDN_BEARING_GROUND& ground, double z1, double z2,
                               double& gammaT, double& gammaSat, double& phi, double& c, double& e,
                               double& poisson, double& pi, double& rqd, double& eu);
    // Unit weight of water, 1 tonf/m³.
    static double Get_WaterDensity();
    // Display text of a FdnSoil; that of clay for other values.
    static CString Get_SoilTypeName(int soilType);

    // --- Test readings: linear between the readings, constant beyond them; 0 without readings ---
    // `truncate` not 0 drops the fraction of N.
    static int Get_N_SPT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth, double& N, int truncate);
    // Mean of the readings within the range; without one, N at its middle.
    static int Get_Navg_SPT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth1, double depth2,
                            double& N, int truncate);
    static int Get_Poh_PMT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth, double& p0h);
    static int Get_tu_VST(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth, double& tu);
    // Means over a range of depths; a range without length has the mean 0.
    static int Get_PLavg_PMT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth1, double depth2,
                             double& pl);
    static int Get_qcavg_CPT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth1, double depth2,
                             double& qc);
    static int Get_tuavg_VST(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth1, double depth2,
                             double& tu);

    // --- Layer properties that methods read. Flags accumulate unless `reset` is not 0 ---
    static void Get_Func_Design_NeedData(int id, DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs, int reset);
    static void Get_Func_Design_NeedData(const CArray<int>& ids, DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs,
                                         int reset);

    // === Footings ======================================================================================

    // --- The design ---
    // All checks that the options ask for; 1 when any has calculated. 0, with `res` reset, also when improved
    // ground cannot be calculated.
    static int Calc_FootingDesign(const DGN_CALC_FDN_FOOTMODEL& model, DGN_CALC_FDN_FOOT_RES& res);
    static int Calc_FootingGlobalData(const DGN_CALC_FDN_FOOTMODEL& model, DGN_CALC_FDN_FOOT_GLOBAL_RES& res);

    // --- Catalogue: the FootMethod ids that apply; 1 when there is any ---
    // `root` is a FdnTreeRoot or a FdnStandard. Settlement ids come only for the whole catalogue and for a
    // standard whose bGroup4 is set.
    static int Get_Checking_Footing_FuncID(const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                           const DGN_CALC_FDN_BEARING_FOOT_FUNC_OPT& flags,
                                           CArray<int>& bearingIds, CArray<int>& settlementIds,
                                           DGN_CALC_FDN_BEARING_FUNC& tree, int root);
    static int Get_Checking_Footing_FuncID_Arr(const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                               const DGN_CALC_FDN_BEARING_FOOT_FUNC_OPT& flags,
                                               CArray<int>& bearingIds, CArray<int>& settlementIds,
                                               DGN_CALC_FDN_BEARING_FUNC_ARR& tree, int root);
    // One FootGroup of one standard for the model's ground. Without a layer at the base the lists stay.
    static int Get_Checking_Footing_FuncID(int standard, int group, const DGN_CALC_FDN_FOOTMODEL& model,
                                           CArray<int>& bearingIds, CArray<int>& settlementIds);
    // What the bearing methods read; for settlement ask Get_Func_Design_NeedData by id.
    static void Get_Footing_Design_NeedData(const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                            const DGN_CALC_FDN_BEARING_FOOT_FUNC_OPT& flags,
                                            DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs);

    // --- Contact pressure under a rigid rectangle or circle, linear and without tension ---
    // 1 also where the footing does not stand: read nCase.
    static int Get_SoilReacForce(const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                 DGN_CALC_FDN_FOOT_REACTION_RES& res);
    static int Get_SoilReacForce(double P, double Mx, double My, const DGN_CALC_FDN_FOOTING& footing,
                                 double& qmax, double& qmin, int& nCase, double& ecc1, double& ecc2,
                                 double& len1, double& len2);
    // Peak pressure q, and r = P / q, of a base that lifts off in part; M1 and M2 act like Mx and My. 0 for a
    // load within the kern or outside the base.
    static int Get_SoilReacForce_TriangleComp(double P, double M1, double M2,
                                              const DGN_CALC_FDN_FOOTING& footing, double& q, double& r);
    // The sides less twice the eccentricities, the shorter as beff; of a circle the segment of the height
    // beff.
    static int Get_EffectiveArea(const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                 double& beff, double& leff, double& aeff, double& ecc1, double& ecc2);

    // --- Bearing: a list of methods, one method, and the governing values of a list ---
    static int Calc_FootingBearing(const DGN_CALC_FDN_FOOTMODEL& model, const CArray<int>& ids,
                                   DGN_CALC_FDN_FOOT_BEARING_RES& res, int standard);
    static int Calc_FootingBearing(int id, const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                   const DGN_CALC_FDN_BEARING_GROUND& ground,
                                   const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                   DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Get_FootingBearingItem(const DGN_CALC_FDN_FOOT_BEARING_RES& res, int& id, double& pu,
                                      double& qu);
    // Writes strength, unit weights and water case of the ground from the surface to the base and on to
    // zBottom.
    static int Get_GeoLayerCalcInfo(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                    const DGN_CALC_FDN_FOOTING& footing, double zBottom,
                                    DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit);

    // --- Bearing by static formulas ---
    // A negative c or phi stands for the mean over one width below the base; `kind` is a FootTerzaghi.
    static int Calc_FootBearing_Static_Terzaghi(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                const DGN_CALC_FDN_FOOTING& footing,
                                                const DGN_CALC_FDN_LOAD& load,
                                                DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int kind,
                                                int standard, double c, double phi);
    // General shear, local shear, modified factors.
    static int Calc_FootBearing_Static_Terzaghi_All(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                    const DGN_CALC_FDN_FOOTING& footing,
                                                    const DGN_CALC_FDN_LOAD& load,
                                                    DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Calc_FootBearing_Static_Terzaghi_Part(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                     const DGN_CALC_FDN_FOOTING& footing,
                                                     const DGN_CALC_FDN_LOAD& load,
                                                     DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Calc_FootBearing_Static_Terzaghi_Modify(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                       const DGN_CALC_FDN_FOOTING& footing,
                                                       const DGN_CALC_FDN_LOAD& load,
                                                       DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit,
                                                       int standard);
    // Structural and road standard.
    static int Calc_FootBearing_Static_Meyerhof(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                const DGN_CALC_FDN_FOOTING& footing,
                                                const DGN_CALC_FDN_LOAD& load,
                                                DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard,
                                                double c, double phi);
    // Bearing capacity factors; the formulas hold for phi from 0 to 50.
    static int Get_Terzaghi_Coefficient(double phi, double& Nc, double& Nq, double& Ngamma, int standard);
    static int Get_ModifyTerzaghi_Coefficient(double phi, double& Nc, double& Nq, double& Ngamma);
    static int Get_Meyerhof_Coefficient(double phi, double& Nc, double& Nq, double& Ngamma);
    // Terzaghi's shape factors: alpha of the cohesion, beta of the weight.
    static int Get_Shape_Coefficient(const CString& shape, double side1, double side2, int strip,
                                     double& alpha, double& beta);
    static int Get_Shape_Coefficient(const DGN_CALC_FDN_FOOTING& footing, double& alpha, double& beta);

    // --- Bearing from field tests; all but the first need soil at the base ---
    // Structural and rail standard.
    static int Calc_FootBearing_Test_SPT(const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                         const DGN_CALC_FDN_BEARING_GROUND& ground,
                                         const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                         DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Calc_FootBearing_Test_CPT(const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                         const DGN_CALC_FDN_BEARING_GROUND& ground,
                                         const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                         DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Calc_FootBearing_Test_PMT(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                         const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                         DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Calc_FootBearing_Test_VST(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                         const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                         DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Calc_FootBearing_Test_PBT(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                         const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                         DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    // Bearing factor of the pressuremeter by Df / B and B / L.
    static int Get_kg_PMT_Footing(int category, double depthRatio, double sideRatio, int strip, double& kg);
    // Correction of the vane strength by the plasticity index.
    static int Get_mu_VST(double pi, double& mu);

    // --- Bearing on rock at the base ---
    static int Calc_FootBearing_Rock_Qu(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                        const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                        DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit, int standard);
    static int Calc_FootBearing_Rock_Class(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                           const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                           DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit);
    static int Calc_FootBearing_Rock_RQD(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                         const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                         DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& unit);
    static int Get_qa_RQD(double rqd, double& qa);

    // --- Sliding of a rectangle under compression ---
    static int Calc_FootShear(const DGN_CALC_FDN_BEARING_GROUND& ground, const DGN_CALC_FDN_FOOTING& footing,
                              const DGN_CALC_FDN_LOAD& load, DGN_CALC_FDN_FOOT_SHEAR_RES& res);

    // --- Settlement under a load dP above 0: a list of methods, one method, and the largest of a list ---
    static int Calc_FootingSettlement(const DGN_CALC_FDN_FOOTMODEL& model, const CArray<int>& ids,
                                      DGN_CALC_FDN_FOOT_SETTLE_RES& res, int standard);
    static int Calc_FootingSettlement(int id, const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                      const DGN_CALC_FDN_BEARING_GROUND& ground,
                                      const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                      DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit, int standard);
    static int Get_FootingSettlementItem(double Df, const DGN_CALC_FDN_FOOT_SETTLE_RES& res, int& id,
                                         double& value);
    // Whether a method may govern: FootMethod::Elastic does so only for a base at the surface.
    static int IsSettleElast1Res4Struct09(int id, double Df);
    // Elastic half-space, without and with the depth factor.
    static int Calc_FootSettle_Elastic1(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                        const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                        DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit);
    static int Calc_FootSettle_Elastic2(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                        const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                        DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit);
    static int Calc_FootSettle_SatClay(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                       const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                       DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit);
    // Strain influence factors, with creep over the given years.
    static int Calc_FootSettle_deform(double years, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                      const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                      DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit);
    static int Calc_FootSettle_PBT_Terzaghi(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                            const DGN_CALC_FDN_FOOTING& footing,
                                            const DGN_CALC_FDN_LOAD& load,
                                            DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit);
    static int Calc_FootSettle_PBT_Bond(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                        const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                        DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit);
    // Subgrade reaction; rail and road standard.
    static int Calc_FootSettle_Elastic(const DGN_CALC_FDN_FBCK_FOOT_OPT& opt,
                                       const DGN_CALC_FDN_BEARING_GROUND& ground,
                                       const DGN_CALC_FDN_FOOTING& footing, const DGN_CALC_FDN_LOAD& load,
                                       DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit, int standard);
    // Effective stresses at the depths Df and z2.
    static int Get_SettleDeformRes(const DGN_CALC_FDN_BEARING_GROUND& ground, double Df, double z2,
                                   double& s0, double& s2);
    // Fills arrLayer and dSumIzE for an influence factor that runs from Iz0 at the base over Izp at zp below
    // it to 0 at zEnd.
    static int Get_SettleDeform_LayerRes(const DGN_CALC_FDN_BEARING_GROUND& ground, double Df, double zp,
                                         double zEnd, double Iz0, double Izp,
                                         DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& unit);

    // --- Ground improved by columns, under a rectangle ---
    // Replaces the model's layers and SPT readings by the mixed ones and, with columns, checks these. 0 for a
    // footing without area and for columns that take more than all of it.
    static int Calc_PF_Stability(DGN_CALC_FDN_FOOTMODEL& model, DGN_CALC_FDN_FOOT_PF_RES& res);
    // The mixed layers for the columns' shares of the area, 0 to 1, in the three zones.
    static int Calc_PF_GMat(const DGN_CALC_FDN_FOOTMODEL& model, double asHead, double asCone, double asTail,
                            CArray<DGN_CALC_FDN_PF_GMAT_RES>& out);
    // Properties that the mixed layers do not have, those of rock among them, are reset.
    static int ConvertImprovedMatData(const CArray<DGN_CALC_FDN_PF_GMAT_RES>& layers,
                                      DGN_CALC_FDN_FOOTMODEL& model);
    // The three ways to share the load; 0 leaves `ext` untouched. The first needs a layer of column material
    // and columns of more than 0.8 times the stiffness of the footing on the soil; it records eIn and ignores
    // q.
    static int Calc_PF_StiffStability(const DGN_CALC_FDN_FOOTMODEL& model, double area, double eIn, double q,
                                      DGN_CALC_FDN_FOOT_PF_EXTERN_STABILITY_RES& ext);
    static int Calc_PF_AssignRatioStability(const DGN_CALC_FDN_FOOTMODEL& model, double as, double q,
                                            DGN_CALC_FDN_FOOT_PF_EXTERN_STABILITY_RES& ext);
    static int Calc_PF_PlasticAngStability(const DGN_CALC_FDN_FOOTMODEL& model, double aHead,
                                           DGN_CALC_FDN_FOOT_PF_EXTERN_STABILITY_RES& ext);
    // c, phi, gamma and e belong to the soil round the heads. 0 leaves `res` untouched.
    static int Calc_PF_InternalStability(const DGN_CALC_FDN_FOOTMODEL& model, double sigmaCol,
                                         double sigmaSoil, double aHead, double aTail, double c, double phi,
                                         double gamma, double e,
                                         DGN_CALC_FDN_FOOT_PF_INTERNAL_STABILITY_RES& res);
    // Like Get_Gamma_sub and Get_Depth of natural layers.
    static double Get_PF_Gamma_sub(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                   const DGN_CALC_FDN_PF_GMAT_RES& layer);
    static void Get_Depth(const CArray<DGN_CALC_FDN_PF_GMAT_RES>& layers, int i, double& top, double& bottom);
    // "HEAD", "CONE" or "TAIL" for a FdnPFPart, else "-".
    static CString Get_MatPropNameByPF(UINT part);

    // === Piles
    // ===============================================================================================

protected:
    // Builds the design charts, once in the process.
    static void InitData();

private:
    friend struct KeldraTestAccess<CKeldra_FDNDesign_Bearing>;
};
