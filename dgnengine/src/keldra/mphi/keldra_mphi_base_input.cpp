// Reading a request, and the two logs.
#include "keldra/base/code_list.h"
#include "keldra/keldra_mphi_base.h"
#include "keldra/mphi/fixed_laws.h"
#include "keldra/section/bar_reach.h"
#include "platform/clipkit.h"
#include "platform/mfc_file.h"
#include "platform/outline_test.h"
#include "platform/platform.h"
#include "platform/sorvath_section.h"

using namespace mphi;
using Sect = DGN_CALC_MPHI_SECT;
using platform::CountsOnce;
using platform::CTextFile;

namespace {

// Upper bounds for the slices and iterations of a request, applied in Get_UserData.
constexpr int kMaxSlices = 10000, kMaxIterations = 1000;

bool ReadExtents(const DGN_SECT_STIFFNESS& stiffness, double (&extents)[4])
{
    // Concrete and steel extents must have the same order, since Get_SectData compares them index
    // by index.
    const double values[] = {stiffness.dDistPosY, stiffness.dDistNegY, stiffness.dDistPosZ,
                             stiffness.dDistNegZ};
    std::ranges::copy(values, extents);
    return AllFinite(values);
}

bool IsGeneral(const DGN_GSEC_SHAPE_D& shape)
{
    return shape.nKindA == SectionKind::General && shape.strShapeName == L"ZUV";
}

// It would count as a full disc.
bool IsPipeWithoutWall(const DGN_GSEC_SHAPE_D& shape)
{
    // The negated comparison also catches a wall thickness that is no number. MakeRegions then
    // reads no outline and so fails.
    return shape.nKindA == SectionKind::Regular && IsNamed(shape.strShapeName, L"P", L"PSTF") &&
           !(shape.dDim[ShapeDim::PipeWall] > 0.0);
}

bool HasPlacedBars(const Sect& sect)
{
    // Looks at what was entered, not at the units made from it. That is how Get_InputData tells
    // plain concrete from bars that couldn't be read.
    return sect.MemberType == MPhiMember::Column ? !sect.RebarColumn.arBar.IsEmpty()
                                                 : !sect.RebarPsc.arBar.IsEmpty();
}

void Widen(ConcreteBox& box, const CArray<DGN_GSEC_POLYGON>& outlines)
{
    for (const DGN_GSEC_POLYGON& polygon : outlines)
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) box.Widen(vertex.dX, vertex.dY);
}

void AddContours(CLIP_POLYGON& to, const CArray<DGN_GSEC_POLYGON>& polygons)
{
    for (const DGN_GSEC_POLYGON& polygon : polygons) {
        std::vector<T_POINT2D>& contour = to.aContour.emplace_back();
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) contour.emplace_back(vertex.dX, vertex.dY);
    }
}

// Leaves of the holes, which may overlap, what they take from the outlines. False for a coordinate that is no
// finite number.
bool KeepWithin(CArray<DGN_GSEC_POLYGON>& outlines, CArray<DGN_GSEC_POLYGON>& holes)
{
    // Only the overlap of holes and outlines is kept. A hole that lies half outside would
    // otherwise take away area that was never there.
    CLIP_POLYGON all, region, common;
    AddContours(all, holes);
    AddContours(region, outlines);
    if (!ClipPolygon(ClipOperation::Intersection, all, region, common)) return false;
    holes.RemoveAll();
    for (size_t i = 0; i < common.aContour.size(); ++i) {
        DGN_GSEC_POLYGON polygon;
        // Reading the first outline needs one to exist, and without any the intersection has no
        // contour. The clipped contours carry no material of their own, so they get that of the
        // first outline.
        polygon.nKind = outlines[0].nKind;
        for (const T_POINT2D& point : common.aContour[i]) polygon.arVertex.Add({point.x, point.y});
        // What a hole leaves standing in its middle is an outline.
        (common.aHole[i] ? outlines : holes).Add(std::move(polygon));
    }
    return true;
}

