/*
 * Looks up load factors and strip lengths by design-code id. One table of dead and live pairs
 * serves CDgnCodeFactorTool, another the foundation getters of CKeldraRC, where zeros mark a code
 * without foundation design. Unlisted ids do not fail but get a default, and each table has its
 * own: 1.2 and 1.6, zeros, 1.8 or 1. A new id therefore has to be weighed against every table.
 */
#include "keldra/dgn_code_factor_tool.h"

#include "keldra/base/code_groups.h"
#include "keldra/keldra_rc.h"

CDgnCodeFactorTool::~CDgnCodeFactorTool() = default;

namespace {

// The tables fill this by position, so the dead factor must stay first.
struct LoadFactors
{
    double dead, live;
};

// clang-format off
LoadFactors GetLoadFactors(int code)
{
    switch (code) {
        case 20: case 25: case 28: case 32: case 33: case 37: case 38:
            // Loads stay unfactored. Ids 37 and 38 are what ConvertCodeUnit returns for the codes
            // that IsASD accepts.
            return {1.0, 1.0};
        case DesignCode::Is456:
            return {1.5, 1.5};
        case 116:  // KCI
            return {1.4, 1.7};
        default: return {1.2, 1.6};
    }
}

// Ultimate limit state of foundations; 0 for a code without foundation design.
LoadFactors GetFoundationFactors(int code)
{
    switch (code) {
        case DesignCode::Is456: return {1.5, 1.5};
        case 119: return {1.35, 1.5};  // EN 1992-1-1
        // KCI, KDS and ACI 318
        case 116: case 121: case 124: case 131: case 132: case 133: case 134: case 170: case 171:
        case 173: case 174: case 180: case 183: case 184: case 188: case 189: case 196: case 197:
        case 199:
            return {1.2, 1.6};
        default: return {0, 0};
    }
}
// clang-format on

}  // namespace

bool CDgnCodeFactorTool::GetLoadFactor(int code, double& dead, double& live)
{
    const LoadFactors factors = GetLoadFactors(code);
    dead = factors.dead;
    live = factors.live;
    // True for every id, so the result does not tell a listed code from one that got the default
    // pair.
    return true;
}

double CDgnCodeFactorTool::GetDeadLoadFactor(int code)
{
    return GetLoadFactors(code).dead;
}

double CDgnCodeFactorTool::GetLiveLoadFactor(int code)
{
    return GetLoadFactors(code).live;
}

// clang-format off
double CDgnCodeFactorTool::GetSurfaceLoadFactor(int code)
{
    switch (code) {
        case 20: case 25: case 28: case 32: case 33: case 37: case 38: case 1003: case 1004:
            return 1.0;
        // KCI, KDS and ACI 318 among them
        case 23: case 24: case 29: case 30: case 31: case 34: case 35: case 36: case 41: case 42:
        case 43: case 116: case 121: case 124: case 131: case 132: case 133: case 134: case 170:
        case 171: case 173: case 174: case 180: case 183: case 184: case 188: case 189: case 191:
        case 196: case 197: case 199: case 207: case 208: case 209: case 210: case 211: case 212:
        case 213: case 214: case 215: case 216: case 217: case 221: case 222: case 223: case 224:
        case 1001: case 1002:
            return 1.6;
        // Higher than the live factor 1.6 that GetLoadFactors falls back to, so an id left out of
        // the lists above gets different defaults from the two tables.
        default: return 1.8;
    }
}

// The length of a strip of one foot or one metre in the unit of the code; 1 for other ids.
double CDgnCodeFactorTool::Get_UnitLength(int code)
{
    switch (code) {
        case 24: case 25: case 30: case 32: case 35: case 37: case 170: case 171: case 183:
        case 188: case 196: case 208: case 210: case 214: case 216: case 301: case 302: case 303:
        case 304: case 305: case 1001: case 1003:
            // Turns a load per area into one per length of strip: in the metric case 0.005 N/mm2
            // times 1000 gives 5 N/mm.
            return 12;  // in
        case 9: case 191:
            return 100;  // cm
        case 20: case 21: case 23: case 28: case 29: case 31: case 33: case 34: case 36: case 38:
        case 41: case 42: case 43: case 114: case 116: case 119: case 121: case 124: case 131:
        case 132: case 133: case 134: case 173: case 174: case 180: case 184: case 189: case 197:
        case 199: case 207: case 209: case 211: case 212: case 213: case 215: case 217: case 221:
        case 222: case 223: case 224: case 306: case 307: case 308: case 309: case 1002: case 1004:
            return 1000;  // mm
        default: return 1;
    }
}
// clang-format on

double CKeldraRC::Get_FND_SLS_DeadLoadFactor(int code, bool) const
{
    // Only the presence of a factor counts, not its size: id 119 has 1.35 in the ultimate state
    // and 1.0 here. The unnamed flag has no effect.
    return GetFoundationFactors(code).dead > 0 ? 1.0 : 0.0;
}

double CKeldraRC::Get_FND_SLS_LiveLoadFactor(int code, bool) const
{
    return GetFoundationFactors(code).live > 0 ? 1.0 : 0.0;
}

double CKeldraRC::Get_FND_ULS_DeadLoadFactor(int code, bool) const
{
    return GetFoundationFactors(code).dead;
}

double CKeldraRC::Get_FND_ULS_LiveLoadFactor(int code, bool) const
{
    return GetFoundationFactors(code).live;
}
