#include <gtest/gtest.h>

#include "keldra/keldra_rc.h"

namespace {

struct Access : CKeldraRC
{
    using CKeldraRC::CKeldraRC;
    using CKeldraRC::IsRCCodeAASHTO;
    using CKeldraRC::IsRCCodeAASHTOSince07;
    using CKeldraRC::IsRCCodeAASHTOSince12;
    using CKeldraRC::m_arStrainIS;
    using CKeldraRC::m_arStressRatioIS;
    using CKeldraRC::m_UserSRFact;
};

}  // namespace

TEST(RCBase, ResetKeepsOnlyWhatBelongsToTheHost)
{
    Access rc(184);
    DGNGEN_DGN_SRFACT factors;
    factors.bApply = true;
    rc.SetUserStrengthFactor(factors);
    rc.Set_ProductType(ProductType::Building);
    rc.Set_FrameType(2);
    rc.SetExistSERV(true);

    rc.SetIsRCDgn(true);
    rc.SetHoopType(HoopType::Spiral);
    rc.m_dFc = 30;
    rc.m_dUserFactor[FactorSet::Third][ResistanceFactor::Steel] = 0.9;
    rc.m_FimpSet.ConLaw11.dAlpha = 1;
    rc.m_arStrainIS.RemoveAll();
    rc.Reset_Variables();

    EXPECT_TRUE(rc.IsBuilding() && rc.GetExistSERV() && rc.IsUserStrengthFactorApplied());
    EXPECT_EQ(rc.Get_FrameType(), 2);
    EXPECT_TRUE(rc.IsRCChk() && rc.IsTieHoop() && rc.IsCalcShear());
    EXPECT_EQ(rc.m_dFc, 0);
    EXPECT_EQ(rc.m_dUserFactor[FactorSet::Third][ResistanceFactor::Steel], 1.0);
    EXPECT_EQ(rc.m_FimpSet.ConLaw11.dAlpha, 0.67);
    EXPECT_EQ(rc.GetTypeStressStrain(), RcStressStrain::Block);
    EXPECT_GT(rc.m_arStrainIS.GetSize(), 1);
    EXPECT_EQ(rc.m_arStrainIS.GetSize(), rc.m_arStressRatioIS.GetSize());
}

TEST(RCBase, CopiesShareNothing)
{
    Access rc(184);
    rc.m_FimpSet.TndLaw3.arPoint.Add({0.01, 1500});
    Access copy = rc;
    copy.m_FimpSet.TndLaw3.arPoint[0].dStress = 1;
    copy.m_UserSRFact.dFactor[SRFactor::Flexure] = 0.5;
    EXPECT_EQ(rc.m_FimpSet.TndLaw3.arPoint[0].dStress, 1500);
    EXPECT_EQ(rc.m_UserSRFact.dFactor[SRFactor::Flexure], 0);
}

TEST(RCBase, SpecialCombinationNeedsSeismicForces)
{
    CKeldraRC rc(184);
    rc.SetSpecialEQ(true);
    EXPECT_FALSE(rc.IsEqSpecialLcom());
    rc.SetSeismicTypeLcom(1);
    EXPECT_TRUE(rc.IsEqSpecialLcom());
}

TEST(RCBase, CodeFamilies)
{
    const Access rc(189);
    EXPECT_TRUE(rc.IsRCCodeAASHTO(151) && !rc.IsRCCodeAASHTOSince07(151));
    EXPECT_TRUE(rc.IsRCCodeAASHTOSince07(157) && !rc.IsRCCodeAASHTOSince12(157));
    EXPECT_TRUE(rc.IsRCCodeAASHTO(200) && rc.IsRCCodeAASHTOSince12(200));

    DGNGEN_CHK_OPTION option;
    option.bNoMeshPMCv113 = true;
    EXPECT_FALSE(rc.IsCodeForMeshPMCv(option, DgnMembType(113), 0));
    EXPECT_FALSE(rc.IsCodeForMeshPMCv(option, DgnMembType(907), 0));
    EXPECT_TRUE(rc.IsCodeForMeshPMCv(option, DgnMembType(103), 0));
    EXPECT_TRUE(rc.IsCodeForMeshPMCv(option, DgnMembType(101), 0));
    EXPECT_FALSE(CKeldraRC(184).IsCodeForMeshPMCv({}, DgnMembType(103), 0));
}

TEST(RCBase, DimensionsRoundDownToPracticalSteps)
{
    struct Case
    {
        int lengthUnit;
        double x, expected;
    };
    constexpr Case kCases[] = {{0, 9.9, 9.9}, {0, 10, 10},   {0, 25, 20},   {3, 0.7, 0.7},
                               {3, 3.7, 3.5}, {3, 12.9, 12}, {1, 12.9, 12}, {1, 0.9, 0.9}};
    CKeldraRC rc(184);
    for (const Case& c : kCases) {
        rc.Set_CodeLengthUnitIndex(c.lengthUnit);
        EXPECT_EQ(rc.ResizeValueOnUnit(c.x), c.expected) << c.lengthUnit << ": " << c.x;
    }
}

TEST(RCRecords, ColumnBarsStartEmptyAndKeepTheInnerFacesOnReset)
{
    _UMD_SECT_MAKER_COL_RBAR bars;
    EXPECT_EQ(bars.nBarNum[4][4], 0);
    bars.dCover = 40;
    bars.nBarNum[2][0] = bars.nBarNum[3][0] = 5;
    bars.strName2[4][1] = L"D25";
    bars.Initialize();
    EXPECT_EQ(bars.dCover, 0);
    EXPECT_EQ(bars.nBarNum[2][0], 0);
    EXPECT_EQ(bars.nBarNum[3][0], 5);
    EXPECT_EQ(bars.strName2[4][1], L"D25");
}

TEST(RCRecords, SurfaceCopiesOnlyTheListsThatAreFilled)
{
    _UMD_RC_3DPM source, target;
    source.nValue1 = 6;
    source.bPM = true;
    source.arPM.SetSize(2);
    source.arChk2.SetSize(1);
    target.bChk2 = true;
    target.arChk2.SetSize(3);
    target = source;
    EXPECT_EQ(target.nValue1, 6);
    EXPECT_EQ(target.arPM.GetSize(), 2);
    EXPECT_FALSE(target.bChk2);
    EXPECT_EQ(target.arChk2.GetSize(), 3);
    target.Initialize();
    EXPECT_TRUE(target.arPM.IsEmpty() && target.arChk2.IsEmpty());
}
