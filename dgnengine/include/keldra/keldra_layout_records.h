// Results of connection layouts.
#pragma once

// Position of a bolt.
struct BOLT_COORDINATE
{
    double x = 0.0;
    double y = 0.0;
};
