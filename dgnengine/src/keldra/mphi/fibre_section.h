// A cut section with its laws looked up: the one evaluation of a strain plane that both calculators and the
// pool tasks share. Nothing is written or allocated by an evaluation, so any number may run at once.
#pragma once

#include <functional>
#include <vector>

#include "keldra/mphi/stress_curves.h"
#include "keldra/mphi_records.h"

namespace mphi {

using State = DGN_CALC_MPHI_UNIT_RESULT;

// Compression positive; the moment with its sign, about the reference point.
struct Resultants
{
    double P = 0.0, M = 0.0;

    void Add(double force, double z)
    {
        P += force;
        M += force * z;
    }
};

// What the tendons are stressed with, about the centroid of the concrete: negative like their stresses. Those
// without a prestress of their own have the mean one.
Resultants PrestressOf(const CArray<DGN_CALC_MPHI_TNDN_UNIT>& tendons, double mean, double centroid);
// The strain that a load on its centroid gives the concrete at z from there.
double ConcreteStrain(const Resultants& load, double z, double EA, double EI);

// In the order of the developer log.
enum class Family
{
    Steel,
    Concrete,
    Bar,
    Tendon
};

// A slice, bar or tendon. Laws are places in the section's list of curves.
struct Fibre
{
    double z = 0.0, top = 0.0, bottom = 0.0, area = 0.0;
    int state = MPhiUnitState::Sound;
    int material = 0;
    int law = 0;
    int displaced = -1;      // law of the concrete in whose place a bar or tendon lies, -1 for none
    bool core = false;       // concrete whose strains are reported as the core's
    double cracking = 0.0;   // concrete: the cracking strain, negative
    double prestrain = 0.0;  // what a tendon adds to the section's strain
    bool bonded = true;      // an unbonded tendon has no other strain than that

    static Fibre Of(const DGN_CALC_MPHI_PART_UNIT& unit, int law)
    {
        return {unit.Cent_z, unit.Max_z, unit.Min_z, unit.Area, unit.State, unit.MatlId, law};
    }
    template <class POINT>
    static Fibre Of(const POINT& unit, int law)
    {
        return {unit.Cent_z, unit.Cent_z, unit.Cent_z, unit.Area, unit.State, unit.MatlId, law};
    }
};

class FibreSection
{
public:
    // The depth, and distances from the reference axis up and down.
    struct Geometry
    {
        double Dmax, DistTop, DistBot, ConcTop, ConcBot, SteelTop, SteelBot;
    };
    // How a state is reported.
    enum class Report
    {
        WithMaterialIds,  // and the signed moment; a strain is more extreme only by more than the tolerance
        Plain,
        AxisFromEdges  // plain, with the neutral axis from the edge strains and no tolerance on its place
    };
    // Gets every unit that hasn't failed, numbered from 1 within its family.
    using UnitLog = std::function<void(Family, int number, double stress, double strain)>;

    FibreSection(const Geometry& geometry, Report report) : m_geometry(geometry), m_report(report) {}

    int AddLaw(const StressCurve& curve);
    void Add(Family family, const Fibre& fibre);

    double Depth() const { return m_geometry.Dmax; }
    Report GetReport() const { return m_report; }

    // Of the plane with the strains et and eb at the top and the bottom. The depth must be above 0.
    Resultants Sum(double et, double eb) const;
    // The same with all that a state reports. False, with a reset state, when the depth is below the
    // tolerance or a value is no number.
    bool Evaluate(double et, double eb, Report report, State& state, const UnitLog& log = {}) const;

private:
    struct Plane;
    struct Tally;
    // Fibres that follow each other in a family, still carry stress and have one law; slices rise.
    struct Run
    {
        Family family;
        int begin, end;
    };

    double StressOf(Family family, const Fibre& fibre, double e, double sectionStrain) const;
    Tally TallyOf(Family family, const Plane& plane, Report report, const UnitLog& log) const;
    void PlaceNeutralAxis(const Tally (&tallies)[4], double et, double eb, Report report, State& state) const;

    Geometry m_geometry;
    Report m_report;
    std::vector<StressCurve> m_laws;
    std::vector<Fibre> m_fibres[4];  // by family
    std::vector<Run> m_runs;
};

}  // namespace mphi
