// Geotechnical design of footings and piles by the three standards of FdnStandard.
//
// Units are kN and m throughout: stresses and moduli in kN/m², unit weights in kN/m³, angles in degrees.
// Depths count downward from the ground surface; vertical loads are positive in compression.
// An operation that returns int gives 1 when it has calculated and 0 when it has not. A method that lacks its
// data, or whose data are no numbers, gives 0 and takes no part in a governing value. Nothing throws or shows
// a message. The object holds no state, the design charts are constants common to all objects, and any thread
// may call.
//
// FOOTINGS
//
// PILES
//
#pragma once

#include "keldra/fdn_check_tree.h"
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

    // === Ground
    // ==============================================================================================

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
    // Effective vertical stress.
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

    // === Footings
    // ============================================================================================

    // === Piles
    // ===============================================================================================

protected:
    // Builds the design charts, once in the process.
    static void InitData();

private:
    friend struct KeldraTestAccess<CKeldra_FDNDesign_Bearing>;
};
