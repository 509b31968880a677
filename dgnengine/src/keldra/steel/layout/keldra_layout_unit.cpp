// Results of layouts from one unit of length to another.
#include "keldra/keldra_layout_tool.h"
#include "platform/sorvath_data.h"

namespace {

// Function object that breaks its arguments down by overload: lists into entries, records into
// their fields, until the double overload scales a single length in place. A new record type needs
// a Convert overload that names its lengths; fields not named there keep their values.
class CKeldra_Layout_Unit
{
public:
    CKeldra_Layout_Unit(T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to)
        : m_factor(CSorvathUnit::Change_Factor(from, to, QuantityKind::Length))
    {
    }

    // Lengths, and lists and records of them.
    template <class... Parts>
    void operator()(Parts&... parts) const
    {
        (Convert(parts), ...);
    }

private:
    // Divides by the factor, so one of 1000 turns 250 into 0.25. Swapping the two units in the
    // constructor reverses the conversion.
    void Convert(double& length) const { length /= m_factor; }
    void Convert(BOLT_COORDINATE& p) const { (*this)(p.x, p.y); }
    void Convert(DGN_POINT3D& p) const { (*this)(p.x, p.y, p.z); }
    void Convert(DGN_RIBPLATE_D& rib) const { (*this)(rib.Start, rib.End); }
    // The zone is a code and not a length, so it stays as it is; the same holds for the bolt
    // points below.
    void Convert(ENDPLATE_POINT1& p) const { (*this)(p.dPosition); }
    void Convert(ENDPLATE_BOLT_POINT& p) const { (*this)(p.x, p.y); }
    void Convert(ENDPLATE_HTBOLT_INFO::Band& band) const { (*this)(band.dTop, band.dBottom); }
    void Convert(ENDPLATE_HTBOLT_INFO::Rectangle& r) const { (*this)(r.dXmin, r.dYmin, r.dXmax, r.dYmax); }
    void Convert(EMBEDPLATE_INFO::Group& group) const { (*this)(group.arX, group.arY, group.arPoint); }
    void Convert(DGNLAY_GUSMC_RES_BOLT_D& group) const { (*this)(group.arBolt, group.arX, group.arY); }
    void Convert(HTBOLT_PLATE& p) const
    {
        (*this)(p.dSpaceX, p.dSpaceY, p.dEdgeX, p.dEdgeY, p.dGap, p.dWidth, p.dLength, p.dFlangeHalfWidth,
                p.dFlangeLength);
    }
    void Convert(DGNSTL_SECTION& section) const
    {
        // Each entry of dDim is taken as a length, whatever the shape.
        for (double& size : section.dDim) Convert(size);
    }
    template <class T>
    void Convert(platform::Array<T>& list) const
    {
        // The entries must be taken by reference, or only copies would be scaled.
        for (T& entry : list) Convert(entry);
    }

    double m_factor;
};

}  // namespace

// Works in place and keeps no note of the current unit, so a second call with the same units
// scales the values again.
bool CKeldra_Layout_Tool::ConvertUnit_HTBolt(HTBOLT_COORDINATE& result, T_DGN_UNIT_INDEX from,
                                             T_DGN_UNIT_INDEX to) const
{
    const CKeldra_Layout_Unit convert(from, to);
    convert(result.Web, result.arWebX, result.arWebY, result.arWebBolt);
    convert(result.Flange, result.arFlangeX, result.arFlangeY, result.arFlangeBolt);
    return true;
}

bool CKeldra_Layout_Tool::ConvertUnit_HTBolt_EC(HTBOLT_COORDINATE_EURO& result, T_DGN_UNIT_INDEX from,
                                                T_DGN_UNIT_INDEX to) const
{
    const CKeldra_Layout_Unit convert(from, to);
    HTBOLT_COORDINATE_EURO::WebResults& web = result.WebResult;
    HTBOLT_COORDINATE_EURO::Summary& distance = result.Distance;
    HTBOLT_COORDINATE_EURO::Limits& limit = result.Limit;
    convert(web.dTopNotch, web.dBottomNotch, web.dSideDistance, web.dDepthLeft, web.dOuterDistance,
            web.dRemaining, web.dTopPart);
    convert(distance.dGap, distance.dWebEdge, distance.dWebEnd, distance.dFlangeEdge, distance.dFlangeEnd);
    convert(limit.dMinEdge, limit.dMaxEdge1, limit.dMaxEdge2, limit.dMinPitch, limit.dMaxPitch1,
            limit.dMaxPitch2, limit.dDepth);
    // dTransverse is converted here because the HTBOLT_PLATE overload does not name it. The
    // remaining plate sizes and the bolt lists follow in the call below, and converting them here
    // too would scale them twice.
    convert(result.Web.dTransverse, result.dEndPlateShift, result.dFinPlateShift, result.dWeldSize);
    return ConvertUnit_HTBolt(result, from, to);
}

bool CKeldra_Layout_Tool::ConvertUnit_EmbedPlate(EMBEDPLATE_INFO& result, T_DGN_UNIT_INDEX from,
                                                 T_DGN_UNIT_INDEX to) const
{
    const CKeldra_Layout_Unit convert(from, to);
    // Anchors and studs go through the Group overload, which scales the row and column lists along
    // with the points, so that they still match.
    convert(result.dEdgeX, result.dEdgeY, result.dWidth, result.dLength, result.Anchors, result.Studs,
            result.arRib);
    return true;
}

bool CKeldra_Layout_Tool::ConvertUnitMomentConn(ENDPLATE_HTBOLT_INFO& result, T_DGN_UNIT_INDEX from,
                                                T_DGN_UNIT_INDEX to) const
{
    const CKeldra_Layout_Unit convert(from, to);
    // The projected sections are part of the result and must change unit together with the bands
    // and plates derived from them.
    convert(result.Beam, result.SecondBeam, result.UpperHaunch, result.LowerHaunch);
    convert(result.UpperHaunchBand, result.BeamBand, result.LowerHaunchBand);
    convert(result.HostRectangle, result.EndPlate, result.WebPlate, result.arColumn, result.arRow,
            result.arBolt);
    return true;
}

bool CKeldra_Layout_Tool::ConvertUnitLayoutUSMC(DGNLAY_GUSMC_RES& result, T_DGN_UNIT_INDEX from,
                                                T_DGN_UNIT_INDEX to) const
{
    const CKeldra_Layout_Unit convert(from, to);
    convert(result.Top, result.Bottom, result.arHostPoint);
    return true;
}
