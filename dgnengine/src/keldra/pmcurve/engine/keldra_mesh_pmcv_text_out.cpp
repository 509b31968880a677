/*
 * Writes meshes, outline edges, P-M lines and M-M curves as text tables for reading by eye.
 * SetFile has to come first: it stores the path and makes the folder, and each writer then opens
 * that path for itself. The writers share nothing but the path and don't change the data they are
 * given. Numbers pass through FormatNumber, so the columns line up, and rows are counted from 1
 * while the data count from 0. Tables without entries are left out together with their headings.
 */
#include "keldra/pmcurve/engine/keldra_mesh_pmcv_text_out.h"

#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "platform/mfc_file.h"
#include "platform/platform.h"
#include "platform/sorvath_services.h"

namespace {

// Each row ends its own line, so this leaves three blank lines between tables.
constexpr const wchar_t* kTableEnd = L"\n\n\n";

// Five decimals, right-aligned in 15 characters.
CString FormatNumber(double value)
{
    CString text;
    // The width is a minimum. A value with more than nine digits before the point, or eight and a
    // minus sign, pushes the rest of its row to the right.
    text.Format(L"%15.5f", value);
    return text;
}

// Node numbers from 1.
CString FormatNodeList(const std::vector<int32_t>& nodes)
{
    CString text;
    // The stored numbers count from 0, so 0 and 4 come out as 1 and 5 and match the NODE table.
    for (size_t i = 0; i < nodes.size(); ++i) text.AppendFormat(i == 0 ? L"%5d" : L", %5d", nodes[i] + 1);
    return text;
}

// A strength with the sign of its force; as it is when either is 0.
double CopySign(double strength, double force)
{
    // A strength of 120 against a force of -30 gives -120. Near zero the sign of the force is only
    // rounding noise, so the strength keeps its own.
    return IsZeroTol(strength, DGN_TOLERANCE) || IsZeroTol(force, DGN_TOLERANCE)
               ? strength
               : std::copysign(strength, force);
}

bool IsFileExist(const CString& path)
{
    CFileStatus status;
    return CFile::GetStatus(path, status);
}

}  // namespace

bool CKeldraMeshPMCvTextOut::SetFile(const CString& path, bool overwrite)
{
    // The path is stored even if the file is refused below, so the caller must heed a false result
    // and not write.
    m_path = path;
    if (!overwrite && IsFileExist(path)) {
        CString text;
        text.Format(L"%s is exist.", path);
        // The message box holds up the caller until it is answered; with overwrite set, it never
        // appears.
        AfxMessageBox(text);
        return false;
    }
    // Only the folder is made here, and the result tells whether that worked.
    return CFileCtrl::MakeDir(CFileCtrl::GetFilePath(path));
}

void CKeldraMeshPMCvTextOut::WriteMesh(const DGN_MESH_PMCV_RSEC& section) const
{
    WriteMesh(section.Mesh, section.Bars);
}

void CKeldraMeshPMCvTextOut::WriteMesh(const DGN_MESH_PMCV_MESH& mesh) const
{
    // With an empty list of bars, the REBAR table is left out.
    WriteMesh(mesh, {});
}

void CKeldraMeshPMCvTextOut::WriteMesh(const DGN_MESH_PMCV_MESH& mesh,
                                       const std::vector<DGN_MESH_PMCV_BAR>& bars) const
{
    platform::CTextFile file(m_path);
    int no = 0;
    if (!mesh.Nodes.empty()) {
        file.Write(L"NODE,         X,               Y\n");
        for (const auto& node : mesh.Nodes)
            file.Print(L"%4d, %s, %s\n", ++no, FormatNumber(node.x), FormatNumber(node.y));
        file.Write(kTableEnd);
    }
    if (!mesh.Elems.empty()) {
        file.Write(
            L"ELEMENT,      CenX,            CenY,            Area,       NODE,    N1,    N2,    N3,    "
            L"N4\n");
        // Each table has its own count, so the number starts again.
        no = 0;
        // The node count precedes the list, because an element writes as many nodes as it has,
        // whatever the heading names.
        for (const auto& elem : mesh.Elems)
            file.Print(L"%7d, %s, %s, %s, %4d, %s\n", ++no, FormatNumber(elem.Centre.x),
                       FormatNumber(elem.Centre.y), FormatNumber(elem.Area), int(elem.Nodes.size()),
                       FormatNodeList(elem.Nodes));
        file.Write(kTableEnd);
    }
    if (!bars.empty()) {
        file.Write(L"REBAR,      CenX,            CenY,            Area\n");
        no = 0;
        for (const auto& bar : bars)
            file.Print(L"%5d, %s, %s, %s, %s\n", ++no, FormatNumber(bar.Pos.x), FormatNumber(bar.Pos.y),
                       FormatNumber(bar.Dia), FormatNumber(bar.Area));
        file.Write(kTableEnd);
    }
}

