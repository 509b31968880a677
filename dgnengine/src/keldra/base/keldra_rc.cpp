// Settings, units and code families of the concrete calculators.
#include "keldra/keldra_rc.h"

#include <cmath>
#include <vector>

#include "keldra/base/code_groups.h"
#include "platform/ulvane.h"

namespace {

// An empty vector gives an array of size 0, the state that Calc_fs_IS meets when no curve is
// loaded.
CArray<double> ToArray(const std::vector<double>& values)
{
    CArray<double> array;
    array.SetSize(int64_t(values.size()));
    for (size_t i = 0; i < values.size(); ++i) array[int64_t(i)] = values[i];
    return array;
}

}  // namespace

// Loads the strains and stress ratios of the IS 456 bar curve, which Calc_fs_IS reads as pairs. If
// the service has none, the arrays stay empty and Calc_fs_IS returns 0 for every strain.
CKeldraRC::CKeldraRC(int code) : IKeldra(code)
{
    dgn::lib::IDgnStressStrain* service = dgn::lib::IDgnStressStrain::Instance();
    std::vector<double> values;
    if (service->GetBuiltinStrains(values)) m_arStrainIS = ToArray(values);
    // The vector is used twice; without this the strains could remain in front of the ratios.
    values.clear();
    if (service->GetBuiltinStressRatios(values)) m_arStressRatioIS = ToArray(values);
}

CKeldraRC::~CKeldraRC() = default;

void CKeldraRC::Reset_Variables()
{
    // Only the four settings copied below outlive the reset. The code units don't, so a caller
    // that needs others than the constructor's must call Set_CodeUnitIndex again.
    CKeldraRC fresh(GetDgnCode());
    fresh.m_nProductType = m_nProductType;
    fresh.m_nFrameType = m_nFrameType;
    fresh.m_bExistSERV = m_bExistSERV;
    fresh.m_UserSRFact = m_UserSRFact;
    // The qualified call assigns the CKeldraRC part alone; members that a derived class adds keep
    // their values.
    CKeldraRC::operator=(fresh);
}

void CKeldraRC::Get_CodeUnitIndex(int& length, int& force) const
{
    length = m_nCodeLengthUnit;
    force = m_nCodeForceUnit;
}

void CKeldraRC::Set_CodeUnitIndex(const int& length, const int& force)
{
    m_nCodeLengthUnit = length;
    m_nCodeForceUnit = force;
}

double CKeldraRC::ResizeValueOnUnit(double x) const
{
    // Rounds down, so the result never exceeds x: 237 mm gives 230, 7.8 in gives 7.5, 12.7 in
    // gives 12. Small values stay as they are, since rounding would turn them into 0.
    if (m_nCodeLengthUnit == LengthIndex::Mm) return x < 10 ? x : std::floor(x / 10) * 10;
    if (x < 1) return x;
    if (m_nCodeLengthUnit == LengthIndex::In && x < 10) return std::floor(2 * x) / 2;
    return std::floor(x);
}

bool CKeldraRC::IsRCCodeAASHTOSince12(int code) const
{
    return IsAashtoSince12(code);
}

bool CKeldraRC::IsRCCodeAASHTOSince07(int code) const
{
    return code == 157 || IsRCCodeAASHTOSince12(code);
}

bool CKeldraRC::IsRCCodeAASHTO(int code) const
{
    return IsAashto(code);
}

bool CKeldraRC::IsCodeCalcRhoMinByMcr(int code) const
{
    return IsKdsWithRelation(code) || IsOneOf(code, 222, 224);
}

bool CKeldraRC::IsCodeSupportStressStrainRelation(int code) const
{
    // GetEtaKDS depends on this list: a code added here takes η from the KDS table instead of 1,
    // which lowers BlockStress above an fck of 40.
    return IsKdsWithRelation(code) || IsOneOf(code, 222, 224);
}

bool CKeldraRC::IsCodeForMeshPMCv(const DGNGEN_CHK_OPTION& option, DgnMembType member, int) const
{
    const int type = member;
    const bool excluded = (option.bNoMeshPMCv103 && IsOneOf(type, 103, 903)) ||
                          (option.bNoMeshPMCv113 && IsOneOf(type, 113, 907)) ||
                          (option.bNoMeshPMCv104 && IsOneOf(type, 104, 905)) ||
                          (option.bNoMeshPMCv114 && type == 114);
    return !excluded && (GetDgnCode() == DesignCode::Is456 || GetDgnCode() == DesignCode::Kds ||
                         IsAciWithSizeEffect(GetDgnCode()));
}
