// Kinds of anchors in concrete. The type of an anchor is a CastInAnchor or a PostInstalledAnchor by its kind.
#pragma once

namespace AnchorKind {
enum : int
{
    CastIn,
    PostInstalled
};
}  // namespace AnchorKind

namespace CastInAnchor {
enum : int
{
    HeadedStud,
    HeadedBolt,
    HookedBolt,
    SecondHookedBolt  // another form of hook, with the same rules
};
}  // namespace CastInAnchor

namespace PostInstalledAnchor {
enum : int
{
    TorqueControlled,
    Undercut,
    DisplacementControlled,
    Adhesive
};
}  // namespace PostInstalledAnchor
