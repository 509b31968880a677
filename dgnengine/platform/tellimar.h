// Design definitions: codes, units, points and polygons, section shapes, and the design input of a member as
// other libraries hand it over.
#pragma once

#include <array>
#include <cmath>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/export.h"

namespace dgn::lib {
enum enTypicalType : int32_t;
}

namespace dgn::def {

// A design code with its edition and units. Any value may occur; CDgnCodeTool turns it into a design-code id.
enum enDgnCode : uint32_t
{
    enDgnCodeNone = 0
};

enum enForceUnit : int32_t
{
    enForceKgf,
    enForceTonf,
    enForceN,
    enForceKn,
    enForceLbf,
    enForceKip
};
enum enLengthUnit : int32_t
{
    enLengthMm,
    enLengthCm,
    enLengthM,
    enLengthIn,
    enLengthFt
};

// Kinds of member; others are told apart by number only.
enum enMemb : int32_t
{
    enMembNone = 0,
    enMembBeam = 1,
    enMembColumn = 2
};
enum enDgn : int32_t
{
    enDgnNone = 0
};

class PLATFORM_API CDgnUnitUtil
{
public:
    // The unit of a text such as "kN" or "mm"; N and mm for any other text.
    static enForceUnit GetForceUnit(const std::wstring& text);
    static enLengthUnit GetLengthUnit(const std::wstring& text);
};

// Coordinates within 1e-7 of each other are equal, for == and for the order by x, then y.
struct TPOINT2D
{
    double x = 0.0;
    double y = 0.0;

    static bool Same(double a, double b) { return std::fabs(a - b) < 1e-7; }
    friend bool operator==(const TPOINT2D& a, const TPOINT2D& b) { return Same(a.x, b.x) && Same(a.y, b.y); }
    friend bool operator<(const TPOINT2D& a, const TPOINT2D& b)
    {
        return Same(a.x, b.x) ? !Same(a.y, b.y) && a.y < b.y : a.x < b.x;
    }
};
using TPOLYGON2D = std::vector<TPOINT2D>;
struct TCOMPLEX_POLYGON2D
{
    TPOLYGON2D outer;
    std::vector<TPOLYGON2D> inner;

    TCOMPLEX_POLYGON2D& Initialize() { return *this = TCOMPLEX_POLYGON2D(); }
};
struct M_Node
{
    uint32_t nId = 0;
    double x = 0.0;
    double y = 0.0;
};

// Numbers of the dimensions of a standard shape.
namespace TypicalDim {
enum : int
{
    Width,
    Width2 = 2,  // two further widths
    Width9 = 9,
    Height = 13,
    Wall = 15,  // web, or wall of a pipe
    FlangeTop = 18,
    FlangeBottom,
    Diameter = 21,
    WebDistance,
    CutX = 24,  // corner cut
    CutY,
    Thickness,  // wall of a hollow octagon or track
};
}  // namespace TypicalDim

// A section of a standard shape.
class PLATFORM_API ISectionShapeTypical
{
public:
    virtual ~ISectionShapeTypical();
    virtual dgn::lib::enTypicalType GetType() const = 0;
    virtual bool IsRolled() const = 0;
    virtual double GetDimension(const int& no) const = 0;
};
class PLATFORM_API CSectionShapeTypical : public ISectionShapeTypical
{
public:
    explicit CSectionShapeTypical(dgn::lib::enTypicalType type, std::map<int, double> dimensions = {},
                                  bool rolled = false)
        : m_nType(type), m_bRolled(rolled), m_mapDimension(std::move(dimensions))
    {
    }
    dgn::lib::enTypicalType GetType() const override { return m_nType; }
    bool IsRolled() const override { return m_bRolled; }
    // 0 for a dimension that was not given.
    double GetDimension(const int& no) const override;

private:
    dgn::lib::enTypicalType m_nType;
    bool m_bRolled;
    std::map<int, double> m_mapDimension;
};
class PLATFORM_API ISectionShapeGeneral
{
public:
    virtual ~ISectionShapeGeneral();
    virtual const TPOLYGON2D& GetOuterPolygon() const = 0;
    virtual const std::vector<TPOLYGON2D>& GetInnerPolygon() const = 0;
};

// Passed on to other libraries, never read.
class CSectionProperty
{
};
class CSection
{
};
class CSteelGeneralSectParam
{
public:
    bool bGeneral = false;
};

// Main bars, in the section's axes.
struct TDia
{
    enum GeomPlace
    {
        Area,
        Diameter = 2
    };
    enum MatlPlace
    {
        Fy,
        Es
    };

