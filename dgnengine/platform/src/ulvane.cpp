/*
 * Supplies the base part of four service interfaces, a built-in steel curve and a store of
 * material databases. Each interface records itself in its own ServiceSlot when constructed as
 * registered, and Instance reads that slot. Most IKeldraInternalLib methods here return neutral
 * answers such as false, zero, null or an empty string. GetMatlDB instead builds one database per
 * standard and hands out lasting pointers.
 */
#include "platform/ulvane.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <numbers>

#include "platform/sorvath_data.h"
#include "platform/src/result_caches.h"
#include "platform/src/service_slot.h"

using platform::ServiceSlot;

namespace {

// The built-in curve of reinforcing steel: the plateau 1 / 1.15 stands for fy, the last two points only
// extend it.
constexpr double kStrain[] = {
    0.0,         0.0000195,   0.0000683,   0.0000976,   0.000117073, 0.000136585, 0.00017561,  0.000195122,
    0.000234146, 0.000273171, 0.000302439, 0.00035122,  0.000380488, 0.000409756, 0.000458537, 0.000478049,
    0.000507317, 0.000526829, 0.000546341, 0.000565854, 0.000585366, 0.00062439,  0.000653659, 0.000702439,
    0.000731707, 0.000760976, 0.000780488, 0.000809756, 0.00084878,  0.000887805, 0.000926829, 0.000965854,
    0.00097561,  0.001014634, 0.001053659, 0.001073171, 0.001112195, 0.001141463, 0.001170732, 0.001209756,
    0.001229268, 0.001258537, 0.001287805, 0.001307317, 0.001326829, 0.001346341, 0.001385366, 0.001414634,
    0.001434146, 0.001482927, 0.001541463, 0.001658537, 0.001736585, 0.001814634, 0.00195122,  0.002068293,
    0.002204878, 0.002321951, 0.002439024, 0.002595122, 0.00275122,  0.002926829, 0.003043902, 0.003180488,
    0.003414634, 0.003658537, 0.003863415, 0.004126829, 0.0044,      0.00462439,  0.004819512, 0.005034146,
    0.005258537, 0.005463415, 0.005697561, 0.005960976, 0.006234146, 0.006604878, 0.007004878, 0.007356098,
    0.007668293, 0.007902439, 0.15,        5000000.0};
// Stress divided by fy, matched to kStrain by index. Entry 69 is the first on the plateau, so 1 /
// 1.15, about 0.87, is reached at strain 0.00462439.
constexpr double kRatio[] = {
    0.0,         0.002852349, 0.020917226, 0.037080537, 0.049440716, 0.062751678, 0.077964206, 0.0950783,
    0.115044743, 0.131208054, 0.148322148, 0.169239374, 0.182550336, 0.197762864, 0.216778523, 0.230089485,
    0.243400447, 0.257662192, 0.273825503, 0.283333333, 0.292841163, 0.308053691, 0.322315436, 0.338478747,
    0.353691275, 0.36795302,  0.384116331, 0.400279642, 0.414541387, 0.431655481, 0.450671141, 0.465883669,
    0.479194631, 0.494407159, 0.507718121, 0.524832215, 0.541946309, 0.55810962,  0.570469799, 0.589485459,
    0.606599553, 0.619910515, 0.633221477, 0.644630872, 0.6598434,   0.663646532, 0.682662192, 0.69787472,
    0.712136465, 0.727348993, 0.737807606, 0.751118568, 0.76442953,  0.775838926, 0.78344519,  0.791051454,
    0.80246085,  0.808165548, 0.813870246, 0.823378076, 0.83098434,  0.838590604, 0.846196868, 0.85,
    0.855704698, 0.860458613, 0.861409396, 0.863310962, 0.864261745, 1 / 1.15,    1 / 1.15,    1 / 1.15,
    1 / 1.15,    1 / 1.15,    1 / 1.15,    1 / 1.15,    1 / 1.15,    1 / 1.15,    1 / 1.15,    1 / 1.15,
    1 / 1.15,    1 / 1.15,    1 / 1.15,    1 / 1.15};
// A point added to or dropped from one table alone would shift the pairs, so the build stops
// unless both have 84 entries.
static_assert(std::size(kStrain) == 84 && std::size(kRatio) == 84);

}  // namespace