// The confined part of the concrete, which has been moved by (dx, dy) with the steel. False for outlines that
// count twice, reach far outside or have a coordinate that is no finite number.
bool MakeCore(const DGN_GSEC_SHAPE_D& shape, const DGN_CALC_MPHI_POLYGON_DATA& concrete,
              const DGN_CALC_MPHI_POLYGON_DATA& steel, double dx, double dy, DGN_CALC_MPHI_POLYGON_DATA& core)
{
    constexpr double kCoreReach = 0.1;
    core = {MPhiRegion::Core, shape.arCoreOuter, shape.arCoreInner};
    for (auto* const polygons : {&core.Outer, &core.Inner})
        for (DGN_GSEC_POLYGON& polygon : *polygons) {
            // A core contour without a material of its own takes the concrete's. The concrete must
            // therefore have an outline, which MakeRegions checks before the call.
            if (polygon.nKind == 0) polygon.nKind = concrete.Outer[0].nKind;
            for (DGN_GSEC_VERTEX& vertex : polygon.arVertex) vertex = {vertex.dX + dx, vertex.dY + dy};
        }
    // Tested before the section's holes are added, as those may well overlap the core's own.
    if (!CountsOnce(core.Outer, core.Inner)) return false;
    ConcreteBox section;  // that of a filled tube may be entered as the tube
    Widen(section, concrete.Outer);
    Widen(section, steel.Outer);
    for (const DGN_GSEC_POLYGON& polygon : core.Outer)
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex)
            if (section.IsFarFrom(vertex.dX, vertex.dY, kCoreReach)) return false;
    // Holes of the section may run through the core or lie outside it, so they are added first and
    // then cut down to the core.
    core.Inner.Append(concrete.Inner);
    return KeepWithin(core.Outer, core.Inner);
}

void AppendLine(const CString& path, const CString& text)
{
    // The file is opened for this one line and closed again with the temporary.
    CTextFile(path, CTextFile::Append).Write(text + L"\n");
}

}  // namespace

void CKeldra_MPhiBase::Init_InputData()
{
    // Clears what an earlier request has left, so that one object can serve several. Readers rely
    // on it: they may return without setting a value that doesn't apply, such as the bar area of a
    // steel section.
    CurUnit.Initialize();
    CodeUnit.Initialize();
    MemberType = 0;
    ShapeKind = SectionKind::Regular;
    ShapeName.Empty();
    SectArea = Inertia0 = Inertia90 = Ec = 0.0;
    for (double* const extents : {ConcExtent, SteelExtent, SectExtent}) std::fill_n(extents, 4, 0.0);
    // Otherwise Fibres() would go on returning the section of the request before.
    ForgetFibres();
    Matl.Initialize();
    UltOption.Initialize();

    ConcPolys = SteelPolys = {};
    ConcUnits = SteelUnits = {};
    BaseRbarUnits = RbarUnits = {};
    BaseTndnUnits = TndnUnits = {};
    CurrAngle = IyyCurr = CentCurr = 0.0;
    DistTop = DistBot = ConcTop = ConcBot = SteelTop = SteelBot = RbarTop = RbarBot = TndnTop = TndnBot = 0.0;

    RbarAreaSum = EpyTndn = AxialTolRatio = MaxPhi = 0.0;
    GovernOption = SliceCount = MaxIter = 0;
    for (double* const load : {LoadSum, Load1, Load2, Load3}) std::fill_n(load, 3, 0.0);
    UseLoad3 = DeductConc = false;
    // The neutral value of these factors is 1, so they can't be cleared to 0 with the rest.
    Set_Rb_Fact(1.0);
    Set_Rs_Fact(1.0);
    std::ranges::fill(m_dUserFactor[0], 1.0);
}

