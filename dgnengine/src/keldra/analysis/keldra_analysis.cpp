// Entering a model.
#include "keldra/keldra_analysis.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <set>
#include <string_view>

#include "keldra/base/divide.h"
#include "platform/sorvath_data.h"

using platform::kMaxPackedKey;
using platform::PackKey;

namespace {

// add(key, record) for the keys from firstKey on, up to the first false.
template <class Record, class Add>
bool AddEach(const CArray<Record>& records, int64_t firstKey, Add add)
{
    // An empty list gives true whatever firstKey is. The range test comes before the cast to UINT,
    // so a key can't wrap round: with firstKey 4294967295 the first record gets that key and the
    // second is refused. Records added before a false stay in the document.
    for (int64_t i = 0; i < records.GetSize(); ++i)
        if (firstKey < 1 || firstKey > UINT32_MAX - i || !add(UINT(firstKey + i), records[i])) return false;
    return true;
}

template <size_t Nodes>
T_ELEMD_D Element(UINT type, int64_t material, int64_t property, const int64_t (&nodes)[Nodes])
{
    T_ELEMD_D element{
        .nType = type, .nMatl = UINT(material), .nProp = UINT(property), .nHost2 = 2, .dHost = 0.0};
    for (size_t i = 0; i < Nodes; ++i) element.nNode[i] = UINT(nodes[i]);
    return element;
}

// The only key of the node or plate at a place; 0, which the document refuses, when it doesn't fit.
UINT KeyOfPlace(int64_t place)
{
    // Places count from 0 and keys from 1, so place 4 becomes PackKey(5, 1). ADD_PressureLoad
    // passes -1 for a record that has no plate left.
    return place >= 0 && place < kMaxPackedKey ? PackKey(UINT(place + 1), 1) : 0;
}

// The nodes of a plate, in their order.
using Corners = std::array<UINT, 4>;

template <class Node>
Corners CornersOf(const Node* nodes)
{
    return {UINT(nodes[0]), UINT(nodes[1]), UINT(nodes[2]), UINT(nodes[3])};
}

// Of the plate with that key; none for another element.
Corners CornersAt(const CAttrCtrlD& model, UINT key)
{
    T_ELEMD_D element;
    const bool plate = model.GetElem(key, element) && element.nType == T_ELEMD_D::Plate;
    return plate ? CornersOf(element.nNode) : Corners{};
}

// The keys of all plates on the same nodes.
std::map<Corners, std::set<UINT>> PlatesByCorners(const CAttrCtrlD& model)
{
    CArray<UINT> keys;
    model.GetElemKeyList(keys);
    std::map<Corners, std::set<UINT>> plates;
    // Elements that aren't plates all gather under four zeros, and the erase after the loop drops
    // them together. The order of the nodes counts: 1, 2, 3, 4 and 2, 3, 4, 1 are two entries.
    for (const UINT key : keys) plates[CornersAt(model, key)].insert(key);
    plates.erase(Corners{});
    return plates;
}

T_CONSD_D Support(std::string_view flags)
{
    // This writes just the characters given, without a terminator: "111" sets the first three
    // flags and leaves the rest as T_CONSD_D starts them.
    T_CONSD_D support;
    flags.copy(support.cFlag, flags.size());
    return support;
}

// Torsion constant of a solid rectangle (Roark).
double RectangleTorsion(double b, double h)
{
    // Equal sides have their own formula: sides of 2 give 2.25, where the general one below would
    // give about 2.2533.
    if (IsEqualTol(b, h, DGN_TOLERANCE)) return 2.25 * std::pow(b / 2.0, 4);
    const double a = std::max(b, h) / 2.0, c = std::min(b, h) / 2.0;
    return a * c * c * c * (16.0 / 3.0 - 3.36 * (c / a) * (1.0 - std::pow(c / a, 4) / 12.0));
}

// Number of equal steps for a gap.
double StepCount(double gap, double maxLength)
{
    if (maxLength <= 0.0 || gap <= maxLength) return 1.0;
    // Truncating a limit below 1 would make it 0 and leave the fmod below without a result, so
    // this case works with the exact quotient. The tolerance keeps a quotient that rounding put
    // just above a whole number from costing one more step.
    if (maxLength < 1.0) return std::ceil(gap / maxLength - DGN_TOLERANCE);
    // Whole units decide here: a gap of 1000 with a limit of 300 leaves 100, so there are 3 + 1 =
    // 4 steps. A gap of 1000.4 with a limit of 500 leaves nothing and gives 2 steps of 500.2, so a
    // step can pass the limit by a fraction.
    const bool remainder = std::fmod(std::trunc(gap), std::trunc(maxLength)) != 0.0;
    // The gap is longer than the limit here, so one step is never enough: 1.5 with a limit of 1.2
    // truncates to 1 and is raised to 2.
    return std::max(std::trunc(gap / maxLength) + (remainder ? 1.0 : 0.0), 2.0);
}

}  // namespace

