// The library's tools for other libraries of the process; one object, registered at load.
#pragma once

#include <map>
#include <memory>
#include <mutex>

#include "keldra/keldra_steel_matl.h"
#include "keldra/keldra_stl.h"
#include "platform/ulvane.h"

// Most operations build a short-lived tool for the call and keep nothing. What outlives a call is
// the STL reader, the steel grades and the material databases, each used under its own mutex.
class CKeldraInternalLibImpl : public IKeldraInternalLib
{
public:
    dgn::lib::IDgnMemoization* CreateMomentAreaMemo() override;
    dgn::lib::IDgnMemoization* CreateCrackedSectMemo() override;
    dgn::lib::IDgnMemoization* CreateMeshedPMMemo() override;

    CString GetCodeUnitLength(dgn::def::enDgnCode code) override;
    CString GetCodeUnitForce(dgn::def::enDgnCode code) override;
    CString GetCodeName(dgn::def::enDgnCode code) override;
    int ConvertCodeUnit(dgn::def::enDgnCode code) override;

    // Reads its ten inputs by the FootingStripIn indices and writes two results by those of
    // FootingStripOut.
    bool CalcFoundationForce(const double in[10], double out[2]) override;
    bool GetRebarCoordZuvSect(const std::vector<std::pair<double, double>>& outline, int count, double cover,
                              double barSize, std::vector<std::pair<double, double>>& bars) override;

    bool GetSteelMatlData(T_DGN_MATL_STEEL& result, CString standard, const DGNSTL_MATERIAL& material,
                          double thick, int code, int shape, bool byUnit) override;
    double GetSteelFyByThick(const CString& standard, const CString& grade, const CString& shape,
                             const double& thick, const int& lengthUnit, const int& forceUnit) override;
    double GetSteelFuByThick(const CString& standard, const CString& grade, const CString& shape,
                             const double& thick, const int& lengthUnit, const int& forceUnit) override;
    // The service owns the database it returns; the caller must not delete it.
    CDgnMatlDB* GetMatlDB(CString standard) override;

    double GetStressOfPosition(double I, double M, double c) override;
    bool IsSingleCurve(double M1, double M2, double M3, double M4, double M5, bool endsOnly) override;

    bool IsHSS(const dgn::def::ISectionShapeTypical* shape) override;
    bool IsMajorSym(const dgn::def::ISectionShapeTypical* shape,
                    const dgn::def::CSectionProperty* property) override;
    bool IsMinorSym(const dgn::def::ISectionShapeTypical* shape,
                    const dgn::def::CSectionProperty* property) override;
    bool IsDoublySym(const dgn::def::ISectionShapeTypical* shape,
                     const dgn::def::CSectionProperty* property) override;
    bool IsSinglySym(const dgn::def::ISectionShapeTypical* shape,
                     const dgn::def::CSectionProperty* property) override;

private:
    // The reference points into m_mapSteelMatl. It stays good after the lock is released because a
    // std::map doesn't move its entries on insertion and no entry is erased.
    const T_DGN_MATL_CODE_STEEL& SteelGrade(const CString& standard, const CString& grade);

    // One reader serves all calls of GetSteelMatlData, which take turns through m_mtxStl.
    CKeldraSTL m_stl;
    // Both maps only grow, so their entries are read without a lock.
    std::map<std::pair<CString, CString>, T_DGN_MATL_CODE_STEEL> m_mapSteelMatl;
    // Keyed by standard alone, unlike the grades above, which are keyed by standard and grade.
    std::map<CString, std::unique_ptr<CDgnMatlDB>> m_mapMatlDB;
    // One mutex for each job, so loading a database doesn't hold up a footing analysis. No method
    // takes a second one while it holds the first, which rules out a deadlock between them; keep
    // it so.
    std::mutex m_mtxFoundation, m_mtxStl, m_mtxSteelMatl, m_mtxMatlDB;
};
