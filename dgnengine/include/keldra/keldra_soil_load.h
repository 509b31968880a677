// Static earth and ground-water pressure on basement walls, from soil layers or from a given diagram.
// Limits: docs/limits.md, "Earth pressure".
//
// One call, CALC_LOAD. Units are those of the design code, which chooses nothing but the unit weight of
// water:
//   lbf, in: 170, 171, 183, 188, 196;
//   N, mm: 114, 116, 121, 124, 131 to 134, 136, 173, 174, 180, 184, 189, 197, 199.
// ANY OTHER ID HAS NO WATER: neither pressure nor buoyancy. The three load factors start at 0 and must be
// set. Cohesion and wall friction are not considered. The last layer reaches down to the lowest floor; below
// both, and below the last point of a diagram of your own, the pressure stays constant.
#pragma once

#include "keldra/dgnsoil_records.h"
#include "keldra/keldra_export.h"

class KELDRA_API CKeldraSoilLoad
{
public:
    virtual ~CKeldraSoilLoad();

    // False, with a reset result, without stories, without layers or points for the input type, for a layer
    // of negative thickness, a point above the one before it (by more than 1e-5 of the depth) and a value
    // that is no number.
    bool CALC_LOAD(const DGNSOIL_LOAD_INP& inp, DGNSOIL_LOAD_RES& res);
    // The diagram's pressure at a depth, 0 above the ground. A diagram that begins below the surface has its
    // first pressure there too, and 0 between. `upper` chooses the side where it jumps.
    static double GetForceByLevel(double depth, const CArray<DGNSOIL_RES_PRESS>& diagram, bool upper);

private:
    using Diagram = CArray<DGNSOIL_RES_PRESS>;

    static bool CheckData(const DGNSOIL_LOAD_INP& inp);
    void CalcSoil(Diagram& diagram) const;
    void SetSoilData(Diagram& diagram) const;
    void SetSoilLevel(Diagram& diagram) const;
    void DivideSoilLayer(Diagram& diagram) const;
    void CalcSoilPress(Diagram& diagram) const;
    void CalcWaterPress(Diagram& diagram) const;
    void CalcUser(Diagram& diagram) const;
    void CalcFloorForce(DGNSOIL_LOAD_RES& res) const;
    double CalcFoundationLevel() const;
    double GetWaterDensity() const;
    double GetWaterLevel() const;
    double GetFirstFloorLevel() const;
    double Get_g() const;

    DGNSOIL_LOAD_INP m_Input;
};