int CKeldra_MPhiBase::Get_InputData(const Sect& request)
{
    CodeUnit.Initialize();
    // The units of the request are remembered because Calc_MPhiCurve converts the result back to
    // them.
    CurUnit = request.UnitIndex;
    // A copy, since the conversion to code units and the readers change it while the request is
    // constant.
    Sect sect = request;
    // Has to come before any reader, so that loads, dimensions and bars are all taken in code
    // units.
    if (!Cng_UnitFromCodeData(sect)) return MPhiStatus::BadUnits;
    SetBridgeType(request.BridgeType);
    bool plainSteel;
    Get_GenlData(sect, MemberType, plainSteel);
    // The logs must be open before the readers of bars and tendons, which list their units there.
    OpenLogs(sect);

    // The order matters: the section is read according to the kind of material, and the bars are
    // checked against the concrete's regions. The first reader that fails decides the status.
    if (!Get_UserData(sect)) return MPhiStatus::BadUserData;
    if (!Get_MatlData(sect)) return MPhiStatus::BadMaterials;
    if (!Is_Frame()) return MPhiStatus::NoFrameMember;
    if (!Get_SectData(sect)) return MPhiStatus::BadSection;
    if (!Get_RbarData(sect)) return MPhiStatus::BadRebarData;
    if (!Get_AreaUnit(sect)) return MPhiStatus::NoAreaUnits;
    // A general section may be of plain concrete, but must not become so because its bars are damaged.
    const bool mayLackBars =
        Matl.MatlKind == Matl.ConcreteSection && ShapeName == L"ZUV" && !HasPlacedBars(sect);
    // The bars are always read first; a failure is then forgiven only for plain concrete.
    if (!Get_RbarUnit(sect) && !mayLackBars) return MPhiStatus::NoRebarUnits;
    if (!Get_TndnUnit(sect)) return MPhiStatus::BadTendons;
    return Get_EtcData(sect) ? MPhiStatus::Ok : MPhiStatus::BadUnits;
}

int CKeldra_MPhiBase::Get_GenlData(const Sect& sect, int& memberType, bool& plainSteel) const
{
    memberType = sect.MemberType;
    plainSteel = sect.Matl.MatlKind == sect.Matl.SteelSection &&
                 (sect.Shape.nKindA == SectionKind::Regular || sect.Shape.nKindA == SectionKind::General);
    return 0;
}

bool CKeldra_MPhiBase::Get_UserData(Sect& sect)
{
    MaxIter = std::clamp(sect.MaxIter, 1, kMaxIterations);
    // Capped at 0.2, so a ratio of 0.5 becomes 0.2.
    AxialTolRatio = std::min(sect.AxialTolRatio, 0.2);
    UseLoad3 = sect.UseLoad3;
    GovernOption = sect.GovernOption;
    // Stays 0 unless it is wanted, so that an unused value can't fail the check at the end.
    MaxPhi = sect.UseMaxPhi ? sect.MaxPhi : 0.0;

    // A wide rectangle gets ten slices more for every four times that its height goes into its width.
    double slices = std::max(sect.SliceCount, 2);
    if (sect.Shape.nKindA == SectionKind::Regular && IsNamed(sect.Shape.strShapeName, L"B", L"SB")) {
        const double H = sect.Shape.dDim[0], B = sect.Shape.dDim[1];
        // With H = 1 and B = 9 the ratio 9 / 4 = 2.25 is rounded down to 2, which adds 20 slices.
        // Below a ratio of four nothing is added.
        slices += 10.0 * std::floor(Divide(B, H) / 4.0);
    }
    // The count stays a double until it is capped, since a very flat rectangle could exceed an
    // int. A count that is no number fails the comparison and becomes 2.
    SliceCount = slices >= 2.0 ? int(std::min(slices, double(kMaxSlices))) : 2;

    for (int i = 0; i < 3; ++i) {
        Load1[i] = sect.Load1[i];
        Load2[i] = sect.Load2[i];
        // Zero when not in use, so that later sums can include Load3 without asking.
        Load3[i] = UseLoad3 ? sect.Load3[i] : 0.0;
        LoadSum[i] = Load2[i] + Load3[i] + Load1[i];
    }
    // The sum is finite only if its three parts are, so one test covers the axial loads. A
    // tolerance ratio that is no number passes through the min above and is caught here.
    return AllFinite(LoadSum[sect.Axial], AxialTolRatio, MaxPhi);
}

