// Entering and reading the model of an analysis document.
#include <cmath>
#include <span>

#include "platform/platform.h"
#include "platform/src/solver/model.h"
#include "platform/yssark.h"

using platform::OwnerOf;
using namespace platform::solver;

namespace {

bool AllFinite(std::span<const double> values)
{
    return std::all_of(values.begin(), values.end(), [](double v) { return std::isfinite(v); });
}

// Zero passes, which is how a full hinge or a component without a spring is entered.
bool AreStiffnesses(std::span<const double> values)
{
    return std::all_of(values.begin(), values.end(), [](double v) { return std::isfinite(v) && v >= 0.0; });
}

bool HasElement(const Model& model, uint32_t key, uint32_t type)
{
    const auto found = model.elements.find(key);
    return found != model.elements.end() && found->second.nType == type;
}

// The common way into the keyed records. Key 0 is refused; node searches use it for none. The hint
// at the end makes entry in ascending key order cheap, and a key already there has its record
// replaced. Results are discarded, because they no longer belong to the changed model.
template <class Key, class Record>
bool Store(Model& model, std::map<Key, Record>& records, Key key, const Record& record)
{
    if (key == 0) return false;
    records.insert_or_assign(records.end(), key, record);
    model.results.reset();
    return true;
}

// Leaves the caller's record as it was when the key is missing.
template <class Record>
bool Read(const std::map<uint32_t, Record>& records, uint32_t key, Record& record)
{
    const auto found = records.find(key);
    if (found == records.end()) return false;
    record = found->second;
    return true;
}

// The key after the last one that the beam has in these records.
template <class Record>
bool FreeKey(const Model& model, const std::map<uint64_t, Record>& records, uint32_t beam, uint64_t& key)
{
    if (!HasElement(model, beam, T_ELEMD_D::Beam)) return false;
    // Records of one beam stand together, ordered by their number, so the entry before this place
    // is the beam's last one, if it has any.
    const auto after = records.upper_bound(BeamKey(beam, UINT32_MAX));
    const uint64_t last = after == records.begin() ? 0 : std::prev(after)->first;
    // The highest number is taken, and one more would run into the keys of the next beam.
    if (last == BeamKey(beam, UINT32_MAX)) return false;
    // A beam with the numbers 1 and 3 gets 4; gaps are not filled. Without records, last belongs
    // to an earlier beam or is 0, and the beam gets number 1.
    key = std::max(last, BeamKey(beam, 0)) + 1;
    return true;
}

// Position along a direction that no grid of nodes follows, almost across an axis (0 x, 1 y, 2 z). It grows
// with every coordinate.
double SkewPosition(const T_NODED_D& p, int axis)
{
    constexpr double kAlongAxis = 1e-3;
    // The uneven factors keep nodes of a regular grid from sharing one position, so that few of
    // them crowd at the same place of the index.
    double position[] = {0.4142135623730951 * p.x, 0.5772156649015329 * p.y, 0.6931471805599453 * p.z};
    position[axis] *= kAlongAxis;
    return position[0] + position[1] + position[2];
}

// visit(key, node) for the nodes in the box between two corners.
template <class Visit>
void ForEachNodeIn(const Model& model, const T_NODED_D& low, const T_NODED_D& high, Visit visit)
{
    const double sides[] = {high.x - low.x, high.y - low.y, high.z - low.z};
    // The index that nearly ignores the longest side leaves the shortest stretch to search. A box
    // of 100 along x without width spans about 0.04 there instead of 41.
    const int axis = int(std::max_element(sides, sides + 3) - sides);
    const std::multimap<double, uint32_t>& index = model.nodeIndex[axis];
    const double last = SkewPosition(high, axis);
    // The position grows with every coordinate, so a node in the box cannot lie before the low
    // corner or after the high one. The stretch also holds nodes outside the box, which the
    // comparison of coordinates sorts out. Nodes are visited by position, not by key.
    for (auto entry = index.lower_bound(SkewPosition(low, axis));
         entry != index.end() && entry->first <= last; ++entry) {
        const T_NODED_D& node = model.nodes.at(entry->second);
        if (node.x >= low.x && node.x <= high.x && node.y >= low.y && node.y <= high.y && node.z >= low.z &&
            node.z <= high.z)
            visit(entry->second, node);
    }
}

}  // namespace

