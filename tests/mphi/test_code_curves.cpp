// What only CKeldra_MPhiDesign has: code curves, its own tendons and steel plates, the thread pool.
#include "keldra/mphi/run_tasks.h"
#include "mphi/calculators.h"

// Opens private members of the calculator to the tests. StopPool works only once the pool exists,
// so a pooled curve has to be computed before it.
template <>
struct KeldraTestAccess<CKeldra_MPhiDesign>
{
    static DGN_CALC_MPHI_IN StepOf(const CKeldra_MPhiDesign& design, double Dmax)
    {
        return design.Get_ThreadInData(0.0, Dmax);
    }
    static void StopPool(CKeldra_MPhiDesign& design) { design.m_pPool->m_bStop = true; }
};

namespace {

using namespace sections;
using Design = CKeldra_MPhiDesign;
using Access = KeldraTestAccess<Design>;

struct Section : Open<Design>
{
    using Design::Cal_ecc_ByInelasticMatlModel, Design::Cal_eccPeak85_ByInelasticMatlModel,
        Design::Cal_ecy_ByInelasticMatlModel;
    using Design::Cal_ecc_ByMphiJPCode, Design::Cal_eccPeak85_ByMphiJPCode, Design::Cal_ecu_ByMphiJPCode,
        Design::Cal_Sigcc_ByMphiJPCode;
    using Design::Cal_ecu, Design::Cal_Edes, Design::Cal_n, Design::Cal_Rhos, Design::Cal_Sigcc,
        Design::Get_Fbt, Design::Get_Fc;
    using Design::Cal_epy, Design::Cal_MaxDistStl, Design::Cal_SigcCode, Design::Cal_SigrCode,
        Design::Cal_SigsCode, Design::Is_UseCompRbarEdge;
    using Open::Open;
};

using CodeCurves = InOwnFolder;

TEST_F(CodeCurves, ParabolasOfConcreteAndTheBars)
{
    // A strength of 95 is held at 80 and takes the smaller factor 0.76 and the shorter ultimate
    // strain. The design curve divides by 1.3, the other two do not: 0.85 × 30 / 1.3 = 19.6
    // against 30 and 25.5.
    const struct
    {
        int type;
        double fc, peak, ecu;
    } cases[] = {{Matl::DesignCurve, 30, 0.85 * 30 / 1.3, 0.0035},
                 {Matl::DesignCurve, 95, 0.76 * 80 / 1.3, 0.0025},
                 {Matl::FullStrengthCurve, 30, 30, 0.0035},
                 {Matl::ReducedCurve, 30, 25.5, 0.0035}};
    for (const auto& c : cases) {
        Sect sect = Beam();
        UseCodeCurves(sect, c.type);
        sect.Matl.CodeCon.Fc = c.fc;
        const Section section(sect);
        EXPECT_NEAR(section.Cal_Sigcc(0.0), c.peak, 1e-9);
        EXPECT_NEAR(section.Cal_eccPeak85(0.0), c.ecu, 1e-12);
        // 0.001 is half the strain at the peak, and 1 - (1 - 0.5)² = 0.75. From 0.002 the stress
        // stays level up to ecu and then drops to 0.
        EXPECT_NEAR(section.Cal_SigcCode(0.0, 0.001), 0.75 * c.peak, 1e-9);
        EXPECT_NEAR(section.Cal_SigcCode(0.0, c.ecu - 1e-6), c.peak, 1e-9);
        EXPECT_EQ(section.Cal_SigcCode(0.0, c.ecu + 1e-6), 0.0);
        // 200 on the elastic line less -400 at yield. The bars still hold their yield stress at a
        // strain of 0.2.
        EXPECT_EQ(section.Cal_SigrCode(0.001) - section.Cal_SigrCode(-0.2), 600.0);
    }
    const Section section(Beam());
    // 0.8 × 40 for this code.
    EXPECT_EQ(section.Get_Fc(L"C", L"BS(RC)", 40.0), 32.0);
    EXPECT_NEAR(section.Get_Fc(L"C", L"GB(RC)", 60.0), 38.5, 0.01);  // GB 50010, table 4.1.3-1
}

// rho1 = 0.02, held at 0.018, and rho2 = 0.01; at 90 degrees rho fyh = 1.5.
TEST_F(CodeCurves, TiesConfineByTheDirection)
{
    Sect sect = Column(0.0);
    UseCodeCurves(sect, Matl::ConfinedCurve);
    sect.RebarColumn.Tie = {.nLeg = {4, 0}, .dSpacing = 100, .dArea = 62.5};
    // The ratio falls as the length grows, so 500 gives half the ratio of 250.
    sect.TieLen[0] = 250, sect.TieLen[1] = 500;
    const Section section(sect);
    EXPECT_TRUE(section.Is_UseCompRbarEdge());
    // Half of the held 0.018. At 90 degrees the other direction counts, with half of 0.01, and
    // 0.005 × 300 gives the 1.5 used below.
    EXPECT_NEAR(section.Cal_Rhos(0.0), 0.009, 1e-12);
    // 30 + 3.8 × 1.5 for the strength, and 0.002 + 0.033 × 1.5 / 30 for its strain.
    EXPECT_NEAR(section.Cal_Sigcc_ByMphiJPCode(90.0), 35.7, 1e-9);
    EXPECT_NEAR(section.Cal_ecc_ByMphiJPCode(90.0), 0.00365, 1e-12);
    EXPECT_NEAR(section.Cal_ecy(90.0), 0.00365, 1e-12) << "a code's curve yields at its peak";
    // The slope of the falling branch is 11.2 × 30² / 1.5.
    EXPECT_NEAR(section.Cal_Edes(90.0), 6720.0, 1e-6);
    // Ec times the peak strain is 28000 × 0.00365 = 102.2; less the peak stress of 35.7 this
    // leaves 66.5.
    EXPECT_NEAR(section.Cal_n(90.0), 102.2 / 66.5, 1e-9);
    // The peak strain plus 0.2 × 35.7 / 6720, where the falling branch has lost a fifth of the
    // peak.
    EXPECT_NEAR(section.Cal_ecu_ByMphiJPCode(90.0), 0.0047125, 1e-12);
    EXPECT_NEAR(section.Cal_SigcCode(90.0, 0.00365 - 1e-9), 35.7, 1e-4);
    EXPECT_NEAR(section.Cal_SigcCode(90.0, section.Cal_eccPeak85_ByMphiJPCode(90.0)), 0.85 * 35.7, 1e-9);
    // 0.23 × 30^(2/3).
    EXPECT_NEAR(section.Get_Fbt(), 2.2206, 1e-4);

    // For this type of ground motion the ultimate strain stops at the peak, without the falling
    // branch.
    sect.SeismicType = Sect::GroundMotionI;
    EXPECT_NEAR(Section(sect).Cal_ecu(90.0), 0.00365, 1e-12);
    // A length of 0 has no ratio. Close to that direction the result must stay finite and no
    // larger than the other direction gives; a NaN would fail the comparison too.
    sect.TieLen[0] = 0.0;
    EXPECT_NEAR(Section(sect).Cal_Rhos(89.0), 0.005, 1e-12);
    EXPECT_LE(Section(sect).Cal_Rhos(1.0), 0.005);

    sect.Matl.CodeRbar.Fyh = 0.0;
    Result result;
    EXPECT_EQ(Design(kAci318M19).Calc_MPhiCurve(sect, 0.0, 10, result), MPhiStatus::BadMaterials);
}

TEST_F(CodeCurves, ABeamWithoutAxialLoadKeepsAllItsStates)
{
    Sect sect = Beam();
    UseCodeCurves(sect, Matl::FullStrengthCurve);
    const Result result = CurveBy<Design>(sect, 0.0, 20);
    EXPECT_GE(result.Curve[0].GetSize(), 21);
    // The bars pull 1500 × 400 = 600 kN, which needs a compression zone of 600e3 / (0.81 × 30 ×
    // 300) = 82.4 mm. The moment is about 600e3 × (450 - 0.416 × 82.4) = 249.4e6.
    EXPECT_NEAR(PeakMoment(result.Curve[0]), 249.3e6, 0.3e6);

    // Without fibre laws nothing tells when a unit fails.
    std::ranges::fill(sect.Matl.Law, Law());
    sect.ResetState = true;
    EXPECT_TRUE(SameCurve(CurveBy<Design>(sect, 0.0, 20).Curve[0], result.Curve[0]));
}

// 3000 mm² at d = 950: the block is 41.18 deep at the ultimate strain, and the bars stand at 0.077.
TEST_F(CodeCurves, AFlangedBeamStrainsItsBarsToTheUltimateStrainOfTheConcrete)
{
    // 3000 × 400 / (0.81 × 30 × 1200) = 41.18, less than the flange of 120, so the web takes no
    // compression. The bars then reach 0.0035 × (950 - 41.18) / 41.18 = 0.077.
    Sect sect = TeeBeam(1000, 120, 3000);
    UseCodeCurves(sect, Matl::FullStrengthCurve);
    // The compression zone is only 41 mm of 1000, so the slices have to be thin to follow it.
    sect.SliceCount = 200;
    const State ultimate = CurveBy<Design>(sect, 0.0, 200).UltimateState[0];
    EXPECT_NEAR(ultimate.Phi / (0.0035 / 41.18), 0.98, 0.03);
    EXPECT_NEAR(ultimate.M, 1200e3 * (950.0 - 0.416 * 41.18), 10e6);
}

TEST_F(CodeCurves, SteelHardensUpToAStrainThatItsPlatesAllow)
{
    Sect sect = SteelBox();
    UseCodeCurves(sect, Matl::DesignCurve);
    sect.StlParam[0] = 0.1, sect.StlParam[1] = 0.2;
    sect.Shape.dDim[5] = 30.0;
    const Section box(sect);
    EXPECT_NEAR(box.Cal_esa(0.0, true), 17.5 * box.Cal_esy(true), 1e-12);
    EXPECT_NEAR(box.Cal_esa(90.0, true), 15.0 * 0.0015, 1e-12);
    // Past yield at 0.0015 the stress rises with a hundredth of E: 300 + 2000 × (0.0115 - 0.0015)
    // = 320.
    EXPECT_NEAR(box.Cal_SigsCode(90.0, 0.0115), 320.0, 1e-9);
    // Hardening ends at the strain of 0.0225 from above: 300 + 2000 × 0.021 = 342, held beyond it
    // and equal in compression and tension.
    EXPECT_NEAR(box.Cal_SigsCode(90.0, -0.5), -342.0, 1e-9);
    double below, above;
    // The axis lies 0.4 × 500 = 200 above the bottom. Distances run to the middle of the plates:
    // 200 - 15 for the plate of 30 mm and 300 - 10 for the one of 20 mm. A full turn of 360 counts
    // as 0, while at 180 the thinner plate is below.
    ASSERT_TRUE(box.Cal_MaxDistStl(360.0, 0.4, 500.0, below, above));
    EXPECT_NEAR(below, 185.0, 1e-9);
    EXPECT_NEAR(above, 290.0, 1e-9);
    ASSERT_TRUE(box.Cal_MaxDistStl(180.0, 0.4, 500.0, below, above));
    EXPECT_NEAR(below, 190.0, 1e-9);

    sect = FilledBox();
    UseCodeCurves(sect, Matl::DesignCurve);
    // Inside the steel box the concrete keeps 0.85 × 30 far beyond its usual ultimate strain, and
    // without the division by 1.3.
    EXPECT_EQ(Section(sect).Cal_SigcCode(0.0, 0.05), 25.5);
    EXPECT_TRUE(CurveBy<Design>(sect).YieldIdealOk);
}

TEST_F(CodeCurves, TheCoreLawGivesTheStrainsOfTheConcrete)
{
    Sect sect = ConfinedBeam();
    // Without a given yield strain it has to be worked out, and comes to the 0.0035 that was
    // removed.
    sect.Matl.Law[Matl::CoreLaw].Prop.Mander.ecy = 0.0;
    const Section section(sect);
    EXPECT_EQ(section.Cal_ecc_ByInelasticMatlModel(0.0), 0.005);
    EXPECT_NEAR(section.Cal_ecy_ByInelasticMatlModel(0.0), 0.0035, 1e-12);
    EXPECT_NEAR(section.Cal_ecy(0.0), 0.0035, 1e-12);
    // At the strain found for 85 % of the peak, the core's own curve must return 0.85 × 40 = 34.
    EXPECT_NEAR(
        section.Cal_SigFIMP(sect.Matl.Law[Matl::CoreLaw], section.Cal_eccPeak85_ByInelasticMatlModel(0.0)),
        34.0, 0.01);
}

TEST_F(CodeCurves, TendonsArePrestrainedAndTheirCurveHasNoJump)
{
    Section section(PrestressedBeam());
    const double ey = 0.84 * 1860.0 / 2e5;
    EXPECT_NEAR(section.Cal_epy(false), ey, 1e-12);
    // P / (A Ec) + M z / (I Ec)
    EXPECT_NEAR(section.At(0.0, 0.0).P, -500e3 * (1.0 + 500.0 * 2e5 / (150000.0 * section.Ec) * 2.08), 1e-6);
    // The first row is elastic, 0.0021 × 2e5 = 420. The second lies halfway between ey and 0.015,
    // so its stress is halfway between 0.84 and 0.93 of fpu. An fpu of 1030 follows a curve that
    // ends at 0.8 fpu. The unbonded tendon adds the last argument, 100, to its prestress, and a
    // tendon in compression carries nothing.
    const struct
    {
        int kind;
        double fpu, e, stress;
    } cases[] = {{Tendon::FullStress, 1860, -0.0021, -420},
                 {Tendon::FullStress, 1860, -(ey + 0.015) / 2.0, -0.885 * 1860},
                 {Tendon::ReducedStress, 1860, -0.02, -0.7 * 0.93 * 1860},
                 {Tendon::FullStress, 1030, -0.02, -824},
                 {Tendon::Unbonded, 1860, -0.001, -1100},
                 {Tendon::Inactive, 1860, -0.001, 0},
                 {Tendon::FullStress, 1860, 0.001, 0}};
    for (const auto& c : cases)
        EXPECT_NEAR(section.Cal_Sigp(c.e, c.kind, c.fpu, 0.0, -1000.0, 2e5, 100.0), c.stress, 1e-9);

    // Without its own prestress a tendon shares the second load, which also shortens the concrete.
    Sect sect = PrestressedBeam();
    sect.Load2[Sect::Axial] = -400e3;
    // With no stress of its own the only tendon takes all of the load: 400e3 / 500 = 800, a strain
    // of 0.004 before the concrete's share.
    sect.Tendon[0].Prop[Tendon::Prestress] = 0.0;
    const Section loaded(sect);
    double fpe = 0.0;
    EXPECT_NEAR(loaded.Cal_epi(0.0, Tendon::FullStress, 0.0, 0.0, -150.0, fpe),
                -0.004 - 400e3 / (150000.0 * loaded.Ec) * 2.08, 1e-12);
    EXPECT_EQ(fpe, -800.0);
}

using PoolThreads = InOwnFolder;

TEST_F(PoolThreads, ATaskNeedsOnlyItsStepRecord)
{
    Section section(PrestressedBeam());
    DGN_CALC_MPHI_IN in = Access::StepOf(section, 500.0);
    in.StrainTop = 0.002, in.StrainBot = -0.006;
    bool valid;
    double P, M;
    State state;
    DGN_CALC_MPHI_D out{&in, &valid, &P, &M, &state};
    ASSERT_TRUE(CalcPmcvUnitTask(in, &out) && valid);
    EXPECT_EQ(P, section.At(0.002, -0.006).P);
    EXPECT_EQ(M, section.At(0.002, -0.006).M);
    // The neutral axis lies at 0.006 / 0.008 of the depth from the bottom.
    EXPECT_EQ(state.NaRatio, 0.75);

    // The whole section now stands at 0.002, where bars have 400 and concrete its peak of 30. The
    // concrete that the bar displaces is taken off its stress.
    in.DeductConc = true, in.StrainBot = 0.002;
    CalcPmcvUnitTask(in, &out);
    EXPECT_NEAR(state.ForRbarComp, 100.0 * (400.0 - 30.0), 1e-6);
    // An initialized record is refused, and valid, left true by the runs before, is cleared.
    EXPECT_FALSE(CalcPmcvUnitTask(in.Initialize(), &out) || valid);
}

TEST_F(PoolThreads, AllTasksHaveEndedWhenTheFirstExceptionLeaves)
{
    dgn::lib::CDgnThreadPool pool;
    std::atomic<int> ended = 0;
    const auto task = [&ended](size_t i) {
        if (i == 0) throw std::bad_cast();
        if (i == 1) throw std::bad_alloc();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        ++ended;
    };
    // Two tasks throw at once and the one with the lower index wins. The four others must have
    // counted by then, since tasks still running would use locals of a caller that is already
    // unwinding.
    EXPECT_THROW(mphi::RunTasks(6, [&](size_t i) { return pool.Enqueue(task, i); }), std::bad_cast);
    EXPECT_EQ(ended.exchange(0), 4);

    // The fourth submission throws itself. The three tasks already queued take the numbers 2 to 4,
    // so none of them throws, and they too must end first.
    const auto refusedAtLast = [&](size_t i) {
        return i < 3 ? pool.Enqueue(task, i + 2) : throw std::runtime_error("stopping");
    };
    EXPECT_THROW(mphi::RunTasks(6, refusedAtLast), std::runtime_error);
    EXPECT_EQ(ended, 3);
}

// Linux lists one entry per thread here. The count covers the whole process, so it is good only
// for comparisons.
int ThreadCount()
{
    return int(std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}));
}