bool CKeldra_MPhiBase::Get_MatlData(Sect& sect)
{
    Matl = sect.Matl;
    UltOption = sect.UltOption;
    // Limits are tested only where their option is on; what stands in unused fields doesn't
    // matter.
    if (UltOption.UseMaxStrain && !AllFinite(UltOption.MaxStrain)) return false;
    if (UltOption.UseOption && !AllFinite(UltOption.ConcLimit, UltOption.RbarCompLimit)) return false;
    switch (Matl.MatlKind) {
        case DGN_CALC_MPHI_MATL::SteelSection: return Get_MatlData_STL(sect);
        case DGN_CALC_MPHI_MATL::ConcreteSection: return Get_MatlData_CON(sect);
        case DGN_CALC_MPHI_MATL::CompositeSection: return Get_MatlData_SRC(sect);
        default: return true;
    }
}

// --- Section -------------------------------------------------------------------------------------

bool CKeldra_MPhiBase::Get_SectData(Sect& sect)
{
    ShapeName = sect.Shape.strShapeName;
    ShapeKind = sect.Shape.nKindA;
    // Must come before the tests below, which go by the member. The copy in sect keeps the kind
    // that was requested.
    if (ShapeName == L"CMPW") Matl.MatlKind = Matl.ConcreteSection;
    if (Matl.MatlKind == Matl.SteelSection && !Get_SectData_STL(sect)) return false;
    if (Matl.MatlKind == Matl.ConcreteSection && !Get_SectData_CON(sect)) return false;
    if (Matl.MatlKind == Matl.CompositeSection && !Get_SectData_SRC(sect)) return false;
    // On each side the farther of concrete and steel counts. The one that a section lacks has been
    // set to 0 by Init_InputData.
    for (int i = 0; i < 4; ++i) SectExtent[i] = std::max(ConcExtent[i], SteelExtent[i]);
    return true;
}

bool CKeldra_MPhiBase::ReadConcreteSection(const Sect& sect)
{
    const DGN_SECT_STIFFNESS& stiffness = sect.Stiff[sect.ConcreteStiff];
    SectArea = stiffness.dArea;
    Inertia0 = stiffness.dInertiaY;
    Inertia90 = stiffness.dInertiaZ;
    return ReadExtents(stiffness, ConcExtent) && AllFinite(SectArea, Inertia0, Inertia90);
}

bool CKeldra_MPhiBase::Get_SectData_CON(Sect& sect)
{
    const bool regular = sect.Shape.nKindA == SectionKind::Regular;
    const CString& name = sect.Shape.strShapeName;
    const bool column =
        IsGeneral(sect.Shape) || (regular && IsNamed(name, L"B", L"P", L"SR", L"SB", L"OCT", L"SOCT", L"TRK",
                                                     L"STRK", L"HTRK", L"ZUV"));
    const bool beam =
        sect.Shape.nKindA == SectionKind::Prestressed || (regular && IsNamed(name, L"T", L"SB"));
    // The member type decides which list applies. SB is accepted in either, T only in a beam and a
    // general section only in a column.
    const bool accepted = MemberType == MPhiMember::Column ? column : MemberType == MPhiMember::Beam && beam;
    return accepted && ReadConcreteSection(sect);
}

bool CKeldra_MPhiBase::Get_SectData_STL(Sect& sect)
{
    const bool tube = sect.Shape.nKindA == SectionKind::Regular &&
                      IsNamed(sect.Shape.strShapeName, L"B", L"P", L"BSTF", L"PSTF");
    return (tube || IsGeneral(sect.Shape)) && ReadExtents(sect.Stiff[sect.SteelStiff], SteelExtent);
}

