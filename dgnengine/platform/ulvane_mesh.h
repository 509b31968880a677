// Services that mesh plane regions and analyse cracked sections on such a mesh. They register and answer by
// the rule of ulvane.h: include keldra/keldra_services.h too, or the linker may drop the library and every
// call gives false. Any consistent units.
// Limits: docs/limits.md, "Cracked sections".
#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "platform/export.h"
#include "platform/tellimar.h"

// --- Meshing -------------------------------------------------------------------------------------

struct stAutoMeshRegion
{
    int32_t nRegionId = 0;  // its elements carry it; the material number of a cracked section
    // Keep holes within the outline: what reaches beyond it is filled (180 000 for 160 000 mm2).
    dgn::def::TCOMPLEX_POLYGON2D polygon;

    stAutoMeshRegion& Initialize() { return *this = stAutoMeshRegion(); }
};

struct stAutoMeshInput
{
    double dMeshSize = 0.0;   // length of an element's side; 0: chosen from the outlines
    int32_t nMeshOption = 1;  // this and the flags are handed to the mesher
    bool bMeshFlag1 = false;
    bool bMeshFlag2 = true;
    std::vector<stAutoMeshRegion> aRegion;
    std::vector<dgn::def::TPOINT2D> aPoint;  // become nodes where they lie in a region

    stAutoMeshInput& Initialize() { return *this = stAutoMeshInput(); }
};

struct stAutoMeshElem
{
    uint32_t nElemId = 0;
    std::vector<uint32_t> aNode;  // node numbers
    int32_t nRegionId = 0;
};

using stMeshNodeMap = std::unordered_map<uint32_t, dgn::def::M_Node>;
using stMeshElemMap = std::unordered_map<uint32_t, stAutoMeshElem>;

// Nodes and elements by their numbers, which run from 0 through all regions.
struct stAutoMeshOutput
{
    stMeshNodeMap mapNode;
    stMeshElemMap mapElem;
};

// --- Cracked sections ----------------------------------------------------------------------------

struct stCrackRebar
{
    double dX = 0.0, dY = 0.0;  // in the coordinates of the mesh
    double dDia = 0.0, dArea = 0.0, dE = 0.0;
};

struct stCrackMatl
{
    int32_t nMatl = 0;
    bool bTension = false;  // works in tension too
    double dE = 0.0;
};

struct stCrackMatlTable
{
    int32_t nRefMatl = 0;  // the material that the section is transformed to
    std::vector<stCrackMatl> aMatl;
};

// Forces act at the centroid of the uncracked, transformed elements, without the bars.
struct stCrackSectInp
{
    // Both receive the mesh divided along the neutral axis. Give each load case a copy: after 100 of them
    // 2400 elements have become 110 000.
    stMeshNodeMap* pNodes = nullptr;
    stMeshElemMap* pElems = nullptr;
    const std::vector<stCrackRebar>* pRebars = nullptr;  // may stay null
    const stCrackMatlTable* pMatls = nullptr;
    double dN = 0.0;         // compression positive
    double dM1 = 0.0;        // about x; positive compresses the side +y
    double dM2 = 0.0;        // about y; positive compresses the side +x
    bool bUseAngle = false;  // begin the search at dAngle instead of the moment's direction
    double dAngle = 0.0;

    stCrackSectInp& Initialize() { return *this = stCrackSectInp(); }
};

struct stCrackSectOut
{
    double dDepthRatio =
        0.0;                  // compressed part of dDepth; below 0.001 or above 0.999: no axis in the section
    double dAngle = 0.0;      // radians; turned by it, the section has its compressed side at the top
    double dTopStress = 0.0;  // largest compression of the reference material; 0 without an axis
    dgn::def::TPOINT2D ptNA1, ptNA2;  // on the neutral axis
    double dDepth = 0.0;              // of the section, across the axis
    // The cracked, transformed section along x and y: its centroid from that of the uncracked elements, its
    // area, and the second moments about its centroid.
    double dCx = 0.0, dCy = 0.0;
    double dArea = 0.0;
    double dIx = 0.0, dIy = 0.0, dIxy = 0.0;
};

struct stCrackMeshOut
{
    stMeshNodeMap* pNodes = nullptr;
    stMeshElemMap* pElems = nullptr;
};

struct stCrackOffsetInp
{
    bool bClamp = false;  // a negative ratio counts as 0
    double dFactor = 0.0;
    dgn::def::TPOINT2D ptA;
    double dDiv1 = 0.0;
    double dAngle = 0.0;  // radians
    double dMult = 0.0;
    dgn::def::TPOINT2D ptB;
    dgn::def::TPOINT2D ptC;  // not read
    double dDiv2 = 0.0;
    dgn::def::TPOINT2D ptOrigin;
};

namespace dgn::lib {

class PLATFORM_API IDgnAutoMeshUtil
{
public:
    IDgnAutoMeshUtil(const IDgnAutoMeshUtil&) = delete;
    IDgnAutoMeshUtil& operator=(const IDgnAutoMeshUtil&) = delete;
    virtual ~IDgnAutoMeshUtil();
    static IDgnAutoMeshUtil* Instance();

    // Triangles of all regions; neighbouring regions share no nodes. A region that cannot be meshed is left
    // out. False, with an empty mesh, when no element results.
    virtual bool AutoMeshRegion(const stAutoMeshInput& input, stAutoMeshOutput& output);

protected:
    explicit IDgnAutoMeshUtil(bool registered = true);
};

// Elastic section without the concrete in tension, under an axial force and two moments. Its integrals are
// exact: one element across the thickness of a wall will do.
class PLATFORM_API IDgnCrackSectAnal
{
public:
    IDgnCrackSectAnal(const IDgnCrackSectAnal&) = delete;
    IDgnCrackSectAnal& operator=(const IDgnCrackSectAnal&) = delete;
    virtual ~IDgnCrackSectAnal();
    static IDgnCrackSectAnal* Instance();

    // Meshes into the caller's containers. False, with these as they were, when no element results or regions
    // of one number lie over each other by more than a tenth.
    virtual bool MakeCrackMesh(const stAutoMeshInput& regions, stCrackMeshOut* mesh);
    // MakeCrackMesh into the containers of the input, then CalcCrackSectOnMesh. False too where a bar lies
    // outside the regions by more than a quarter of their size, as when it was entered from their centre. For
    // bars over concrete that was left out take the two steps yourself.
    virtual bool CalcCrackSect(const stAutoMeshInput& regions, stCrackSectInp* input, stCrackSectOut* output);
    // False, with a zero output and the mesh untouched, without a moment, elements or any stiffness of
    // theirs, for values that are no numbers, and when the axis finds no direction. Bars may lie anywhere, as
    // over concrete that was left out. A section that is cracked or compressed throughout gives true with
    // the stress 0: read dDepthRatio first.
    virtual bool CalcCrackSectOnMesh(stCrackSectInp* input, stCrackSectOut* output);
    // (height of A above B in the section turned by dAngle) / (dDiv1 dDiv2) * dMult * dFactor.
    virtual double CalcRotatedOffsetRatio(stCrackOffsetInp* input);

protected:
    explicit IDgnCrackSectAnal(bool registered = true);
};

}  // namespace dgn::lib