CKeldra_Analysis::CKeldra_Analysis() : m_pDoc(std::make_unique<CYssarkDoc>()) {}

CKeldra_Analysis::~CKeldra_Analysis() = default;

// --- Settings ------------------------------------------------------------------------------------

void CKeldra_Analysis::ClearAnalysisData()
{
    m_pDoc->ClearAllData();
}

bool CKeldra_Analysis::ADD_AnalysisControlData()
{
    T_ACTLD_D control;
    control.nOpt[0] = control.nOpt[1] = 0;
    return m_pDoc->GetEditData()->AddActl(control);
}

bool CKeldra_Analysis::ADD_StructureType(int type)
{
    return m_pDoc->GetEditData()->AddStyp({.nType = UINT(type), .dGrav = CDgnMatlCommon::Get_g(0)}, false);
}

void CKeldra_Analysis::SetUnitIndexCurrent(T_DGN_UNIT_INDEX& unit)
{
    m_pDoc->GetUnitCtrl()->SetUnitIndexCurrent(unit, false);
}

CString CKeldra_Analysis::GetProgramPath()
{
    return m_pDoc->GetProgramPath();
}

// --- Materials, sections, thicknesses ------------------------------------------------------------

bool CKeldra_Analysis::ADD_MaterialData(const FEM_ANAL_MATERIAL& material)
{
    return ADD_MaterialData(CArray<FEM_ANAL_MATERIAL>{material});
}

bool CKeldra_Analysis::ADD_MaterialData(const CArray<FEM_ANAL_MATERIAL>& materials)
{
    // The key is the place in the list counted from 1. ADD_BeamData and ADD_PlateData store nMatl
    // without changing it, so nMatl has to be that number.
    return AddEach(materials, 1, [&](UINT key, const FEM_ANAL_MATERIAL& m) {
        const T_MATLD_D::Property property{m.strCode,  m.strGrade, m.dE,    m.dPoisson,
                                           m.dThermal, m.dWeight,  m.dMass, m.strHost};
        return m_pDoc->GetEditData()->AddMatl(key, {m.strType, m.strName, property});
    });
}

bool CKeldra_Analysis::ADD_SectionData(const CArray<FEM_ANAL_SECT>& sections)
{
    return AddEach(sections, 1, [&](UINT key, const FEM_ANAL_SECT& s) {
        FEM_ANAL_SECT_STIFF properties;
        // A shape that CalculateStiffness doesn't know ends the list here, with the sections
        // before it already added.
        if (!CalculateStiffness(s.strShape, s.dDim, properties)) return false;
        T_SECTD_D section{s.nKind,   s.strName, s.strShape, s.nShape, {s.dDim[0], s.dDim[1]},
                          s.nDesign, {},        {}};
        ConvertStiffness(properties, section.Stiffness);
        ConvertDesignData(properties, section.Design);
        return m_pDoc->GetEditData()->AddSect(key, section, true, false);
    });
}

