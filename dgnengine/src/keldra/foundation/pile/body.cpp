// The pile as a structural member: its section, allowable axial force and moment capacity.
#include "keldra/foundation/pile/pile.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_section.h"
#include "platform/tellimar.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

using Result = DGN_CALC_FDN_PILE_BODY_RES;

// A UserSteel pile counts as steel only as a pipe. With another shape it skips corrosion, and
// Calc_PileBody finds no check for it.
bool IsSteel(const Body& body)
{
    return IsOneOf(body.nPileType, PileType::SteelPipe, PileType::SteelWithoutSegments) ||
           (body.nPileType == PileType::UserSteel && body.nShape == ShapeIndex::Pipe);
}

// --- Section ---

// False for a shape that no pile has.
bool SetOutline(Result& res)
{
    // Works on the dimensions in res, so after corrosion a second call gives the reduced outline.
    const double D = res.dDim[PileDim::Diameter];
    const double width = res.dDim[PileDim::Width], height = Height(res);
    if (Fdn::Is_RoundType(res.nShape)) {
        res.dPerimeter = CDgnMathFunc::Get_pi() * D;
        res.dAreaGross = CDgnMathFunc::Get_pi() * D * D / 4;
    } else if (IsOneOf(res.nShape, ShapeIndex::Rectangle, ShapeIndex::H)) {
        // An H pile is taken by its enclosing rectangle: 0.3 by 0.3 gives a perimeter of 1.2 and a
        // gross area of 0.09.
        res.dPerimeter = 2 * (width + height);
        res.dAreaGross = width * height;
    } else {
        return false;
    }
    return true;
}

// A round pile corrodes from the outside, the plates of other shapes from both sides.
bool Corrode(const Body& body, Result& res, DGN_SECT_STIFFNESS& section)
{
    const double c = body.dCorrosion;
    if (!NoneNegative(c)) return false;
    if (Fdn::Is_RoundType(body.nShape)) {
        // The inner diameter stays as it was. With a diameter of 0.5, a wall of 0.012 and
        // corrosion of 0.002, the results are 0.496 and 0.010, and the inside remains 0.476.
        res.dDim[PileDim::Diameter] -= 2 * c;
        res.dDim[PileDim::Wall] -= c;
    } else {
        for (int i = ShapeDim::Height; i <= ShapeDim::SecondFlange; ++i) {
            // A zero marks a dimension the shape does not use. Reducing it would turn it negative
            // and fail the pile in the test below.
            if (res.dDim[i] == 0.0) continue;
            res.dDim[i] -= 2 * c;
            if (!AllPositive(res.dDim[i])) return false;
        }
    }
    if (!AllPositive(res.dDim[PileDim::Diameter], res.dDim[PileDim::Wall])) return false;
    // This also holds when the caller wants the section only, since SetSection runs before the
    // check flag is read.
    if (body.dSegLength <= 0.0 && body.nPileType != PileType::SteelWithoutSegments) return false;
    if (!CSorvath_Tool().Calc_SectRegular(body.nShape, res.dDim, section, CString())) return false;
    // The area and inertias copied from the body belong to the full section, so those of the
    // corroded one replace them.
    res.dArea = section.dArea;
    res.dIy = section.dInertiaY;
    res.dIz = section.dInertiaZ;
    return SetOutline(res);
}

// Gives for steel also the section after corrosion.
bool SetSection(const Body& body, Result& res, DGN_SECT_STIFFNESS& steel)
{
    // The width has to be positive because SlendernessLoss later divides by it.
    if (!AllPositive(Width(body)) || !NoneNegative(body.dLength)) return false;
    res.nShape = body.nShape;
    std::copy(std::begin(body.dDim), std::end(body.dDim), res.dDim);
    res.dArea = body.dArea;
    res.dIy = body.dIy;
    res.dIz = body.dIz;
    // The width before corrosion is kept, so L / D does not change with corrosion.
    res.dDia = Width(body);
    res.dLength = body.dLength;
    if (!SetOutline(res) || (IsSteel(body) && !Corrode(body, res, steel))) return false;
    res.dAreaUsed = body.nUseGrossArea ? res.dAreaGross : res.dArea;
    // For these piles the given area overrides both the gross and the net choice above.
    if (!IsSteel(body) && Fdn::Is_EXTPile(body.nExtType)) res.dAreaUsed = body.dAreaExt;
    return NoneNegative(res.dArea, res.dAreaGross, res.dAreaUsed, res.dPerimeter, res.dIy, res.dIz);
}

