// What an analysis document holds.
#pragma once

#include <map>
#include <memory>
#include <set>

#include "platform/yssark_records.h"

namespace platform::solver {

class Analysis;

// Keys of beam loads and releases sort by element.
constexpr uint64_t BeamKey(uint32_t element, uint32_t sequence)
{
    return uint64_t(element) << 32 | sequence;
}
constexpr uint32_t BeamOf(uint64_t key)
{
    return uint32_t(key >> 32);
}

// Every key that a record names exists; CEditDataD sees to that.
struct Model
{
    T_ACTLD_D control;
    T_STYPD_D type;
    std::map<uint32_t, T_MATLD_D> materials;
    std::map<uint32_t, T_SECTD_D> sections;
    std::map<uint32_t, T_THIKD_D> thicknesses;
    std::map<uint32_t, T_NODED_D> nodes;
    std::map<uint32_t, T_ELEMD_D> elements;
    std::map<T_FRLSD_K, T_FRLSD_D> releases;
    std::map<T_CONSD_K, T_CONSD_D> supports;
    std::map<T_NSPRD_K, T_NSPRD_D> springs;
    std::map<uint32_t, T_STLDD_D> loadCases;
    std::map<uint32_t, T_BODFD_D> weights;
    std::map<T_CNLDD_K, T_CNLDD_D> nodeLoads;
    std::map<T_PRESD_K, T_PRESD_D> pressures;
    std::map<T_BMLDD_K, T_BMLDD_D> beamLoads;

    // Node keys by their position along three directions, the first almost across x, the others across y and
    // z: there the nodes of a line along that axis lie close together, and few others beside them.
    std::multimap<double, uint32_t> nodeIndex[3];
    // Corners of a box around all nodes.
    T_NODED_D low, high;
    // First node and key of every beam.
    std::set<std::pair<uint32_t, uint32_t>> beamStarts;

    // The last run; null when it failed or the model has changed since.
    std::shared_ptr<Analysis> results;

    double Extent() const { return std::max({high.x - low.x, high.y - low.y, high.z - low.z}); }
};

}  // namespace platform::solver
