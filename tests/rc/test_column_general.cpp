/*
 * Runs the interaction curves of a T section, the same T turned by a quarter, and two rectangles,
 * each with two column types, and prints what comes out. Every point of a curve is calculated
 * again from its neutral axis depth and angle, and the largest difference is printed. The results
 * are meant to be read, not asserted.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "platform/allocations.h"
#include "rc/general_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;


struct Curves
{
    explicit Curves(GeneralColumn& column) { done = column.Get_3DPMCurveData_Zuv(0, data); }
    _UMD_RC_3DPM data;
    bool done;
};
TEST(GeneralColumn, Explore)
{
    const GeneralColumn::Points T = {{-50, 0}, {50, 0}, {50, 400}, {250, 400}, {250, 500}, {-250, 500}, {-250, 400}, {-50, 400}};
    const GeneralColumn::Points bars = {{0, 40}, {-210, 450}, {210, 450}, {0, 450}};
    // Maps (x, y) to (-y, x), a quarter turn counterclockwise, on a copy of the points. The last
    // two arguments of SetGeneral turn along: (0, 300) becomes (-300, 0).
    auto turn = [](GeneralColumn::Points p) { for (auto& [x, y] : p) { std::swap(x, y); x = -x; } return p; };
    for (int type : {3, 1}) for (int k = 0; k < 4; ++k) {
        GeneralColumn column(189, type);
        if (k == 0) column.SetGeneral(T, bars, 0, 300);
        if (k == 1) column.SetGeneral(turn(T), turn(bars), -300, 0);
        if (k == 2) column.SetRectangle(1600, 300);
        if (k == 3) column.SetRectangle(300, 600);
        Curves c(column);
        printf("type %d k %d done %d sym %d curves %d max %.1f\n", type, k, c.done, c.data.nValue2, (int)c.data.arPM.GetSize(), c.data.dValue / 1e3);
        double worst = 0;
        for (auto& pm : c.data.arPM) for (auto& u : pm.arUnit) {
            auto chk = column.At(u.dC, pm.dAngle);
            // Forces are scaled by 1e3 and moments by 1e6, so that one maximum can cover both.
            worst = std::max({worst, std::fabs(chk.dPn - u.dP) / 1e3, std::fabs(chk.dMnx - u.dMx) / 1e6, std::fabs(chk.dMny - u.dMy) / 1e6});
        }
        printf("  worst %g\n", worst);
        // The depth in arChk2 goes through At once more, so the printed P shows how close that
        // point is to zero axial force.
        for (int i = 0; i < c.data.arPM.GetSize(); i += 4) { auto& z = c.data.arChk2[i]; auto& b = c.data.arChk1[i];
            printf("  %.1f zero X %.4f M %.2f %.2f P %.2f| bal %.2f %.1f %.1f %.1f D %.1f %.1f\n", c.data.arPM[i].dAngle * 180 / pi, z.dX, z.dMnx / 1e6, z.dMny / 1e6, column.At(z.dX, z.dAngle).dPn / 1e3, b.dX, b.dPn / 1e3, b.dMnx / 1e6, b.dMny / 1e6, c.data.arPM[i].dDmax, c.data.arPM[i].dDeff);}
    }
}

}  // namespace
