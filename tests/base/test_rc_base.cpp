/*
 * Exercises the state that the RC class keeps between calls, its small helpers and the plain
 * records around it. The first tests set members, then reset or copy the object and look at what
 * survived. The next ones ask for code families, rounding, bar totals, moduli and units, where the
 * answer depends on the code id, on stored settings or on the arguments. The last ones pin down
 * which parts of a record a reset or an assignment leaves alone, which callers that reuse records
 * have to know.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_datamanager.h"
#include "platform/unit_index.h"

namespace {

// Lifts members of the base class to public so that the tests can read and alter them. It adds no
// state or behaviour, so what holds for an Access holds for the class itself.
struct Access : CKeldraRC
{
    using CKeldraRC::CalcAreaByDia;
    using CKeldraRC::CalcAreaByRad;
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

    // From here on each value differs from its default, otherwise the checks after the reset would
    // prove nothing. The settings made before this point are the ones that have to survive.
    rc.SetIsRCDgn(true);
    rc.SetHoopType(HoopType::Spiral);
    rc.m_dFc = 30;
    rc.m_dUserFactor[FactorSet::Third][ResistanceFactor::Steel] = 0.9;
    rc.m_FimpSet.ConLaw11.dAlpha = 1;
    // The strain and stress ratio lists form pairs by index. The reset must refill this one to the
    // length of the other.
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
    // The list inside the copied law is where a shallow copy would show: writing 1 through the
    // copy would change the 1500 of the original.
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
    // The special flag alone is not enough. The combination must also be marked as seismic, and
    // tests that need the special factors set both.
    EXPECT_FALSE(rc.IsEqSpecialLcom());
    rc.SetSeismicTypeLcom(1);
    EXPECT_TRUE(rc.IsEqSpecialLcom());
}

TEST(RCBase, CodeFamilies)
{
    const Access rc(189);
    // The families are nested: 151 belongs only to the widest, 157 also to the one since 07, and
    // 200 reaches the one since 12.
    EXPECT_TRUE(rc.IsRCCodeAASHTO(151) && !rc.IsRCCodeAASHTOSince07(151));
    EXPECT_TRUE(rc.IsRCCodeAASHTOSince07(157) && !rc.IsRCCodeAASHTOSince12(157));
    EXPECT_TRUE(rc.IsRCCodeAASHTO(200) && rc.IsRCCodeAASHTOSince12(200));
    // Neighbouring ids fall on different sides, 131 and 133 out but 132 and 134 in, so a range of
    // ids cannot replace the list.
    for (const int code : {132, 134, 199, 222, 224}) EXPECT_TRUE(rc.IsCodeCalcRhoMinByMcr(code)) << code;
    for (const int code : {131, 133, 184, 223}) EXPECT_FALSE(rc.IsCodeCalcRhoMinByMcr(code)) << code;

    DGNGEN_CHK_OPTION option;
    option.bNoMeshPMCv113 = true;
    // The option switches off 113 and also 907, while 103 and 101 keep the mesh. The last check
    // shows that the code has a say too: 184 refuses even 103 with default options.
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
    // Unit 3 has two steps: 3.7 goes down to 3.5, but 12.9 to 12 and not to 12.5. Small values
    // such as 9.9 stay as they are, since rounding down by tens would make them 0.
    constexpr Case kCases[] = {{0, 9.9, 9.9}, {0, 10, 10},   {0, 25, 20},   {3, 0.7, 0.7},
                               {3, 3.7, 3.5}, {3, 12.9, 12}, {1, 12.9, 12}, {1, 0.9, 0.9}};
    CKeldraRC rc(184);
    for (const Case& c : kCases) {
        // The step follows the unit index stored here, not the code id, which is 184 throughout.
        rc.Set_CodeLengthUnitIndex(c.lengthUnit);
        EXPECT_EQ(rc.ResizeValueOnUnit(c.x), c.expected) << c.lengthUnit << ": " << c.x;
    }
}

TEST(RCBase, BarAreasAndShortWalls)
{
    const Access rc(184);
    EXPECT_NEAR(rc.CalcAreaByDia(10), 78.54, 1e-3);
    EXPECT_NEAR(rc.CalcAreaByRad(5), 78.54, 1e-3);
    // The limit is three times the thickness, and a wall of exactly 600 is no longer short.
    EXPECT_TRUE(rc.IsShortWall(200, 599));
    EXPECT_FALSE(rc.IsShortWall(200, 600));
    // Both sizes fit the smaller of a tenth of the length and a quarter of the thickness: 400 / 10
    // = 40, and 200 / 4 = 50 where 590 / 10 would be 59.
    EXPECT_DOUBLE_EQ(rc.GetMeshSizeForShortWall(200, 400), 40);
    EXPECT_DOUBLE_EQ(rc.GetMeshSizeForShortWall(200, 590), 50);
}

TEST(RCBase, TotalsOfBarLayers)
{
    CArray<DGNRCS_REBAR> whole;
    CArray<DGNRCS_REBAR_DBL> perStrip;
    whole.SetSize(2), perStrip.SetSize(2);
    whole[0].nNum = 4, whole[0].dArea = 500, whole[1].nNum = 2, whole[1].dArea = 200;
    perStrip[0].dNum = 2.5, perStrip[0].dArea = 200, perStrip[1].dNum = 5, perStrip[1].dArea = 100;
    const CKeldraRC rc(184);
    EXPECT_EQ(rc.Get_TotalRebarNo(whole), 6);
    EXPECT_EQ(rc.Get_TotalRebarNo(perStrip), 7.5);
    EXPECT_EQ(rc.Get_TotalRebarArea(whole), 2400);
    EXPECT_EQ(rc.Get_TotalRebarArea(perStrip), 1000);
    // The second list enters with its weight: 2400 + 0.5 2 200 = 2600.
    EXPECT_EQ(rc.Get_TotalRebarArea(whole, CArray<DGNRCS_REBAR>{whole[1]}, 0.5), 2600);

    // ACI 318M 9.6.1.2, where there is a moment.
    EXPECT_NEAR(rc.Get_RebarRho_Min(184, 28, 420, 1e6), 1.4 / 420, 1e-12);
    // The overload with a moment returns 0 when there is none. The one without that argument gives
    // the minimum regardless.
    EXPECT_EQ(rc.Get_RebarRho_Min(184, 28, 420, 0), 0);
}

TEST(RCBase, ModulusOfThickAndThinBars)
{
    DGNRCS_MATERIAL material;
    material.dEs = 200000, material.dEsSmall = 205000, material.dEsLarge = 195000, material.dSplitDia = 16;
    const CKeldraRC rc(184);
    EXPECT_EQ(rc.GetEs(25, material), 200000);
    material.bSplit = true;
    EXPECT_EQ(rc.GetEs(13, material), 205000);
    // The split diameter itself belongs to the thick bars. Until bSplit is set, the two special
    // moduli are ignored.
    EXPECT_EQ(rc.GetEs(16, material), 195000);
}

TEST(RCBase, UnitsAndFactorsOfTheCode)
{
    CKeldraRC rc(183);
    // Length comes first and force second, in the setter as in the getter.
    rc.Set_CodeUnitIndex(LengthIndex::In, ForceIndex::Lbf);
    int length = -1, force = -1;
    rc.Get_CodeUnitIndex(length, force);
    EXPECT_EQ(length, LengthIndex::In);
    EXPECT_EQ(force, ForceIndex::Lbf);
    DGNRCS_SRFACTOR factors;
    rc.GetDefaultSRFactor(factors, 183);
    EXPECT_EQ(std::pair(factors.dBending, factors.dShear), std::pair(0.9, 0.75));
}

TEST(RCRecords, ColumnBarsStartEmptyAndKeepTheInnerFacesOnReset)
{
    _UMD_SECT_MAKER_COL_RBAR bars;
    EXPECT_EQ(bars.nBarNum[4][4], 0);
    bars.dCover = 40;
    bars.nBarNum[2][0] = bars.nBarNum[3][0] = 5;
    bars.strName2[4][1] = L"D25";
    // Only part of the record is cleared: row 2 of the bar numbers goes to 0, but row 3 and the
    // second set of names keep their contents. Whoever reuses a record for another column must
    // overwrite those.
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
    // A list is copied only if its flag is set in the source. The flags themselves are always
    // copied, so the target now holds three stale entries in arChk2 with bChk2 false: look at the
    // flag before reading the list.
    target = source;
    EXPECT_EQ(target.nValue1, 6);
    EXPECT_EQ(target.arPM.GetSize(), 2);
    EXPECT_FALSE(target.bChk2);
    EXPECT_EQ(target.arChk2.GetSize(), 3);
    // The copy constructor follows the same rule but starts from empty lists, so the source's
    // unflagged entry does not arrive.
    const _UMD_RC_3DPM copy(source);
    EXPECT_TRUE(copy.arPM.GetSize() == 2 && copy.arChk2.IsEmpty());
    target.Initialize();
    EXPECT_TRUE(target.arPM.IsEmpty() && target.arChk2.IsEmpty());
}

TEST(RCRecords, HostDataReturnToTheirDefaults)
{
    struct Host : CKeldra_RC_DataManager
    {
        using CKeldra_RC_DataManager::m_Data;
    } host;
    host.m_Data.strHost1 = L"C1";
    host.m_Data.bHost3[0] = false;
    // The default of bHost3[0] is true, so filling the record with zeros would not do as a reset.
    host.Initialize_Data();
    EXPECT_TRUE(host.m_Data.strHost1.IsEmpty() && host.m_Data.bHost3[0]);
}
