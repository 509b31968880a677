// The two calculators with their protected operations laid open, in a working folder of their own.
#pragma once

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "keldra/keldra_mphi_design.h"
#include "keldra/keldra_mphi_design_renew.h"
#include "mphi/sections.h"
#include "platform/temporary_folder.h"

using Result = DGN_CALC_MPHI_RESULT;
using State = DGN_CALC_MPHI_UNIT_RESULT;
using MPhiSide::Comp;
using MPhiSide::Tens;

inline const CString kDeveloperKey = L"HKEY_CURRENT_USER\\Software\\Torvi\\TEST";

// Every curve appends to a file in the working folder.
class InOwnFolder : public testing::Test
{
protected:
    // The working folder belongs to the whole process, so tests of this fixture cannot run side by
    // side in threads.
    InOwnFolder() { std::filesystem::current_path(m_folder.path); }
    // Leaves the folder before m_folder is destroyed, which happens after this body.
    ~InOwnFolder() override { std::filesystem::current_path(m_before); }

    // A file that cannot be opened reads as an empty string, not as an error.
    static std::string TextOf(const char* path)
    {
        return (std::ostringstream() << std::ifstream(path).rdbuf()).str();
    }

private:
    // Set before the constructor's body changes the folder; reading it any later would lose the
    // way back.
    std::filesystem::path m_before = std::filesystem::current_path();
    TemporaryFolder m_folder;
};

// Has read the request and stands at the angle.
template <class BASE>
struct Open : BASE
{
    // The section can be turned to an angle only after the request has been read. A failure is
    // reported by EXPECT because ASSERT returns from its function, which a constructor does not
    // allow.
    explicit Open(const sections::Sect& sect, double angle = 0.0, int code = sections::kAci318M19)
        : BASE(code)
    {
        EXPECT_EQ(this->Get_InputData(sect), MPhiStatus::Ok);
        EXPECT_TRUE(this->Cng_CurrAngleSectUnit(angle, true));
    }
    // Strains are positive in compression, top edge first: At(0.002, -0.006) bends the section
    // with its top compressed. When the call fails, the test fails but the state is still
    // returned.
    State At(double et, double eb)
    {
        State state;
        double P, M;
        EXPECT_TRUE(this->Get_PmcvUnit(this->CurrAngle, et, eb, P, M, state, false, false));
        return state;
    }

    using BASE::AtBottomFibre, BASE::AtDeepestBar, BASE::AtTopFibre;
    using BASE::Cal_Dmax, BASE::Cal_Iyy_curr, BASE::Cal_MaxDistRbar, BASE::Cal_MaxDistTndn,
        BASE::Cng_PolyData;
    using BASE::Cal_ecc, BASE::Cal_eccPeak85, BASE::Cal_ecy, BASE::Cal_epi, BASE::Cal_esa, BASE::Cal_esy;
    using BASE::Cal_EcFIMP, BASE::Cal_eccFIMP, BASE::Cal_ecPeak85FIMP, BASE::Cal_ectFIMP, BASE::Cal_SigccFIMP;
    using BASE::Cal_euFIMP, BASE::Cal_eyFIMP, BASE::Cal_SigFIMP, BASE::Cal_Sigp,
        BASE::Set_Rebar_Nonlinear_YieldStr;
    using BASE::Cng_CurrAngleSectUnit, BASE::ReSetState_CurrAngleSectUnit, BASE::Is_Psc;
    using BASE::Cng_PmcvDataFromCodeUnitToCurrUnit, BASE::Cng_UnitForFromCode, BASE::Cng_UnitLen,
        BASE::Cng_UnitLenFromCode;
    using BASE::ConcUnits, BASE::RbarUnits, BASE::TndnUnits, BASE::Ec, BASE::IyyCurr, BASE::MaxIter,
        BASE::SliceCount, BASE::TrialCount;
    using BASE::ConvertUnit_DGN_CALC_FIMP_D, BASE::ConvertUnit_DGN_CALC_MPHI_SECT,
        BASE::ConvertUnit_DGN_CALC_MPHI_UNIT_RESULT;
    using BASE::Get_PmcvUnit_P_Epsilon, BASE::Get_PmcvUnit_P_Phi, BASE::Get_SimpPmax;
    using BASE::Print_Text_Dev, BASE::Print_Text_User_Table_Top;
};

using Calculators = testing::Types<CKeldra_MPhiDesign, CKeldra_MPhiDesign_Renew>;

// Each curve gets a new calculator, so nothing carries over from an earlier one. A failed status
// marks the test and the result is returned all the same.
template <class CALCULATOR>
Result CurveBy(const sections::Sect& sect, double angle = 0.0, int steps = 50)
{
    Result result;
    EXPECT_EQ(CALCULATOR(sections::kAci318M19).Calc_MPhiCurve(sect, angle, steps, result), MPhiStatus::Ok);
    return result;
}

// The curve must not be empty, as its upper bound would then be -1.
inline const State& Last(const CArray<State>& curve)
{
    return curve[curve.GetUpperBound()];
}

// Takes the largest signed moment, so a curve that bends the other way does not give its peak
// here. The curve must not be empty.
inline double PeakMoment(const CArray<State>& curve)
{
    return std::ranges::max(curve, {}, &State::M).M;
}

// Curvature, force and moment to the last bit.
inline bool SameCurve(const CArray<State>& a, const CArray<State>& b)
{
    // Curves of different length differ, and so does any point with a NaN. Two empty curves count
    // as the same, which lets requests without a result be compared too.
    return std::ranges::equal(
        a, b, [](const State& x, const State& y) { return x.Phi == y.Phi && x.P == y.P && x.M == y.M; });
}
