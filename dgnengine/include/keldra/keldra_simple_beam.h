// Moment, shear and deflection of a simply supported beam at equally spaced stations, and their largest
// values in the construction and the service stage.
// Limits: docs/limits.md, "Moving loads and simple beams".
//
// Both SetData, then SolveBeam, then any query; before that the queries give zeros. Units are the caller's;
// there are no design codes. Loads and deflections are positive downward, moments sagging, shears at the left
// support. A factor's name tells the load types that it multiplies; that of SetData leaves out POINT LOADS.
// Only stations are looked at: the moment under a point load between two of them is missed by its change over
// half a spacing.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

// The construction stage bears types 1 and 4, the service stage types 1, 2 and 3.
namespace StageLoad {
enum : int
{
    Type1,
    Type2,
    Type3,
    Type4,
    Count
};
}

struct DGNSRC_UCCB_CONLOAD
{
    double dPosition = 0.0;  // from the left support
    double dLoad[StageLoad::Count] = {};

    DGNSRC_UCCB_CONLOAD& Init() { return *this = DGNSRC_UCCB_CONLOAD(); }
};

struct DGNSRC_UCCB_LOAD
{
    struct PointLoads
    {
        bool bUse = false;  // false: arLoad is not read
        CArray<DGNSRC_UCCB_CONLOAD> arLoad;
    };

    bool bHost = false;
    double dUniform[StageLoad::Count] = {};
    PointLoads Point;

    DGNSRC_UCCB_LOAD& Init() { return *this = DGNSRC_UCCB_LOAD(); }
};

struct DGNSRC_UCCB_UNITF
{
    double dPosition = 0.0;
    double dMoment = 0.0, dShear = 0.0, dDeflection = 0.0;

    DGNSRC_UCCB_UNITF& Init() { return *this = DGNSRC_UCCB_UNITF(); }
};

struct DGNSRC_UCCB_STATION
{
    double x = 0.0;
    DGNSRC_UCCB_UNITF Force[StageLoad::Count];  // their own positions stay 0

    DGNSRC_UCCB_STATION& Init() { return *this = DGNSRC_UCCB_STATION(); }
};

// A row per station for the uniform loads, and one for the point loads.
struct DGNSRC_UCCB_FORCE_D
{
    CArray<DGNSRC_UCCB_STATION> arUniform, arPoint;

    DGNSRC_UCCB_FORCE_D& Init() { return *this = DGNSRC_UCCB_FORCE_D(); }
};

class KELDRA_API CKeldra_SimpleBeam
{
public:
    // Places of the lists of concurrent forces.
    enum : int
    {
        AtMaxMoment,
        AtMaxShear,
        AtMaxDeflection
    };

    virtual ~CKeldra_SimpleBeam();

    // Fewer than 10 stations count as 1001. EI of 0 gives deflections of 0.
    void SetData(double L, double EI, unsigned int stations);
    // The factor multiplies the uniform loads only. Point loads beside the span are ignored.
    void SetData(const DGNSRC_UCCB_LOAD& loads, double factor);
    // False, with no stations, for more than 1 000 000 of them, a negative span or a value that is no number.
    bool SolveBeam(DGNSRC_UCCB_FORCE_D* result);
    // Forgets span, stiffness, point loads and results.
    void ResetData();

    // The value of the largest magnitude, with its sign.
    double GetConStageM(double f1, double f4) const;
    double GetConStageV(double f1, double f4) const;
    double GetConStageD(double f1, double f4) const;
    // The position stays as it is when there is no moment.
    double GetSerStageM(double f13, double f2, double& position) const;
    double GetSerStageV(double f13, double f2) const;
    double GetSerStageD(double f1, double f3, double f2) const;
    // The forces at the three stations that govern the construction stage.
    void GetConcurrentConStage(double f1, double f4, CArray<DGNSRC_UCCB_UNITF>& construction) const;
    // The forces of both stages at the three stations that govern the service stage.
    void GetConcurrentSerStage(double f1, double f4, double f3, double f2,
                               CArray<DGNSRC_UCCB_UNITF>& construction,
                               CArray<DGNSRC_UCCB_UNITF>& service) const;
    // Unfactored service forces at the station nearest to x; false and zeros without results.
    bool GetForcePos(double& moment, double& shear, double x) const;

private:
    DGNSRC_UCCB_UNITF CalcDistrib(double x, double w) const;
    DGNSRC_UCCB_UNITF CalcConcent(double x, double P, double a) const;

    DGNSRC_UCCB_FORCE_D m_Result;
    DGNSRC_UCCB_LOAD m_Load;
    uint32_t m_nStations = 0;
    double m_dSpan = 0.0, m_dEI = 0.0, m_dSpacing = 0.0;
    double m_dUniform[StageLoad::Count] = {};
};
