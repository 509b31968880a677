// The compression zone under the host's parabolic law, summed in strips.
#pragma once

#include <vector>

#include "keldra/keldra_psc_lsd_factor.h"
#include "keldra/keldra_rc.h"
#include "platform/sorvath_section.h"

namespace psc {

struct Compression
{
    double area = 0.0, force = 0.0;
    double moment = 0.0;  // about the neutral axis
};

// The arguments of Get_ConcStress_Parabolic but for the strain.
struct ParabolaLaw
{
    double fcd = 0.0, fck = 0.0, epsCo = 0.0, epsCu = 0.0;
};
ParabolaLaw CodeParabola(const CKeldraRC& rules, double fck, double fcd, double gamma);
ParabolaLaw IrsParabola(double fck, double fcd, double gamma);

// A section that is loaded into the slicer once, for any number of neutral axes.
class StripSection
{
public:
    // side, horizontal: the cut of CalcSection_QA.
    StripSection(const PscOutlines& outlines, const PscHoles& holes, bool side, bool horizontal);

    // Over the depth c, which runs down from h (fromOtherFace) or up from 0.
    Compression Integrate(CKeldra_PSC_LSD_Factor& factor, const ParabolaLaw& law, bool fromOtherFace,
                          double h, double c);

private:
    double AreaBeyond(double level);

    std::vector<CPolyMaker> m_solids, m_holes;
    bool m_side;
};

}  // namespace psc
