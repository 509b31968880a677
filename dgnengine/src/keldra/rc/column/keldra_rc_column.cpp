// The RC column calculator: settings, section, bars and forces.
#include <algorithm>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_sectdata_maker.h"
#include "keldra/section/bar_reach.h"
#include "keldra/section/curve_angle.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

Column::CKeldra_RC_Column_Base_USD_LSD(int code) : CKeldraRC(code)
{
    Set_CodeUnitIndex(LengthIndex::Mm, ForceIndex::N);
}

Column::~CKeldra_RC_Column_Base_USD_LSD() = default;

void Column::Reset_Variables()
{
    CKeldraRC::Reset_Variables();

    std::fill(std::begin(Force), std::end(Force), 0.0);
    Conc.Initialize();
    Rbar.Initialize();
    for (_UMD_RC_SUBRBAR& bar : SubRbar) bar.Initialize();
    ConPolyData.Initialize();
    RotateSect.Initialize();
    EqualRotation = EqualRotation3D = false;
    SymmetryType = SectionSymmetry::None;

    PMCurveStepNum = 24;
    DivNumPerQuadrant = 6;
    PierceTol = MomentTol = AxialTol = 0.001;
    SearchMaxMoment = false;
    MaxIterNum = 20;
    CompRbarApp = true;
    CneuType = 0;

    CurPn = CurMnx = CurMny = CurMn = 0;
    Ex = Ey = RotaLoad = Rota = 0;
    BarNumSide = BarNumTotal = 0;
    BarArea = BarDia = CornerBarArea = CornerBarDia = BarCover = 0;
    HalfWidth = HalfHeight = DepthRota = EffDepth = ProjWidth = ProjHeight = AsTotal = 0;
    Po = PnMax = Pt = 0;
    BalC = BalPn = BalMn = CurC = MaxC = 0;
    std::fill(std::begin(RccResult), std::end(RccResult), 0.0);
    CalcState.Initialize();
}

void Column::Set_Force(const _UMD_RC_FORCE& force)
{
    Set_Force(force.dPu, force.dMu, force.dValue3, force.dMux, force.dMuy, force.dValue6, force.dValue7);
}

void Column::Set_Force(double Pu, double Mu, double value3, double Mux, double Muy, double value6,
                       double value7)
{
    // The values are copied by position, so they must stand in the order of the ColumnForce
    // indices.
    const double values[ColumnForce::Count] = {Pu, Mu, value3, Mux, Muy, value6, value7};
    std::copy(std::begin(values), std::end(values), Force);
}

// The stress block of a regular section works on its concrete parts; every other stress-strain curve needs
// strips, for which the section becomes a general one.
bool Column::Set_InputData_Sect(bool design, const DGN_GSEC_SHAPE_D& shape,
                                const DGN_GSEC_REBAR_COLUMN& rebar, double cover)
{
    // Nothing of the section before stays, even if this one is refused.
    m_dSectArea = 0;
    Conc.Initialize();
    Rbar.Initialize();
    ConPolyData.Initialize();
    RotateSect.Initialize();

    const CSorvath_Tool sorvath;
    m_nSectType = sorvath.Get_SectShapeIndex(shape.strShapeName);
    std::copy_n(shape.dDim, 8, m_dSectDim);

    const bool general = IsZuvType();
    // A general section is one outline, with its holes in arInnerPolygon.
    if (general && shape.arOuterPolygon.GetSize() != 1) return false;
    // A pipe without a wall has no concrete, so it is refused before its properties are
    // calculated.
    if (m_nSectType == ShapeIndex::Pipe && m_dSectDim[ShapeDim::PipeWall] == 0) return false;
    DGN_SECT_STIFFNESS props;
    // Both calculations return true on success, so each branch is negated.
    if (general ? !sorvath.Calc_SectGeneral(shape.arOuterPolygon, shape.arInnerPolygon, props, false)
                : !sorvath.Calc_SectRegular(m_nSectType, m_dSectDim, props, CString()))
        return false;
    m_dSectCenX = shape.dCentX;
    m_dSectCenY = shape.dCentY;
    // For a regular shape, a centre of 0 counts as not given and becomes half the overall size:
    // distances of 250 on both sides give 250. A general section keeps the centre it was given,
    // even 0.
    if (!general && shape.dCentX == 0) m_dSectCenX = (props.dDistPosY + props.dDistNegY) / 2;
    if (!general && shape.dCentY == 0) m_dSectCenY = (props.dDistPosZ + props.dDistNegZ) / 2;

    const CKeldra_SectData_Maker maker;
    const CKeldra_Section_Tool tool;
    _UMD_SECT_MAKER_COL_RBAR input;
    // A failure here is only remembered, because the stress block below still stores its concrete
    // without bars.
    const bool hasBars = general ? maker.Get_UmdRcColRbar_Zuv(design, shape, cover, rebar, Rbar)
                                 : tool.ConvertToKeldra_Rebar(rebar, input, cover) &&
                                       maker.Get_UmdRcColRbar(design, m_nSectType, m_dSectDim, input, Rbar);
    // Extents of the concrete in section coordinates, from the centroid and its distances to the
    // outer faces.
    const ConcreteBox box{props.dCentY - props.dDistNegY, props.dCentY + props.dDistPosY,
                          props.dCentZ - props.dDistNegZ, props.dCentZ + props.dDistPosZ};
    if (std::ranges::any_of(
            Rbar.mapUnit, [&box](const auto& bar) { return box.IsFarFrom(bar.second.dX, bar.second.dY); })) {
        // One bar far from the concrete refuses the whole section, and the bars already stored are
        // emptied with it.
        Rbar.Initialize();
        return false;
    }

    // Concrete parts and area are kept here even when the bars failed; only the return value tells
    // of it. A general section goes on to the polygons below, even with a stress block.
    if (!general && GetTypeStressStrain() == RcStressStrain::Block) {
        if (!maker.Get_UmdRcConc(m_nSectType, m_dSectDim, Conc, 72)) return false;
        m_dSectArea = props.dArea;
        return hasBars;
    }
    // Without bars the polygon route ends before the area is set, so that stays 0.
    if (!hasBars) return false;

    double height, width;
    if (general) {
        const DGN_GSEC_POLYGON& outer = shape.arOuterPolygon[0];
        if (!tool.ConvertToKeldra_PolyData(outer, shape.arInnerPolygon, ConPolyData)) return false;
        double maxX, minX, maxY, minY;
        outer.GetMaxMin(maxX, minX, maxY, minY);
        height = maxY - minY;
        width = maxX - minX;
    } else {
        // A regular shape is first turned into an outline. This needs its own type and dimensions,
        // so it must come before both are overwritten below.
        Polygons outer, inner;
        double size[6];
        if (!sorvath.Get_SectionPolygonData(m_nSectType, m_dSectDim, outer, inner, size, 0.0, 0.0))
            return false;
        if (outer.GetSize() != 1 || !tool.ConvertToKeldra_PolyData(outer[0], inner, ConPolyData))
            return false;
        // The sizes hold largest and smallest values in pairs: 4 and 5 for the height, 2 and 3 for
        // the width.
        height = size[4] - size[5];
        width = size[2] - size[3];
    }
    m_dSectArea = props.dArea;
    // From here on the section counts as general, and its height and width are those of the box
    // around the outline. The other dimensions keep their former values.
    m_nSectType = ShapeIndex::General;
    m_dSectDim[ShapeDim::Height] = height;
    m_dSectDim[ShapeDim::Width] = width;
    // The slices are made from the polygons, bars and centre set above, and the symmetry can only
    // be read once they exist.
    Update_RotateSect();
    SymmetryType = RotateSect.nSymType;
    return true;
}

