// Effective-length factors of the alignment charts, from the stiffness ratios G of a member's two ends.
#pragma once

// 0.5 to 1. The iteration stops early, within 5 % of the exact root.
double BracedKfactor(double GA, double GB);
// 1 or more, within 0.4 % of the exact root.
double SwayKfactor(double GA, double GB);
