// Side resistance of a whole pile by a method's id.
#include "keldra/foundation/pile/side_resistance.h"

using namespace fdn;
using namespace fdn::piles;

// The reset comes before the checks, so a refused layer leaves no values of the previous one in a
// reused record. The segment refers into ground.arrGmat and must not outlive it.
std::optional<Segment> piles::SegmentIn(int i, const Ground& ground, const Pile& pile, LayerTest isOfKind,
                                        SideResult& res)
{
    res.Initialize();
    if (i < 0 || i >= ground.arrGmat.GetSize() || !isOfKind(ground.arrGmat[i])) return {};
    double length = 0.0, top = 0.0, bottom = 0.0;
    if (!Fdn::Get_PileLength_GmatID(i, ground, pile, length, top, bottom)) return {};
    // The area uses the length along the axis, not the difference of the depths: an inclined pile
    // has more shaft in a layer than the layer is thick.
    return Segment{ground.arrGmat[i], i, top, bottom, length, pile.dPerimeter * length};
}

int piles::Accept(SideResult& res)
{
    // The product is tested as well because two finite factors can still overflow. A missing
    // quantity anywhere in a formula arrives here as no number, which is why the methods needn't
    // check each step.
    const bool sound = NoneNegative(res.dFs, res.dAs, res.dFs * res.dAs) &&
                       AllFinite(res.dSigmaV, res.dN, res.dCu, res.dDia, res.dQu, res.dFck);
    return sound ? 1 : Refuse(res);
}

// Last step of a method: fields such as dQu, dFck or dDia must be written before it, or Accept
// will not see them. The area comes from the segment, so a method supplies the unit resistance
// alone.
int piles::Report(SideResult& res, int id, const Segment& segment, double fs)
{
    res.nFuncID = id;
    res.nLayer = segment.index;
    res.dFs = fs;
    res.dAs = segment.area;
    return Accept(res);
}

namespace {

// Fixes the variant at compile time, so that the drilled SPT method, which takes one parameter
// more, fits the table's function type.
template <int variant>
int SptDrilled(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    return Fdn::Calc_SideResistance_Test_SPT_Drilled(i, ground, pile, res, variant);
}

// One row of the table that links an id to its kind and its calculation per layer.
struct Method
{
    int id, kind;
    Fdn::PileSideMethod* inLayer;  // null for the two that don't give one record for a layer
};

// An id without a row gives null, and Calc_SideResistance then ends without layers. A row with a
// null function needs its own branch there, ahead of the general one, or the null would be called.
const Method* FindMethod(int id)
{
    using namespace PileSideID;
    using namespace PileSideKind;
    static constexpr Method kMethods[] = {
        {Static_Send, Sand, Fdn::Calc_SideResistance_Static_Send},
        {Static_Clay_Alpha, Clay, Fdn::Calc_SideResistance_Static_Clay_Alpha},
        {Static_Clay_Beta, Clay, Fdn::Calc_SideResistance_Static_Clay_Beta},
        {Test_SPT_Drilled1, Soil, SptDrilled<PileSptVariant::Capped>},
        {Test_SPT_Drilled2, Soil, SptDrilled<PileSptVariant::Uncapped>},
        {Test_SPT_InSitu, Soil, Fdn::Calc_SideResistance_Test_SPT_InSitu},
        {Test_CPT_Driven, Soil, nullptr},
        {Test_PMT, Pressuremeter, Fdn::Calc_SideResistance_Test_PMT},
        {Rock_InSitu_NAVFAC, Rock, Fdn::Calc_SideResistance_Rock_InSitu_NAVFAC},
        {Rock_InSitu_Canadian, Rock, Fdn::Calc_SideResistance_Rock_InSitu_Canadian},
        {Test_SPT_Driven_Send, Sand, Fdn::Calc_SideResistance_Test_SPT_Driven_Send},
        {Driven_Clay_Alpha, Clay, Fdn::Calc_SideResistance_Driven_Clay_Alpha},
        {Driven_Clay_Beta, Clay, Fdn::Calc_SideResistance_Driven_Clay_Beta},
        {Driven_Clay_Lambda, Clay, Fdn::Calc_SideResistance_Driven_Clay_Lambda},
        {Test_SPT_DrivenInSitu_Clay, Clay, Fdn::Calc_SideResistance_Test_SPT_DrivenInSitu_Clay},
        {DrivenInSitu_Clay_Cu, Clay, Fdn::Calc_SideResistance_DrivenInSitu_Clay_Cu},
        {InSitu_Clay_Alpha, Clay, Fdn::Calc_SideResistance_InSitu_Clay_Alpha},
        {Rail_InSitu_Send_ToumaReese, Sand, Fdn::Calc_SideResistance_Rail_InSitu_Send_ToumaReese},
        {Rail_InSitu_Send_Meyerhof, Sand, Fdn::Calc_SideResistance_Rail_InSitu_Send_Meyerhof},
        {Rail_InSitu_Send_QuriosReese, Sand, Fdn::Calc_SideResistance_Rail_InSitu_Send_QuriosReese},
        {Rail_InSitu_Send_ReeseONeill, Sand, Fdn::Calc_SideResistance_Rail_InSitu_Send_ReeseONeill},
        {Test_SPT_InSitu_Send, Sand, Fdn::Calc_SideResistance_Test_SPT_InSitu_Send},
        {Rock_InSitu_CarterKulhawy, Rock, Fdn::Calc_SideResistance_Rock_InSitu_CarterKulhawy},
        {Rock_InSitu_HorvathKenney, Rock, Fdn::Calc_SideResistance_Rock_InSitu_HorvathKenney},
        {Rail_Drilled, Soil, Fdn::Calc_SideResistance_Rail_Drilled},
        {Road_Driven, Sand, Fdn::Calc_SideResistance_Road_Driven},
        {Road_InSitu, Sand, Fdn::Calc_SideResistance_Road_InSitu},
        {Road_Drilled, Sand, Fdn::Calc_SideResistance_Road_Drilled},
        {Road_InSitu_ASSHTO, Soil, nullptr},
        {Rock_InSitu_ASSHTO, Rock, Fdn::Calc_SideResistance_Rock_InSitu_ASSHTO},
        {Road_Test_SPT_Send_Meyerhof, Sand, Fdn::Calc_SideResistance_Road_Test_SPT_Send_Meyerhof},
        {Road_Driven_ArchiFdn, Soil, Fdn::Calc_SideResistance_Road_Driven_ArchiFdn},
        {Road_InSitu_ArchiFdn, Soil, Fdn::Calc_SideResistance_Road_InSitu_ArchiFdn},
        {Road_Drilled_ArchiFdn, Soil, Fdn::Calc_SideResistance_Road_Drilled_ArchiFdn},
        {Rock_Road_Structure, Rock, Fdn::Calc_SideResistance_Rock_Road_Structure},
        {Rock_Road_Canadian, Rock, Fdn::Calc_SideResistance_Rock_Road_Canadian},
        {Rock_Road_FHWA, Rock, Fdn::Calc_SideResistance_Rock_Road_FHWA},
    };
    // The table is a static constant, so the returned pointer stays valid after the call.
    for (const Method& method : kMethods)
        if (method.id == id) return &method;
    return nullptr;
}

}  // namespace