bool CKeldra_MPhiBase::Get_SectData_SRC(Sect& sect)
{
    const bool filledTube =
        (sect.Shape.nKindA == SectionKind::Regular || sect.Shape.nKindA == SectionKind::Composite) &&
        IsNamed(sect.Shape.strShapeName, L"SBSF", L"SPSF", L"EPC");
    // A filled section needs the extents of both materials, each from its own stiffness record.
    return (filledTube || IsGeneral(sect.Shape)) && ReadExtents(sect.Stiff[sect.SteelStiff], SteelExtent) &&
           ReadConcreteSection(sect);
}

// Turns the shape into regions about its centroid: the outer concrete, the confined core if
// wanted, and the steel. With factors, each polygon is also weighted by its modulus. False if
// outlines count twice, the core is unusable or no region results.
bool CKeldra_MPhiBase::MakeRegions(const Sect& sect, bool withCore, bool withFactors)
{
    const DGN_GSEC_SHAPE_D& shape = sect.Shape;
    const int matlKind = sect.Matl.MatlKind;
    // Moves the centroid to the origin. Get_RbarUnit moves the bars by the same amount, and the
    // two must agree.
    const double dx = -shape.dCentX, dy = -shape.dCentY;
    const bool plain =
        IsOneOf(shape.nKindA, SectionKind::Regular, SectionKind::General, SectionKind::Prestressed);
    const CSorvath_Tool tool;
    DGN_CALC_MPHI_POLYGON_DATA concrete, core, steel;
    double size[6], steelSize[6];
    // A shape kind that fits no branch leaves the outlines empty, which ends in the false at the
    // bottom.
    if (matlKind == Matl.CompositeSection && (plain || shape.nKindA == SectionKind::Composite))
        tool.Get_SectionPolygonData_SRC(shape, concrete.Outer, concrete.Inner, steel.Outer, steel.Inner, size,
                                        steelSize, dx, dy);
    else if (matlKind == Matl.ConcreteSection && plain)
        tool.Get_SectionPolygonData(shape, concrete.Outer, concrete.Inner, size, dx, dy);
    else if (matlKind == Matl.SteelSection && plain && !IsPipeWithoutWall(shape))
        tool.Get_SectionPolygonData(shape, steel.Outer, steel.Inner, size, dx, dy);
    if (!CountsOnce(concrete.Outer, concrete.Inner) || !CountsOnce(steel.Outer, steel.Inner)) return false;

    const auto modulus = [&](int id) {
        // An id of 0 means no material and leads to NoLaw, not to a search of the map.
        const Law& law = id == 0 ? NoLaw() : LawOf(sect.Matl.MatlMap, uint32_t(id));
        return law.Type == FimpType::Concrete ? ConcreteModulus(law) : SteelModulus(law, true);
    };
    const auto weigh = [&](DGN_CALC_MPHI_POLYGON_DATA& region) {
        if (!withFactors) return;
        const double reference = modulus(sect.Matl.EcMatlId);
        for (auto* const polygons : {&region.Outer, &region.Inner})
            for (DGN_GSEC_POLYGON& polygon : *polygons) {
                const double E = modulus(polygon.nKind);
                // The ratio to the reference modulus: 200000 against 25000 gives 8. Where either
                // is 0 there is no ratio and the polygon counts once.
                polygon.dFactor = IsZeroTol(reference, kTol) || IsZeroTol(E, kTol) ? 1.0 : E / reference;
            }
    };
    weigh(concrete);
    weigh(steel);

    ConcPolys = SteelPolys = {};
    if (withCore && !concrete.Outer.IsEmpty()) {
        if (!MakeCore(shape, concrete, steel, dx, dy, core)) return false;
        // The core becomes a hole of the outer concrete, and the core's holes are given back as
        // outlines, or they would be taken off twice. With an outline of 100, a core of 60 and a
        // hole of 10 inside it, the outer part is 100 - 10 - 60 + 10 = 40 and the core 60 - 10 =
        // 50, together 90.
        concrete.Inner.Append(core.Outer);
        concrete.Outer.Append(core.Inner);
        weigh(core);
    }
    // The outer concrete has to come first, as Get_RbarUnit measures the bars against
    // ConcPolys[0].
    if (!concrete.Outer.IsEmpty()) ConcPolys.Add(std::move(concrete));
    if (core.Kind == MPhiRegion::Core) ConcPolys.Add(std::move(core));
    if (!steel.Outer.IsEmpty()) SteelPolys.Add(std::move(steel));
    return !ConcPolys.IsEmpty() || !SteelPolys.IsEmpty();
}