bool CKeldra_Analysis::CalculateStiffness(const CString& shape, const double* dims, FEM_ANAL_SECT_STIFF& out)
{
    out.Init();
    return shape == L"SB" && CalculateStiffness_SB(dims, out);
}

bool CKeldra_Analysis::CalculateStiffness_SB(const double* dims, FEM_ANAL_SECT_STIFF& out)
{
    using Place = FEM_ANAL_SECT_STIFF;
    // Init comes before the null test, so out is reset even when dims is null and the result is
    // false.
    double* value = out.Init().dValue;
    if (!dims) return false;
    const double depth = dims[FEM_ANAL_SECT::Depth], width = dims[FEM_ANAL_SECT::Width];
    const double y = width / 2.0, z = depth / 2.0;
    value[Place::CentroidY] = y;
    value[Place::CentroidZ] = z;
    // A section without depth or width is accepted: it keeps its centroid, and the other values
    // stay as Init left them.
    if (IsZeroTol(depth, DGN_TOLERANCE) || IsZeroTol(width, DGN_TOLERANCE)) return true;

    const double A = depth * width;
    value[Place::Area] = value[Place::GrossArea] = A;
    value[Place::ShearAreaY] = value[Place::ShearAreaZ] = 5.0 / 6.0 * A;
    value[Place::Torsion] = RectangleTorsion(depth, width);
    value[Place::InertiaY] = A * depth * depth / 12.0;
    value[Place::InertiaZ] = A * width * width / 12.0;
    value[Place::FibreY] = value[Place::FibreY + 1] = y;
    value[Place::FibreZ] = value[Place::FibreZ + 1] = z;
    // First moment of half the section divided by its width: b * (h / 2) * (h / 4) / b = h * h /
    // 8, so a depth of 600 gives 45000.
    value[Place::ShearFactorZ] = depth * depth / 8.0;
    value[Place::ShearFactorY] = width * width / 8.0;
    const double corners[] = {-y, z, y, z, y, -z, -y, -z};
    std::copy_n(corners, 8, value + Place::Corners);
    return true;
}

// The document has the gross area after the shear factors.
void CKeldra_Analysis::ConvertStiffness(const FEM_ANAL_SECT_STIFF& properties, T_SECTD_STIFFNESS& out)
{
    using Place = FEM_ANAL_SECT_STIFF;
    const double* value = properties.dValue;
    double* next = out.dValue;
    *next++ = value[Place::Area];
    // Takes everything from ShearAreaY up to Corners as one block. The order of the indices in
    // FEM_ANAL_SECT_STIFF therefore matters: an index added inside the block shifts all values
    // after it.
    next = std::copy(value + Place::ShearAreaY, value + Place::Corners, next);
    *next++ = value[Place::GrossArea];
    std::copy(value + Place::Corners, value + Place::CentroidY, next);
}

void CKeldra_Analysis::ConvertDesignData(const FEM_ANAL_SECT_STIFF& properties, T_SECTD_DESIGN& out)
{
    std::copy_n(properties.dValue + FEM_ANAL_SECT_STIFF::CentroidY, 2, out.dValue);
}

bool CKeldra_Analysis::ADD_ThicknessData(const CArray<FEM_ANAL_THICK>& thicknesses)
{
    return AddEach(thicknesses, 1, [&](UINT key, const FEM_ANAL_THICK& t) {
        return m_pDoc->GetEditData()->AddThik(
            key, {0, t.nKind, {t.dThick[0], t.dThick[1]}, t.bHost, t.nHost, {t.dHost[0], t.dHost[1]}});
    });
}

// --- Nodes and elements --------------------------------------------------------------------------

bool CKeldra_Analysis::ADD_NodeData(const CArray<FEM_ANAL_NODE>& nodes)
{
    return AddEach(nodes, 1, [&](UINT key, const FEM_ANAL_NODE& node) {
        return m_pDoc->GetEditData()->AddNode(key, {node.x, node.y, node.z}, false);
    });
}

