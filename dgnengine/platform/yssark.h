// The analysis document: a model of beams and plates, its linear static solver and the results.
//
// Enter properties, load cases and nodes, then what refers to them; run; select a combination; read. Every
// change to the model discards the results. Units are the caller's. A document belongs to one thread at a
// time.
//
// Every node has six degrees of freedom. A motion of a single node that nothing stiffens (the rotation of a
// hinge) is held as long as no load acts along it. A run gives false, and leaves no results, for
// - a model without elements or supports, a mechanism, or stiffnesses so far apart that rounding would
// decide;
// - a beam without length, area or second moments, or one released so that it can move or spin by itself;
// - a plate that isn't a convex quadrilateral or has no thickness; E not above 0, Poisson's ratio outside
//   -1 to 0.5;
// - springs that act one way and don't settle in 50 rounds.
// Limits: docs/limits.md, "Frames of beams and plates".
#pragma once

#include <memory>

#include "platform/sorvath_records.h"
#include "platform/sorvath_services.h"
#include "platform/yssark_records.h"

namespace platform::solver {
struct Model;
}

// Enters or replaces the record of a key; the flags after it have no effect. False, and no change, for key 0,
// a reference to something that the model lacks, an unknown type, a negative spring or a value that is no
// number.
class PLATFORM_API CEditDataD
{
public:
    explicit CEditDataD(platform::solver::Model& model) : m_model(model) {}

    bool AddActl(const T_ACTLD_D& control);
    bool AddStyp(const T_STYPD_D& type, bool = false);
    bool AddMatl(uint32_t key, const T_MATLD_D& material);
    bool AddSect(uint32_t key, const T_SECTD_D& section, bool = true, bool = false);
    bool AddThik(uint32_t key, const T_THIKD_D& thickness);
    bool AddNode(uint32_t key, const T_NODED_D& node, bool = false);
    // A beam is not replaced by a plate, nor a plate by a beam.
    bool AddElem(uint32_t key, const T_ELEMD_D& element, bool = false, bool = true);
    // Several releases of a beam, supports or springs of a node act together.
    bool AddFrls(T_FRLSD_K key, const T_FRLSD_D& release);
    bool AddCons(T_CONSD_K key, const T_CONSD_D& support, bool = false);
    bool AddNspr(T_NSPRD_K key, const T_NSPRD_D& spring, bool = true);
    bool AddStld(uint32_t key, const T_STLDD_D& loadCase);
    bool AddBodf(uint32_t key, const T_BODFD_D& weight);
    bool AddCnld(T_CNLDD_K key, const T_CNLDD_D& load, bool = false);
    bool AddPres(T_PRESD_K key, const T_PRESD_D& pressure);
    bool AddBmld(T_BMLDD_K key, const T_BMLDD_D& load);

    bool ExistCnld(T_CNLDD_K key) const;
    bool DelBmld(T_BMLDD_K key);
    // Key of the nearest node within 1e-6 of the model's extent, 0 for none.
    uint32_t GetSamePointNodeFlag(double x, double y, double z) const;

private:
    platform::solver::Model& m_model;
};

// Reads the model. False, with the output untouched, for an unknown key.
class PLATFORM_API CAttrCtrlD
{
public:
    explicit CAttrCtrlD(const platform::solver::Model& model) : m_model(model) {}

    bool GetNode(uint32_t key, T_NODED_D& node) const;
    bool GetElem(uint32_t key, T_ELEMD_D& element) const;
    // Ascending.
    void GetElemKeyList(CArray<uint32_t>& keys) const;
    // Ascending: the beams whose first node lies in the box between two corners.
    void GetBeamsFromBox(const T_NODED_D& low, const T_NODED_D& high, CArray<uint32_t>& keys) const;
    static bool IsBeam(uint32_t type) { return type == T_ELEMD_D::Beam; }
    // Whether the element carries beam loads; the lists are replaced.
    bool GetBmld(uint32_t element, CArray<T_BMLDD_K>& keys, CArray<T_BMLDD_D>& loads) const;
    // A free key for a load or a release of a beam.
    bool MakeKeyBmld(uint32_t element, T_BMLDD_K& key) const;
    bool MakeKeyFrls(uint32_t element, uint32_t second, T_FRLSD_K& key) const;

private:
    const platform::solver::Model& m_model;
};