// --- Bars and tendons ----------------------------------------------------------------------------

template <class UNIT>
void CKeldra_MPhiBase::LogUnits(const wchar_t* heading, const wchar_t* label, const CArray<UNIT>& units) const
{
    if (!DevLogOn) return;
    Print_Text_Dev(heading, 0, kNoValue, kNoValue, kNoValue);
    Print_Text_Dev(L"// Type, Number, Cent_y, Cent_z, Area.", 0, kNoValue, kNoValue, kNoValue);
    // The units are numbered from 1, since Print_Text_Dev writes the values of a line only for a
    // number of at least 1. The headings pass 0.
    int number = 0;
    for (const UNIT& unit : units) Print_Text_Dev(label, ++number, unit.Cent_y, unit.Cent_z, unit.Area);
}

bool CKeldra_MPhiBase::Get_RbarUnit(Sect& sect)
{
    BaseRbarUnits.RemoveAll();
    if (Matl.MatlKind == Matl.SteelSection) return true;
    const bool hasBars = !sect.RebarColumn.arBar.IsEmpty() || !sect.RebarColumn.arRow.IsEmpty();
    // Bars of a composite section matter only when the user gives the greatest strain and bars
    // have been entered. Otherwise it is a success without units.
    if (Matl.MatlKind == Matl.CompositeSection && !(UltOption.UseMaxStrain && hasBars)) return true;

    const DGN_GSEC_SHAPE_D& shape = sect.Shape;
    const double dx = -shape.dCentX, dy = -shape.dCentY;
    const CSorvath_Tool tool;
    CArray<DGN_GSEC_MBAR_ZUV> bars;
    if (MemberType == MPhiMember::Column)
        tool.Get_RebarPosiData_Column(shape, sect.RebarColumn, bars, dx, dy);
    else if (MemberType == MPhiMember::Beam && shape.nKindA == SectionKind::Regular)
        tool.Get_RebarPosiData_Beam(shape, sect.RebarBeam, bars, dx, dy);
    else if (MemberType == MPhiMember::Beam && shape.nKindA == SectionKind::Prestressed)
        tool.Get_RebarPosiData_PSC(shape, sect.RebarPsc, bars, dx, dy);
    // Also reached when the member type and shape kind fit none of the readers. Get_InputData
    // decides whether a section may do without bars.
    if (bars.IsEmpty()) return false;
    // A bar far outside the concrete rejects the whole input. The box spans the outer outlines, so
    // the regions must have been made before.
    if (MemberType == MPhiMember::Column && !ConcPolys.IsEmpty()) {
        ConcreteBox concrete;
        Widen(concrete, ConcPolys[0].Outer);
        for (const DGN_GSEC_MBAR_ZUV& bar : bars)
            if (concrete.IsFarFrom(bar.dX, bar.dY)) return false;
    }

    RbarAreaSum = 0.0;
    for (const DGN_GSEC_MBAR_ZUV& bar : bars) {
        // Without laws by id both ids are 0 and the bar's own materials are not passed on.
        BaseRbarUnits.Add({.Cent_y = bar.dX,
                           .Cent_z = bar.dY,
                           .Dia = bar.dDia,
                           .Area = bar.dArea,
                           .MatlId = m_bLawsById ? bar.nMatlId : 0,
                           .ConcMatlId = m_bLawsById ? bar.nConcMatlId : 0});
        RbarAreaSum += bar.dArea;
    }
    LogUnits(L"// RBAR ++++++++++++++++++++++++++++++++++++++++++++++++", L"R", BaseRbarUnits);
    return true;
}

