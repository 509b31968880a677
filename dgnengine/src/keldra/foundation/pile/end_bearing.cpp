// End-bearing methods by their ids, and their names.
#include "keldra/foundation/pile/end_bearing.h"

using namespace fdn;
using namespace fdn::piles;

// The common gate of the methods: they let a missing input run through their formula and rely on
// the refusal here, so the record must be complete before the call.
int piles::Accept(EndResult& res)
{
    // A bearing of 0 passes and counts as a result. The second row checks inputs a method has
    // reported, so an input kept in a local variable escapes it, and one in an unlisted field such
    // as dPl or dNc shows up only if it spoils the bearing.
    const bool sound = NoneNegative(res.dQp, res.dUnitQp, res.dTipArea) &&
                       AllFinite(res.dN, res.dQc, res.dSigmaV, res.dDia, res.dLength, res.dCu, res.dQu);
    return sound ? 1 : Refuse(res);
}

// For methods that yield a unit bearing: 3000 kN/m² on a tip of 0.5 m² gives 1500 kN. Methods that
// find the force first, such as Rock_WeakRock, fill the fields themselves and call Accept
// directly.
int piles::Report(EndResult& res, int id, const Pile& pile, double qp)
{
    res.nFuncID = id;
    res.dUnitQp = qp;
    res.dTipArea = pile.dTipArea;
    res.dQp = qp * pile.dTipArea;
    return Accept(res);
}

int Fdn::Calc_EndBearing(int id, const Ground& ground, const Pile& pile, EndResult& res)
{
    using namespace PileEndID;
    // Connects the ids chosen for a pile with their functions. A new method needs a row here to be
    // reached by id, and a name in GetName_EndBearing for each standard that offers it.
    static constexpr struct
    {
        int id;
        PileEndMethod* method;
    } kMethods[] = {
        {Static_Send, Calc_EndBearing_Static_Send},
        {Static_Clay, Calc_EndBearing_Static_Clay},
        {Static_CPhi, Calc_EndBearing_Static_CPhi},
        {Test_SPT_Drilled, Calc_EndBearing_Test_SPT_Drilled},
        {Test_SPT_InSitu, Calc_EndBearing_Test_SPT_InSitu},
        {Test_CPT_Driven, Calc_EndBearing_Test_CPT_Driven},
        {Test_PMT, Calc_EndBearing_Test_PMT},
        {Rock_WeakRock, Calc_EndBearing_Rock_WeakRock},
        {Rock_InSitu_RoweArmitage, Calc_EndBearing_Rock_InSitu_RoweArmitage},
        {Rock_InSitu_ZhangEinstein, Calc_EndBearing_Rock_InSitu_ZhangEinstein},
        {Rock_InSitu_Canadian_qu, Calc_EndBearing_Rock_InSitu_Canadian_qu},
        {Rock_InSitu_Canadian_PMT, Calc_EndBearing_Rock_InSitu_Canadian_PMT},
        {Test_SPT_Driven, Calc_EndBearing_Test_SPT_Driven},
        {Rail_Driven_Clay, Calc_EndBearing_Rail_Driven_Clay},
        {Test_CPT_Driven_Rail, Calc_EndBearing_Test_CPT_Driven_Rail},
        {Rail_InSitu, Calc_EndBearing_Rail_InSitu},
        {Rail_InSitu_Clay, Calc_EndBearing_Rail_InSitu_Clay},
        {Rail_InSitu_Send_ToumaReese, Calc_EndBearing_Rail_InSitu_Send_ToumaReese},
        {Rail_InSitu_Send_Meyerhof, Calc_EndBearing_Rail_InSitu_Send_Meyerhof},
        {Test_SPT_Drilled_Send, Calc_EndBearing_Test_SPT_Drilled_Send},
        {Road_InSitu, Calc_EndBearing_Road_InSitu},
        {Road_InSitu_ASSHTO_Clay, Calc_EndBearing_Road_InSitu_ASSHTO_Clay},
        {Road_InSitu_ASSHTO_Send, Calc_EndBearing_Road_InSitu_ASSHTO_Send},
        {Rock_InSitu_ASSHTO, Calc_EndBearing_Rock_InSitu_ASSHTO},
        {Road_Test_SPT_Send_Meyerhof, Calc_EndBearing_Road_Test_SPT_Send_Meyerhof},
        {Road_Driven_ArchiFdn, Calc_EndBearing_Road_Driven_ArchiFdn},
        {Road_Driven_ArchiFdn_CPT, Calc_EndBearing_Road_Driven_ArchiFdn_CPT},
        {Road_InSitu_ArchiFdn, Calc_EndBearing_Road_InSitu_ArchiFdn},
        {Road_Drilled_ArchiFdn, Calc_EndBearing_Road_Drilled_ArchiFdn},
        {Rock_Road_Structure, Calc_EndBearing_Rock_Road_Structure},
        {Rock_Road_FHWA, Calc_EndBearing_Rock_Road_FHWA},
    };
    // The first row with the id wins, so ids must be unique, while the order of the rows has no
    // effect. Whether the method suits the pile and the ground is left to the method, whose answer
    // is passed on.
    for (const auto& row : kMethods)
        if (row.id == id) return row.method(ground, pile, res);
    // An unknown id ends like a method that does not apply, with a reset record and 0, so
    // Calc_PileBearing simply leaves it out.
    return Refuse(res);
}