namespace dgn::lib {

IDgnMemoization::~IDgnMemoization() = default;

IDgnStressStrain::IDgnStressStrain(bool registered)
{
    // This runs before any derived constructor body, so the recorded object is not ready for use
    // until its construction has ended.
    if (registered) ServiceSlot<IDgnStressStrain>::Record(this);
}
IDgnStressStrain::~IDgnStressStrain()
{
    // Runs for unregistered objects too, so Forget has to cope with a pointer that was never
    // recorded.
    ServiceSlot<IDgnStressStrain>::Forget(this);
}
IDgnStressStrain* IDgnStressStrain::Instance()
{
    return ServiceSlot<IDgnStressStrain>::Instance();
}
bool IDgnStressStrain::GetBuiltinStrains(std::vector<double>& strains)
{
    // Replaces whatever the vector held. Fetched together with the ratios it gives two vectors of
    // equal length, to be read index by index.
    strains.assign(std::begin(kStrain), std::end(kStrain));
    return true;
}
bool IDgnStressStrain::GetBuiltinStressRatios(std::vector<double>& ratios)
{
    ratios.assign(std::begin(kRatio), std::end(kRatio));
    return true;
}

}  // namespace dgn::lib

IDgnCoreInternalLib::IDgnCoreInternalLib(bool registered)
{
    // The slot is chosen by the interface type, so recording this service leaves the other
    // interfaces' slots alone.
    if (registered) ServiceSlot<IDgnCoreInternalLib>::Record(this);
}
IDgnCoreInternalLib::~IDgnCoreInternalLib()
{
    ServiceSlot<IDgnCoreInternalLib>::Forget(this);
}
IDgnCoreInternalLib* IDgnCoreInternalLib::Instance()
{
    return ServiceSlot<IDgnCoreInternalLib>::Instance();
}
std::wstring IDgnCoreInternalLib::GetCodeName(dgn::def::enDgnCode code)
{
    CString name;
    // Shows the numeric code as eight hex digits, so every value gets a name: 26 becomes
    // 0x0000001A.
    name.Format(L"0x%08X", uint32_t(code));
    return name.str();
}

IDgnMathFuncLib::IDgnMathFuncLib(bool registered)
{
    if (registered) ServiceSlot<IDgnMathFuncLib>::Record(this);
}
IDgnMathFuncLib::~IDgnMathFuncLib()
{
    ServiceSlot<IDgnMathFuncLib>::Forget(this);
}
IDgnMathFuncLib* IDgnMathFuncLib::Instance()
{
    return ServiceSlot<IDgnMathFuncLib>::Instance();
}
double IDgnMathFuncLib::Asin(double value)
{
    // Rounding can push a computed sine just past 1, for which asin returns NaN. Clamping gives a
    // quarter turn instead; a NaN argument still comes out as NaN.
    return std::asin(std::clamp(value, -1.0, 1.0));
}
double IDgnMathFuncLib::GetTrang()
{
    // Degrees per radian, about 57.2958: multiply an angle in radians by it to get degrees.
    return 180.0 / std::numbers::pi;
}

IKeldraInternalLib::IKeldraInternalLib(bool registered)
{
    if (registered) ServiceSlot<IKeldraInternalLib>::Record(this);
}
IKeldraInternalLib::~IKeldraInternalLib()
{
    ServiceSlot<IKeldraInternalLib>::Forget(this);
    // Any derived part is already destroyed at this point, so the object serves here only as an
    // address and not for calls into a derived class.
    platform::DropResultCaches(this);
}
IKeldraInternalLib* IKeldraInternalLib::Instance()
{
    return ServiceSlot<IKeldraInternalLib>::Instance();
}

