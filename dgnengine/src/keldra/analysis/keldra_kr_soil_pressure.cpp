/*
 * Adds earthquake pressure to the static soil pressure on a wall and answers pressure queries by
 * depth. CalcPress has to run before the getters: it fills the static part of m_Result, then, for
 * seismic input, the seismic part, and last merges the two into the combined part. The merge reads
 * both others, so that order is fixed. The GetForceByLevel overloads do not touch m_Result; they
 * work on the records handed to them and share one lookup. Depths count downward from the ground,
 * and a seismic record holds one pressure just above its depth and another just below it.
 */
#include "keldra/keldra_kr_soil_pressure.h"

#include <algorithm>
#include <vector>

#include "keldra/analysis/numbers.h"
#include "keldra/keldra_kr_soil_seis.h"
#include "keldra/keldra_soil_load.h"

namespace {

// design(record, true) is the pressure above the record's depth, design(record, false) that below it.
template <class Record, class Design>
double PressureAt(double depth, const CArray<Record>& records, bool upper, Design design)
{
    // Above the ground there is no pressure. The empty test also guards the reads of the first and
    // last record below.
    if (depth < 0.0 || records.IsEmpty()) return 0.0;
    if (IsSameValue(depth, 0.0)) return design(records[0], false);
    const Record& last = records[records.GetUpperBound()];
    if (depth > last.dDepth) return design(last, true);
    for (int64_t i = 1; i < records.GetSize(); ++i) {
        const Record &top = records[i - 1], &bottom = records[i];
        if (IsSameValue(depth, bottom.dDepth)) return design(bottom, upper);
        // The lower side of one record runs straight to the upper side of the next: with 10 below
        // depth 2 and 30 above depth 4, depth 3 gives 20.
        if (depth > top.dDepth && depth < bottom.dDepth)
            return std::lerp(design(top, false), design(bottom, true),
                             (depth - top.dDepth) / (bottom.dDepth - top.dDepth));
    }
    return 0.0;
}

}  // namespace

CKeldra_KR_SoilPressure::~CKeldra_KR_SoilPressure() = default;

bool CKeldra_KR_SoilPressure::CalcPress(const DGNKR_SOIL_INP& input, int code)
{
    m_Result.Init();
    if (!CKeldraSoilLoad().CALC_LOAD(ConvertData(input, code), m_Result.Static)) return false;
    if (!input.bSeismic) return true;
    if (!CKeldra_KR_SoilSeis().CalcPress(input, code, m_Result.Seismic)) return false;
    CombinePressure(input);
    return true;
}

DGNSOIL_LOAD_INP CKeldra_KR_SoilPressure::ConvertData(const DGNKR_SOIL_INP& input, int code)
{
    return {input.nType, code, input.arStoryHeight, input.Soil, input.User};
}

void CKeldra_KR_SoilPressure::CombinePressure(const DGNKR_SOIL_INP& input)
{
    // A method beyond these two ranges leaves the combined part as Init made it. The comparison
    // relies on the numeric order of the SoilSeisMethod values.
    if (input.Seis.nMethod == SoilSeisMethod::Static)
        CombinePressureST();
    else if (input.Seis.nMethod <= SoilSeisMethod::TwoLayersPlainGrid)
        CombinePressureEQ(input.nType == SoilInputType::UserDiagram);
}