// Ratio of the larger centre distance to the smaller, so 300 and 200 give 1.5 in either order.
// Equal rotation gives 0 instead, and a smaller distance of 0 gives a huge number in place of a
// division by 0.
double Column::Get_SectionAspect() const
{
    if (EqualRotation3D || EqualRotation) return 0.0;
    const double longer = std::max(m_dSectCenX, m_dSectCenY), shorter = std::min(m_dSectCenX, m_dSectCenY);
    if (shorter != 0) return longer / shorter;
    return longer > 0 ? 1e28 : 0.0;
}

double Column::Get_RotationAngle(int id)
{
    // A division that cannot be used gives 0, which the caller cannot tell from an angle of 0.
    if (!IsCurveDivision(DivNumPerQuadrant)) return 0.0;
    return RotationGlobalAngle(DivNumPerQuadrant, id, Get_SectionAspect());
}

// With symmetry about the horizontal axis the stored curves start one quadrant later: with 6
// divisions per quadrant, index 0 is rotation 6.
double Column::Get_StoredCurveAngle(int index)
{
    return Get_RotationAngle(SymmetryType == SectionSymmetry::HorizontalAxis ? index + DivNumPerQuadrant
                                                                             : index);
}

// Makes the slices anew only when something they depend on has changed. The polygons and bars are
// not compared, which is why Set_InputData_Sect resets RotateSect before it stores new ones.
bool Column::Update_RotateSect()
{
    const int kind = GetTypeStressStrain() == RcStressStrain::Block ? SliceKind::Extents : SliceKind::Strips;
    const double aspect = Get_SectionAspect();
    // Strips also serve where only extents are needed, but not the other way round. The number of
    // slices counts for strips alone.
    const bool fits = (RotateSect.nSliceKind == kind || RotateSect.nSliceKind == SliceKind::Strips) &&
                      RotateSect.nDivision == DivNumPerQuadrant && m_dRotateAspect == aspect &&
                      (kind == SliceKind::Extents || m_nRotateSlices == Get_SliceNum());
    // Slices that are kept still report false when there are no bars.
    if (fits) return !Rbar.mapUnit.IsEmpty();

    // Aspect and slice number are noted here for the comparison in the next call; RotateSect
    // itself carries kind and division.
    m_dRotateAspect = aspect;
    m_nRotateSlices = Get_SliceNum();
    CKeldra_Section_Tool tool;
    tool.Set_SectionAspect(aspect);
    return tool.Get_RotateSectData(kind, m_dSectCenX, m_dSectCenY, Get_SliceNum(), DivNumPerQuadrant,
                                   ConPolyData, Rbar, RotateSect, false);
}
