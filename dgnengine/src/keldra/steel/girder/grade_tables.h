// How the allowable-stress tables are read: a line by grade and design code, a band by thickness.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <span>

#include "keldra/keldra_acs_records.h"
#include "keldra/keldra_tolerance.h"

namespace steel_tables {

// The grades that a line of a table is for: a strength class, or some grades of one.
enum Grades
{
    S400,
    S490,
    S490Tmc,      // thermo-mechanically controlled
    SM490STK490,  // these two only
    S520,
    S520Tmc,
    S570,
    S570Tmc,
    STKT590,
    HSB500,
    HSB600,
    HSB800
};

bool IsAmong(unsigned matl, Grades grades);

inline bool IsTmc(unsigned matl)
{
    return IsAmong(matl, S490Tmc) || IsAmong(matl, S520Tmc) || IsAmong(matl, S570Tmc);
}

constexpr int kAnyCode = -1;
constexpr int kBands = 3;

// A band that is left out repeats the one before.
template <class Row>
struct Line
{
    Grades grades;
    int code;
    Row band1;
    Row band2 = band1;
    Row band3 = band2;
};

// The first line that fits holds.
template <class Row, size_t N>
std::optional<Line<Row>> Find(const Line<Row> (&table)[N], unsigned matl, int code)
{
    for (const Line<Row>& line : table)
        if ((line.code == code || line.code == kAnyCode) && IsAmong(matl, line.grades)) return line;
    return std::nullopt;
}

// For the tables in which thermo-mechanically controlled plates lose nothing with their thickness.
template <class Row, size_t N>
std::optional<Line<Row>> FindTmcAsThin(const Line<Row> (&table)[N], unsigned matl, int code)
{
    auto line = Find(table, matl, code);
    if (line && IsTmc(matl)) line->band2 = line->band3 = line->band1;
    return line;
}

// A band's value; none beyond the range of its row.
using BandValue = std::optional<double>;

// The caller's outputs for the three bands, and what a line gives for them. Without a line the caller's own
// values stand.
class Bands
{
public:
    Bands(unsigned matl, double& band1, double& band2, double& band3)
        : m_out{&band1, &band2, &band3},
          m_value{band1, band2, band3},
          m_thinOnlyUpTo(matl == MaterialIndex::HSB800 ? 80.0 : 0.0)
    {
    }

    // The grade has band 1 only, which reaches up to this thickness.
    void ThinOnlyUpTo(double t) { m_thinOnlyUpTo = t; }

    template <class Row, class Rule>
    void Fill(const std::optional<Line<Row>>& line, Rule rule)
    {
        if (!line) return;
        const Row* rows[] = {&line->band1, &line->band2, &line->band3};
        for (int i = 0; i < (m_thinOnlyUpTo > 0.0 ? 1 : kBands); ++i) {
            m_value[i] = rule(*rows[i]);
            *m_out[i] = m_value[i].value_or(0.0);
        }
    }

    // The value for thickness t; false and 0 when there is none.
    bool Select(double t, double& result, bool increase = false, double factor = 1.0) const
    {
        const BandValue value = Of(t);
        result = value ? *value * (increase ? factor : 1.0) : 0.0;
        if (value && std::isfinite(result)) return true;
        result = 0.0;
        return false;
    }

private:
    BandValue Of(double t) const
    {
        if (m_thinOnlyUpTo > 0.0) return t <= m_thinOnlyUpTo ? m_value[0] : std::nullopt;
        constexpr double kUpTo[kBands] = {40.0, 75.0, 100.0};
        for (int i = 0; i < kBands; ++i)
            if (t < kUpTo[i] + DGN_TOLERANCE) return m_value[i];
        return std::nullopt;
    }

    std::array<double*, kBands> m_out;
    std::array<BandValue, kBands> m_value;
    double m_thinOnlyUpTo;
};

// For lists of grades that are padded with zeros.
inline bool IsListed(unsigned matl, std::span<const unsigned> grades)
{
    return matl != MaterialIndex::NotSet && std::ranges::find(grades, matl) != grades.end();
}

}  // namespace steel_tables
