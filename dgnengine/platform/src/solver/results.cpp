// Running an analysis document and reading its results.
#include "platform/src/solver/analysis.h"
#include "platform/yssark.h"

using namespace platform::solver;

namespace {

// Null when no run is held, so a caller that finds a state here may also read the structure in
// results.
const State* Selected(const Model& model)
{
    return model.results ? model.results->Selected() : nullptr;
}

// The 54 values of a beam in the third array of the section solver.
bool WriteEighths(const Beam& beam, const State& state, double* values)
{
    // The start force is worked out once, and the force at each station follows from it.
    const Vector<6> start = beam.StartForce(state.displacements, state.factors);
    auto sections = Matrix<6, 9>::Map(values);
    // Column 0 is the start, column 1 the end and columns 2 to 8 the inner eighths. So i = 3 puts
    // the section at 0.375 in column 4, which begins at values[24].
    sections.col(0) = beam.SectionForce(start, state.factors, 0.0, Beam::Side::After);
    sections.col(1) = beam.SectionForce(start, state.factors, 1.0, Beam::Side::Before);
    for (int i = 1; i < 8; ++i)
        sections.col(i + 1) = beam.SectionForce(start, state.factors, i / 8.0, Beam::Side::Before);
    return sections.allFinite();
}

// The three arrays of the section solver, which hold zeros.
bool WriteArrays(const Model& model, const Structure& structure, const State& state, double* A, double* B,
                 double* C)
{
    std::copy(state.displacements.begin(), state.displacements.end(), A);
    std::copy(state.reactions.begin(), state.reactions.end(), B);
    // Lies behind the displacements, in the last six places of A. It is summed in place and so
    // counts on the zeros already there.
    auto resultant = Vector<6>::Map(A + state.displacements.size());
    int first = 0;
    for (const auto& [key, node] : model.nodes) {
        resultant += state.reactions.segment<6>(first);
        // Moments are taken about the origin: a reaction of 10 along z at x = 2 adds -20 about y.
        resultant.tail<3>() += Cross(ToVector(node), state.reactions.segment<3>(first));
        first += 6;
    }

    size_t written = 0;
    for (const auto& [key, element] : model.elements) {
        // C has one block fewer than there are nodes, so with five nodes only the first four
        // elements by key are written. An element that isn't a beam still takes up a block and
        // leaves it zero.
        if (written == model.nodes.size() - 1) break;
        double* values = C + CYssarkDoc::kSectionValues * written++;
        const int beam = PlaceOf(structure.beamKeys, key);
        if (beam >= 0 && !WriteEighths(structure.beams[beam], state, values)) return false;
    }
    return true;
}

}  // namespace

bool CYssarkDoc::RunBatchAnalysis(bool, bool)
{
    // Dropped first, so a failed run leaves no results instead of old ones.
    m_model->results.reset();
    const auto analysis = std::make_shared<Analysis>();
    if (!analysis->structure.Assemble(*m_model) || !analysis->SolveCases()) return false;
    m_model->results = analysis;
    return true;
}

bool CYssarkDoc::RunSectionSolver(double* A, double* B, double* C)
{
    m_model->results.reset();
    const size_t n = m_model->nodes.size();
    // Clears whichever arrays were given. The test of n keeps n - 1 from wrapping round when there
    // are no nodes.
    const auto fail = [&] {
        if (A) std::fill_n(A, (n + 1) * 6, 0.0);
        if (B) std::fill_n(B, n * 6, 0.0);
        if (C && n > 0) std::fill_n(C, (n - 1) * kSectionValues, 0.0);
        return false;
    };
    // Called here for the zeros alone. The returns before WriteArrays can then be plain, while a
    // failure within it may leave half-written arrays that need clearing again.
    fail();
    const auto analysis = std::make_shared<Analysis>();
    const Structure& structure = analysis->structure;
    if (!A || !B || !C || !analysis->structure.Assemble(*m_model)) return false;
    // On springs that act one way a load case may have no solution by itself.
    if (structure.oneWaySprings.empty() && !analysis->SolveCases()) return false;
    // Every load case counts once, and the selection stays with the results that are kept.
    if (!analysis->Select(Eigen::VectorXd::Ones(structure.caseKeys.size()))) return false;
    if (!WriteArrays(*m_model, structure, *analysis->Selected(), A, B, C)) return fail();
    m_model->results = analysis;
    return true;
}

bool CPostCtrlD::MakeMainAnalysisData(int) const
{
    return m_model.results != nullptr;
}

bool CPostCtrlD::SelectLoadCombNew(const T_LCOMD_D& combination, int, int)
{
    // Without a run there is nothing to combine.
    if (!m_model.results) return false;
    Analysis& analysis = *m_model.results;
    const std::vector<uint32_t>& cases = analysis.structure.caseKeys;
    Eigen::VectorXd factors = Eigen::VectorXd::Zero(cases.size());
    for (const T_LCOMD_D::Term& term : combination.Entry) {
        if (term.nKind == T_LCOMD_D::Unused) continue;
        const int place = PlaceOf(cases, term.nLoadCase);
        // One term that can't be resolved rejects the whole combination. The earlier selection
        // goes too, or its forces would pass for those of this one.
        if (term.nKind != T_LCOMD_D::LoadCase || place < 0) {
            analysis.Deselect();
            return false;
        }
        // Terms that name the same case add up: 1.2 and 0.5 give 1.7.
        factors[place] += term.dFactor;
    }
    return analysis.Select(factors);
}

