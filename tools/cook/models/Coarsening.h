// Makes the coarser versions of meshes.
#pragma once

#include "engine/content/MeshFile.h"

namespace engine {

// None of what is small already, or as wide as a stretch of land: that would gape where it meets the next one.
MeshFile WithCoarser(MeshData whole);

} // namespace engine
