// Which of the surface shaders a material is drawn with.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

enum class Shading {
    Lit,     // flat colours under sun, sky and lamps; see-through if the material's colour is
    Water,   // lit, with moving glints
    Blended, // lit, times a texture and the mesh's smooth colours with their alpha: marks on the ground, particles
    Halo,    // the emission colour as a glare that faces the camera
};
DESCRIBE_ENUM(Shading, Lit, Water, Blended, Halo)

} // namespace engine
