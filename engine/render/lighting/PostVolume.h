// Post-processing for all cameras that take its object's layer. The highest priority overrides the others.
#pragma once

#include "engine/scene/Layers.h"
#include "engine/scene/Listed.h"

namespace engine {

class PostVolume : public Listed<PostVolume> {
    DESCRIBED(PostVolume)

    // 0 without a volume on those layers.
    static float PostExposureFor(LayerMask layers);

    float priority = 0;
    float postExposure = 0; // exposure values: each doubles the light
};

} // namespace engine
