// The foam on a creek: the faces of its water where it falls, and some way below.
#pragma once

#include "tools/cook/land/Relief.h"

namespace engine {

// For the shader "Effects/Whitewater": red is how much foam there is at a vertex, green its place across the creek, and
// blue how steeply the water falls there. Empty for a creek that is dry or calm.
MeshData WhitewaterOf(const Relief& relief, size_t creek, Shape water);

} // namespace engine
