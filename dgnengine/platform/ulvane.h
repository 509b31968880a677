// Service interfaces through which libraries of one process reach each other's objects.
//
// An implementation registers itself by being constructed and leaves by being destroyed. Instance() is never
// null: without an implementation it returns an object with the default bodies, which answer false, 0, null
// or an empty text unless stated otherwise.
// Limits: docs/limits.md, "Caches and batches".
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "platform/mfc.h"

class CDgnMatlDB;
struct DGNSTL_MATERIAL;
struct T_DGN_MATL_STEEL;

namespace dgn::def {
enum enDgnCode : uint32_t;
class CSectionProperty;
class ISectionShapeTypical;
}  // namespace dgn::def

namespace dgn::lib {

// Typical section shapes. 3, 8 and 15 to 21 are further steel shapes, told apart by number only.
enum enTypicalType : int32_t
{
    enTypicalNone = 0,
    enTypicalRectangle = 1,
    enTypicalCircle = 2,
    enTypicalPipe = 4,
    enTypicalBox = 5,
    enTypicalHollowOctagon = 6,
    enTypicalOctagon = 7,
    enTypicalHollowTrack = 9,
    enTypicalTrack = 10,
    enTypicalHalfTrack = 11
};

// A result cache of any kind.
class PLATFORM_API IDgnMemoization
{
public:
    virtual ~IDgnMemoization();
    virtual void ClearAll() = 0;
};

// Normalised stress-strain curve of reinforcing steel. The default bodies hold the built-in curve.
class PLATFORM_API IDgnStressStrain
{
public:
    IDgnStressStrain(const IDgnStressStrain&) = delete;
    IDgnStressStrain& operator=(const IDgnStressStrain&) = delete;
    virtual ~IDgnStressStrain();
    static IDgnStressStrain* Instance();

    // Both lists replace the contents of the argument and have the same length; stress = ratio * 1.15 * fy.
    virtual bool GetBuiltinStrains(std::vector<double>& strains);
    virtual bool GetBuiltinStressRatios(std::vector<double>& ratios);

protected:
    explicit IDgnStressStrain(bool registered = true);
};

}  // namespace dgn::lib

// Names of the design codes.
class PLATFORM_API IDgnCoreInternalLib
{
public:
    IDgnCoreInternalLib(const IDgnCoreInternalLib&) = delete;
    IDgnCoreInternalLib& operator=(const IDgnCoreInternalLib&) = delete;
    virtual ~IDgnCoreInternalLib();
    static IDgnCoreInternalLib* Instance();

    // By default the value itself, "0x04400000".
    virtual std::wstring GetCodeName(dgn::def::enDgnCode code);

protected:
    explicit IDgnCoreInternalLib(bool registered = true);
};

class PLATFORM_API IDgnMathFuncLib
{
public:
    IDgnMathFuncLib(const IDgnMathFuncLib&) = delete;
    IDgnMathFuncLib& operator=(const IDgnMathFuncLib&) = delete;
    virtual ~IDgnMathFuncLib();
    static IDgnMathFuncLib* Instance();

    // Radians; the argument is held within -1 and 1.
    virtual double Asin(double value);
    // Degrees per radian.
    virtual double GetTrang();

protected:
    explicit IDgnMathFuncLib(bool registered = true);
};

// Calculations that other libraries of the process need without linking their classes.
class PLATFORM_API IKeldraInternalLib
{
public:
    IKeldraInternalLib(const IKeldraInternalLib&) = delete;
    IKeldraInternalLib& operator=(const IKeldraInternalLib&) = delete;
    virtual ~IKeldraInternalLib();
    static IKeldraInternalLib* Instance();

    virtual CString GetCodeUnitLength(dgn::def::enDgnCode code);
    virtual CString GetCodeUnitForce(dgn::def::enDgnCode code);
    virtual CString GetCodeName(dgn::def::enDgnCode code);
    virtual int ConvertCodeUnit(dgn::def::enDgnCode code);

    // New caches; the caller owns them.
    virtual dgn::lib::IDgnMemoization* CreateMomentAreaMemo();
    virtual dgn::lib::IDgnMemoization* CreateCrackedSectMemo();
    virtual dgn::lib::IDgnMemoization* CreateMeshedPMMemo();

    // Largest moment and shear of a footing strip.
    virtual bool CalcFoundationForce(const double in[10], double out[2]);
    virtual bool GetRebarCoordZuvSect(const std::vector<std::pair<double, double>>& outline, int count,
                                      double cover, double barSize,
                                      std::vector<std::pair<double, double>>& bars);
    virtual bool GetSteelMatlData(T_DGN_MATL_STEEL& result, CString standard, const DGNSTL_MATERIAL& material,
                                  double thick, int code, int shape, bool byUnit);
    // The length unit comes first, unlike in CDgnMatlDB::AddSteel.
    virtual double GetSteelFyByThick(const CString& standard, const CString& grade, const CString& shape,
                                     const double& thick, const int& lengthUnit, const int& forceUnit);
    virtual double GetSteelFuByThick(const CString& standard, const CString& grade, const CString& shape,
                                     const double& thick, const int& lengthUnit, const int& forceUnit);
    virtual double GetStressOfPosition(double value1, double value2, double value3);
    virtual bool IsSingleCurve(double value1, double value2, double value3, double value4, double value5,
                               bool flag);
    virtual bool IsHSS(const dgn::def::ISectionShapeTypical* shape);
    virtual bool IsMajorSym(const dgn::def::ISectionShapeTypical* shape,
                            const dgn::def::CSectionProperty* property);
    virtual bool IsMinorSym(const dgn::def::ISectionShapeTypical* shape,
                            const dgn::def::CSectionProperty* property);
    virtual bool IsDoublySym(const dgn::def::ISectionShapeTypical* shape,
                             const dgn::def::CSectionProperty* property);
    virtual bool IsSinglySym(const dgn::def::ISectionShapeTypical* shape,
                             const dgn::def::CSectionProperty* property);

    // The material database of a standard: made on first request, kept to the end, never null, also by
    // default.
    virtual CDgnMatlDB* GetMatlDB(CString standard);

protected:
    explicit IKeldraInternalLib(bool registered = true);
};
