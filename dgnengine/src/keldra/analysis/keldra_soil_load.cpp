/*
 * Turns soil layers or a user's pressure diagram into pressures on a wall over its depth, and
 * reads off the pressure at each floor. CALC_LOAD checks the input, keeps it in m_Input for the
 * other methods, fills the diagram and then derives the floor pressures from it. Depths count
 * downward from the surface at 0, so floors above ground have negative depths. A result with a
 * number that is not finite is cleared as a whole and reported as false.
 */
#include "keldra/keldra_soil_load.h"

#include <numeric>

#include "keldra/analysis/numbers.h"
#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_math.h"

CKeldraSoilLoad::~CKeldraSoilLoad() = default;

bool CKeldraSoilLoad::CALC_LOAD(const DGNSOIL_LOAD_INP& inp, DGNSOIL_LOAD_RES& res)
{
    res.Init();
    if (!CheckData(inp)) return false;
    // The depth and water methods read m_Input, so it has to be set before any of them runs.
    // Rejected input leaves the former one in place.
    m_Input = inp;
    if (inp.nType == SoilInputType::Layers) CalcSoil(res.arPress);
    if (inp.nType == SoilInputType::UserDiagram) CalcUser(res.arPress);
    // For other input types the diagram is still empty here, and every floor is listed with
    // pressure 0.
    CalcFloorForce(res);
    res.dFoundationDepth = CalcFoundationLevel();

    bool finite = AreFinite(res.dFoundationDepth, GetWaterLevel());
    for (const DGNSOIL_RES_PRESS& layer : res.arPress)
        finite &= AreFinite(layer.dThick, layer.dTopPressure, layer.dBottomPressure);
    for (const DGNSOIL_RES_FLOOR& floor : res.arFloor) finite &= AreFinite(floor.dPressure);
    if (!finite) res.Init();
    return finite;
}

bool CKeldraSoilLoad::CheckData(const DGNSOIL_LOAD_INP& inp)
{
    if (inp.arStoryHeight.IsEmpty()) return false;
    if (inp.nType == SoilInputType::UserDiagram) {
        // Rounded depths can leave the lower point of a jump a hair higher.
        const auto rises = [](const DGNSOIL_USER_FORC& point, const DGNSOIL_USER_FORC& next) {
            return IsLessTol(next.dDepth, point.dDepth, std::max(DGN_TOLERANCE, 1e-5 * point.dDepth));
        };
        const CArray<DGNSOIL_USER_FORC>& points = inp.User.arPoint;
        return !points.IsEmpty() && std::ranges::adjacent_find(points, rises) == points.end();
    }
    if (inp.nType != SoilInputType::Layers) return true;
    // SetSoilLevel indexes the last layer and relies on there being one. The comparison also
    // rejects a thickness that is NaN.
    return !inp.Soil.arLayer.IsEmpty() &&
           std::ranges::all_of(inp.Soil.arLayer,
                               [](const DGNSOIL_PROP& layer) { return layer.dThick >= 0.0; });
}

// --- Depths and water ----------------------------------------------------------------------------

// Subtracted, not negated: a floor at the surface has the depth 0, not -0.
double CKeldraSoilLoad::GetFirstFloorLevel() const
{
    if (m_Input.nType == SoilInputType::Layers) return 0.0 - m_Input.Soil.dFirstFloor;
    return m_Input.nType == SoilInputType::UserDiagram ? 0.0 - m_Input.User.dFirstFloor : 0.0;
}

double CKeldraSoilLoad::GetWaterLevel() const
{
    return m_Input.nType == SoilInputType::Layers ? -m_Input.Soil.dWaterLevel : 0.0;
}

double CKeldraSoilLoad::CalcFoundationLevel() const
{
    // A first floor 1000 above the surface and two storeys of 3000 give -1000 + 6000 = 5000.
    return std::accumulate(m_Input.arStoryHeight.begin(), m_Input.arStoryHeight.end(), GetFirstFloorLevel());
}

double CKeldraSoilLoad::Get_g() const
{
    return CDgnMatlCommon::GetGbyCode(m_Input.nDgnCode);
}

