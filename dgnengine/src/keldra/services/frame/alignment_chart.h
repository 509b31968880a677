// Effective-length factors of the alignment charts, from the stiffness ratios G of a member's two ends.
#pragma once

// 0.5 to 1.
double BracedKfactor(double GA, double GB);
// 1 or more.
double SwayKfactor(double GA, double GB);