// Reads the results of the selected combination. False, with the record untouched, when there are none.
class PLATFORM_API CPostCtrlD
{
public:
    explicit CPostCtrlD(platform::solver::Model& model) : m_model(model) {}

    // False, and nothing selected, without results or for an unknown load case. With springs that act one way
    // the results of load cases don't add up: the combination is then solved as one load.
    bool SelectLoadCombNew(const T_LCOMD_D& combination, int = 0, int = 0);
    bool GetStrbNew(uint32_t element, T_STRBD_D& forces, void* = nullptr, void* = nullptr, bool = true) const;
    // In the plate's own axes.
    bool GetStrpNew_L(uint32_t element, T_STRPD_DL& forces, void* = nullptr, void* = nullptr) const;
    bool GetReacNew(uint32_t node, T_REACD_D& reaction, void* = nullptr, void* = nullptr) const;

    // Axes of a plate as rows: x from its first node to its second, z right-handed in node order.
    bool calcPlaneLocalVector(uint32_t element, double axes[3][3]) const;
    // Turns plate forces, within the plate's plane, to the axes nearest to `to`: x along the projection of
    // its x (of its y for a plate across x), z on the side of its z (in a vertical plate on the plate's own
    // side). Directions within 1e-3 count as parallel.
    static void ConvertStrp_UCS(const double from[3][3], const double to[3][3], T_STRPD_DL& forces);
    // Whether there are results.
    bool MakeMainAnalysisData(int = 0) const;
    CDataFileCtrl* GetDataFileCtrl() { return &m_files; }

private:
    platform::solver::Model& m_model;
    CDataFileCtrl m_files;
};

// Notes the units; nothing is converted.
class CUnitCtrlD
{
public:
    void SetUnitIndexCurrent(const T_DGN_UNIT_INDEX& unit, bool = false) { m_unit = unit; }
    const T_DGN_UNIT_INDEX& GetUnitIndexCurrent() const { return m_unit; }

private:
    T_DGN_UNIT_INDEX m_unit;
};

class PLATFORM_API CDocument
{
public:
    virtual ~CDocument();
};

class PLATFORM_API CYssarkDoc : public CDocument
{
public:
    // Values per element in the third array of RunSectionSolver.
    static constexpr int kSectionValues = 54;

    CYssarkDoc();
    ~CYssarkDoc() override;

    // The document of the process, never null.
    static CYssarkDoc* GetDocPoint();
    // Program folder with its separator.
    CString GetProgramPath() const;
    // Stored only: nothing is started or written.
    void SetMainProgramName(const CString& name) { m_strProgram = name; }
    void SetFilePathName4FES(const CString& path) { m_strPath = path; }
    const CString& GetMainProgramName() const { return m_strProgram; }
    const CString& GetFilePathName4FES() const { return m_strPath; }

    CEditDataD* GetEditData() { return &m_edit; }
    CAttrCtrlD* GetAttrCtrl() { return &m_attr; }
    CPostCtrlD* GetPostCtrl() { return &m_post; }
    CUnitCtrlD* GetUnitCtrl() { return &m_unit; }
    const platform::solver::Model& GetModel() const { return *m_model; }
    void ClearAllData();

    // Solves every load case, with one factorisation for all.
    bool RunBatchAnalysis(bool = false, bool = false);
    // Solves all load cases together. For n nodes, in the order of their keys:
    // A, (n + 1) x 6: displacements, then the resultant of the reactions about the origin;
    // B, n x 6: reactions;
    // C, (n - 1) x 54, for the first n - 1 elements: section forces (T_STRBD_D has the signs) at the first
    // node, the second node and just before each of the seven eighth points; zeros for a plate.
    // All three are zeroed on failure.
    bool RunSectionSolver(double* A, double* B, double* C);

private:
    std::unique_ptr<platform::solver::Model> m_model;
    CEditDataD m_edit;
    CAttrCtrlD m_attr;
    CPostCtrlD m_post;
    CUnitCtrlD m_unit;
    CString m_strProgram, m_strPath;
};
