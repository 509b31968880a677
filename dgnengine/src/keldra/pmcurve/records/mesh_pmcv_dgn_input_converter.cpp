/*
 * Builds a meshed P-M request from a member of the design library: section, bars, concrete,
 * stress-strain curves, options and code values. CONVERT_INP resets the request and runs the
 * converters in turn without looking at their answers, so one that fails does not stop the rest.
 * Strengths, ratio type and code values come from the parameter table behind m_table, which must
 * therefore be set for these steps. MakeUnitTable goes the other way and fills such a table from
 * the code values of a request.
 */
#include "keldra/pmcurve/records/mesh_pmcv_dgn_input_converter.h"

#include <algorithm>

#include "platform/ulvane.h"

using namespace dgn::def;

namespace {

using namespace TypicalDim;

// Makes a general section of one region whose outer boundary is a single polygon. Openings are
// added afterwards by the caller.
void SetRegion(DGN_MESH_PMCV_SECT& section, TPOLYGON2D outer)
{
    section.Kind = PMCvShape::General;
    section.Regions.resize(1);
    section.Regions[0].Outer = {{std::move(outer)}};
}

// A wall that follows an arc; the chord of its centre line is as long as the wall.
bool SetCurvedWall(DGN_MESH_PMCV_SECT& section, const CDgnInput& input, double thick)
{
    const auto* info = input.Get<CGeneralLineInfo>();
    const auto* wall = input.Get<CMemberRebarWall>();
    // False means that the wall is straight or its data are missing; SetTypicalShape then falls
    // back to a plain rectangle.
    if (!info || info->arLine.empty() || !info->arLine.front().bCurved || !wall) return false;
    const CGeneralLineInfo::LINE& line = info->arLine.front();
    IDgnMathFuncLib* math = IDgnMathFuncLib::Instance();
    // A chord of length L on radius R spans the angle 2 asin(L / 2R). A wall of length 5 on radius
    // 5 gives asin(0.5), which is 30 degrees, and so spans 60 degrees. L may not exceed 2R, or the
    // arcsine has no value.
    const double angle = 2.0 * math->Asin(wall->dLength / (2.0 * line.dRadius)) * math->GetTrang();

    double innerRadius, outerRadius, centerX;
    std::vector<TPOLYGON2D> pieces;
    if (!dgn::link::CCurveGeomUtil::GetCurvedWallPoly(line, thick, angle, innerRadius, outerRadius, centerX,
                                                      pieces, true))
        return false;
    TPOLYGON2D outline;
    // The first corner of each piece, taken in order, forms the outline, and repeating the first
    // point closes it: 20 pieces give 21 points.
    for (const TPOLYGON2D& piece : pieces) outline.push_back(piece.front());
    outline.push_back(outline.front());
    SetRegion(section, std::move(outline));
    return true;
}

// Shapes that have no standard section leave it without dimensions.
void SetTypicalShape(DGN_MESH_PMCV_SECT& section, const CDgnInput& input, const ISectionShapeTypical& shape)
{
    const auto dim = [&shape](int no) { return shape.GetDimension(no); };
    switch (shape.GetType()) {
        case dgn::lib::enTypicalRectangle:
            // The section's Width serves as the wall's thickness. For a straight wall Kind is not
            // touched, so it stays as ConvertSection reset it.
            if (!SetCurvedWall(section, input, dim(Width))) section.Rect = {dim(Width), dim(Height)};
            break;
        case dgn::lib::enTypicalCircle:
            section.Kind = PMCvShape::Circle;
            section.Circle = {dim(Diameter)};
            break;
        case dgn::lib::enTypicalPipe:
            section.Kind = PMCvShape::Pipe;
            section.Pipe = {dim(Diameter), dim(Wall)};
            break;
        case dgn::lib::enTypicalBox:
            section.Kind = PMCvShape::Box;
            section.Box = {dim(Width),     dim(Height),       dim(Wall),
                           dim(FlangeTop), dim(FlangeBottom), dim(WebDistance)};
            break;
        case dgn::lib::enTypicalOctagon:
            section.Kind = PMCvShape::Octagon;
            section.Octagon = {dim(Width), dim(Height), dim(CutX), dim(CutY)};
            break;
        case dgn::lib::enTypicalHollowOctagon:
            section.Kind = PMCvShape::HollowOctagon;
            section.HollowOctagon = {dim(Width), dim(Height), dim(CutX), dim(CutY), dim(Thickness)};
            break;
        case dgn::lib::enTypicalHollowTrack:
            section.Kind = PMCvShape::HollowTrack;
            section.HollowTrack = {dim(Width), dim(Height), dim(Thickness)};
            break;
        case dgn::lib::enTypicalTrack:
            section.Kind = PMCvShape::Track;
            section.Track = {dim(Width), dim(Height)};
            break;
        case dgn::lib::enTypicalHalfTrack:
            section.Kind = PMCvShape::HalfTrack;
            section.HalfTrack = {dim(Width), dim(Height)};
            break;
        default: break;
    }
}

// A slab strip. With different bars at top and bottom it is a general section, whose strength is computed for
// every direction.
void SetPlate(DGN_MESH_PMCV_SECT& section, const ISectionShapeTypical& shape, const CSectionRebarPlate& plate)
{
    const double b = shape.GetDimension(Width), h = shape.GetDimension(Height);
    // Equal bars on both faces keep the simple rectangle. Otherwise the strip becomes a polygon
    // centred on the origin: b = 1000 and h = 200 give corners at x = -500 and 500 and y = -100
    // and 100.
    if (CRebar2D::IsSameTopBottom(plate, 0))
        section.Rect = {b, h};
    else
        SetRegion(section, {{-b / 2, -h / 2}, {-b / 2, h / 2}, {b / 2, h / 2}, {b / 2, -h / 2}});
}

void AddPoints(DGN_MESH_PMCV_STRN_STRS_CURV& curve, uint32_t model, const TStressStrainCurve& source)
{
    // Points are appended, so the curve should be new; ConvertMatlSettings sees to this by
    // resetting all curves first.
    curve.Model = model;
    for (const TStressStrainCurve::POINT& point : source.arPoint)
        curve.Points.push_back({point.dStrain, point.dStress});
}

}  // namespace