void CKeldra_KR_SoilPressure::CombinePressureEQ(bool userDiagram)
{
    m_Result.Combined = m_Result.Seismic;
    CArray<DGNKR_EQSOIL_RES_SEIS_PRES>& records = m_Result.Combined.Seis.arPres;
    if (records.IsEmpty()) return;

    // The seismic records end with the soil column that responds or with a layer below it, the walls may go
    // deeper: floors and corners of the static diagram follow. Between the records those of a user's diagram
    // can be missing too, below the column.
    std::vector<double> depths;
    for (const DGNSOIL_RES_FLOOR& floor : m_Result.Static.arFloor) depths.push_back(floor.dDepth);
    for (const DGNSOIL_RES_PRESS& part : m_Result.Static.arPress)
        for (const double corner : {part.dTop, part.dBottom})
            if (corner < m_Result.Static.dFoundationDepth) depths.push_back(corner);
    // In ascending order each inserted record can serve as predecessor of the next depth; a
    // repeated depth meets the record just inserted and is skipped.
    std::ranges::sort(depths);
    for (const double depth : depths) {
        const auto* next =
            std::ranges::lower_bound(records, depth - DGN_TOLERANCE, {}, &DGNKR_EQSOIL_RES_SEIS_PRES::dDepth);
        if (next == records.begin()) continue;
        DGNKR_EQSOIL_RES_SEIS_PRES record = next[-1];
        if (next != records.end()) {
            // Except for a user's diagram, only depths past the last record are added.
            if (!userDiagram || IsSameValue(next->dDepth, depth)) continue;
            // The predecessor lies above next, so the divisor is positive. Records at 2 and 6 with
            // depth 3 give 0.25, and pressures of 8 and 16 then interpolate to 10.
            const double share = (depth - record.dDepth) / (next->dDepth - record.dDepth);
            record.Above = record.Below;
            record.Above.dBasic = std::lerp(record.Below.dBasic, next->Above.dBasic, share);
            record.Above.dDesign = std::lerp(record.Below.dDesign, next->Above.dDesign, share);
        }
        record.dDepth = depth;
        // Nothing jumps at an added depth, so both sides match. Past the last record they repeat
        // its upper-side pressure.
        record.Below = record.Above;
        records.InsertAt(next - records.begin(), record);
    }
    for (DGNKR_EQSOIL_RES_SEIS_PRES& record : records) {
        // The static diagram can jump at a depth, so each side takes the static value of its own
        // side, which goes unfactored into both the basic and the design pressure.
        for (const bool above : {true, false}) {
            const double pressure =
                CKeldraSoilLoad::GetForceByLevel(record.dDepth, m_Result.Static.arPress, above);
            DGNKR_EQSOIL_RES_SEIS_PRESSURE& side = above ? record.Above : record.Below;
            side.dBasic += pressure;
            side.dDesign += pressure;
        }
    }
}

void CKeldra_KR_SoilPressure::CombinePressureST()
{
    m_Result.Combined = m_Result.Seismic;
    const auto staticPressure = [&](double depth, bool upper) {
        return CKeldraSoilLoad::GetForceByLevel(depth, m_Result.Static.arPress, upper);
    };
    for (DGNKR_EQSOIL_RES_STAT_PRES& record : m_Result.Combined.Stat.arPres) {
        // These records hold one value per depth, so the larger static side counts: 20 above and
        // 26 below adds 26.
        const double pressure =
            std::max(staticPressure(record.dDepth, true), staticPressure(record.dDepth, false));
        record.dBasic += pressure;
        record.dDesign += pressure;
    }
}

void CKeldra_KR_SoilPressure::GetResult(DGNKR_SOIL_RES& result) const
{
    result = m_Result;
}

void CKeldra_KR_SoilPressure::GetResult(CArray<DGNSOIL_RES_PRESS>& diagram,
                                        CArray<DGNSOIL_RES_FLOOR>& floors) const
{
    diagram = m_Result.Static.arPress;
    floors = m_Result.Static.arFloor;
}

double CKeldra_KR_SoilPressure::GetFootingLevel() const
{
    return m_Result.Static.dFoundationDepth;
}

double CKeldra_KR_SoilPressure::GetForceByLevel(double depth,
                                                const CArray<DGNKR_EQSOIL_RES_SEIS_PRES>& pressures,
                                                bool upper)
{
    return PressureAt(depth, pressures, upper, [](const DGNKR_EQSOIL_RES_SEIS_PRES& record, bool above) {
        return above ? record.Above.dDesign : record.Below.dDesign;
    });
}

double CKeldra_KR_SoilPressure::GetForceByLevel(double depth,
                                                const CArray<DGNKR_EQSOIL_RES_STAT_PRES>& pressures)
{
    return PressureAt(depth, pressures, true,
                      [](const DGNKR_EQSOIL_RES_STAT_PRES& record, bool) { return record.dDesign; });
}