bool CKeldra_Analysis::ADD_BeamData(const CArray<FEM_ANAL_BEAM>& beams, __int64 firstKey)
{
    // Beams and plates both go through AddElem and so draw on one set of keys. With 10 beams from
    // key 1, the plates have to start at 11 or later.
    return AddEach(beams, firstKey, [&](UINT key, const FEM_ANAL_BEAM& beam) {
        const T_ELEMD_D element = Element(T_ELEMD_D::Beam, beam.nMatl, beam.nSect, beam.nNode);
        return m_pDoc->GetEditData()->AddElem(key, element, false, true);
    });
}

bool CKeldra_Analysis::ADD_PlateData(const CArray<FEM_ANAL_PLATE>& plates, __int64 firstKey)
{
    return AddEach(plates, firstKey, [&](UINT key, const FEM_ANAL_PLATE& plate) {
        const T_ELEMD_D element = Element(T_ELEMD_D::Plate, plate.nMatl, plate.nThick, plate.nNode);
        return m_pDoc->GetEditData()->AddElem(key, element, false, true);
    });
}

bool CKeldra_Analysis::ADD_BeamEndRelease(const CArray<FEM_ANAL_BEAM_RELEASE>& releases)
{
    for (const FEM_ANAL_BEAM_RELEASE& release : releases) {
        T_FRLSD_K key = 0;
        if (!m_pDoc->GetAttrCtrl()->MakeKeyFrls(UINT(release.nElem), UINT(release.nGroup), key)) return false;
        T_FRLSD_D record{.nKey2 = UINT(release.nGroup), .nHost = release.nHost};
        for (int end = 0; end < 2; ++end) {
            // A numeric 1 becomes the character '1'; other values, '1' among them, pass unchanged.
            // The second end follows the first in both arrays, Dof::Count places on.
            std::replace_copy(release.cRelease[end], release.cRelease[end] + Dof::Count,
                              record.cFlag + Dof::Count * end, '\1', '1');
            std::copy_n(release.dValue[end], Dof::Count, record.dValue + Dof::Count * end);
        }
        if (!m_pDoc->GetEditData()->AddFrls(key, record)) return false;
    }
    return true;
}

// --- Boundary conditions -------------------------------------------------------------------------

bool CKeldra_Analysis::ADD_BoundaryCondition(const CArray<FEM_ANAL_NODE>& nodes)
{
    return AddEach(nodes, 1, [&](UINT key, const FEM_ANAL_NODE& node) {
        // True here only means going on to the next node. A kind without a case below, such as
        // Free, is passed over the same way.
        if (!node.bBoundary) return true;
        const int i = int(key - 1);
        switch (node.nBoundary) {
            case BoundaryKind::Pin:
            case BoundaryKind::HeldX:
            case BoundaryKind::HeldY:
            case BoundaryKind::HeldZ: return ADD_Support_Pin(i, node.nBoundary);
            case BoundaryKind::Fix: return ADD_Support_Fix(i);
            case BoundaryKind::Semi: return ADD_NodalSpring(i, node, T_NSPRD_D::Linear);
            case BoundaryKind::CompressionSpring: return ADD_NodalSpring(i, node, T_NSPRD_D::CompressionOnly);
            case BoundaryKind::TensionSpring: return ADD_NodalSpring(i, node, T_NSPRD_D::TensionOnly);
            default: return true;
        }
    });
}

bool CKeldra_Analysis::ADD_Support_Fix(int i)
{
    return m_pDoc->GetEditData()->AddCons(KeyOfPlace(i), Support("111111"), false);
}