// Unit weight of water in the units of the design code.
double CKeldraSoilLoad::GetWaterDensity() const
{
    constexpr double kMass = 1e-9;  // t/mm³
    constexpr int kLbf = 4, kInch = 3, kNewton = 2, kMillimetre = 0, kUnitWeight = 18;
    const int code = m_Input.nDgnCode;
    if (IsAciMetric(code) || IsOneOf(code, 114, 116, 121, 124, 131, 132, 133, 134, 136, 199))
        return Get_g() * kMass;
    if (IsAciInch(code))
        return CSorvathUnit::ConvertSrcUnitData2TgtUnit(kLbf, kInch, kNewton, kMillimetre, kUnitWeight,
                                                        CDgnMatlCommon::Get_g(0) * kMass);
    // For other ids water has no weight: CalcSoilPress then deducts no buoyancy and CalcWaterPress
    // adds nothing.
    return 0.0;
}

// --- The diagram ---------------------------------------------------------------------------------

void CKeldraSoilLoad::CalcSoil(Diagram& diagram) const
{
    // The order matters: levels come from the thicknesses, the cut needs the levels, the soil
    // pressure needs the cut layers, and the water pressure is added to values that CalcSoilPress
    // assigns.
    SetSoilData(diagram);
    SetSoilLevel(diagram);
    DivideSoilLayer(diagram);
    CalcSoilPress(diagram);
    CalcWaterPress(diagram);
}

void CKeldraSoilLoad::SetSoilData(Diagram& diagram) const
{
    for (const DGNSOIL_PROP& layer : m_Input.Soil.arLayer) {
        // Dunham's relation to the blow count.
        const double phi = m_Input.Soil.bFrictionFromN ? std::sqrt(12.0 * layer.dN) + 15.0 : layer.dFriction;
        // CalcSoilPress hands the angle to std::sin, hence radians. A blow count of 12 gives 12 +
        // 15 = 27 degrees.
        diagram.Add({layer.dThick, phi * CDgnMathFunc::Get_trrad(), layer.dWeight, GetWaterDensity()});
    }
}

// The last layer reaches down to the lowest floor.
void CKeldraSoilLoad::SetSoilLevel(Diagram& diagram) const
{
    double depth = 0.0;
    for (DGNSOIL_RES_PRESS& layer : diagram) {
        layer.dTop = depth;
        layer.dBottom = depth += layer.dThick;
    }
    // Layers are only ever extended, not cut at the foundation. With layers of 2000 and 3000 and a
    // foundation at 6000, the second one grows to 4000.
    if (!(CalcFoundationLevel() > depth)) return;
    DGNSOIL_RES_PRESS& last = diagram[diagram.GetUpperBound()];
    last.dBottom = CalcFoundationLevel();
    last.dThick = last.dBottom - last.dTop;
}

// Cuts the layer that holds the water table.
void CKeldraSoilLoad::DivideSoilLayer(Diagram& diagram) const
{
    const double water = GetWaterLevel();
    for (int64_t i = 0; i < diagram.GetSize(); ++i) {
        // Strict comparisons leave a water table on a layer boundary uncut, so no piece of zero
        // thickness arises. A layer from 0 to 5000 with water at 2000 becomes pieces of 2000 and
        // 3000.
        if (!(diagram[i].dTop < water && water < diagram[i].dBottom)) continue;
        diagram.InsertAt(i + 1, diagram[i]);
        diagram[i].dBottom = diagram[i + 1].dTop = water;
        for (const int64_t part : {i, i + 1})
            diagram[part].dThick = diagram[part].dBottom - diagram[part].dTop;
        return;
    }
}

// K times the effective vertical stress.
void CKeldraSoilLoad::CalcSoilPress(Diagram& diagram) const
{
    const DGNSOIL_SOIL_DATA& soil = m_Input.Soil;
    const double surcharge = soil.dSurchargeFactor * soil.dSurcharge;
    double sigma = 0.0;
    for (DGNSOIL_RES_PRESS& layer : diagram) {
        const double s = std::sin(layer.dFriction);
        // Testing the top is enough, because DivideSoilLayer has left no layer with the water
        // table inside it.
        const bool submerged = IsGreaterEqualTol(layer.dTop, GetWaterLevel(), DGN_TOLERANCE);
        // Rankine's active coefficient or Jaky's at rest: 30 degrees give 1/3 or 0.5.
        layer.dK = soil.bActive ? (1.0 - s) / (1.0 + s) : 1.0 - s;
        layer.dLayerWeight = (layer.dWeight - (submerged ? layer.dWaterWeight : 0.0)) * layer.dThick;
        // The top takes the stress before this layer's weight is added, the bottom the stress
        // after it. With K = 0.5, a soil factor of 1.6, a factored surcharge of 8 and a first
        // layer weighing 10, the pressures are 4 and 12.
        layer.dTopPressure = layer.dK * (soil.dSoilFactor * sigma + surcharge);
        sigma += layer.dLayerWeight;
        layer.dBottomPressure = layer.dK * (soil.dSoilFactor * sigma + surcharge);
    }
}

