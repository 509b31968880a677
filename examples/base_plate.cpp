// Lays out the anchor bolts and ribs of a column's base plate and checks its bolts and concrete; the plate
// counts as rigid, and its bending is yours to check. N and mm.
#include <cstdio>

#include "keldra/keldra_anch_colm.h"
#include "keldra/keldra_layout_tool.h"

int main()
{
    // 1. An H 400 x 300 on a plate 500 x 600, with M24 rods between the ribs.
    DGNSTL_USBP base;
    base.Section = {.strShape = "H",
                    .strName = "H 400x300x10x15",
                    .dDim = {400, 300, 10, 15, 0, 0, 18},
                    .strOption = {},
                    .HostData = {}};
    base.BasePlate.nShape = PlateShape::Rectangle;
    base.BasePlate.dBp = 500.0;
    base.BasePlate.dHp = 600.0;
    base.BasePlate.dThick = 30.0;
    base.Anchor.strName = "M24";
    base.Anchor.nType = CastInAnchor::HeadedBolt;
    base.Anchor.dEdgeX = base.Anchor.dEdgeY = 50.0;
    base.Anchor.dClearance = 60.0;
    base.Anchor.bByRib = true;
    base.Rib.bUse = true;
    base.Rib.dThick = 20.0;
    base.Rib.dEdge = 30.0;
    base.Rib.nCountX = base.Rib.nCountY = 2;

    // 2. The layout. It also makes the tool's standard, KS in N and mm, the current one of the bolt tables.
    const CKeldra_Layout_Tool tool;
    CArray<BOLT_COORDINATE> bolts;
    CArray<DGN_RIBPLATE_D> ribs;
    tool.CreateCoordinate_AnchorBolt(base, bolts);
    const double edge =
        tool.GetMinEdgeDist(bolts, PlateShape::Rectangle, base.BasePlate.dBp, base.BasePlate.dHp);
    if (!tool.CreateRibPlate(base, ribs) || edge <= 0.0) return 1;
    for (const DGN_RIBPLATE_D& rib : ribs)
        std::printf("rib from (%4.0f, %4.0f) to (%4.0f, %4.0f)\n", rib.Start.x, rib.Start.y, rib.End.x,
                    rib.End.y);

    // 3. The base with these rods under 300 kN of compression and two moments.
    const double dia = CKeldra_Bolt_Tool::GetAnchBoltDia(base.Anchor.strName);
    const double area = CKeldra_Bolt_Tool::GetAnchBoltAse("KS", base.Anchor.strName);
    DGNCALC_ANCH_COLM loaded;
    loaded.Sect = {
        .nShape = PedestalShape::Rectangle, .dSizeX = base.BasePlate.dBp, .dSizeY = base.BasePlate.dHp};
    loaded.Matl = {.dFc = 28.0,
                   .dFy = CKeldra_Bolt_Tool::GetAnchBoltFy("KS09", "KS-B-1016-4.6", dia),
                   .dEs = 205000.0,
                   .dEc = 25000.0};
    loaded.Forc = {.dP = 300e3, .dMx = 120e6, .dMy = 40e6};
    for (const BOLT_COORDINATE& bolt : bolts) loaded.arBolt.Add({bolt.x, bolt.y, area});

    // 4. The check: true tells only that the axial force is carried; the ratios tell about the moments.
    CKeldra_AnchColm check;
    if (!check.CHECK_ANC(loaded)) return 1;
    const DGNCALC_ANCH_COLM_RES &aboutX = check.GetResultMx(), &aboutY = check.GetResultMy();
    for (int i = 0; i < bolts.GetSize(); ++i)
        std::printf("bolt at (%4.0f, %4.0f): %6.1f kN at Mnx\n", bolts[i].x, bolts[i].y,
                    aboutX.Bolts[i].dForce / 1e3);
    std::printf("Mnx %.1f kNm, ratio %.3f; Mny %.1f kNm, ratio %.3f (no strength-reduction factor)\n",
                aboutX.dMn / 1e6, aboutX.dRatio, aboutY.dMn / 1e6, aboutY.dRatio);
    return aboutX.dRatio <= 1.0 && aboutY.dRatio <= 1.0 ? 0 : 1;
}
