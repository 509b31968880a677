// Link library: records and interfaces that other libraries share with the P-M engine, and the result caches.
// Limits: docs/limits.md, "P-M surfaces" and "Caches and batches".
#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "platform/mfc.h"
#include "platform/tellimar.h"

struct DGN_MESH_PMCV_3DPM;
struct DGN_MESH_PMCV_INP;
struct DGN_SPSC_COOR;
struct _UMD_RC_RBAR;
struct _UMD_SECT_MAKER_COL_RBAR;

namespace dgn::lib {
class IDgnMemoization;
}

namespace dgn {

struct FDN_RECT
{
    double dMinX = 0.0;
    double dMaxX = 0.0;
    double dMinY = 0.0;
    double dMaxY = 0.0;
};

}  // namespace dgn

// Places of PMDgnPart::dValue, the design parameters of a P-M request.
namespace PMDgnValue {
enum : int
{
    PhiCompression,                 // strength-reduction factor of compression-controlled states
    PhiTension,                     // and of tension-controlled ones
    MaxAxialFactor,                 // of the largest axial strength, as PMCvCode::MaxAxialFactor
    Alpha1,                         // on the peak stress of the parabolas
    Beta1,                          // depth of the stress block over that of the neutral axis
    Eta,                            // on the stress of the block
    UltimateStrain,                 // of the concrete
    UltimateStrainWithoutConcrete,  // 0 for 7 times TensionControlStrain
    BarStrainAtPureCompression,
    CompressionControlStrain,
    TensionControlStrain,
    YieldStrainCap,
    Fc,
    Fy,  // of all bars of a converted member, whatever their own
    Ec,
    Mux = 17,
    Muy,
    BarStrengthCap,  // on the fy of the largest axial strength
    ConcreteFactor,  // design stress over fc
};
}  // namespace PMDgnValue

namespace dgn::link {

struct PMDgnPart
{
    double dValue[21] = {
        0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1.0, 0, 0, 0, 0, 0, 0, 0, std::numeric_limits<double>::max(), 0};
    // A PMCvRatioType.
    int32_t nRatioType = 0;
    // The check uses the absolute values of the moments.
    bool bFlag1 = false;
    // Curves keep the results of every bar.
    bool bFlag2 = true;

    PMDgnPart& Initialize() { return *this = PMDgnPart(); }
};

class PLATFORM_API CCurveGeomUtil
{
public:
    // Outline of a curved wall: thickness `thick` along an arc of the line's radius (of its centre line) over
    // `angle` degrees. As in a straight wall the thickness lies along x and the length along y: the arc is
    // symmetric about the horizontal axis and bulges towards +x. The outline is centred on its bounding box.
    // Each piece {first, last point} spans at most 5 degrees; they run once round the outline,
    // counter-clockwise. Further outputs: radii of the inner and outer face, and x of the arc's centre. False
    // for a radius up to half the thickness or an angle not between 0 and 360.
    static bool GetCurvedWallPoly(const dgn::def::CGeneralLineInfo::LINE& line, double thick, double angle,
                                  double& innerRadius, double& outerRadius, double& centerX,
                                  std::vector<dgn::def::TPOLYGON2D>& pieces, bool = true);
};

class PLATFORM_API TempSectionInput
{
public:
    // Dimension 0 of a typical shape; 0 for any other number or shape.
    static double GetSectionDimension(const dgn::def::CDgnInput& input, int no);
};

// Operations of the engine for libraries that don't link it. Registers and answers as the interfaces of
// ulvane.h.
class PLATFORM_API ITmpKeldraLib
{
public:
    ITmpKeldraLib(const ITmpKeldraLib&) = delete;
    ITmpKeldraLib& operator=(const ITmpKeldraLib&) = delete;
    virtual ~ITmpKeldraLib();
    static ITmpKeldraLib* Instance();

    virtual bool CalcCompositeGirderWidth(const std::vector<DGN_SPSC_COOR>& parts, double& width);
    virtual bool Get_UmdRcColRbar(bool flag, CString shape, double* dimensions,
                                  _UMD_SECT_MAKER_COL_RBAR& layout, _UMD_RC_RBAR& bars);
    // Share of a pile's circle about (x, y) that lies OUTSIDE the footing.
    virtual double Calc_EffectiveAreaRatio(double diameter, const dgn::FDN_RECT& footing, double x, double y);
    virtual double IntersectArea(const dgn::FDN_RECT& a, const dgn::FDN_RECT& b);
    virtual bool MAKE_PMCV(const PMDgnPart& part, const DGN_MESH_PMCV_INP& input,
                           DGN_MESH_PMCV_3DPM& surface);
    virtual bool MAKE_PMCV(const PMDgnPart& part, const dgn::def::CDgnInput& input,
                           const dgn::def::CArrdMain& bars, DGN_MESH_PMCV_3DPM& surface);
    virtual bool CALC_PMCV(const PMDgnPart& part, const dgn::def::CDgnInput& dgnInput,
                           const DGN_MESH_PMCV_INP& input, const DGN_MESH_PMCV_3DPM& surface,
                           dgn::def::TPMCurveCritData& result, bool expand);
    virtual bool CALC_PMCV(const PMDgnPart& part, const dgn::def::CDgnInput& input,
                           const dgn::def::CArrdMain& bars, const DGN_MESH_PMCV_3DPM& surface,
                           dgn::def::TPMCurveCritData& result, bool expand);
    virtual bool ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM& surface,
                                 std::vector<dgn::def::C2DPMCurveData>& curves);
    virtual bool CONVERT_INP(const PMDgnPart& part, const dgn::def::CDgnInput& input,
                             const dgn::def::CArrdMain& bars, DGN_MESH_PMCV_INP& result);
    // -1, 0 or 1.
    virtual int Compare(const DGN_MESH_PMCV_INP& a, const DGN_MESH_PMCV_INP& b);

protected:
    explicit ITmpKeldraLib(bool registered = true);
};

}  // namespace dgn::link

// Kinds of result cache.
namespace CacheKind {
enum : int
{
    MomentArea = 4,
    CrackedSection,
    MeshedPM = 7,
};
}  // namespace CacheKind

// The result caches of the process. Clear them when what a key stands for has changed; they grow until then,
// unless TDgnMemoization::SetCacheLimit (keldra/dgn_memoization.h) holds them.
class PLATFORM_API IDgnMemoizationLib
{
public:
    static IDgnMemoizationLib* Instance();

    // `kind` is a CacheKind. The cache is made on first request by the factory of IKeldraInternalLib and
    // lives as long as that service. Null without such a service and for any other kind: the caller then
    // computes directly.
    virtual dgn::lib::IDgnMemoization* GetMemoization(const int& kind);
    // Puts the caller's own cache in place; null takes it away again. The caller keeps it.
    void SetMemoization(int kind, dgn::lib::IDgnMemoization* cache);

protected:
    IDgnMemoizationLib() = default;
    ~IDgnMemoizationLib() = default;
};
