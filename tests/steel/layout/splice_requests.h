// Automatic layouts of splices and Eurocode connections, with M20 bolts.
#pragma once

#include "keldra/keldra_layout_tool.h"
#include "steel/connection_fixture.h"

// The caller chooses only the section and the counts; spacing, edges and gap are left to the tool.
// The bolt is given twice, by name and by diameter, so a test that changes one has to change the
// other.
inline DGNSTL_USBC SpliceOf(const DGNSTL_SECTION& section, int flangeBolts, int webBolts)
{
    DGNSTL_USBC in;
    in.Section = section;
    in.strBolt = "M20", in.dDia = 20;
    in.bAutoSpace = in.bAutoEdge = in.bAutoGap = true;
    in.nFlangeBolts = flangeBolts, in.nWebBolts = webBolts;
    in.dWebPlateThick = 9, in.dOuterPlateThick = in.dInnerPlateThick = 12;
    return in;
}

inline HTBOLT_COORDINATE Lay(const DGNSTL_USBC& in, const char* standard = "KS", int code = 23)
{
    CKeldra_Layout_Tool tool;
    tool.SetCode("", standard, code);
    HTBOLT_COORDINATE out;
    tool.CreateCoordinate_HTBolt(in, out);
    return out;
}

inline DGNSTL_USBC_EURO EuroOf(unsigned int type, int bolts)
{
    DGNSTL_USBC_EURO in;
    in.nType = type;
    in.Section1 = Section("H", 400, 180, 8, 15, 15);
    // A splice joins two pieces of the same member; the other kinds get a larger H as the second
    // one.
    in.Section2 = type == EuroConnection::Splice ? in.Section1 : Section("H", 600, 220, 12, 20, 25);
    in.dWeldSize = 5;
    in.Bolt.strName = "M20", in.Bolt.dDia = 20;
    in.Bolt.bAutoPitch = in.Bolt.bAutoEdge = in.Bolt.bStandardGap = true;
    // The count goes into both groups, so the request holds it whichever kind is asked for.
    in.Plate = {uint32_t(bolts), 10, 0};
    in.Splice = {bolts, 10, bolts, 12, FlangeCover::Outside};
    return in;
}

inline HTBOLT_COORDINATE_EURO Lay(const DGNSTL_USBC_EURO& in, bool enforce = false, int code = 21)
{
    CKeldra_Layout_Tool tool;
    tool.SetCode("EN05", "BS", code);
    HTBOLT_COORDINATE_EURO out;
    tool.CreateCoordinate_HTBolt_EC(in, out, enforce);
    return out;
}
