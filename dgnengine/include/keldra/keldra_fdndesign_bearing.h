// Geotechnical design of footings and piles by the three standards of FdnStandard.
//
// Units are kN and m throughout: stresses and moduli in kN/m², unit weights in kN/m³, angles in degrees.
// Depths count downward from the ground surface; vertical loads are positive in compression.
// An operation that returns int gives 1 when it has calculated and 0 when it has not. A method that lacks its
// data, or whose data are no numbers, gives 0 and takes no part in a governing value. Nothing throws. The
// object holds no state, and any thread may call.
//
// Limits: docs/limits.md, "Footings" and "Piles".
//
// FOOTINGS (examples/footing_design.cpp)
// 1. Fill a DGN_CALC_FDN_FOOTMODEL: the layers, the shape, sides (first the one ALONG Y) and depth of the
//    footing, the load at its base, and in FbckOpt the standards and their groups of checks. To offer choices
//    to a user, ask Get_Checking_Footing_FuncID for the methods and Get_Footing_Design_NeedData for the
//    properties they read. Its flags leave out dE of the elastic and clay settlements and dQu and dRQD of the
//    rock class; the table below is complete.
// 2. Calc_FootingDesign runs every method that fits the ground at the base and the tests at hand.
// 3. Read the block of each standard, each part only where its bCalc is set. Bearing values are ULTIMATE: the
//    host applies its safety factor and compares. The sliding resistance dHa is allowable.
//    Read Reaction.nCase FIRST: a footing that overturns or is pulled up has pressures of 0 and no bearing. A
//    method that finds a capacity of 0 stands in its group's arrUnit but does not govern, unless that comes
//    of a load that leans more than the friction angle.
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
//    sliding                      dPhi: clay without it resists with 0; with a key dC and the three zones
//    Sliding and Meyerhof IGNORE dHy unless the footing's nHoriDir is Y or Resultant.
//    The SPT, CPT, vane, pressuremeter and rock methods take the whole area, whatever the eccentricity: hold
//    the peak pressure Reaction.dQmax against dQu, not the load against dPu.
//
// PILES (examples/pile_design.cpp)
// 1. Get_Checking_FuncID tells which methods apply, Get_Pile_Design_NeedData which layer properties they
//    read. Its flags leave out dC of some methods in clay and dQu of the rock class: always give these.
// 2. Fill a DGN_CALC_FDN_PILEMODEL: the ground down to below the tips, with bShaftFriction on every layer
//    that acts on the shaft; the piles with their areas and perimeter, and one axial load for each; the pile
//    bodies, if any, with one entry of arrBodyValue for each; under a cap the depth of its underside as
//    dPos[PilePos::HeadDepth] (1002 for 761 kN); in FbckOpt the standards and their groups.
// 3. Calc_PileDesign, or Calc_SAPDesign for steel-pipe soil-cement piles.
// 4. Read dEnd, dSide and dTotal of each standard's block. They are ultimate values of a single pile in
//    compression: safety factor, group efficiency and the comparison with the load are the host's.
//    Settlement and lateral capacity are a single pile's too; 3 x 3 piles settle some 2.4 times as much.
// Methods with SPT in their name or an N in their formula need arrSPT, those with CPT or PMT these readings.
// A method whose strength or factor is left at 0 drops out of the governing values. The side resistance
// leaves out each layer that its method has no formula or no data for. Charts keep their end values: sand
// below 26 degrees has the end bearing of 26.
// Two rules know friction in sand alone: the road standard's group 3 and, for driven piles, the blow counts
// in group 2 of the 2009 standard. For a pile through clay turn on another group too, 1 or 4 of the road
// standard, 1 of the other: its friction in clay is then added.
// The tip bears by the layer that holds it, on a boundary by the upper one: check softer ground below it.
// A blow count exactly on a boundary counts for both layers: enter it just below.
#pragma once