CString IKeldraInternalLib::GetCodeUnitLength(dgn::def::enDgnCode)
{
    // The code is ignored and the text is empty, so callers have to accept a blank unit.
    return CString();
}
CString IKeldraInternalLib::GetCodeUnitForce(dgn::def::enDgnCode)
{
    return CString();
}
CString IKeldraInternalLib::GetCodeName(dgn::def::enDgnCode)
{
    return CString();
}
int IKeldraInternalLib::ConvertCodeUnit(dgn::def::enDgnCode)
{
    return 0;
}
dgn::lib::IDgnMemoization* IKeldraInternalLib::CreateMomentAreaMemo()
{
    // No memo is offered here, so a caller must test the pointer before using it. The two
    // functions below behave the same way.
    return nullptr;
}
dgn::lib::IDgnMemoization* IKeldraInternalLib::CreateCrackedSectMemo()
{
    return nullptr;
}
dgn::lib::IDgnMemoization* IKeldraInternalLib::CreateMeshedPMMemo()
{
    return nullptr;
}
bool IKeldraInternalLib::CalcFoundationForce(const double[10], double out[2])
{
    // The outputs are set even though the call fails, so a caller that reads them anyway finds
    // zeros. The array must have room for two values.
    out[0] = out[1] = 0.0;
    return false;
}
bool IKeldraInternalLib::GetRebarCoordZuvSect(const std::vector<std::pair<double, double>>&, int, double,
                                              double, std::vector<std::pair<double, double>>& bars)
{
    // Clearing keeps bars from an earlier call from being taken for a result of this one.
    bars.clear();
    return false;
}
bool IKeldraInternalLib::GetSteelMatlData(T_DGN_MATL_STEEL& result, CString, const DGNSTL_MATERIAL&, double,
                                          int, int, bool)
{
    // Resets the record before reporting failure, so no data of a previous material stays in it.
    result.Initialize();
    return false;
}
double IKeldraInternalLib::GetSteelFyByThick(const CString&, const CString&, const CString&, const double&,
                                             const int&, const int&)
{
    // Zero stands for no strength found here, so a caller that divides by it has to check first.
    return 0.0;
}
double IKeldraInternalLib::GetSteelFuByThick(const CString&, const CString&, const CString&, const double&,
                                             const int&, const int&)
{
    return 0.0;
}
double IKeldraInternalLib::GetStressOfPosition(double, double, double)
{
    return 0.0;
}
bool IKeldraInternalLib::IsSingleCurve(double, double, double, double, double, bool)
{
    return false;
}
bool IKeldraInternalLib::IsHSS(const dgn::def::ISectionShapeTypical*)
{
    // Answers without looking at the section, so a null pointer does no harm here. The symmetry
    // tests below do the same, which means that false from them does not prove a section
    // unsymmetric.
    return false;
}
bool IKeldraInternalLib::IsMajorSym(const dgn::def::ISectionShapeTypical*, const dgn::def::CSectionProperty*)
{
    return false;
}
bool IKeldraInternalLib::IsMinorSym(const dgn::def::ISectionShapeTypical*, const dgn::def::CSectionProperty*)
{
    return false;
}
bool IKeldraInternalLib::IsDoublySym(const dgn::def::ISectionShapeTypical*, const dgn::def::CSectionProperty*)
{
    return false;
}
bool IKeldraInternalLib::IsSinglySym(const dgn::def::ISectionShapeTypical*, const dgn::def::CSectionProperty*)
{
    return false;
}

CDgnMatlDB* IKeldraInternalLib::GetMatlDB(CString standard)
{
    static std::mutex mutex;
    static auto& databases =
        *new std::map<CString, CDgnMatlDB>;  // never destroyed: callers keep the pointers
    // Held while the database is being filled as well, so a second thread asking for the same
    // standard waits for the complete data. It does not cover what callers later do with the
    // returned pointer.
    const std::lock_guard lock(mutex);
    // Adds an empty database only for a standard not seen before. Entries of std::map stay where
    // they are when others are added, so pointers given out earlier remain valid.
    const auto [place, isNew] = databases.try_emplace(standard);
    // Filling happens once per standard; later calls return the same object with whatever changes
    // callers have made to it.
    if (isNew) place->second.MakeMatlDataSTL(standard);
    return &place->second;
}