bool CKeldra_Analysis::ADD_Support_Pin(int i, UINT kind)
{
    const char* flags = "000";
    if (kind == BoundaryKind::Pin) flags = "111";
    if (kind == BoundaryKind::HeldX) flags = "100";
    if (kind == BoundaryKind::HeldY) flags = "010";
    if (kind == BoundaryKind::HeldZ) flags = "001";
    return m_pDoc->GetEditData()->AddCons(KeyOfPlace(i), Support(flags), false);
}

bool CKeldra_Analysis::ADD_NodalSpring(int i, const FEM_ANAL_NODE& node, int type)
{
    T_NSPRD_D spring{.nType = UINT(type)};
    if (type == T_NSPRD_D::Linear) {
        std::copy_n(node.dConstant, Dof::Count, spring.dSpring);
    } else {
        spring.nHost2 = 5;
        spring.dValue = node.dSpring;
    }
    return m_pDoc->GetEditData()->AddNspr(KeyOfPlace(i), spring, true);
}

int CKeldra_Analysis::GetBoundaryConditionNo(const CString& name)
{
    // Case doesn't count, so "FIX" is Fix too. A name that matches none of the three, the empty
    // one included, gives Pin.
    if (name.CompareNoCase(L"Fix") == 0) return BoundaryKind::Fix;
    if (name.CompareNoCase(L"Semi") == 0) return BoundaryKind::Semi;
    if (name.CompareNoCase(L"Free") == 0) return BoundaryKind::Free;
    return BoundaryKind::Pin;
}

// --- Load cases and loads ------------------------------------------------------------------------

bool CKeldra_Analysis::ADD_StaticLoadCase(const CArray<FEM_ANAL_LOADCASE>& loadCases)
{
    return AddEach(loadCases, 1, [&](UINT key, const FEM_ANAL_LOADCASE& loadCase) {
        return m_pDoc->GetEditData()->AddStld(key, {loadCase.strName, loadCase.strType, key});
    });
}

bool CKeldra_Analysis::ADD_StaticLoadCase()
{
    // Becomes load case 1, the one that Set_LoadCombination picks for reading results, so loads
    // meant for those results have to name load case 1.
    FEM_ANAL_LOADCASE loadCase;
    loadCase.strName = L"UL";
    loadCase.strType = L"USER";
    return ADD_StaticLoadCase({loadCase});
}

bool CKeldra_Analysis::ADD_SelfWeightData(const UINT& loadCase, const double& factor)
{
    return m_pDoc->GetEditData()->AddBodf(1, {loadCase, {0.0, 0.0, factor}, 0});
}

bool CKeldra_Analysis::ADD_PointLoadData(const CArray<FEM_ANAL_POINT_LOAD>& loads)
{
    CEditDataD& edit = *m_pDoc->GetEditData();
    for (const FEM_ANAL_POINT_LOAD& load : loads) {
        if (load.nNode > kMaxPackedKey) return false;
        UINT sequence = 1;
        // Looks for the first free sequence number, so several loads on one node stay separate
        // records: the first gets 1, the next 2. When all up to kMaxSequence are in use, the list
        // ends with false.
        while (edit.ExistCnld(PackKey(load.nNode, sequence)))
            if (++sequence > platform::kMaxSequence) return false;
        T_CNLDD_D record{.nLoadCase = load.nLoadCase, .nHost = load.nGroup};
        std::copy_n(load.dValue, Dof::Count, record.dValue);
        if (!edit.AddCnld(PackKey(load.nNode, sequence), record, false)) return false;
    }
    return true;
}