bool CMeshPMCvDgnInputConverter::MakeUnitTable(const DGN_MESH_PMCV_CODE& code, dgn::link::PMDgnPart& table)
{
    table.Initialize();
    // The first twelve values have the same positions in both arrays. The two that follow are
    // addressed through each side's own index names, so their positions need not agree.
    std::copy_n(code.Value, 12, table.dValue);
    table.dValue[PMDgnValue::BarStrengthCap] = code.Value[PMCvCode::BarStrengthCap];
    table.dValue[PMDgnValue::ConcreteFactor] = code.Value[PMCvCode::ConcreteFactor];
    return true;
}

bool CMeshPMCvDgnInputConverter::CONVERT_INP(const CDgnInput& input, const CArrdMain& bars,
                                             DGN_MESH_PMCV_INP& result) const
{
    result.Init();
    // One force entry is made ready here, but none of the converters below fills it.
    result.Forces.resize(1);
    ConvertSection(input, result.Sect);
    ConvertBars(bars, result.Bars);
    ConvertConcMatl(input, result.Conc);
    ConvertMatlSettings(input, result.Curves);
    ConvertOption(input, result.Option);
    ConvertCode(result.Code);
    return true;
}

bool CMeshPMCvDgnInputConverter::ConvertSection(const CDgnInput& input, DGN_MESH_PMCV_SECT& section) const
{
    section = {};
    const auto* shape = input.Get<CSectionShape>();
    if (!shape) return false;
    // Category 1 is a typical shape and category 2 a general polygon. A category 1 shape without
    // its object gives null here and ends in the failing branch below.
    const ISectionShapeTypical* typical = shape->GetShapeCategory() == 1 ? shape->pTypical.get() : nullptr;
    // Plate data are looked at first, because a slab strip needs its bars to choose between
    // rectangle and polygon. It also needs a typical shape, from which its width and height are
    // read.
    if (input.IsExist(CSectionRebarPlate::DataType)) {
        const auto* plate = input.Get<CSectionRebarPlate>();
        if (!typical || !plate) return false;
        SetPlate(section, *typical, *plate);
    } else if (typical) {
        SetTypicalShape(section, input, *typical);
    } else if (shape->GetShapeCategory() == 2 && shape->pGeneral) {
        SetRegion(section, shape->pGeneral->GetOuterPolygon());
        for (const TPOLYGON2D& opening : shape->pGeneral->GetInnerPolygon())
            section.Regions[0].Inner.push_back({opening});
    } else {
        return false;
    }
    // Only sections described by polygons have regions. Each region carries its own material, so
    // the concrete is written here as well as into the request's Conc.
    for (DGN_MESH_PMCV_REGN& region : section.Regions) ConvertConcMatl(input, region.Matl);

    // Without meshing options the element size keeps its default and the section is accepted
    // without asking IsValid.
    if (!input.IsExist(CMeshedPMCurveOption::DataType)) return true;
    const auto* option = input.Get<CMeshedPMCurveOption>();
    if (!option) return false;
    section.ElemSize = {option->bElemSize, option->dElemSize};
    return section.IsValid();
}

bool CMeshPMCvDgnInputConverter::ConvertBars(const CArrdMain& source,
                                             std::vector<DGN_MESH_PMCV_BAR>& bars) const
{
    bars.clear();
    bars.reserve(source.Get().size());
    for (const CMainRebarSingle& main : source.Get()) {
        DGN_MESH_PMCV_BAR& bar = bars.emplace_back();
        bar.Pos = {main.x, main.y};
        bar.Dia = main.Dia.GetGeom()[TDia::Diameter];
        bar.Area = main.GetArea();
        // The yield strength comes from the table and is the same for each bar, while area and
        // modulus are read from the bar itself.
        bar.Fy = m_table->dValue[PMDgnValue::Fy];
        bar.Es = main.GetEs();
    }
    return true;
}

