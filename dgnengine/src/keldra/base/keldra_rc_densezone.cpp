// Zones of a member that need closer stirrups or ties. A member has five segments, 0 to 4 from end to end.
#include <algorithm>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_rc.h"

namespace {

bool HasDenseZones(int code)
{
    return code == 121 || IsKds(code) || IsAci(code);
}

// Whether the segment's nearer edge lies within the dense length from the nearer end of the member.
bool IsWithin(double denseLength, int segment, double L)
{
    return denseLength > L * std::min(segment, 4 - segment) / 5;
}

}  // namespace

bool CKeldraRC::IsDenseZone(int code, int memberKind, int segment, double h, double L, bool apply,
                            int level) const
{
    switch (memberKind) {
        case RcMemberKind::Beam: return IsDenseZoneBeam(code, segment, h, L, apply, level);
        case RcMemberKind::Column: return IsDenseZoneColm(code, segment, h, L, apply, level);
        case RcMemberKind::Brace: return IsDenseZoneBrac(code, segment);
        case RcMemberKind::Wall: return IsDenseZoneWall(code);
        default: return false;
    }
}

bool CKeldraRC::IsDenseZoneCondition(int code, bool apply, int level) const
{
    return apply && level != 0 && HasDenseZones(code);
}

bool CKeldraRC::IsDenseZoneBeam(int code, int segment, double h, double L, bool apply, int level) const
{
    return IsDenseZoneCondition(code, apply, level) && IsWithin(2 * h, segment, L);
}

bool CKeldraRC::IsDenseZoneColm(int code, int segment, double h, double L, bool apply, int level) const
{
    const double least = IsAciInch(code) ? 18 : 450;  // in, mm
    return IsDenseZoneCondition(code, apply, level) && IsWithin(std::max({L / 6, h, least}), segment, L);
}

bool CKeldraRC::IsDenseZoneBeamByDPlus(int code, int segment, bool apply, int level) const
{
    return IsDenseZoneCondition(code, apply, level) && (segment == 0 || segment == 4);
}

bool CKeldraRC::IsDenseZoneBrac(int, int) const
{
    return false;
}

bool CKeldraRC::IsDenseZoneWall(int) const
{
    return true;
}
