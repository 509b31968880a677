// Requests for the tests and the benchmark of the moment-curvature calculators, in N and mm. Each sets its
// laws for both calculators.
#pragma once

#include <algorithm>
#include <initializer_list>

#include "keldra/mphi_records.h"
#include "platform/sorvath_section.h"

namespace sections {

using Law = DGN_CALC_FIMP_D;
using Matl = DGN_CALC_MPHI_MATL;
using Sect = DGN_CALC_MPHI_SECT;
using Tendon = DGN_CALC_MPHI_TNDN_UNIT;

constexpr int kAci318M19 = 189;  // no design strength of bars

inline Law MakeLaw(int type, int model)
{
    Law law;
    law.Type = type;
    law.Model = model;
    return law;
}

inline Law Parabola(double fck = 30.0)
{
    Law law = MakeLaw(FimpType::Concrete, FimpConcrete::Ec2ParRec);
    law.Prop.Ec2ParRec = {.fck = fck, .ec2 = 0.002, .ecu2 = 0.0035};
    return law;
}

inline Law Mander(int kind)
{
    Law law = MakeLaw(FimpType::Concrete, FimpConcrete::Mander);
    law.Prop.Mander = {.kind = kind,
                       .Ec = 27000,
                       .fco = 30,
                       .eco = 0.002,
                       .fcc = 40,
                       .ecc = 0.005,
                       .ecy = 0.0035,
                       .esp = 0.005,
                       .ecu = 0.015};
    return law;
}

inline Law Steel(double fy = 400.0, double eu = 0.1, int type = FimpType::Steel)
{
    Law law = MakeLaw(type, FimpSteel::Biline);
    law.Prop.Biline = {.fy = fy, .E = 200000.0, .eu = eu};
    return law;
}

// The place of Matl.Law, and the same in the maps.
inline void SetLaw(Sect& sect, int place, const Law& law)
{
    Matl& matl = sect.Matl;
    matl.Law[place] = law;
    if (place == Matl::ConcreteLaw) matl.MatlMap[1] = law;
    if (place == Matl::CoreLaw) matl.CoreMatlMap[1] = law;
    if (place == Matl::SteelLaw) matl.MatlMap[matl.MatlKind == Matl::SteelSection ? 1 : 2] = law;
    if (place == Matl::RebarLaw) matl.RbarMatlMap[1] = law;
}

inline DGN_GSEC_POLYGON Rectangle(double x1, double y1, double x2, double y2, int material = 1)
{
    return {{{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}}, material};
}

// With the reference point at the centroid.
inline Sect Regular(int member, int matlKind, const wchar_t* name, std::initializer_list<double> dims)
{
    Sect sect;
    sect.MemberType = member;
    sect.Matl.MatlKind = matlKind;
    sect.Shape.strShapeName = name;
    std::ranges::copy(dims, sect.Shape.dDim);
    DGN_SECT_STIFFNESS& stiffness =
        sect.Stiff[matlKind == Matl::ConcreteSection ? Sect::ConcreteStiff : Sect::SteelStiff];
    CSorvath_Tool().Calc_SectRegular(name, sect.Shape.dDim, stiffness, L"");
    sect.Shape.dCentX = stiffness.dCentY;
    sect.Shape.dCentY = stiffness.dCentZ;
    sect.DoIdealize = true;
    return sect;
}

// 300 x 500 with 1500 mm² at d = 450.
inline Sect Beam()
{
    Sect sect = Regular(MPhiMember::Beam, Matl::ConcreteSection, L"SB", {500, 300});
    sect.RebarBeam.arBot.Add({.dCount = 3, .dDepth = 50, .dArea1 = 500, .dDia1 = 25});
    SetLaw(sect, Matl::ConcreteLaw, Parabola());
    SetLaw(sect, Matl::RebarLaw, Steel());
    return sect;
}

// The beam with a confined core 30 mm inside its faces.
inline Sect ConfinedBeam()
{
    Sect sect = Beam();
    SetLaw(sect, Matl::ConcreteLaw, Mander(DGN_CALC_FIMP_CON_MANDER::Unconfined));
    SetLaw(sect, Matl::CoreLaw, Mander(DGN_CALC_FIMP_CON_MANDER::Confined));
    sect.Shape.arCoreOuter.Add(Rectangle(30, 30, 270, 470));
    return sect;
}

// 400 x 600 with three bars of 500 mm² at the top and the bottom and one on each side.
inline Sect Column(double compression)
{
    Sect sect = Regular(MPhiMember::Column, Matl::ConcreteSection, L"SB", {600, 400});
    sect.RebarColumn.arRow.Add(
        {.nCount = {3, 1}, .dDepth = 50, .dDia = {{25}, {25}}, .dArea = {{500}, {500}}});
    SetLaw(sect, Matl::ConcreteLaw, Parabola());
    SetLaw(sect, Matl::RebarLaw, Steel());
    sect.Load1[Sect::Axial] = -compression;
    return sect;
}

inline void UseCodeCurves(Sect& sect, int type)
{
    sect.Matl.MatlOption = Matl::CodeCurves;
    sect.Matl.CodeCurveType = type;
    sect.Matl.CodeCon = {L"", 30.0, 28000.0};
    sect.Matl.CodeStl = {L"", 300.0, 200000.0, 1.0};
    sect.Matl.CodeRbar = {L"", 400.0, 200000.0, 300.0};
}

// 300 x 500 with walls of 20 mm and fy = 300.
inline Sect SteelBox()
{
    Sect sect = Regular(MPhiMember::Column, Matl::SteelSection, L"B", {500, 300, 20, 20});
    SetLaw(sect, Matl::SteelLaw, Steel(300.0));
    return sect;
}

inline Sect FilledBox()
{
    Sect sect = SteelBox();
    sect.Shape.nKindA = SectionKind::Composite;
    sect.Shape.strShapeName = L"SBSF";
    sect.Matl.MatlKind = Matl::CompositeSection;
    SetLaw(sect, Matl::ConcreteLaw, Parabola());
    SetLaw(sect, Matl::SteelLaw, Steel(300.0));
    return sect;
}

// A web of 300 mm under a flange of 1200 mm, with one bar 50 mm above the bottom.
inline Sect TeeBeam(double depth, double flange, double barArea)
{
    Sect sect = Beam();
    sect.Shape.nKindA = SectionKind::Prestressed;
    sect.Shape.arOuterPolygon = {Rectangle(450, 0, 750, depth - flange),
                                 Rectangle(0, depth - flange, 1200, depth)};
    DGN_SECT_STIFFNESS& stiffness = sect.Stiff[Sect::ConcreteStiff];
    CSorvath_Tool().Calc_SectGeneral(sect.Shape.arOuterPolygon, {}, stiffness, false);
    sect.Shape.dCentX = stiffness.dCentY;
    sect.Shape.dCentY = stiffness.dCentZ;
    sect.RebarPsc.arBar.Add({L"", 600, 50, 40, barArea});
    return sect;
}

// 300 x 500 with a bar of 100 mm² at d = 450 and a tendon of 500 mm², stressed to 1000 MPa, at d = 400.
inline Sect PrestressedBeam()
{
    Sect sect = Beam();
    sect.Shape.nKindA = SectionKind::Prestressed;
    sect.Shape.arOuterPolygon.Add(Rectangle(0, 0, 300, 500));
    sect.RebarPsc.arBar.Add({L"", 150, 50, 11, 100});
    sect.Tendon.Add({.Type = Tendon::FullStress,
                     .Cent_z = -150,
                     .Area = 500,
                     .Prop = {1860, 1600, 1000, 200000},
                     .MatlId = 1});
    sect.Matl.TndnMatlMap[1] = Steel(1600.0, 0.05, FimpType::Tendon);
    return sect;
}

}  // namespace sections
