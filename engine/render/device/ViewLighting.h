// Works out what lights a view: sky, fog and exposure, the sun with its shadow map, and the lamps that count most.
#pragma once

#include "engine/render/camera/Viewpoint.h"
#include "engine/render/device/Picture.h"

namespace engine {

// Fills the view's values and clear colour, and the size and projection of its shadow maps. Its viewport must be set.
void LightView(View& view, const Viewpoint& viewpoint);

} // namespace engine
