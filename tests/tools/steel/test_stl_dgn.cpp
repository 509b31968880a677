/*
 * Checks the base class for steel member design through two small design codes. PlainDesign
 * overrides nothing and shows the defaults, while CodeDesign replaces the flange ratios and the
 * shear factor and shows that the base class calls these overrides. State set by Fill must survive
 * a copy and vanish on Init.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_stl_dgn.h"

namespace {

// A design code with its own flange ratios and shear factor.
class CodeDesign : public dgn_stl::CKeldra_StlDgn
{
public:
    double Factor(int item)
    {
        return GetFactorAuto(static_cast<dgn::item::EN_DGN_ITEM_TYPE>(item), dgn::def::CDgnInput());
    }
    double FlangeRatio() { return Get_BTR(dgn::def::CSection()); }
    void Fill()
    {
        m_dPu = 100.0;
        m_bCantilever = true;
    }
    void Reset() { Init(); }
    bool IsEmpty() const { return GetPu() == 0.0 && !IsCantilever(); }

private:
    double Get_BTR1(const dgn::def::CSection&) override { return 12.0; }
    double Get_BTR2(const dgn::def::CSection&) override { return 30.0; }
    double GetFactor4Shear() override { return 0.75; }
};

// A design code that overrides nothing.
struct PlainDesign : dgn_stl::CKeldra_StlDgn
{
    std::vector<double> Factors() { return {GetFactor4Tension(), GetFactor4Shear(), GetFactor4ShearMajor()}; }
    std::vector<double> SectionValues()
    {
        const dgn::def::CSection section;
        return {Get_BTR(section), Get_DTR(section), Get_D(section), Calc_Aw({}, section, 1.0),
                Check_Slenderness(dgn::def::CDgnInput())};
    }
};

}  // namespace

TEST(SteelMemberDesign, DefaultsOfADesignCode)
{
    EXPECT_EQ(PlainDesign().Factors(), (std::vector{0.9, 0.9, 1.0}));
    EXPECT_EQ(PlainDesign().SectionValues(), std::vector(5, 0.0));
}

TEST(SteelMemberDesign, UsesWhatTheDesignCodeOverrides)
{
    CodeDesign design;
    EXPECT_EQ(design.FlangeRatio(), 30.0);
    // Item 6 takes the overridden shear factor 0.75, where PlainDesign would have 0.9. Item 2 has
    // no factor and gives 0.
    const std::pair<int, double> factors[] = {{2, 0.0}, {3, 0.9}, {4, 0.9}, {6, 0.75}, {30, 0.9}};
    for (const auto& [item, factor] : factors) EXPECT_EQ(design.Factor(item), factor) << "item " << item;

    design.Fill();
    CodeDesign copy = design;
    EXPECT_FALSE(copy.IsEmpty());
    // Resetting the copy must leave the original filled, so the two may share no state.
    copy.Reset();
    EXPECT_TRUE(copy.IsEmpty());
    EXPECT_FALSE(design.IsEmpty());
}