    const std::array<double, 3>& GetGeom() const { return m_geom; }
    const std::array<double, 2>& GetMatl() const { return m_matl; }

    std::array<double, 3> m_geom = {};
    std::array<double, 2> m_matl = {};
};
class CMainRebarSingle
{
public:
    CMainRebarSingle() = default;
    CMainRebarSingle(double posX, double posY, double dia, double area, double fy, double es)
        : x(posX), y(posY), Dia{{area, 0.0, dia}, {fy, es}}
    {
    }
    double GetArea() const { return Dia.GetGeom()[TDia::Area]; }
    double GetEs() const { return Dia.GetMatl()[TDia::Es]; }

    double x = 0.0;
    double y = 0.0;
    TDia Dia;
};
class CArrdMain
{
public:
    CArrdMain() = default;
    explicit CArrdMain(std::vector<CMainRebarSingle> bars) : m_arBar(std::move(bars)) {}
    const std::vector<CMainRebarSingle>& Get() const { return m_arBar; }

private:
    std::vector<CMainRebarSingle> m_arBar;
};

// Items of a design input; DataType tells them apart.
struct TStressStrainCurve
{
    struct POINT
    {
        double dStrain = 0.0;
        double dStress = 0.0;
    };
    std::vector<POINT> arPoint;
};
class CMeshedPMCurveOption
{
public:
    static constexpr uint32_t DataType = 0x20000004;
    bool IsAutoTuning() const { return bAutoTuning; }

    bool bElemSize = false;
    double dElemSize = 0.0;
    uint32_t nConcLaw = 0;
    // User curves of concrete and bars; an empty one is not used.
    std::optional<std::pair<TStressStrainCurve, TStressStrainCurve>> UserCurve;
    // 1: the section is moved to its plastic centroid.
    uint32_t nCentroid = 0;
    bool bAutoTuning = true;
    bool bBarLocation[2] = {true, true};
    uint32_t nRatioCheck = 0;
};
class CSectionRebarColumn
{
public:
    static constexpr uint32_t DataType = 0x70000005;
    std::vector<CMainRebarSingle> arBar;
};
class CSectionRebarGeneral
{
public:
    static constexpr uint32_t DataType = 0x74d0000a;
    std::vector<CMainRebarSingle> arBar;
};
class CMemberRebarWall
{
public:
    static constexpr uint32_t DataType = 0x74800010;
    double dEs = 0.0;
    double dLength = 0.0;
};
class CSectionRebarPlate
{
public:
    static constexpr uint32_t DataType = 0x74c00009;
    // Top and bottom bars.
    std::vector<CMainRebarSingle> arBar[2];
};
class PLATFORM_API CRebar2D
{
public:
    // Both faces carry the same bars at the same distance from the middle, in the same order.
    static bool IsSameTopBottom(const CSectionRebarPlate& plate, int = 0);
};
class CGeneralLineInfo
{
public:
    static constexpr uint32_t DataType = 0xc7a00014;
    struct LINE
    {
        bool bCurved = false;
        double dRadius = 0.0;
    };
    std::vector<LINE> arLine;
};
class CSectionShape
{
public:
    static constexpr uint32_t DataType = 1;
    // 1 typical, 2 general.
    int GetShapeCategory() const { return nCategory; }

