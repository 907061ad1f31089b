// A square of 1 m around its origin that faces -z and shows a whole texture: the mesh of halos.
#pragma once

#include "engine/render/Mesh.h"

namespace engine {

class SquareMesh : public Mesh {
    DESCRIBED(SquareMesh)

    SquareMesh();
};

} // namespace engine