void CKeldraMeshPMCvTextOut::WriteEdgeNodes(const DGN_MESH_PMCV_EDGE& edges) const
{
    platform::CTextFile file(m_path);
    int no = 0;
    // The two tables are independent: either may be missing, and the points are numbered from 1
    // again. Only x and y of the points are written.
    if (!edges.Lines.IsEmpty()) {
        file.Write(L"EDGE,        X1,              Y1,              X2,              Y2\n");
        for (const T_LINE_G& line : edges.Lines)
            file.Print(L"%4d, %s, %s, %s, %s\n", ++no, FormatNumber(line.ptStart.x),
                       FormatNumber(line.ptStart.y), FormatNumber(line.ptEnd.x), FormatNumber(line.ptEnd.y));
        file.Write(kTableEnd);
    }
    if (!edges.Points.IsEmpty()) {
        file.Write(L"NODE,    X,            Y\n");
        no = 0;
        for (const T_POINT3D& point : edges.Points)
            file.Print(L"%4d, %s, %s\n", ++no, FormatNumber(point.x), FormatNumber(point.y));
        file.Write(kTableEnd);
    }
}

void CKeldraMeshPMCvTextOut::WritePMCvLines(const std::vector<DGN_MESH_PMCV_LINE>& lines,
                                            const DGN_MESH_PMCV_NODE& strength,
                                            const DGN_MESH_PMCV_FORC& force,
                                            const DGN_MESH_PMCV_UNIT& unit) const
{
    // Returning before the file is opened leaves a file already at the path untouched.
    if (lines.empty()) return;
    platform::CTextFile file(m_path);
    file.Print(L"FORCE : %s, %s, %s\n", FormatNumber(force.Pu * unit.Force),
               FormatNumber(force.Mux * unit.Moment), FormatNumber(force.Muy * unit.Moment));
    file.Write(kTableEnd);
    // The strength is reduced by Phi here: with Phi = 0.65, a P of 1000 is written as 650 times
    // the unit factor. The moments take the signs of the acting ones so that the two head lines
    // can be compared directly.
    file.Print(L"STRNG : %s, %s, %s\n", FormatNumber(strength.Phi * strength.Total.P * unit.Force),
               FormatNumber(CopySign(strength.Phi * strength.Total.Mx, force.Mux) * unit.Moment),
               FormatNumber(CopySign(strength.Phi * strength.Total.My, force.Muy) * unit.Moment));
    file.Write(kTableEnd);

    int no = 0;
    for (const DGN_MESH_PMCV_LINE& line : lines) {
        // Counting before the check gives a line without nodes a number too, so INDEX remains the
        // position in the list plus one.
        ++no;
        if (line.Nodes.empty()) continue;
        file.Print(L"INDEX : %d\n", no);
        file.Print(L"ANGLE : %.3f\n", line.Angle);
        file.Write(L"      Xn,                phi,            Pn( kN ),     Mnx( kN.m ),     Mny( kN.m )\n");
        // These rows give the strengths without Phi, which has its own column; the reader has to
        // multiply, unlike in the STRNG line.
        for (const DGN_MESH_PMCV_NODE& node : line.Nodes)
            file.Print(L"%s, %s, %s, %s, %s\n", FormatNumber(node.Xn), FormatNumber(node.Phi),
                       FormatNumber(node.Total.P * unit.Force), FormatNumber(node.Total.Mx * unit.Moment),
                       FormatNumber(node.Total.My * unit.Moment));
        file.Write(kTableEnd);
    }
}

void CKeldraMeshPMCvTextOut::WriteMMCurve(const DGN_MESH_MMCV_LINE& forceCurve,
                                          const DGN_MESH_MMCV_LINE& zeroCurve,
                                          const DGN_MESH_PMCV_FORC& force) const
{
    if (zeroCurve.Nodes.empty()) return;
    platform::CTextFile file(m_path);
    // No unit factor is applied in this method, so forces and curves must arrive in the units to
    // be shown.
    file.Print(L"FORCE : %s, %s, %s\n", FormatNumber(force.Pu), FormatNumber(force.Mux),
               FormatNumber(force.Muy));
    file.Write(L"\n");
    file.Write(L"NO, ForcMnx( kN.m ), ForcMny( kN.m ), ZeroMnx( kN.m ), ZeroMny( kN.m )\n");
    const DGN_MESH_PMCV_NODE_PMM none;
    // The zero curve sets the number of rows. Where the force curve is shorter, the default record
    // fills its columns; nodes it has beyond that are not written.
    for (size_t i = 0; i < zeroCurve.Nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE_PMM& forced = i < forceCurve.Nodes.size() ? forceCurve.Nodes[i].Total : none;
        const DGN_MESH_PMCV_NODE_PMM& zero = zeroCurve.Nodes[i].Total;
        file.Print(L"%.2d, %s, %s, %s, %s\n", int(i) + 1, FormatNumber(forced.Mx), FormatNumber(forced.My),
                   FormatNumber(zero.Mx), FormatNumber(zero.My));
    }
}