// --- CEditDataD ----------------------------------------------------------------------------------

bool CEditDataD::AddActl(const T_ACTLD_D& control)
{
    m_model.control = control;
    return true;
}

bool CEditDataD::AddStyp(const T_STYPD_D& type, bool)
{
    m_model.type = type;
    return true;
}

bool CEditDataD::AddMatl(uint32_t key, const T_MATLD_D& material)
{
    // Checks only that the values are numbers. Whether the material is elastic is decided when a
    // beam is defined.
    const double values[] = {material.Prop.dE, material.Prop.dPoisson, material.Prop.dWeight};
    return AllFinite(values) && Store(m_model, m_model.materials, key, material);
}

bool CEditDataD::AddSect(uint32_t key, const T_SECTD_D& section, bool, bool)
{
    return AllFinite(section.Stiffness.dValue) && Store(m_model, m_model.sections, key, section);
}

bool CEditDataD::AddThik(uint32_t key, const T_THIKD_D& thickness)
{
    return AllFinite(thickness.dThick) && Store(m_model, m_model.thicknesses, key, thickness);
}

bool CEditDataD::AddNode(uint32_t key, const T_NODED_D& node, bool)
{
    // One test covers the three coordinates, since an infinite or undefined one makes the sum so
    // too. It has to come before the index is touched, as such a value would upset its order.
    if (key == 0 || !std::isfinite(SkewPosition(node, 0))) return false;
    T_NODED_D old;
    const bool replaced = Read(m_model.nodes, key, old);
    for (int axis = 0; axis < 3; ++axis) {
        std::multimap<double, uint32_t>& index = m_model.nodeIndex[axis];
        // A moved node must lose its old entry, or searches would find it twice. Other nodes may
        // share the position, so the walk goes on to the right key; it ends because each stored
        // node has an entry in each index.
        if (replaced) {
            auto entry = index.lower_bound(SkewPosition(old, axis));
            while (entry->second != key) ++entry;
            index.erase(entry);
        }
        index.emplace(SkewPosition(node, axis), key);
    }
    T_NODED_D &low = m_model.low, &high = m_model.high;
    // The index already holds this node while the nodes do not yet, so a size of 1 means that it
    // is alone and the bounds start from it. With more nodes the bounds only widen: moving a node
    // inwards leaves them as they are.
    if (m_model.nodeIndex[0].size() == 1) low = high = node;
    low = {std::min(low.x, node.x), std::min(low.y, node.y), std::min(low.z, node.z)};
    high = {std::max(high.x, node.x), std::max(high.y, node.y), std::max(high.z, node.z)};
    return Store(m_model, m_model.nodes, key, node);
}

// Checks everything that the element refers to, so the lookups by key in Structure::MakeElements
// find their records. Materials, sections or thicknesses, and nodes therefore have to be entered
// before the elements that use them.
bool CEditDataD::AddElem(uint32_t key, const T_ELEMD_D& element, bool, bool)
{
    const bool beam = element.nType == T_ELEMD_D::Beam;
    if (!beam && element.nType != T_ELEMD_D::Plate) return false;
    // A key cannot change between beam and plate, because releases, beam loads and pressures
    // stored under it would then belong to the wrong kind of element.
    if (HasElement(m_model, key, beam ? T_ELEMD_D::Plate : T_ELEMD_D::Beam)) return false;
    if (!m_model.materials.contains(element.nMatl)) return false;
    if (beam ? !m_model.sections.contains(element.nProp) : !m_model.thicknesses.contains(element.nProp))
        return false;
    for (int i = 0; i < (beam ? 2 : 4); ++i)
        if (!m_model.nodes.contains(element.nNode[i])) return false;
    T_ELEMD_D old;
    // The old start node is read before Store replaces the record, as it is needed to find the
    // entry in beamStarts.
    const bool replaced = Read(m_model.elements, key, old);
    if (!Store(m_model, m_model.elements, key, element)) return false;
    // The start index changes only after Store has accepted the element, so a refused key leaves
    // no trace. Without the removal, a beam given a new first node would still be found at the old
    // one.
    if (beam && replaced) m_model.beamStarts.erase({old.nNode[0], key});
    if (beam) m_model.beamStarts.emplace(element.nNode[0], key);
    return true;
}