// --- Reductions of the axial force, in percent ---

// One percent for each unit of L / D above `from`.
double SlendernessLoss(const Result& res, double from, double most)
{
    // With a length of 40, a diameter of 0.5 and `from` at 60, L / D is 80 and the loss is 20
    // percent.
    return Clamp(res.dLength / res.dDia - from, 0.0, most);
}

double JointLoss(const Body& body, int joints)
{
    // Three joints of the ten percent type lose 30 percent, or 15 with the half-loss method.
    const double perJoint = body.nJointType == PileJointType::TenPercent ? 10 : 5;
    return joints * (body.nJointMethod == PileJointMethod::HalfLoss ? perJoint / 2 : perJoint);
}

double Reduced(double force, double loss)
{
    // The floor at zero is needed because the loss can pass 100: the steel slenderness loss alone
    // may reach 130, and joints add to it.
    return Max(1 - loss / 100, 0.0) * force;
}

// --- Cast in place ---

int BarLayers(const Body& body)
{
    // Counts the leading complete layers and stops at the first incomplete one, so a layer filled
    // in after a gap is ignored.
    int n = 0;
    while (n < Body::kBarLayers &&
           !(body.dBarLen1[n] <= 0.0 || body.nBarNum[n] <= 0 || body.dBarArea[n] <= 0.0))
        ++n;
    return n;
}

// Design moment strength of the round section without axial force, in kNm. The column works in N and mm.
double MomentStrength(int code, const Body& body)
{
    using namespace dgn::def;
    enum Quantity
    {
        Length = 1,
        Area = 9,
        Moment = 12,
        Stress = 17
    };
    const auto toColumn = [](Quantity kind, double value) {
        return CSorvathUnit::ConvertSrcUnitData2TgtUnit(enForceN, enLengthMm, enForceKn, enLengthM, kind,
                                                        value);
    };
    // Only dEc may be zero; the other three must be positive.
    if (!AllPositive(body.dFck, body.dFy, body.dEs) || !NoneNegative(body.dEc)) return kMissing;

    constexpr int kSpiral = 2, kStressBlock = 3;
    CKeldra_RC_Column_Base_USD_LSD column(code);
    column.Reset_Variables();
    column.Set_CodeUnitIndex(enLengthMm, enForceN);
    column.SetHoopType(kSpiral);
    column.Get_DgnConPhiDef(code, column.m_dUserFactor[0], 0);
    column.SetTypeStressStrain(kStressBlock);
    column.m_dFc = toColumn(Stress, body.dFck);
    column.m_dEc = toColumn(Stress, body.dEc);
    column.m_dFy = column.m_dFys = toColumn(Stress, body.dFy);
    column.m_dEs = toColumn(Stress, body.dEs);
    column.m_dEcuUser = 0.003;

    DGN_GSEC_SHAPE_D shape;
    shape.strShapeName = "SR";
    for (size_t i = 0; i < std::size(body.dDim); ++i) shape.dDim[i] = toColumn(Length, body.dDim[i]);
    shape.dCentX = shape.dCentY = shape.dDim[PileDim::Diameter] / 2;
    DGN_GSEC_REBAR_COLUMN bars;
    for (int i = 0; i < BarLayers(body); ++i) {
        // The ring must lie nearer the edge than the centre: a diameter of 1.0 and a depth of 0.1
        // leave a ring radius of 0.4.
        if (!AllPositive(body.dDim[PileDim::Diameter] / 2 - body.dBarLen1[i], body.dBarLen2[i]))
            return kMissing;
        DGN_GSEC_MBAR_COLUMN ring;
        ring.nCount[0] = body.nBarNum[i];
        ring.dDepth = toColumn(Length, body.dBarLen1[i]);
        ring.dDia[0][0] = toColumn(Length, body.dBarLen2[i]);
        ring.dArea[0][0] = toColumn(Area, body.dBarArea[i]);
        bars.arRow.Add(ring);
    }

    _UMD_RC_PM curve;
    _UMD_RC_COL_SECT_CHK balance;
    double phiPnmax = 0.0, phi = 0.0, phiPn = 0.0, phiMnx = 0.0, phiMny = 0.0, ratio = 0.0;
    if (!column.Set_InputData_Sect(false, shape, bars, 0.0) ||
        !column.Get_PMCurve(0.0, curve, balance, phiPnmax, 0.0))
        return kMissing;
    column.Set_Force(0.0, 1.0, 0.0, 1.0, 0.0, 0.0, 0.0);
    if (!column.Check_PnMn(0.0, curve, phi, phiPn, phiMnx, phiMny, ratio, nullptr)) return kMissing;
    // Dividing by one kNm in column units brings the moment back: 2.5e8 N mm becomes 250.
    return phiMnx > 0.0 ? phiMnx / toColumn(Moment, 1.0) : kMissing;
}

