// Section records from one unit of length to another.
#include <cmath>

#include "platform/sorvath_data.h"
#include "platform/sorvath_records.h"

namespace {

// Divides values by a power of the length factor.
struct Scale
{
    // Values are divided by this, not multiplied. Convert rules out zero before building a Scale.
    double factor;

    template <class... V>
    void operator()(int power, V&... values) const
    {
        // The divisor is built once and shared by all values of the call: with factor 1000 and
        // power 2 an area of 5000000 becomes 5.
        double divisor = 1.0;
        for (int i = 0; i < power; ++i) divisor *= factor;
        (Divide(values, divisor), ...);
    }

private:
    static void Divide(double& value, double divisor) { value /= divisor; }
    // Arrays are taken by reference with their size and handled element by element, so a dimension
    // array can be passed whole next to single values.
    template <class T, size_t N>
    static void Divide(T (&values)[N], double divisor)
    {
        for (T& value : values) Divide(value, divisor);
    }
};

void Apply(const Scale& scale, DGN_SECT_STIFFNESS& s)
{
    // Each call groups the fields by their power of length. A length-dependent field added to the
    // record has to join one of these groups, or it would keep its old unit.
    scale(1, s.dCentY, s.dCentZ, s.dRadiusY, s.dRadiusZ, s.dDistPosY, s.dDistNegY, s.dDistPosZ, s.dDistNegZ,
          s.dStressY, s.dStressZ, s.dRadiusMin, s.dPeriIn, s.dPeriOut, s.dPlasticAxis);
    scale(2, s.dArea, s.dShearArea1, s.dShearArea2, s.dValue15, s.dValue16, s.dAreaX);
    scale(3, s.dPlasticY, s.dPlasticZ, s.dModulusY, s.dModulusZ);
    scale(4, s.dInertiaY, s.dInertiaZ, s.dTorsion);
    scale(6, s.dWarping);
}

// The values are the first fourteen of DGN_SECT_STIFFNESS.
void Apply(const Scale& scale, DGN_SPSC_SECT_STIFFNESS& s)
{
    // Entry i is the power for dValue[i], so the order must follow the record: dValue[0] is
    // divided by factor squared, dValue[3] by its fourth power. The loop count has to match the
    // length of this table.
    constexpr int kPower[] = {2, 1, 1, 4, 4, 1, 1, 2, 2, 4, 1, 1, 1, 1};
    for (int i = 0; i < 14; ++i) scale(kPower[i], s.dValue[i]);
}

void Apply(const Scale& scale, DGN_GSEC_SHAPE_D& shape)
{
    scale(1, shape.dDim, shape.dCentX, shape.dCentY);
    for (DGN_GSEC_VERTEX& vertex : shape.arVertex) scale(1, vertex.dX, vertex.dY);
    // The list holds pointers because the loops must change the record's own polygons; a list of
    // the arrays themselves would hold copies.
    for (auto* const polygons : {&shape.arOuterPolygon, &shape.arInnerPolygon, &shape.arCoreOuter,
                                 &shape.arCoreInner, &shape.arSteelOuter, &shape.arSteelInner})
        for (DGN_GSEC_POLYGON& polygon : *polygons)
            for (DGN_GSEC_VERTEX& vertex : polygon.arVertex) scale(1, vertex.dX, vertex.dY);
    for (DGN_GSEC_LINE& line : shape.arLine) scale(1, line.dThick);
    // Parts and stiffeners carry complete stiffness records, which go through the
    // DGN_SECT_STIFFNESS overload so that the powers are stated once.
    for (DGN_GSEC_PART& part : shape.arPart)
        for (DGN_SECT_STIFFNESS& stiffness : part.Stiff) Apply(scale, stiffness);
    for (auto* const stiffeners : {&shape.Stiffener1.arShape, &shape.Stiffener2.arShape})
        for (ST_STIFF_SHAPE_D& stiffener : *stiffeners) {
            scale(1, stiffener.dDim);
            Apply(scale, stiffener.Stiffness);
        }
}

// Serves the column and PSC records, whose bar types share these four field names. Position and
// diameter scale as lengths, the area by the square.
template <class BAR>
void ApplyToBars(const Scale& scale, CArray<BAR>& bars)
{
    for (BAR& bar : bars) {
        scale(1, bar.dX, bar.dY, bar.dDia);
        scale(2, bar.dArea);
    }
}

void Apply(const Scale& scale, DGN_GSEC_REBAR_BEAM& rebar)
{
    // Top and bottom layers get the same treatment, again through pointers so that the originals
    // change. Each layer holds two diameters and two areas.
    for (auto* const layers : {&rebar.arTop, &rebar.arBot})
        for (DGN_GSEC_MBAR_BEAM& layer : *layers) {
            scale(1, layer.dDepth, layer.dDia1, layer.dDia2);
            scale(2, layer.dArea1, layer.dArea2);
        }
    // The tie is a single member outside the layers, so it needs its own calls: spacing as a
    // length, area by the square.
    scale(1, rebar.Tie.dSpacing);
    scale(2, rebar.Tie.dArea);
}

void Apply(const Scale& scale, DGN_GSEC_REBAR_COLUMN& rebar)
{
    for (DGN_GSEC_MBAR_COLUMN& row : rebar.arRow) {
        scale(1, row.dDepth, row.dDia);
        scale(2, row.dArea);
    }
    // The column holds rows as well as single bars, and both must be converted for the record to
    // stay in one unit.
    ApplyToBars(scale, rebar.arBar);
    scale(1, rebar.Tie.dSpacing);
    scale(2, rebar.Tie.dArea);
}

void Apply(const Scale& scale, DGN_GSEC_REBAR_PSC& rebar)
{
    ApplyToBars(scale, rebar.arBar);
    scale(1, rebar.Tie.dSpacing);
    scale(2, rebar.Tie.dArea);
}

// Common path of the public converters below: the record type selects the matching Apply overload.
// The record is changed in place, so a second call with the same units scales it again.
template <class RECORD>
bool Convert(RECORD& record, const T_DGN_UNIT_INDEX& from, const T_DGN_UNIT_INDEX& to)
{
    // Just the length index is read, so a differing force unit has no effect.
    const double factor = CSorvathUnit::Change_Flen(from.nLength, to.nLength);
    // A zero factor would turn the values into infinities or NaN. Leaving here keeps the record as
    // it was.
    if (factor == 0.0) return false;
    Apply(Scale{factor}, record);
    return true;
}

}  // namespace