    int nCategory = 0;
    std::shared_ptr<const ISectionShapeTypical> pTypical;
    std::shared_ptr<const ISectionShapeGeneral> pGeneral;
};
class CDesignCode
{
public:
    static constexpr uint32_t DataType = 2;
    int nForceUnit = enForceN;
    int nLengthUnit = enLengthMm;
};
class CMembType
{
public:
    static constexpr uint32_t DataType = 3;
    enMemb nType = enMembNone;
    bool b2DForce = false;
};
class CDgnMembTypeUtil
{
public:
    static bool Is2DForceMembType(const CMembType& type) { return type.b2DForce; }
};
class CForce1D
{
public:
    static constexpr uint32_t DataType = 4;
    double GetAxialForce() const { return dAxialForce; }
    double dAxialForce = 0.0;
};
class CForce2D
{
public:
    static constexpr uint32_t DataType = 5;
    // Per unit of width.
    double GetAxialForce_x() const { return dAxialForce_x; }
    double dAxialForce_x = 0.0;
};

// The design input of a member: at most one item of each class. Copies share the items.
class PLATFORM_API CDgnInput
{
public:
    // A null item exists, but Get returns null.
    template <class T>
    void Set(std::shared_ptr<T> item)
    {
        m_mapItem[T::DataType] = std::move(item);
    }
    template <class T>
    void Set(const T& item)
    {
        Set(std::make_shared<const T>(item));
    }
    bool IsExist(uint32_t dataType) const { return m_mapItem.count(dataType) != 0; }
    template <class T>
    const T* Get() const
    {
        const auto found = m_mapItem.find(T::DataType);
        return found == m_mapItem.end() ? nullptr : static_cast<const T*>(found->second.get());
    }

private:
    std::map<uint32_t, std::shared_ptr<const void>> m_mapItem;
};

// Results; values stand under key numbers.

// PMCurveNodeData::arBar.
namespace PMBarKey {
enum : int
{
    Depth,
    Strain,
    Stress,
    Area,
    Force,
    X,
    Y,
    Mx,  // force times y
    My,
};
}  // namespace PMBarKey

// PMCurveNodeData::mapConc.
namespace PMConcKey {
enum : int
{
    Area,  // compressed
    X,     // of the force
    Y,
    Force,
    Mx,
    My,
};
}  // namespace PMConcKey

// CPMCurveData::mapValue.
namespace PMPointKey {
enum : int
{
    NeutralAxisDepth,
    Phi,
    Pn,
    Mn,
    Mnx,
    Mny,
};
}  // namespace PMPointKey

// C2DPMCurveData::mapValue.
namespace PMCurveKey {
enum : int
{
    Angle,  // radians
    BalanceDepth,
    BalancePhi,
    BalanceP,
    BalanceM,
};
}  // namespace PMCurveKey

// TPMCurveCritData::mapValue.
namespace PMCritKey {
enum : int
{
    MomentAngle,
    P0,  // force at full compression
    CappedP0,
    BarForceAtP0,
    Pn,
    Mn,
    Mnx,
    Mny,
    TensionStrain,
    Phi,
    Pu,
    Mu,
    MaxAxialStrength,  // design strength in compression
    NeutralAxisDepth,
    PeakStressFactor,
    Beta1,
    UltimateStrain,
    Count,
};
}  // namespace PMCritKey

struct PMCurveNodeData
{
    PMCurveNodeData& Init() { return *this = PMCurveNodeData(); }
    std::vector<std::map<int, double>> arBar;
    std::map<int, double> mapConc;
};
struct CPMCurveData
{
    CPMCurveData& Init() { return *this = CPMCurveData(); }
    std::map<int, double> mapValue;
    int nNodeType = 0;
    PMCurveNodeData NodeData;
};
struct C2DPMCurveData
{
    C2DPMCurveData& Init() { return *this = C2DPMCurveData(); }
    std::map<int, double> mapValue;
    std::vector<CPMCurveData> arPoint;
};
struct TPMCurveCritData
{
    TPMCurveCritData& Init() { return *this = TPMCurveCritData(); }
    std::map<int, double> mapValue;
    C2DPMCurveData Curve;
    PMCurveNodeData NodeData;
    // The strength was sought at constant axial force.
    bool bPart = false;
};

}  // namespace dgn::def

namespace dgn::item {

// Design items; others are told apart by number only.
enum EN_DGN_ITEM_TYPE : int32_t
{
    EN_DGN_ITEM_NONE = 0,
    EN_DGN_ITEM_COMPRESSION = 3,
    EN_DGN_ITEM_FLEXURE = 4,
    EN_DGN_ITEM_SHEAR = 6,
    EN_DGN_ITEM_TORSION = 30
};
enum EN_DGN_AXIS_TYPE : int32_t
{
    EN_DGN_AXIS_NONE = 0
};

}  // namespace dgn::item
