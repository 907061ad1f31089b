// Post-processing for all cameras that take its object's layer. The highest priority overrides the others.
#pragma once

#include "engine/render/effects/PostProfile.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Listed.h"

namespace engine {

class PostVolume : public Listed<PostVolume> {
    DESCRIBED(PostVolume)

    // 0 without a volume on those layers.
    static float PostExposureFor(LayerMask layers);
    static PostEffects EffectsFor(LayerMask layers);

    // From now on it has a copy that can be changed without touching other volumes. None without a profile.
    Ref<PostProfile> OwnProfile();

    float priority = 0;
    float postExposure = 0; // exposure values: each doubles the light
    Ref<PostProfile> profile;

private:
    std::unique_ptr<PostProfile> m_OwnProfile;
};

} // namespace engine
