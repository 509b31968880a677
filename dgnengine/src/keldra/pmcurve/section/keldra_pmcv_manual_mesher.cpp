/*
 * Builds the cells of a rectangle centred on the origin. Width and height are first cut into equal
 * parts, then the two lists of positions are crossed into four-node cells that share their corner
 * nodes. A failed division stops the chain before the mesh is touched.
 */
#include "keldra/pmcurve/section/keldra_pmcv_manual_mesher.h"

#include <cmath>

#include "keldra/keldra_tolerance.h"

bool CKeldraPMCvManualMesher::MakeMesh(DGN_MESH_PMCV_MESH& mesh, const DGN_MESH_PMCV_SECT& section,
                                       double size) const
{
    std::vector<double> x, y;
    return section.IsValid() && DivideLength(x, section.Rect.B, size) &&
           DivideLength(y, section.Rect.H, size) && MakeGridElems(mesh, x, y);
}

bool CKeldraPMCvManualMesher::DivideLength(std::vector<double>& positions, double length, double size) const
{
    positions.clear();
    // Rounding up keeps parts within the size: length 1.0 with size 0.3 gives 4 parts of 0.25,
    // from -0.5 to 0.5.
    const double parts = std::ceil(length / size);
    // Written as a negation so that NaN is refused too; the upper bound comes before the cast and
    // the reservation.
    if (!(size >= DGN_TOLERANCE && parts >= 1.0 && parts <= 1e6)) return false;
    positions.reserve(size_t(parts) + 1);
    for (double i = 0.0; i < parts; ++i) positions.push_back(-length / 2.0 + i * (length / parts));
    // The far end is set directly, so rounding in the steps can't shift the edge.
    positions.push_back(length / 2.0);
    return true;
}

bool CKeldraPMCvManualMesher::MakeGridElems(DGN_MESH_PMCV_MESH& mesh, const std::vector<double>& x,
                                            const std::vector<double>& y) const
{
    mesh = {};
    if (x.size() < 2 || y.size() < 2) return false;
    mesh.Nodes.reserve(x.size() * y.size());
    mesh.Elems.reserve((x.size() - 1) * (y.size() - 1));

    // Nodes are numbered as the cells come to them.
    std::vector<int32_t> lower(x.size(), -1), upper(x.size(), -1);
    const auto node = [&mesh](int32_t& no, double px, double py) {
        if (no < 0) {
            no = int32_t(mesh.Nodes.size());
            mesh.Nodes.push_back({px, py});
        }
        return no;
    };
    for (size_t j = 1; j < y.size(); ++j) {
        for (size_t i = 1; i < x.size(); ++i) {
            const int32_t corner1 = node(lower[i - 1], x[i - 1], y[j - 1]);
            const int32_t corner2 = node(lower[i], x[i], y[j - 1]);
            const int32_t corner3 = node(upper[i], x[i], y[j]);
            const int32_t corner4 = node(upper[i - 1], x[i - 1], y[j]);
            mesh.Elems.emplace_back().Nodes = {corner1, corner2, corner3, corner4};
        }
        // The top of this row is the bottom of the next, which makes the rows share nodes.
        lower.swap(upper);
        upper.assign(x.size(), -1);
    }
    return true;
}
