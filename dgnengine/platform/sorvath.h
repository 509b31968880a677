// Mathematics, sections, meshes, units, materials and their records, in one include.
#pragma once

#include "platform/sorvath_chart.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_divider.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_mesh.h"
#include "platform/sorvath_records.h"
#include "platform/sorvath_section.h"
#include "platform/sorvath_services.h"