bool CEditDataD::AddFrls(T_FRLSD_K key, const T_FRLSD_D& release)
{
    // A negative end spring is refused: it could cancel the beam's own stiffness in
    // Beam::Condense.
    if (!HasElement(m_model, BeamOf(key), T_ELEMD_D::Beam) || !AreStiffnesses(release.dValue)) return false;
    return Store(m_model, m_model.releases, key, release);
}

bool CEditDataD::AddCons(T_CONSD_K key, const T_CONSD_D& support, bool)
{
    // With the node known to exist, the place that MakeSupports looks up is never -1.
    return m_model.nodes.contains(OwnerOf(key)) && Store(m_model, m_model.supports, key, support);
}

bool CEditDataD::AddNspr(T_NSPRD_K key, const T_NSPRD_D& spring, bool)
{
    if (!m_model.nodes.contains(OwnerOf(key)) || spring.nType > T_NSPRD_D::TensionOnly) return false;
    // Both the six linear stiffnesses and the one-way stiffness are checked, whichever of them the
    // type uses.
    if (!AreStiffnesses(spring.dSpring) || !AreStiffnesses({&spring.dValue, 1})) return false;
    return Store(m_model, m_model.springs, key, spring);
}

bool CEditDataD::AddStld(uint32_t key, const T_STLDD_D& loadCase)
{
    return Store(m_model, m_model.loadCases, key, loadCase);
}

bool CEditDataD::AddBodf(uint32_t key, const T_BODFD_D& weight)
{
    // The load case must exist first, since MakeLoads uses its place as a column of the load
    // matrix.
    if (!m_model.loadCases.contains(weight.nLoadCase) || !AllFinite(weight.dFactor)) return false;
    return Store(m_model, m_model.weights, key, weight);
}

bool CEditDataD::AddCnld(T_CNLDD_K key, const T_CNLDD_D& load, bool)
{
    if (!m_model.nodes.contains(OwnerOf(key)) || !m_model.loadCases.contains(load.nLoadCase)) return false;
    return AllFinite(load.dValue) && Store(m_model, m_model.nodeLoads, key, load);
}

bool CEditDataD::AddPres(T_PRESD_K key, const T_PRESD_D& pressure)
{
    // Only a plate takes pressure; the key's owner is looked up among the plates later.
    if (!HasElement(m_model, OwnerOf(key), T_ELEMD_D::Plate)) return false;
    if (!m_model.loadCases.contains(pressure.nOpt[T_PRESD_D::LoadCase])) return false;
    return AllFinite(pressure.dPressure) && Store(m_model, m_model.pressures, key, pressure);
}

bool CEditDataD::AddBmld(T_BMLDD_K key, const T_BMLDD_D& load)
{
    if (!HasElement(m_model, BeamOf(key), T_ELEMD_D::Beam)) return false;
    if (!m_model.loadCases.contains(load.nLoadCase)) return false;
    // Type and direction are checked before use, because the type less one picks the row of
    // dValue, here and in Beam::AddLoad.
    if (load.nType < BeamLoadType::Force || load.nType > BeamLoadType::DistributedMoment) return false;
    if (load.nDir < BeamLoadDirection::LocalX || load.nDir > BeamLoadDirection::GlobalZ) return false;
    const int count = load.PointCount();
    for (int i = 0; i < count; ++i)
        if (!(load.dPos[i] >= 0.0 && load.dPos[i] <= 1.0) || !std::isfinite(load.dValue[load.nType - 1][i]))
            return false;
    // Beam::AddLoad makes a piece only between ascending points, so points out of order would lose
    // load. Equal neighbours are allowed and form a step. Concentrated loads may stand in any
    // order.
    if (load.IsDistributed() && !std::is_sorted(load.dPos, load.dPos + count)) return false;
    return Store(m_model, m_model.beamLoads, key, load);
}

bool CEditDataD::ExistCnld(T_CNLDD_K key) const
{
    return m_model.nodeLoads.contains(key);
}

bool CEditDataD::DelBmld(T_BMLDD_K key)
{
    // Results are kept when there was nothing to delete.
    if (m_model.beamLoads.erase(key) == 0) return false;
    m_model.results.reset();
    return true;
}