bool CKeldra_MPhiBase::Get_TndnUnit(Sect& sect)
{
    BaseTndnUnits = sect.Tendon;
    // Logged before the check, so that the log also shows the values that make it fail. An empty
    // list of tendons passes.
    LogUnits(L"// TNDN ++++++++++++++++++++++++++++++++++++++++++++++++", L"T", BaseTndnUnits);
    return std::ranges::all_of(BaseTndnUnits, [](const DGN_CALC_MPHI_TNDN_UNIT& tendon) {
        return AllFinite(tendon.Cent_y, tendon.Cent_z, tendon.Area) && AllFinite(tendon.Prop);
    });
}

bool CKeldra_MPhiBase::Is_Deg00(double angle) const
{
    return IsDeg00(angle);
}

bool CKeldra_MPhiBase::Is_Deg90(double angle) const
{
    return IsDeg90(angle);
}

// --- Logs ----------------------------------------------------------------------------------------

void CKeldra_MPhiBase::OpenLogs(const Sect& sect)
{
    // Needs both a mode and a path. The flag must be set before the first line is printed, as
    // Print_Text_Dev writes nothing without it.
    DevLogOn = sect.DevMode > sect.NoLog && !sect.DevPath.IsEmpty();
    DevLogPath = DevLogOn ? sect.DevPath : CString();
    if (DevLogOn) {
        // Opening the file empties it, and the temporary closes it at once. Each later line
        // appends.
        if (sect.DevMode == sect.NewLog) CTextFile{DevLogPath, CTextFile::Truncate};
        // The blank line separates this run from the earlier ones. The test for the file must come
        // before the title is printed, which would create it.
        if (sect.DevMode == sect.AppendLog && _waccess(DevLogPath, 0) == 0)
            Print_Text_Dev(L"\n", 0, kNoValue, kNoValue, kNoValue);
        Print_Text_Dev(L"++ " + sect.Title, 0, kNoValue, kNoValue, kNoValue);
    }

    UserLogOn = sect.UserMode > sect.NoLog && !sect.UserPath.IsEmpty();
    UserLogPath = UserLogOn ? sect.UserPath : CString();
    if (UserLogOn) {
        if (sect.UserMode == sect.NewLog) CTextFile{UserLogPath, CTextFile::Truncate};
        Print_Text_User(true, L"++ " + sect.Title + L" ++");
    }
}

void CKeldra_MPhiBase::Print_Text_Dev(const CString& text, int number, double a, double b, double c) const
{
    if (!DevLogOn) return;
    CString line = text;
    // With number 0 the line is text alone, as for titles and headings. Otherwise the number and
    // three columns follow; a value equal to kNoValue adds just the blanks between columns.
    if (number >= 1) {
        line.AppendFormat(L"   %8d", number);
        for (const double value : {a, b, c}) {
            line += L"   ";
            if (!IsEqualTol(value, kNoValue, kTol)) line.AppendFormat(L"%16g", value);
        }
    }
    AppendLine(DevLogPath, line);
}

void CKeldra_MPhiBase::Print_Text_Dev(const CString& text, double value) const
{
    if (DevLogOn) CTextFile(DevLogPath, CTextFile::Append).Print(L"%s = %16g\n", text, value);
}

void CKeldra_MPhiBase::Print_Text_User(bool, const CString& text) const
{
    if (UserLogOn) AppendLine(UserLogPath, text);
}

void CKeldra_MPhiBase::Print_Text_User_Table_Top(bool on) const
{
    // The two labels are equally wide, so the columns after them line up for each kind of section.
    const CString type =
        Matl.MatlKind == Matl.ConcreteSection ? L"      Type              " : L"         Type           ";
    // The same rule that closes the table is also drawn above and below its heading.
    Print_Text_User_Table_Bottom(on);
    Print_Text_User(on, type + L"Strength(+)       Strength(-)     Displacement(+)   Displacement(-) ");
    Print_Text_User_Table_Bottom(on);
}

void CKeldra_MPhiBase::Print_Text_User_Table_Bottom(bool on) const
{
    Print_Text_User(
        on, L"  -------------------------------------------------------------------------------------------");
}