// Runs the method in one of three ways and adds up whatever records it gives. Layers that a method
// refuses are skipped, so a pile through sand and clay gets a result from a sand method for its
// sand alone.
int Fdn::Calc_SideResistance(int id, const Ground& ground, const Pile& pile,
                             DGN_CALC_FDN_PILE_SIDE_RESISTANCE_RES& res)
{
    res.Initialize();
    const Method* method = FindMethod(id);
    const int layers = int(ground.arrGmat.GetSize());
    SideResult row;
    if (id == PileSideID::Test_CPT_Driven) {
        // The CPT method treats the whole pile and gives a single record. Its failure returns at
        // once, with the id not yet written, unlike the failures below.
        if (!Calc_SideResistance_Test_CPT_Driven(ground, pile, row)) return 0;
        res.arrLayer.Add(row);
    } else if (id == PileSideID::Road_InSitu_ASSHTO) {
        // This method can give several records for one layer, so they are collected in a list and
        // added one by one.
        CArray<SideResult> parts;
        for (int i = 0; i < layers; ++i)
            if (Calc_SideResistance_Road_InSitu_ASSHTO(i, ground, pile, parts))
                for (const SideResult& part : parts) res.arrLayer.Add(part);
    } else if (method) {
        // One record serves for all layers; it is added only after a success, and the array keeps
        // the records in order of depth index.
        for (int i = 0; i < layers; ++i)
            if (method->inLayer(i, ground, pile, row)) res.arrLayer.Add(row);
    }

    // Two records of 20 on 10 and 30 on 5, both with factor 1, total 200 + 150 = 350.
    for (const SideResult& part : res.arrLayer) res.dTotal += part.dFs * part.dAs * part.dFactor;
    // Even sound records can overflow in the sum. The reset must precede the id and the kind,
    // which are thus reported for a failed calculation too.
    if (!std::isfinite(res.dTotal)) res.Initialize();
    res.nFuncID = id;
    // An unknown id has no kind and gets 0.
    res.nKind = method ? method->kind : 0;
    return !res.arrLayer.IsEmpty();
}