// Returns the key of the nearest node within a millionth of the model's extent, or 0 when there is
// none. An extent of 50 gives a tolerance of 0.00005.
uint32_t CEditDataD::GetSamePointNodeFlag(double x, double y, double z) const
{
    const double tolerance = 1e-6 * m_model.Extent();
    uint32_t nearest = 0;
    double best = tolerance;
    ForEachNodeIn(m_model, {x - tolerance, y - tolerance, z - tolerance},
                  {x + tolerance, y + tolerance, z + tolerance}, [&](uint32_t key, const T_NODED_D& node) {
                      const double distance = std::hypot(node.x - x, node.y - y, node.z - z);
                      // The second condition lets in a first node exactly at the tolerance, so a
                      // matching node is found even when the tolerance is 0. Of nodes equally
                      // near, the first one visited stays.
                      if (distance < best || (distance == best && nearest == 0))
                          nearest = key, best = distance;
                  });
    return nearest;
}

// --- CAttrCtrlD ----------------------------------------------------------------------------------

bool CAttrCtrlD::GetNode(uint32_t key, T_NODED_D& node) const
{
    return Read(m_model.nodes, key, node);
}

bool CAttrCtrlD::GetElem(uint32_t key, T_ELEMD_D& element) const
{
    return Read(m_model.elements, key, element);
}

void CAttrCtrlD::GetElemKeyList(CArray<uint32_t>& keys) const
{
    keys.RemoveAll();
    for (const auto& element : m_model.elements) keys.Add(element.first);
}

// Finds beams by their first node alone: one that merely ends in the box or passes through it is
// not listed. Each beam has one entry in beamStarts and each node is visited once, so no key
// appears twice.
void CAttrCtrlD::GetBeamsFromBox(const T_NODED_D& low, const T_NODED_D& high, CArray<uint32_t>& keys) const
{
    keys.RemoveAll();
    ForEachNodeIn(m_model, low, high, [&](uint32_t node, const T_NODED_D&) {
        // Entries are ordered by node and then by beam, so those of one node follow each other
        // from here.
        for (auto beam = m_model.beamStarts.lower_bound({node, 0});
             beam != m_model.beamStarts.end() && beam->first == node; ++beam)
            keys.Add(beam->second);
    });
    // The nodes came in order of position, so the keys have to be sorted.
    std::sort(keys.begin(), keys.end());
}

bool CAttrCtrlD::GetBmld(uint32_t element, CArray<T_BMLDD_K>& keys, CArray<T_BMLDD_D>& loads) const
{
    keys.RemoveAll();
    loads.RemoveAll();
    // Keys of one beam are adjacent, so the walk starts at its lowest possible key and stops at
    // the first that belongs to another beam. Returns false with both arrays empty when the beam
    // has no loads.
    for (auto load = m_model.beamLoads.lower_bound(BeamKey(element, 0));
         load != m_model.beamLoads.end() && BeamOf(load->first) == element; ++load) {
        keys.Add(load->first);
        loads.Add(load->second);
    }
    return !keys.IsEmpty();
}

// Does not reserve the key: until a load is stored under it, the next call gives the same one.
// False for anything but a beam.
bool CAttrCtrlD::MakeKeyBmld(uint32_t element, T_BMLDD_K& key) const
{
    return FreeKey(m_model, m_model.beamLoads, element, key);
}

bool CAttrCtrlD::MakeKeyFrls(uint32_t element, uint32_t, T_FRLSD_K& key) const
{
    return FreeKey(m_model, m_model.releases, element, key);
}

// --- CYssarkDoc ----------------------------------------------------------------------------------

CDocument::~CDocument() = default;

// The editing, reading and results parts are given the same Model, so what one enters the others
// see. The model has to exist before they are set up.
CYssarkDoc::CYssarkDoc()
    : m_model(std::make_unique<Model>()), m_edit(*m_model), m_attr(*m_model), m_post(*m_model)
{
}

CYssarkDoc::~CYssarkDoc() = default;

// The document is made at the first call and is the same one for every caller.
CYssarkDoc* CYssarkDoc::GetDocPoint()
{
    static CYssarkDoc document;
    return &document;
}

CString CYssarkDoc::GetProgramPath() const
{
    return platform::GetProgramPath();
}

// Replaces the content of the model but keeps the object itself, since the three parts set up in
// the constructor were given that very object.
void CYssarkDoc::ClearAllData()
{
    *m_model = Model();
}