bool CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_SHAPE_D(DGN_GSEC_SHAPE_D& record, T_DGN_UNIT_INDEX from,
                                                     T_DGN_UNIT_INDEX to)
{
    // Units are passed by value and the record by reference; a false result means that nothing was
    // changed.
    return Convert(record, from, to);
}

bool CSorvath_UnitCtrl::ConvertUnit_DGN_SECT_STIFFNESS(DGN_SECT_STIFFNESS& record, T_DGN_UNIT_INDEX from,
                                                       T_DGN_UNIT_INDEX to)
{
    return Convert(record, from, to);
}

bool CSorvath_UnitCtrl::ConvertUnit_DGN_SPSC_SECT_STIFFNESS(DGN_SPSC_SECT_STIFFNESS& record,
                                                            T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to)
{
    return Convert(record, from, to);
}

bool CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_BEAM(DGN_GSEC_REBAR_BEAM& record, T_DGN_UNIT_INDEX from,
                                                        T_DGN_UNIT_INDEX to)
{
    return Convert(record, from, to);
}

bool CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_COLUMN(DGN_GSEC_REBAR_COLUMN& record,
                                                          T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to)
{
    return Convert(record, from, to);
}

bool CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_PSC(DGN_GSEC_REBAR_PSC& record, T_DGN_UNIT_INDEX from,
                                                       T_DGN_UNIT_INDEX to)
{
    return Convert(record, from, to);
}
