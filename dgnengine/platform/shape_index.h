// The indexes of the section shapes, as Get_SectShapeIndex gives them for the names on the right.
#pragma once

namespace ShapeIndex {
enum : int
{
    Angle,          // "L"
    Channel,        // "C"
    H,              // "H"
    T,              // "T"
    Box,            // "B"
    Pipe,           // "P"
    Disc,           // "SR"
    Rectangle,      // "SB"
    DoubleAngle,    // "2L"
    DoubleChannel,  // "2C"
    LippedChannel,  // "CC"
    URib,           // "URIB"
    Octagon,        // "OCT", hollow
    SolidOctagon,   // "SOCT"
    Track,          // "TRK", hollow
    SolidTrack,     // "STRK"
    HalfTrack,      // "HTRK"
    CL,             // "CL"
    ROCT,           // "ROCT"
    StiffenedBox,   // "BSTF"
    StiffenedPipe,  // "PSTF"
    General,        // "UDT", "ZUV": the polygons of the record
    CB,             // "CB"
    UP,             // "UP"
    Z,              // "Z"
    TubGirder,
    Unknown = 55
};
}  // namespace ShapeIndex

// Places in the dimensions of a regular shape. A second flange without values is like the first.
namespace ShapeDim {
enum : int
{
    Height,
    Width,
    Web,  // thicknesses
    Flange,
    SecondWidth,  // of a box: the distance of the webs, of a double section: the gap
    SecondFlange,
    RootRadius,
    ToeRadius,
    Diameter = Height,  // disc and pipe
    PipeWall = Width,
    ChamferX = 2,  // octagons
    ChamferY,
    OctagonWall,
    TrackWall = 2,
};
}  // namespace ShapeDim
