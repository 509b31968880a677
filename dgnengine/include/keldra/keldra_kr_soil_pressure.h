// Static plus seismic earth pressure on basement walls by the Korean standards (examples/earth_pressure.cpp).
// Limits: docs/limits.md, "Earth pressure".
//
// CalcPress, then GetResult, then GetForceByLevel on the list of the method. N, mm and s. keldra_soil_load.h
// and keldra_kr_soil_seis.h give the inputs and the design-code ids of the two parts. Between its depths the
// combined pressure is linear. By the static method it has one value where two layers meet, with the larger
// static pressure of the two. Begin a diagram of your own at the surface: its first pressure counts from
// there on.
#pragma once

#include "keldra/dgnkr_soil_records.h"
#include "keldra/keldra_export.h"

class KELDRA_API CKeldra_KR_SoilPressure
{
public:
    virtual ~CKeldra_KR_SoilPressure();

    // False when one of the parts fails; what was computed until then stays in the result. Without bSeismic
    // the seismic and the combined part are empty.
    bool CalcPress(const DGNKR_SOIL_INP& input, int code);

    void GetResult(DGNKR_SOIL_RES& result) const;
    // The static part.
    void GetResult(CArray<DGNSOIL_RES_PRESS>& diagram, CArray<DGNSOIL_RES_FLOOR>& floors) const;
    // Depth of the lowest floor.
    double GetFootingLevel() const;
    // Design pressure at a depth, linear between the records; 0 above the ground, that of the last record
    // below it. `upper` chooses the side where it jumps.
    static double GetForceByLevel(double depth, const CArray<DGNKR_EQSOIL_RES_SEIS_PRES>& pressures,
                                  bool upper);
    static double GetForceByLevel(double depth, const CArray<DGNKR_EQSOIL_RES_STAT_PRES>& pressures);

private:
    static DGNSOIL_LOAD_INP ConvertData(const DGNKR_SOIL_INP& input, int code);
    void CombinePressure(const DGNKR_SOIL_INP& input);
    void CombinePressureEQ(bool userDiagram);
    void CombinePressureST();

    DGNKR_SOIL_RES m_Result;
};
