// Geometry and kinds of piles.
#include "keldra/foundation/pile/pile.h"
#include "keldra/keldra_tolerance.h"

using namespace fdn;
using namespace fdn::piles;

// Climbs from layer i while the layer above is of the kind. Layer i itself isn't tested, so the
// caller must check it. With sand over two clays and i = 2, IsClay stops at i = 1 and gives the
// top of the upper clay.
double piles::TopOfStratum(const Ground& ground, int i, LayerTest isOfKind)
{
    while (i > 0 && isOfKind(ground.arrGmat[i - 1])) --i;
    return LayerTop(ground, i);
}

void piles::SetWaterOfPile(const DGN_CALC_FDN_PILEMODEL& model, int64_t i, Ground& ground)
{
    // An index past the end of the piles' own list falls back to the model's ground. Flag and
    // depth come from the same source, so they can't be mixed.
    const bool own = model.bPileWater && i < model.arrPileWater.GetSize();
    ground.bWaterLevel = own ? model.arrPileWater[i].bWaterLevel : model.Ground.bWaterLevel;
    ground.dWaterDepth = own ? model.arrPileWater[i].dWaterDepth : model.Ground.dWaterDepth;
}

int piles::FirstLayerOf(const Ground& ground, const Pile& pile)
{
    // The tolerance moves the depth slightly down, so a head that rounding leaves just above a
    // boundary still counts to the lower layer.
    return LayerIndexAt(ground, TopInGround(pile) + DGN_TOLERANCE, FdnBoundary::LowerLayer);
}

// A tip on a boundary belongs to the upper layer, the one it has passed through. The result refers
// into ground.arrGmat, so the ground must outlive it and its layers must stay unchanged in number.
std::optional<Tip> piles::TipIn(const Ground& ground, const Pile& pile, LayerTest isOfKind)
{
    const double z = Fdn::Get_PileEndDepth(pile);
    const int i = LayerIndexAt(ground, z, FdnBoundary::UpperLayer);
    if (i < 0 || z < HeadDepth(pile) || !isOfKind(ground.arrGmat[i])) return {};
    return Tip{ground.arrGmat[i], i, z, Width(pile)};
}

// --- Lengths -------------------------------------------------------------------------------------

double Fdn::Get_PileDetph(const Pile& pile, double s)
{
    // s runs along the axis and the angle is measured from the vertical: 10 m at 60 degrees end 5
    // m below the head.
    return HeadDepth(pile) + s * std::cos(pile.dAngle * kRadians);
}

double Fdn::Get_PileEndDepth(const Pile& pile)
{
    return Get_PileDetph(pile, pile.dLength);
}

double Fdn::Get_PileLength(const Pile& pile, double depth1, double depth2)
{
    double top = 0.0, bottom = 0.0;
    return Get_PileLength(pile, depth1, depth2, top, bottom);
}

double Fdn::Get_PileLength(const Pile& pile, double depth1, double depth2, double& top, double& bottom)
{
    top = bottom = 0.0;
    const double cosine = std::cos(pile.dAngle * kRadians);
    const double tip = HeadDepth(pile) + pile.dLength * cosine;
    if (!std::isfinite(tip) || std::isnan(depth1) || std::isnan(depth2)) return 0.0;

    // The two depths may come in either order; the range is cut to the pile between head and tip.
    // If nothing remains, top and bottom still hold the cut values, so callers must go by the
    // returned length.
    top = std::max(HeadDepth(pile), std::min(depth1, depth2));
    bottom = std::min(tip, std::max(depth1, depth2));
    if (top >= bottom || cosine <= 0.0) return 0.0;
    // From depth 1 to 3 at 60 degrees the pile is 2 / 0.5 = 4 long. The bound keeps rounding from
    // giving more than the whole pile.
    return std::min((bottom - top) / cosine, pile.dLength);
}

int Fdn::Get_PileLength_GmatID(int i, const Ground& ground, const Pile& pile, double& length, double& top,
                               double& bottom)
{
    length = top = bottom = 0.0;
    if (i < 0 || i >= ground.arrGmat.GetSize() || !ground.arrGmat[i].bShaftFriction) return 0;
    length = Get_PileLength(pile, LayerTop(ground, i), ground.arrGmat[i].dBotDepth, top, bottom);
    return length > 0.0;
}

double Fdn::Get_PileLength_In(const Pile& pile)
{
    if (HeadDepth(pile) >= 0.0) return pile.dLength;
    const double cosine = std::cos(pile.dAngle * kRadians);
    // A head above the surface has a negative depth, and its free part is taken off along the
    // axis: 10 m at 60 degrees with the head at -2 leave 10 - 4 = 6.
    return cosine > 0.0 ? std::max(0.0, pile.dLength + HeadDepth(pile) / cosine) : 0.0;
}

// --- Kinds ---------------------------------------------------------------------------------------

int Fdn::Is_InSituPile(const Pile& pile)
{
    return pile.nPileType == PileType::CastInPlace;
}

// A cast-in-place pile is neither driven nor drilled here, whatever its nInstall holds; the three
// drilling methods below inherit this through Is_DrilledPile.
int Fdn::Is_DrivenPile(const Pile& pile)
{
    return !Is_InSituPile(pile) && pile.nInstall == PileInstall::Driven;
}

int Fdn::Is_DrilledPile(const Pile& pile)
{
    return !Is_InSituPile(pile) && pile.nInstall == PileInstall::Drilled;
}

int Fdn::Is_PercussDrilledPile(const Pile& pile)
{
    return Is_DrilledPile(pile) && pile.nDrillMethod == PileDrillMethod::Percussion;
}

int Fdn::Is_AgitationDrilledPile(const Pile& pile)
{
    return Is_DrilledPile(pile) && pile.nDrillMethod == PileDrillMethod::Agitation;
}

int Fdn::Is_ConcDrilledPile(const Pile& pile)
{
    return Is_DrilledPile(pile) && pile.nDrillMethod == PileDrillMethod::ConcretePlacing;
}

int Fdn::Is_SteelPipe(const Pile& pile)
{
    return pile.nPileType == PileType::SteelPipe ||
           (pile.nPileType == PileType::UserSteel && pile.nShape == ShapeIndex::Pipe);
}

int Fdn::Is_UserDefinedType(const Pile& pile)
{
    return IsOneOf(pile.nPileType, PileType::UserConcrete1, PileType::UserSteel, PileType::UserConcrete2);
}

int Fdn::Is_RoundType(int shape)
{
    return IsOneOf(shape, ShapeIndex::Pipe, ShapeIndex::Disc);
}

int Fdn::Is_EXTPile(int extType)
{
    return extType >= 1 && extType <= 7;
}