// The name depends on the standard as well as on the id. Rock_InSitu_Canadian_PMT, for one, is
// named after the manual of 2006 by the structural and rail standards, but after the society's
// edition of 1985 by the road standard.
CString Fdn::GetName_EndBearing(int standard, int id, const Pile&)
{
    using namespace PileEndID;
    // The ids given as numbers have a name but no method.
    if (standard == FdnStandard::Structural) {
        // Several methods may share one name, so a name cannot be turned back into an id.
        if (IsOneOf(id, Static_Send, Static_Clay, Static_CPhi)) return "정역학적 검토";
        if (IsOneOf(id, Test_SPT_Drilled, Test_SPT_InSitu)) return "표준관입시험";
        if (id == Test_CPT_Driven) return "정적콘관입시험";
        if (id == Test_PMT) return "프레셔미터시험";
        if (id == Rock_WeakRock) return "연암반에 근입된 강관말뚝의 선단지지력공식";
        if (id == Rock_InSitu_RoweArmitage) return "Rowe and Armitage(1987)";
        if (id == Rock_InSitu_ZhangEinstein) return "Zhang and Einstein(1998)";
        if (IsOneOf(id, Rock_InSitu_Canadian_qu, Rock_InSitu_Canadian_PMT))
            return "Canadian Foundation Engineering Manual(2006)";
    }
    if (standard == FdnStandard::Rail) {
        if (id == Test_SPT_Driven) return "표준관입시험을 이용한 극한지지력";
        if (id == Rail_Driven_Clay) return "점성토의 타입말뚝 선단지지력";
        if (id == Test_CPT_Driven_Rail) return "콘관입시험에 의한 콘관입저항력을 이용한 극한지지력";
        if (id == Rail_InSitu) return "시공에 따른 지반교란 영향 고려한 선단지지력";
        if (id == Rail_InSitu_Clay) return "점성토의 현장타설말뚝 선단지지력";
        if (id == Rail_InSitu_Send_ToumaReese) return "Touma와 Reese (1974), Quiros와 Reese (1977)";
        if (id == Rail_InSitu_Send_Meyerhof) return "Meyerhof (1971)";
        if (IsOneOf(id, 21027, Rock_InSitu_Canadian_qu))
            return "Canadian Foundation Engineering Manual(2006)";
        if (IsOneOf(id, 21028, Rock_InSitu_Canadian_PMT))
            return "Canadian Foundation Engineering Manual(2006)";
        if (id == Test_SPT_Drilled_Send) return "내부굴착말뚝(시멘트밀트분출교반)의 선단지지력";
    }
    if (standard == FdnStandard::Road) {
        if (IsOneOf(id, Test_SPT_Driven, Test_SPT_Drilled_Send, 21054, Road_InSitu))
            return "일본도로교시방서";
        if (IsOneOf(id, Road_InSitu_ASSHTO_Clay, Road_InSitu_ASSHTO_Send, Rock_InSitu_ASSHTO))
            return "ASSHTO";
        if (id == Road_Test_SPT_Send_Meyerhof) return "Meyerhof (1956) 제안식";
        if (IsOneOf(id, Road_Driven_ArchiFdn, Road_Driven_ArchiFdn_CPT, Road_InSitu_ArchiFdn,
                    Road_Drilled_ArchiFdn))
            return "건축기초 구조설계지침 (일본건축학회,2004)";
        if (id == Rock_Road_Structure) return "구조물기초설계기준(1997)";
        if (id == Rock_InSitu_Canadian_PMT) return "Canadian Geotechnical Society (1985)";
        if (id == Rock_Road_FHWA) return "FHWA";
    }
    // Also reached by a valid id under a standard that does not list it, such as Static_Send under
    // the rail standard. The caller then gets an empty name, although Calc_EndBearing still knows
    // the method.
    return {};
}