void CKeldraSoilLoad::CalcWaterPress(Diagram& diagram) const
{
    const double water = GetWaterLevel();
    for (DGNSOIL_RES_PRESS& layer : diagram) {
        const double gradient = m_Input.Soil.dWaterFactor * layer.dWaterWeight;
        // Water presses with its full depth, without K. Above the table the maximum holds the
        // share at 0.
        layer.dTopPressure += gradient * std::max(layer.dTop - water, 0.0);
        layer.dBottomPressure += gradient * std::max(layer.dBottom - water, 0.0);
    }
}

void CKeldraSoilLoad::CalcUser(Diagram& diagram) const
{
    CArray<DGNSOIL_USER_FORC> points = m_Input.User.arPoint;
    if (points.GetSize() == 1) {  // holds for the whole wall
        const auto [depth, pressure] = points[0];
        points = {{0.0, pressure}, {std::max(depth, CalcFoundationLevel()), pressure}};
    }
    for (int64_t i = 1; i < points.GetSize(); ++i) {
        const DGNSOIL_USER_FORC& top = points[i - 1];
        DGNSOIL_USER_FORC& bottom = points[i];
        // Lifts a point that CheckData let pass slightly too high, so no thickness is negative.
        // The next layer starts from the corrected depth.
        bottom.dDepth = std::max(bottom.dDepth, top.dDepth);
        diagram.Add({.dThick = bottom.dDepth - top.dDepth,
                     .dTopPressure = top.dPressure,
                     .dBottomPressure = bottom.dPressure,
                     .dTop = top.dDepth,
                     .dBottom = bottom.dDepth});
    }
}

void CKeldraSoilLoad::CalcFloorForce(DGNSOIL_LOAD_RES& res) const
{
    const auto add = [&](double depth) {
        res.arFloor.Add({depth, GetForceByLevel(depth, res.arPress, true)});
    };
    double depth = GetFirstFloorLevel();
    add(depth);
    for (const double height : m_Input.arStoryHeight) add(depth += height);
}

// At a jump, `upper` selects the pressure just above the depth, otherwise the one just below it.
double CKeldraSoilLoad::GetForceByLevel(double depth, const CArray<DGNSOIL_RES_PRESS>& diagram, bool upper)
{
    if (depth < 0.0 || diagram.IsEmpty()) return 0.0;
    const auto endsHere = [&](int64_t i) { return IsSameValue(depth, diagram[i].dBottom); };
    // A diagram that begins below the surface has its first pressure there too.
    const double begin = diagram[0].dTop;
    const bool atSurface = IsSameValue(depth, 0.0) && IsGreaterEqualTol(begin, 0.0, DGN_TOLERANCE);
    if ((atSurface && upper) || ((atSurface || IsSameValue(depth, begin)) && !endsHere(0)))
        return diagram[0].dTopPressure;
    const int64_t last = diagram.GetUpperBound();
    if (depth > diagram[last].dBottom) return diagram[last].dBottomPressure;
    for (int64_t i = 0; i <= last; ++i) {
        const DGNSOIL_RES_PRESS& layer = diagram[i];
        // Say layers end at 3000, 3000 and 5000, and the pressure jumps from 20 to 35 at 3000.
        // With `upper` the first layer answers 20; without it that layer is skipped and the second
        // returns the third's top pressure, 35.
        if (!upper && i < last && endsHere(i + 1)) continue;  // two points at one depth make a jump
        if (endsHere(i)) return upper || i == last ? layer.dBottomPressure : diagram[i + 1].dTopPressure;
        if (depth > layer.dTop && depth < layer.dBottom)
            return std::lerp(layer.dTopPressure, layer.dBottomPressure,
                             Divide(depth - layer.dTop, layer.dThick));
    }
    return 0.0;
}
