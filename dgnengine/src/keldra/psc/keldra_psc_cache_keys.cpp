#include "keldra/keldra_psc_cache_keys.h"

#include <tuple>

#include "keldra/keldra_tolerance.h"

namespace {

// By the first force that differs: negative when that of a is the smaller.
double Difference(const TCrackedSectForceInp& a, const TCrackedSectForceInp& b)
{
    using F = TCrackedSectForceInp;
    for (const auto force : {&F::dForce1, &F::dForce2, &F::dForce3, &F::dForce4, &F::dForce5, &F::dForce6,
                             &F::dForce7, &F::dForce8, &F::dForce9, &F::dForce10})
        if (IsNotEqualTol(a.*force, b.*force, DGN_TOLERANCE)) return a.*force - b.*force;
    return 0.0;
}

auto Compared(const TCrackedSectPropInp& k)
{
    return std::tie(k.nPosiKey1, k.nPosiKey2, k.calInfo.nCompFace, k.calInfo.nAxis, k.calInfo.bGirderStage,
                    k.force);
}

auto Compared(const TMomentAreaInp& k)
{
    return std::tie(k.bCutSide, k.bHorizontalCut, k.dCutPos, k.dExtent, k.nPosiKey1, k.nPosiKey2,
                    k.ePosiType);
}

}  // namespace

TCrackedSectForceInp::TCrackedSectForceInp(double f1, double f2, double f3, double f4, double f5, double f6,
                                           double f7, double f8, double f9, double f10)
    : dForce1(f1),
      dForce2(f2),
      dForce3(f3),
      dForce4(f4),
      dForce5(f5),
      dForce6(f6),
      dForce7(f7),
      dForce8(f8),
      dForce9(f9),
      dForce10(f10)
{
}

bool TCrackedSectForceInp::operator==(const TCrackedSectForceInp& other) const
{
    return Difference(*this, other) == 0.0;
}

bool TCrackedSectForceInp::operator<(const TCrackedSectForceInp& other) const
{
    return Difference(*this, other) < 0.0;
}

TCrackedSectPropInp::TCrackedSectPropInp(int key1, int key2, const PSC_BDCW_CAL_INFO& info,
                                         const TCrackedSectForceInp& forces, const PSC_BDCW_IN_D* input,
                                         CKeldra_PSC_FactorBase* factor, int code)
    : nPosiKey1(key1),
      nPosiKey2(key2),
      calInfo(info),
      force(forces),
      pInput(input),
      pFactor(factor),
      nDgnCode(code)
{
}

bool TCrackedSectPropInp::operator==(const TCrackedSectPropInp& other) const
{
    return Compared(*this) == Compared(other);
}

bool TCrackedSectPropInp::operator<(const TCrackedSectPropInp& other) const
{
    return Compared(*this) < Compared(other);
}

TMomentAreaInp::TMomentAreaInp(int key1, int key2, bool side, bool horizontal, double position, double extent,
                               PSC_DATA_POSI::enType type, const PscOutlines* outer, const PscHoles* inner)
    : nPosiKey1(key1),
      nPosiKey2(key2),
      bCutSide(side),
      bHorizontalCut(horizontal),
      dCutPos(position),
      dExtent(extent),
      ePosiType(type),
      pOuter(outer),
      pInner(inner)
{
}

bool TMomentAreaInp::operator==(const TMomentAreaInp& other) const
{
    return Compared(*this) == Compared(other);
}

bool TMomentAreaInp::operator<(const TMomentAreaInp& other) const
{
    return Compared(*this) < Compared(other);
}