void CheckCastInPlace(int code, const Body& body, Result& res)
{
    // The cap governs once dFck exceeds 34000.
    res.dAllowStress = Min(0.25 * body.dFck, 8500);
    res.dBarAllowStress = 0.4 * body.dFy;
    for (int i = 0; i < BarLayers(body); ++i) res.dBarArea += body.nBarNum[i] * body.dBarArea[i];
    // Slenderness reduces the concrete share only. With a net area of 0.777, a stress of 6000 and
    // L / D of 70, the concrete gives 4662 less 10 percent, about 4196, and the bars then add
    // their full force.
    const double concrete =
        Reduced((res.dArea - res.dBarArea) * res.dAllowStress, SlendernessLoss(res, 60, 80));
    res.dAllowForce = res.dBarArea * res.dBarAllowStress + concrete;
    // Without bars the moment keeps its initial value, and the column analysis is not run.
    if (res.dBarArea > 0.0)
        res.dAllowMoment = res.dBarArea < res.dAreaGross ? MomentStrength(code, body) : kMissing;
}

}  // namespace

// Fills the section first and returns 1 at once if no check is asked. Otherwise it finds the
// joints, then the allowable force and moment for the kind of pile. A return of 0 can leave the
// section in res.
int Fdn::Calc_PileBody(int code, const Body& body, Result& res, int check)
{
    res.Initialize();
    DGN_SECT_STIFFNESS steel;
    if (!SetSection(body, res, steel)) return 0;
    if (!check) return 1;

    constexpr double kMostSegments = 1e9;
    const double segments = body.dSegLength <= 0.0 ? 1.0 : body.dLength / body.dSegLength;
    // The negated comparison also rejects NaN, and the limit keeps the rounded count within an
    // int.
    if (!(segments <= kMostSegments)) return 0;
    // A length of 25 in segments of 10 rounds up to 3 segments and so 2 joints. A length of zero
    // would give -1, hence the floor.
    res.nJoint = std::max(dgn_math_lib::round_up(segments) - 1, 0);
    const double jointLoss = JointLoss(body, res.nJoint);

    if (IsSteel(body)) {
        res.dAllowStress = IsLessTol(body.dFy, 320000, DGN_TOLERANCE) ? 140000 : 190000;
        res.dAllowForce = Reduced(res.dArea * res.dAllowStress, SlendernessLoss(res, 100, 130) + jointLoss);
        // The modulus is that of the corroded section.
        res.dAllowMoment = body.dFy * steel.dModulusY;
    } else if (body.nPileType == PileType::Precast) {
        res.dAllowForce = Reduced(body.dAllowForce, SlendernessLoss(res, 85, 110) + jointLoss);
        res.dAllowMoment = Is_EXTPile(body.nExtType) ? body.dAllowMomentExt : body.dAllowMoment;
    } else if (body.nPileType == PileType::CastInPlace) {
        CheckCastInPlace(code, body, res);
    } else {
        return 0;
    }
    res.bCalc = NoneNegative(res.dAllowForce, res.dAllowMoment);
    // Both values are cleared when either fails, so a caller never gets half a result.
    if (!res.bCalc) res.dAllowForce = res.dAllowMoment = 0.0;
    return res.bCalc;
}
