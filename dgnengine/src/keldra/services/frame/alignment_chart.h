// Effective-length factors of the alignment charts, from the stiffness ratios G of a member's two ends.
#pragma once

// 0.5 to 1. Within 5 % of the exact root; up to 6.3 % below it when GA + GB is less than 0.2.
double BracedKfactor(double GA, double GB);
// 1 or more, within 0.4 % of the exact root; 0.5 % when GA + GB is less than 0.2.
double SwayKfactor(double GA, double GB);
