// The cracked-section service; one object, registered at load.
#pragma once

#include "platform/ulvane_mesh.h"

// Meshes the regions and seeks the neutral axis on that mesh by turning it and bisecting the
// depth; the combined call runs both steps in order.
class CDgnCrackSectAnalImpl : public dgn::lib::IDgnCrackSectAnal
{
public:
    bool MakeCrackMesh(const stAutoMeshInput& regions, stCrackMeshOut* mesh) override;
    bool CalcCrackSect(const stAutoMeshInput& regions, stCrackSectInp* input,
                       stCrackSectOut* output) override;
    bool CalcCrackSectOnMesh(stCrackSectInp* input, stCrackSectOut* output) override;
    double CalcRotatedOffsetRatio(stCrackOffsetInp* input) override;
};