bool CPostCtrlD::GetStrbNew(uint32_t element, T_STRBD_D& forces, void*, void*, bool) const
{
    const State* state = Selected(m_model);
    const int place = state ? PlaceOf(m_model.results->structure.beamKeys, element) : -1;
    if (place < 0) return false;
    const Beam& beam = m_model.results->structure.beams[place];
    const Vector<6> start = beam.StartForce(state->displacements, state->factors);
    T_STRBD_D result;
    // Each quarter has its own two ends, so an inner point appears twice: 0.25 closes the first
    // quarter from before and opens the second from after. A jump there keeps both values.
    for (int i = 0; i < 4; ++i) {
        auto ends = Matrix<6, 2>::Map(result.dValue[i]);
        ends.col(0) = beam.SectionForce(start, state->factors, i / 4.0, Beam::Side::After);
        ends.col(1) = beam.SectionForce(start, state->factors, (i + 1) / 4.0, Beam::Side::Before);
        if (!ends.allFinite()) return false;
    }
    // Written only once all quarters are finite; on failure the caller's record stays as it was.
    forces = result;
    return true;
}

bool CPostCtrlD::GetStrpNew_L(uint32_t element, T_STRPD_DL& forces, void*, void*) const
{
    const State* state = Selected(m_model);
    const int place = state ? PlaceOf(m_model.results->structure.plateKeys, element) : -1;
    if (place < 0) return false;
    const T_STRPD_DL result = m_model.results->structure.plates[place].Forces(state->displacements);
    // A single NaN or infinity makes the sum non-finite, so one test covers the corner.
    for (const auto& corner : result.dValue)
        if (!std::isfinite(Vector<30>::Map(corner).sum())) return false;
    forces = result;
    return true;
}

bool CPostCtrlD::GetReacNew(uint32_t node, T_REACD_D& reaction, void*, void*) const
{
    const State* state = Selected(m_model);
    const int place = state ? PlaceOf(m_model.results->structure.nodeKeys, node) : -1;
    if (place < 0) return false;
    Vector<6>::Map(reaction.dValue) = state->reactions.segment<6>(6 * place);
    return true;
}

// Reads the model alone, so it needs no run.
bool CPostCtrlD::calcPlaneLocalVector(uint32_t element, double axes[3][3]) const
{
    const auto found = m_model.elements.find(element);
    if (found == m_model.elements.end() || found->second.nType != T_ELEMD_D::Plate) return false;
    T_NODED_D corners[4];
    for (int i = 0; i < 4; ++i) corners[i] = m_model.nodes.at(found->second.nNode[i]);
    return PlateAxes(corners, axes);
}

// Turns the forces in place. Both sets of axes have one axis per row.
void CPostCtrlD::ConvertStrp_UCS(const double from[3][3], const double to[3][3], T_STRPD_DL& forces)
{
    constexpr double kParallel = 1e-3;
    const Matrix<3> target =
        ToMatrix(from) * ToMatrix(to).transpose();  // its axes as columns, in the plate's
    // The new x is the target's x projected onto the plate. Where that is almost normal to the
    // plate, its projection has no usable direction and the target's y serves instead.
    Vector<2> x = target.col(0).head<2>();
    if (x.norm() < kParallel) x = target.col(1).head<2>();
    x.normalize();
    // Seen from the other side, y runs the other way and sagging becomes hogging.
    const double side = target(2, 2) < -kParallel ? -1.0 : 1.0;
    // Rows are the new x and y in the plate's axes. For x = (0, 1) on the same side they are (0,
    // 1) and (-1, 0), which swaps Nxx and Nyy and negates Nxy.
    Matrix<2> turn;
    turn << x[0], x[1], -side * x[1], side * x[0];

    const auto turnTensor = [&](double* xxYyXy, double sign) {
        Matrix<2> tensor;
        tensor << xxYyXy[0], xxYyXy[2], xxYyXy[2], xxYyXy[1];
        const Matrix<2> turned = sign * turn * tensor * turn.transpose();
        Vector<3>::Map(xxYyXy) << turned(0, 0), turned(1, 1), turned(0, 1);
    };
    for (double* corner : forces.dValue) {
        turnTensor(corner + T_STRPD_DL::Nxx, 1.0);
        turnTensor(corner + T_STRPD_DL::Mxx, side);
        // Seen from the other side with x unchanged, Vx changes sign and Vy doesn't, as side
        // enters twice there. The operand is a copy, so writing over the corner is harmless.
        Vector<2>::Map(corner + T_STRPD_DL::Vx) = side * turn * Vector<2>(corner + T_STRPD_DL::Vx);
    }
}