bool CKeldra_Analysis::ADD_PressureLoad(const CArray<FEM_ANAL_PLATE>& plates)
{
    const CAttrCtrlD& model = *m_pDoc->GetAttrCtrl();
    UINT place = 0;
    // True when the first plate has the nodes of element 1, the second those of element 2 and so
    // on, in the same node order; the place then serves as the key. The counter relies on all_of
    // going through the list in order.
    const bool inPlace = std::ranges::all_of(plates, [&](const FEM_ANAL_PLATE& plate) {
        return CornersOf(plate.nNode) == CornersAt(model, ++place);
    });
    std::map<Corners, std::set<UINT>> unloaded;
    if (!inPlace) unloaded = PlatesByCorners(model);

    // The key of a plate on the record's nodes, or else of that at its place; 0 when it has a load already.
    const auto take = [&](const FEM_ANAL_PLATE& plate, UINT key) -> UINT {
        if (inPlace) return key;
        auto found = unloaded.find(CornersOf(plate.nNode));
        if (found == unloaded.end()) found = unloaded.find(CornersAt(model, key));
        if (found == unloaded.end() || found->second.empty()) return 0;
        std::set<UINT>& keys = found->second;
        // Taking the key out keeps two records on the same nodes from loading one plate twice.
        // With plates 7 and 9 on the same nodes, records 3 and 4 get 7 and then 9, and a third
        // such record gets 0.
        return keys.extract(keys.contains(key) ? key : *keys.begin()).value();
    };
    return AddEach(plates, 1, [&](UINT key, const FEM_ANAL_PLATE& plate) {
        const double* p = plate.dPressure;
        // The absolute values are added so that 5 and -5 don't cancel out. An unloaded plate
        // returns before take, so it doesn't use up a key.
        if (std::fabs(p[0]) + std::fabs(p[1]) + std::fabs(p[2]) + std::fabs(p[3]) <= DGN_TOLERANCE)
            return true;
        const T_PRESD_D pressure{.nOpt = {1, 1, 1, 0, 1, 6, 0}, .dPressure = {-p[0], -p[1], -p[2], -p[3]}};
        // Signed and 64 bits wide so that 0 becomes place -1, for which KeyOfPlace gives 0 again;
        // the document refuses that key and the list ends with false.
        const int64_t loaded = take(plate, key);
        return m_pDoc->GetEditData()->AddPres(KeyOfPlace(loaded - 1), pressure);
    });
}

// --- Helpers -------------------------------------------------------------------------------------

bool CKeldra_Analysis::CreateNodeAxis(const CArray<double>& positions, double maxLength, CArray<double>& out)
{
    constexpr double kMaxSteps = 1e6;
    const CArray<double> given = positions;  // which may be the output
    out.RemoveAll();
    if (given.IsEmpty()) return true;
    // Later positions are tested through their gaps, so just the first needs a test of its own. A
    // false leaves out empty, as it is filled only at the end.
    if (std::isnan(maxLength) || !std::isfinite(given[0])) return false;

    CArray<double> axis{given[0]};
    for (int64_t i = 1; i < given.GetSize(); ++i) {
        const double gap = std::fabs(given[i] - given[i - 1]), steps = StepCount(gap, maxLength);
        // The upper bound is the number of steps so far. The limit also catches an infinite count
        // from a tiny maxLength, before steps is cast to int.
        if (!std::isfinite(gap) || double(axis.GetUpperBound()) + steps > kMaxSteps) return false;
        // A single step takes the given position itself, without rounding. Otherwise 0 and 1000
        // with a limit of 300 become 0, 250, 500, 750, 1000.
        if (steps == 1.0)
            axis.Add(given[i]);
        else
            for (int k = 1; k <= int(steps); ++k) axis.Add(given[i - 1] + gap / steps * k);
    }
    out.Copy(axis);
    return true;
}

double CKeldra_Analysis::GetStiffness_Axial(double a, double b)
{
    return a * b;
}

double CKeldra_Analysis::GetStiffness_Bending(double a, double b)
{
    return b * a * a * a;
}

double CKeldra_Analysis::Get_Ec(const CString& code, const CString& grade, double fck)
{
    return CDgnMatlDB().Get_Ec(code, grade, fck);
}

double CKeldra_Analysis::Get_Wc(const CString& code, const CString& grade, double fck, bool flag)
{
    return CDgnMatlDB().Get_Wc(code, grade, fck, flag);
}