TEST_F(PoolThreads, StartOnlyWhenAskedForAndGiveTheSameCurve)
{
    Sect byCode = Column(1500e3);
    UseCodeCurves(byCode, Matl::ReducedCurve);
    for (const Sect& sect : {ConfinedBeam(), byCode, PrestressedBeam()}) {
        Design design(kAci318M19);
        Result serial, pooled;
        const int before = ThreadCount();
        // The value must be exactly "yes" apart from its case: the trailing blank keeps the pool
        // off, while "YeS" turns it on. Setting it here also undoes the "YeS" of the previous
        // section.
        platform::SetRegistryValue(kDeveloperKey, L"mphi_thread", L"yes ");
        ASSERT_EQ(design.Calc_MPhiCurve(sect, 0.0, 6, serial), MPhiStatus::Ok);
        EXPECT_LE(ThreadCount(), before);
        platform::SetRegistryValue(kDeveloperKey, L"mphi_thread", L"YeS");
        ASSERT_EQ(design.Calc_MPhiCurve(sect, 0.0, 6, pooled), MPhiStatus::Ok);
        EXPECT_GT(ThreadCount(), platform::ProcessorCount());
        EXPECT_TRUE(SameCurve(serial.Curve[0], pooled.Curve[0]));

        // A stopped pool refuses new tasks, and that exception has to reach the caller of the
        // curve.
        Access::StopPool(design);
        EXPECT_THROW(design.Calc_MPhiCurve(sect, 0.0, 6, pooled), std::runtime_error);
        Design copy(design);
        EXPECT_EQ(copy.Calc_MPhiCurve(sect, 0.0, 6, pooled), MPhiStatus::Ok) << "a copy has its own pool";
    }
}

}  // namespace
