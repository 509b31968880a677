/*
 * Small lookups for base plates: a factor chosen by case index, whether a section counts as a box,
 * which a closed H does, and whether a shape name is accepted, ignoring case.
 */
#include "keldra/keldra_sbp_tool.h"

#include "keldra/base/code_list.h"
#include "platform/shape_index.h"

double CKeldraSBPTool::GetFactorForSimpleMethodThick(unsigned int caseIndex)
{
    return IsOneOf(int(caseIndex), 0, 1, 4, 5) ? 2.0 : 1.5;
}

bool CKeldraSBPTool::IsBoxSection(unsigned int shape, bool closed)
{
    return shape == ShapeIndex::Box || (shape == ShapeIndex::H && closed);
}

bool CKeldraSBPTool::IsValidSectionShape(const CString& shape)
{
    for (const wchar_t* name : {L"H", L"B", L"P", L"L", L"C"})
        if (shape.CompareNoCase(name) == 0) return true;
    return false;
}