bool CMeshPMCvDgnInputConverter::ConvertConcMatl(const CDgnInput& input, DGN_MESH_PMCV_MATL& concrete) const
{
    const double fc = m_table->dValue[PMDgnValue::Fc], fy = m_table->dValue[PMDgnValue::Fy],
                 ec = m_table->dValue[PMDgnValue::Ec];
    const double es = GetRebarEs(input);
    // The values go by position: strengths in the first four places, moduli in the last four. The
    // steel's fy and es each fill two places, and places 3 and 7, counted from 0, stay zero.
    concrete = {{fc, fy, fy, 0.0, ec, es, es, 0.0}};
    return true;
}

// The first source that can answer wins: column bars, general bars, wall, then plate. Empty bar
// lists are passed over, a wall answers with its own dEs, and 0 means that no source was found.
// One modulus stands for the whole section, taken from the first bar.
double CMeshPMCvDgnInputConverter::GetRebarEs(const CDgnInput& input) const
{
    const auto* column = input.Get<CSectionRebarColumn>();
    if (column && !column->arBar.empty()) return column->arBar.front().GetEs();
    const auto* general = input.Get<CSectionRebarGeneral>();
    if (general && !general->arBar.empty()) return general->arBar.front().GetEs();
    if (const auto* wall = input.Get<CMemberRebarWall>()) return wall->dEs;
    if (const auto* plate = input.Get<CSectionRebarPlate>())
        for (const int face : {1, 0})
            if (!plate->arBar[face].empty()) return plate->arBar[face].front().GetEs();
    return 0.0;
}

bool CMeshPMCvDgnInputConverter::ConvertMatlSettings(const CDgnInput& input, DGN_MESH_PMCV_SSCV& curves) const
{
    // Without options the curves stay as the caller passed them in, which is no error.
    if (!input.IsExist(CMeshedPMCurveOption::DataType)) return true;
    const auto* option = input.Get<CMeshedPMCurveOption>();
    if (!option) return false;
    curves = {};
    // The law chosen by number is set first; a user curve with points replaces it below.
    curves.Model[PMCvModel::Concrete] = option->nConcLaw;
    if (!option->UserCurve) return true;

    // One curve under key 0 serves every cell, and one every reinforcing bar.
    const auto& [concrete, bar] = *option->UserCurve;
    // The two user curves are independent: an empty one leaves its model as set so far, so a user
    // curve for concrete can go with the preset law for bars.
    if (!concrete.arPoint.empty()) {
        curves.Model[PMCvModel::Concrete] = PMCvConcreteLaw::UserCurve;
        AddPoints(curves.ConCurves[{}], PMCvConcreteLaw::UserCurve, concrete);
    }
    if (!bar.arPoint.empty()) {
        curves.Model[PMCvModel::Rebar] = PMCvRebarLaw::UserCurve;
        AddPoints(curves.BarCurves[PMCvBar::Rebar][{}], PMCvRebarLaw::UserCurve, bar);
    }
    return true;
}

bool CMeshPMCvDgnInputConverter::ConvertOption(const CDgnInput& input, DGN_MESH_PMCV_OPTN& option) const
{
    if (!input.IsExist(CMeshedPMCurveOption::DataType)) {
        // Without options only a constant axial ratio is carried over from the table; for other
        // types the option keeps its own setting.
        if (m_table->nRatioType == PMCvRatioType::ConstantAxial)
            option.RatioType = PMCvRatioType::ConstantAxial;
        return true;
    }
    const auto* source = input.Get<CMeshedPMCurveOption>();
    if (!source) return false;
    option = {};
    option.Mode = source->nCentroid;
    // The ratio type is read from the table even when options are present; the options supply only
    // the centroid mode and the flags.
    option.RatioType = uint32_t(m_table->nRatioType);
    option.Flags[PMCvFlag::AutoTuning] = source->IsAutoTuning();
    option.Flags[PMCvFlag::DeductConcrete] = source->bBarLocation[0];
    option.Flags[PMCvFlag::DeductConcreteAtPureCompression] = source->bBarLocation[1];
    option.Flags[PMCvFlag::CappedLevel] = source->nRatioCheck == 0;
    return true;
}

bool CMeshPMCvDgnInputConverter::ConvertCode(DGN_MESH_PMCV_CODE& code) const
{
    // The inverse of MakeUnitTable, so a change to the copied values has to be made in both.
    std::copy_n(m_table->dValue, 12, code.Value);
    code.Value[PMCvCode::BarStrengthCap] = m_table->dValue[PMDgnValue::BarStrengthCap];
    code.Value[PMCvCode::ConcreteFactor] = m_table->dValue[PMDgnValue::ConcreteFactor];
    return true;
}