#include "keldra/fdn_check_tree.h"
#include "keldra/fdn_footing_records.h"
#include "keldra/fdn_footing_results.h"
#include "keldra/fdn_ground_records.h"
#include "keldra/fdn_pile_model.h"
#include "keldra/fdn_pile_results.h"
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
    // Mean of the readings within the range; without one, N at its middle, between two readings always a
    // whole number.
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

    // --- Contact pressure under a rigid rectangle, circle or ring, linear and without tension ---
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
    // The sides less twice the eccentricities, the shorter as beff; of a circle two segments that meet at the
    // load, beff wide.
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

    // === Piles =========================================================================================

    // --- Which methods apply ---
    // The ids of the end-bearing, side-resistance and total methods, and the tree of checks under `root`, a
    // FdnTreeRoot or a FdnStandard. 0 when no method applies.
    static int Get_Checking_FuncID(const DGN_CALC_FDN_FBCK_OPT& options,
                                   const DGN_CALC_FDN_BEARING_FUNC_OPT& flags, CArray<int>& endIds,
                                   CArray<int>& sideIds, CArray<int>& totalIds,
                                   DGN_CALC_FDN_BEARING_FUNC& tree, int root);
    static int Get_Checking_FuncID_Arr(const DGN_CALC_FDN_FBCK_OPT& options,
                                       const DGN_CALC_FDN_BEARING_FUNC_OPT& flags, CArray<int>& endIds,
                                       CArray<int>& sideIds, CArray<int>& totalIds,
                                       DGN_CALC_FDN_BEARING_FUNC_ARR& tree, int root);
    // The ids for one pile and one group, counted from 1, of a standard; the rail standard takes the group
    // from the pile. Without a layer at the tip the lists are untouched.
    static int Get_Checking_FuncID(int standard, int group, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                   const DGN_CALC_FDN_BEARING_PILE& pile, CArray<int>& endIds,
                                   CArray<int>& sideIds, CArray<int>& totalIds);
    // For the bearing methods only; ask Get_Func_Design_NeedData for the ids of PileResultID.
    static void Get_Pile_Design_NeedData(const DGN_CALC_FDN_FBCK_OPT& options,
                                         const DGN_CALC_FDN_BEARING_FUNC_OPT& flags,
                                         DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& needs);

    // --- Design ---
    // One result for each pile and each body. 0, with both arrays empty, when the counts of loads or body
    // values don't match; else 1 when anything was calculated.
    static int Calc_PileDesign(const DGN_CALC_FDN_PILEMODEL& model, CArray<DGN_CALC_FDN_PILE_RES>& piles,
                               CArray<DGN_CALC_FDN_PILE_BODY_RES>& bodies);
    // All checks of one pile under the axial load P, but the group effect.
    static int Calc_PileBearing(double P, const DGN_CALC_FDN_FBCK_OPT& options,
                                const DGN_CALC_FDN_BEARING_GROUND& ground,
                                const DGN_CALC_FDN_BEARING_PILE& pile, DGN_CALC_FDN_PILE_RES& res);
    // Axial bearing by the methods listed.
    static int Calc_PileBearing(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                const DGN_CALC_FDN_BEARING_PILE& pile, const CArray<int>& endIds,
                                const CArray<int>& sideIds, const CArray<int>& totalIds,
                                DGN_CALC_FDN_PILE_BEARING_RES& res);
    // The smallest positive values of a group's methods, the side resistance for each PileSideKind. The last
    // three ids stay untouched where their list is empty; sideId is that of the last kind to get a new
    // minimum.
    static int Get_PileBearingItem(const DGN_CALC_FDN_PILE_BEARING_RES& res, int& endId, double& end,
                                   double& total, double& sidePmt, double& sideClay, double& sideSand,
                                   double& sideUnused, double& sideRock, double& sideSoil, int& totalId,
                                   int& endId2, int& sideId);

    // --- End bearing: one method for each PileEndID. 0 for a pile or a tip layer it is not meant for ---
    static int Calc_EndBearing(int id, const DGN_CALC_FDN_BEARING_GROUND& ground,
                               const DGN_CALC_FDN_BEARING_PILE& pile, DGN_CALC_FDN_PILE_END_BEARING_RES& res);
    // The source of a method, as a standard names it; empty when it does not.
    static CString GetName_EndBearing(int standard, int id, const DGN_CALC_FDN_BEARING_PILE& pile);

    using PileEndMethod = int(const DGN_CALC_FDN_BEARING_GROUND& ground,
                              const DGN_CALC_FDN_BEARING_PILE& pile, DGN_CALC_FDN_PILE_END_BEARING_RES& res);
    // Unit end bearing from the soil's strength; cu is dC of the tip layer, D the pile's width
    static PileEndMethod Calc_EndBearing_Static_Send;              // sand: effective stress x Nq
    static PileEndMethod Calc_EndBearing_Static_Clay;              // Skempton's Nc cu; round or square piles
    static PileEndMethod Calc_EndBearing_Static_CPhi;              // sand with cohesion: the sum of those two
    static PileEndMethod Calc_EndBearing_Rail_Driven_Clay;         // 9 cu
    static PileEndMethod Calc_EndBearing_Rail_InSitu_Clay;         // 6 (1 + 0.2 L/D) cu, at most 9 cu
    static PileEndMethod Calc_EndBearing_Road_InSitu_ASSHTO_Clay;  // the same, mostly reduced to a third
    static PileEndMethod Calc_EndBearing_Rail_InSitu_Send_ToumaReese;  // by the sand's density
    // From blow counts in sand, and 6 cu in clay unless the name says sand
    static PileEndMethod Calc_EndBearing_Test_SPT_Drilled;              // 200 N, at most 12000
    static PileEndMethod Calc_EndBearing_Test_SPT_InSitu;               // 100 N
    static PileEndMethod Calc_EndBearing_Test_SPT_Driven;               // 100 to 300 N; sand only
    static PileEndMethod Calc_EndBearing_Test_SPT_Drilled_Send;         // 150 N, at most 7500
    static PileEndMethod Calc_EndBearing_Rail_InSitu;                   // 3000 from N = 30
    static PileEndMethod Calc_EndBearing_Rail_InSitu_Send_Meyerhof;     // 13 N Lb/D, at most 130 N
    static PileEndMethod Calc_EndBearing_Rail_InSitu_Send_ReeseWright;  // 64 N; 3800 above N = 60
    static PileEndMethod Calc_EndBearing_Rail_InSitu_Send_ReeseONeill;  // 75 N; 4300 above N = 60
    static PileEndMethod Calc_EndBearing_Road_InSitu;                   // 3000 from N = 30, 5000 from 50
    static PileEndMethod Calc_EndBearing_Road_InSitu_ASSHTO_Send;       // 57.4 N, at most 4309
    static PileEndMethod Calc_EndBearing_Road_Test_SPT_Send_Meyerhof;   // 400 N; 130 N unless driven
    static PileEndMethod Calc_EndBearing_Road_Driven_ArchiFdn;          // 300 N, at most 18000
    static PileEndMethod Calc_EndBearing_Road_InSitu_ArchiFdn;          // 100 N, at most 7500
    static PileEndMethod Calc_EndBearing_Road_Drilled_ArchiFdn;         // 200 N, at most 12000
    // From cone and pressuremeter
    static PileEndMethod Calc_EndBearing_Test_CPT_Driven;           // qc, at most 15000
    static PileEndMethod Calc_EndBearing_Test_CPT_Driven_Rail;      // mean qc from 8 D above to 4 D below
    static PileEndMethod Calc_EndBearing_Road_Driven_ArchiFdn_CPT;  // 0.7 qc, at most 18000
    static PileEndMethod Calc_EndBearing_Test_PMT;                  // p0h + kg (pl - p0h)
    // In rock of the uniaxial strength qu
    static PileEndMethod Calc_EndBearing_Rock_WeakRock;              // steel pipes
    static PileEndMethod Calc_EndBearing_Rock_InSitu_RoweArmitage;   // 2.7 qu
    static PileEndMethod Calc_EndBearing_Rock_InSitu_ZhangEinstein;  // 4.83 qu^0.51 in MPa
    static PileEndMethod Calc_EndBearing_Rock_InSitu_Canadian_qu;    // from joints and socket length
    static PileEndMethod Calc_EndBearing_Rock_InSitu_Canadian_PMT;   // from the pressuremeter
    static PileEndMethod Calc_EndBearing_Rock_Road_Canadian;         // the same
    static PileEndMethod Calc_EndBearing_Rock_InSitu_ASSHTO;         // by the rock-mass class
    static PileEndMethod Calc_EndBearing_Rock_Road_Structure;        // qu / 8
    static PileEndMethod Calc_EndBearing_Rock_Road_FHWA;             // from the joints

    // --- Side resistance: one method for each PileSideID, summed over the layers ---
    static int Calc_SideResistance(int id, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                   const DGN_CALC_FDN_BEARING_PILE& pile,
                                   DGN_CALC_FDN_PILE_SIDE_RESISTANCE_RES& res);

    // The methods answer for the layer of index i; 0 for a pile or a layer they are not meant for.
    using PileSideMethod = int(int i, const DGN_CALC_FDN_BEARING_GROUND& ground,
                               const DGN_CALC_FDN_BEARING_PILE& pile,
                               DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES& res);
    // Unit side resistance in clay of the cohesion c
    static PileSideMethod Calc_SideResistance_Static_Clay_Alpha;           // alpha from a chart
    static PileSideMethod Calc_SideResistance_Static_Clay_Beta;            // beta from dPhiEff and dOCR
    static PileSideMethod Calc_SideResistance_Driven_Clay_Alpha;           // dAlpha c
    static PileSideMethod Calc_SideResistance_Driven_Clay_Beta;            // Esrig and Kirby
    static PileSideMethod Calc_SideResistance_Driven_Clay_Lambda;          // lambda (stress + 2 c)
    static PileSideMethod Calc_SideResistance_Test_SPT_DrivenInSitu_Clay;  // 10 N, at most 150
    static PileSideMethod Calc_SideResistance_DrivenInSitu_Clay_Cu;        // c, at most 150
    static PileSideMethod Calc_SideResistance_InSitu_Clay_Alpha;           // 0.31 to 0.55 c
    // In sand
    static PileSideMethod Calc_SideResistance_Static_Send;                   // dK stress tan(delta)
    static PileSideMethod Calc_SideResistance_Test_SPT_Driven_Send;          // 2 N, at most 100
    static PileSideMethod Calc_SideResistance_Test_SPT_InSitu_Send;          // by PileInSituKind
    static PileSideMethod Calc_SideResistance_Rail_InSitu_Send_ToumaReese;   // K stress tan(phi)
    static PileSideMethod Calc_SideResistance_Rail_InSitu_Send_Meyerhof;     // 0.96 N
    static PileSideMethod Calc_SideResistance_Rail_InSitu_Send_QuriosReese;  // 2.5 N, at most 190
    static PileSideMethod Calc_SideResistance_Rail_InSitu_Send_ReeseONeill;  // beta from the depth
    static PileSideMethod Calc_SideResistance_Road_Test_SPT_Send_Meyerhof;   // 2 N, at most 100
    // In both; the formula in sand, then that in clay, without their limits
    static PileSideMethod Calc_SideResistance_Test_SPT_InSitu;           // 3.3 N; c
    static PileSideMethod Calc_SideResistance_Test_PMT;                  // charts of the limit pressure
    static PileSideMethod Calc_SideResistance_Rail_Drilled;              // N; 5 N or 0.5 c
    static PileSideMethod Calc_SideResistance_Road_Driven;               // 2 N; 10 N or c
    static PileSideMethod Calc_SideResistance_Road_InSitu;               // 5 N; 10 N or c
    static PileSideMethod Calc_SideResistance_Road_Drilled;              // 2 N; 8 N or 0.8 c
    static PileSideMethod Calc_SideResistance_Road_PreBoring;            // 5 N; 10 N or c
    static PileSideMethod Calc_SideResistance_Road_SteelPipeSoilCement;  // 5 N; 10 N or c
    static PileSideMethod Calc_SideResistance_Road_Driven_ArchiFdn;      // 2 N; dAlphaArchi dFArchi c
    static PileSideMethod Calc_SideResistance_Road_InSitu_ArchiFdn;      // 3.3 N; c
    static PileSideMethod Calc_SideResistance_Road_Drilled_ArchiFdn;     // 2.5 N; 0.8 c
    // By the PileSptVariant 2.5 N; 0.8 c, or 2 N; c.
    static int Calc_SideResistance_Test_SPT_Drilled(int i, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                    const DGN_CALC_FDN_BEARING_PILE& pile,
                                                    DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES& res,
                                                    int variant);
    // Beta from the depth; 0.55 c, but 0 near the surface and the tip: up to three parts of the layer.
    static int Calc_SideResistance_Road_InSitu_ASSHTO(
        int i, const DGN_CALC_FDN_BEARING_GROUND& ground, const DGN_CALC_FDN_BEARING_PILE& pile,
        CArray<DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES>& parts);
    // The cone's mean sleeve friction, at most 100, over all layers with bShaftFriction at once.
    static int Calc_SideResistance_Test_CPT_Driven(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                   const DGN_CALC_FDN_BEARING_PILE& pile,
                                                   DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES& res);
    // In rock. Most take the weaker of rock and concrete: give the pile's dFck
    static PileSideMethod Calc_SideResistance_Rock_InSitu_NAVFAC;         // 6.0 or 7.9 sqrt(qu)
    static PileSideMethod Calc_SideResistance_Rock_InSitu_Canadian;       // by PileSocketRough
    static PileSideMethod Calc_SideResistance_Rock_InSitu_CarterKulhawy;  // 0.15 qu, up to qu = 1900
    static PileSideMethod Calc_SideResistance_Rock_InSitu_HorvathKenney;  // 6.6 sqrt(qu), from there on
    static PileSideMethod Calc_SideResistance_Rock_InSitu_ASSHTO;         // from qu and dRQD
    static PileSideMethod Calc_SideResistance_Rock_Road_Structure;        // 6.0 or 7.9 sqrt(qu)
    static PileSideMethod Calc_SideResistance_Rock_Road_Canadian;  // 0.15 qu up to 1930, then 5.5 sqrt(qu)
    static PileSideMethod Calc_SideResistance_Rock_Road_FHWA;      // likewise

    // --- Tip and shaft at once, for driven piles in sand: one method for each PileTotalID ---
    // Only the sand at the tip gives friction; a governing dTotal adds that in clay.
    static int Calc_TotalBearing(int id, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                 const DGN_CALC_FDN_BEARING_PILE& pile,
                                 DGN_CALC_FDN_PILE_TOTAL_BEARING_RES& res);
    // Steel pipes and precast piles. Other standards than Structural, the default, count the tip alone.
    static int Calc_PileBearing_Test_SPT_Driven(int standard, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                const DGN_CALC_FDN_BEARING_PILE& pile,
                                                DGN_CALC_FDN_PILE_TOTAL_BEARING_RES& res);
    static int Calc_PileBearing_Test_SPT_Driven(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                const DGN_CALC_FDN_BEARING_PILE& pile,
                                                DGN_CALC_FDN_PILE_TOTAL_BEARING_RES& res);
    static int Calc_PileBearing_Test_SPT_Driven_Meyerhof(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                                         const DGN_CALC_FDN_BEARING_PILE& pile,
                                                         DGN_CALC_FDN_PILE_TOTAL_BEARING_RES& res);

    // --- Further checks of a pile ---
    // Drag of the ground down to the lowest clay layer above the tip layer; 0 without such clay. Layers drag
    // only with bShaftFriction, and by the 2009 standard with dNegBeta. The others read cohesion and blow
    // counts: without readings they leave out all sand.
    static int Calc_NegSideResistance(int standard, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                      const DGN_CALC_FDN_BEARING_PILE& pile, double endBearing, double P,
                                      DGN_CALC_FDN_NEGSIDE_RES& res);
    // Coefficient of horizontal subgrade reaction, from blow counts of the ground from the head down, else of
    // the layer at the head. None for a head in or below rock. The rail standard needs blow counts.
    static int Calc_Kh(int standard, const DGN_CALC_FDN_BEARING_GROUND& ground,
                       const DGN_CALC_FDN_BEARING_PILE& pile, DGN_CALC_FDN_KH_RES& res);
    // Ultimate lateral load by Broms, at the head: one in the air has a lever arm. The layer at the head, or
    // at the surface, stands for the whole ground: check softer ground below it. Give the pile's dMy: without
    // it no yield is checked. Look at res.bCalc: 1 is also returned where strength, stiffness or a dimension
    // is missing; 0 only when that layer is neither clay nor sand.
    static int Calc_HoriCapacity(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                 const DGN_CALC_FDN_BEARING_PILE& pile, const DGN_CALC_FDN_KH_RES& kh,
                                 DGN_CALC_FDN_HORICAPA_RES& res);
    // Needs the standard's bSettle. The 2009 standard shares P between tip and shaft as their resistances;
    // without dCp of the tip layer or without end bearing it gives the pile's shortening alone. The road
    // standard knows cast-in-place piles in rock only, within the modulus ratios of the next two.
    static int Calc_Settlement(int standard, const DGN_CALC_FDN_FBCK_OPT& options,
                               const DGN_CALC_FDN_BEARING_GROUND& ground,
                               const DGN_CALC_FDN_BEARING_PILE& pile, double P, int endId, double endBearing,
                               double sideResistance, DGN_CALC_FDN_SETTLE_RES& res);
    // Influence factors of a rock socket of length Lr: in compression for Ep/Er of 0.2 to 50, in uplift for
    // 0.5 to 200.
    static int Get_Ips_PellTurner(double Ep, double Er, double D, double Lr, double& I);
    static int Get_Ipu_PellTurner(double Ep, double Er, double D, double Lr, double& I);
    // From arrPileGrid: at least two piles, one of them with its dDia. Leaves res.bCalc to the caller.
    static int Calc_GrpPileEffect(const DGN_CALC_FDN_PILEMODEL& model, DGN_CALC_FDN_GRPPILE_EFFECT_RES& res);
    // Section values and, with `check` not 0, capacities. `code` is the concrete design code whose strength
    // factors a reinforced cast-in-place body takes; it is bent as a circle of dDim[0].
    // With a code that the column has no stress block for, such as 0, only the bars count.
    static int Calc_PileBody(int code, const DGN_CALC_FDN_PILE_BODY& body, DGN_CALC_FDN_PILE_BODY_RES& res,
                             int check);

    // --- Steel-pipe soil-cement piles ---
    // Pile i has body i, and both are pipes: nShape is not read. The checks write their own fields of a
    // result and leave the others. A load that meets no capacity, or is no number, has the ratio 99.99. With
    // dSafeAdhesion, dSafeMatl or dHoriAllow left at 0 that check is not made: its flag is false and its
    // ratio 0.
    static int Calc_SAPDesign(const DGN_CALC_FDN_PILEMODEL& model,
                              CArray<DGN_CALC_FDN_SAP_BEARING_RES>& piles,
                              CArray<DGN_CALC_FDN_SAP_BODY_RES>& bodies);
    // Bearing, settlement, kh and horizontal load: the six operations below.
    static int Calc_SAPBearing(double P, double Hx, double Hy, const DGN_CALC_FDN_FBCK_OPT& options,
                               const DGN_CALC_FDN_PILE_SAP& sap, const DGN_CALC_FDN_BEARING_GROUND& ground,
                               const DGN_CALC_FDN_BEARING_PILE& pile, const DGN_CALC_FDN_PILE_BODY& body,
                               DGN_CALC_FDN_SAP_BEARING_RES& res);
    static int Calc_SAP_Bearing(const double& P, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                const DGN_CALC_FDN_PILE_SAP& sap, const DGN_CALC_FDN_BEARING_PILE& pile,
                                DGN_CALC_FDN_SAP_BEARING_RES& res);
    // Friction along the last dSapLength of the pile.
    static int Calc_SAP_Negative_Bearing(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                         const DGN_CALC_FDN_PILE_SAP& sap,
                                         const DGN_CALC_FDN_BEARING_PILE& pile,
                                         DGN_CALC_FDN_SAP_BEARING_RES& res);
    static int Calc_SAP_Tip_Bearing(const DGN_CALC_FDN_BEARING_GROUND& ground,
                                    const DGN_CALC_FDN_PILE_SAP& sap, const DGN_CALC_FDN_BEARING_PILE& pile,
                                    DGN_CALC_FDN_SAP_BEARING_RES& res);
    // 0 without the body's dLength, and where corrosion leaves no steel.
    static int Calc_SAP_Settlement(const double& P, const DGN_CALC_FDN_FBCK_OPT& options,
                                   const DGN_CALC_FDN_BEARING_GROUND& ground,
                                   const DGN_CALC_FDN_PILE_SAP& sap, const DGN_CALC_FDN_BEARING_PILE& pile,
                                   const DGN_CALC_FDN_PILE_BODY& body, DGN_CALC_FDN_SAP_BEARING_RES& res);
    // Needs blow counts, and so do the horizontal load and buckling.
    static int Calc_SAP_Kh(const DGN_CALC_FDN_BEARING_GROUND& ground, const DGN_CALC_FDN_PILE_SAP& sap,
                           const DGN_CALC_FDN_BEARING_PILE& pile, const DGN_CALC_FDN_PILE_BODY& body,
                           DGN_CALC_FDN_KH_RES& res);
    static int Calc_SAP_HoriCapa(double Hx, double Hy, const DGN_CALC_FDN_PILE_BODY& body,
                                 const DGN_CALC_FDN_FBCK_OPT& options, const DGN_CALC_FDN_KH_RES& kh,
                                 DGN_CALC_FDN_SAP_BEARING_RES& res);
    // The five checks of the pipe below, in their order: punching takes the side of the plate.
    static int Calc_SAPBody(double P, const DGN_CALC_FDN_PILE_SAP& sap, const DGN_CALC_FDN_BEARING_PILE& pile,
                            const DGN_CALC_FDN_PILE_BODY& body, const DGN_CALC_FDN_KH_RES& kh,
                            DGN_CALC_FDN_SAP_BODY_RES& res);
    static int Calc_SAP_GroutingAdhesive(const double& P, const DGN_CALC_FDN_PILE_SAP& sap,
                                         const DGN_CALC_FDN_PILE_BODY& body, DGN_CALC_FDN_SAP_BODY_RES& res);
    static int Calc_SAP_MaterialStrength(const double& P, const DGN_CALC_FDN_PILE_SAP& sap,
                                         const DGN_CALC_FDN_PILE_BODY& body, DGN_CALC_FDN_SAP_BODY_RES& res);
    static int Calc_SAP_BearingPlate(const double& P, const DGN_CALC_FDN_PILE_SAP& sap,
                                     const DGN_CALC_FDN_PILE_BODY& body, DGN_CALC_FDN_SAP_BODY_RES& res);
    static int Calc_SAP_PunchingShear(const double& P, const DGN_CALC_FDN_PILE_SAP& sap,
                                      DGN_CALC_FDN_SAP_BODY_RES& res);
    static int Calc_SAP_Buckling(const DGN_CALC_FDN_PILE_SAP& sap, const DGN_CALC_FDN_PILE_BODY& body,
                                 const DGN_CALC_FDN_KH_RES& kh, DGN_CALC_FDN_SAP_BODY_RES& res);
    // Least thickness of a plate in m. Its steps begin at a side of 250, so a side in m always gives 0.2.
    static double Calc_SapBearingPlateThick(const double& side);
    // Allowable bond stress in kN/m² of a grout whose strength is given in N/mm².
    static double CalcAdhesiveAllowStress(const double& strength);
    // Unit friction of soil cement in ground of a PileSapSoil class; the depth picks the layer of class Clay.
    static double Calc_FricResistance(const DGN_CALC_FDN_BEARING_GROUND& ground, const double& depth,
                                      const int& soilClass, const double& N);

    // --- Geometry and kinds of piles ---
    // Depth of the point at the distance s from the head, and of the tip.
    static double Get_PileDetph(const DGN_CALC_FDN_BEARING_PILE& pile, double s);
    static double Get_PileEndDepth(const DGN_CALC_FDN_BEARING_PILE& pile);
    // Length along the axis between two depths; top and bottom are these, cut to head and tip.
    static double Get_PileLength(const DGN_CALC_FDN_BEARING_PILE& pile, double depth1, double depth2);
    static double Get_PileLength(const DGN_CALC_FDN_BEARING_PILE& pile, double depth1, double depth2,
                                 double& top, double& bottom);
    // The same in layer i; 0 when the pile does not cross it or it has no bShaftFriction.
    static int Get_PileLength_GmatID(int i, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                     const DGN_CALC_FDN_BEARING_PILE& pile, double& length, double& top,
                                     double& bottom);
    // Below the ground surface.
    static double Get_PileLength_In(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_InSituPile(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_DrivenPile(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_DrilledPile(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_PercussDrilledPile(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_AgitationDrilledPile(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_ConcDrilledPile(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_SteelPipe(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_UserDefinedType(const DGN_CALC_FDN_BEARING_PILE& pile);
    static int Is_RoundType(int shape);
    static int Is_EXTPile(int extType);

    // --- Readings and factors of the methods for piles ---
    // Limit pressure, cone resistance, and mean sleeve friction up to 100.
    static int Get_PL_PMT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth, double& pl);
    static int Get_qc_CPT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth, double& qc);
    static int Get_fcavg_CPT(const DGN_CALC_FDN_BEARING_GROUND& ground, double depth1, double depth2,
                             double& fc);
    // Mean blow count along the pile in layer i, with the outputs of Get_PileLength_GmatID.
    static int Get_Navg_SPT(int i, const DGN_CALC_FDN_BEARING_GROUND& ground,
                            const DGN_CALC_FDN_BEARING_PILE& pile, double& N, double& length, double& top,
                            double& bottom, int truncate);
    // Blow counts of a tip in soil: for the design (the mean of the next two, at most 40), at the tip, over
    // four widths above it, along its layer; and the length Lb in the bearing stratum by a PileEmbedMode.
    static int Get_EmbeddedDepth_SPT(int standard, const DGN_CALC_FDN_BEARING_GROUND& ground,
                                     const DGN_CALC_FDN_BEARING_PILE& pile, double& Nd, double& Ntip,
                                     double& N4D, double& Nlayer, double& Lb, int mode, int truncate);
    // Unit end bearing over the blow count.
    static double Get_qd_N_Spt(int openTip, double Lb, double D);
    static int Get_Nc_Skempton(const DGN_CALC_FDN_BEARING_PILE& pile, double& Nc);
    static int Get_kg_PMT(int soilType, int install, double pl, double p0h, double& kg);
    // Angle of friction between pile and sand; untouched for an unknown PileType.
    static int Get_delta_Aas1996(double phi, unsigned int pileType, double& delta);
    // Adhesion factor; untouched for cu above 900.
    static int Get_Alpha_Rail(double cu, double& alpha);
    static int Get_Beta_EsrigKirby(double OCR, double PI, double& beta);
    static double Get_AtmosphericPressure();

protected:
    // Builds the design charts, once in the process.
    static void InitData();

private:
    friend struct KeldraTestAccess<CKeldra_FDNDesign_Bearing>;
};
