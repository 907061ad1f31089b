/*
 * Picks or merges the enabled volumes on the given layers by priority, and gives a volume its own
 * copy of a profile, which can be changed without touching the shared one.
 */
#include "engine/render/lighting/PostVolume.h"

namespace engine {

DESCRIBE(PostVolume) {
    BASE(Component);
    FIELD(priority);
    FIELD(postExposure);
    FIELD(profile);
}

float PostVolume::PostExposureFor(LayerMask layers) {
    const PostVolume* strongest = nullptr;
    // Of equal priorities the later volume wins.
    for (const PostVolume* volume : AllEnabled())
        if (layers.Has(volume->GetObject().GetLayer()) && (!strongest || volume->priority >= strongest->priority))
            strongest = volume;
    return strongest ? strongest->postExposure : 0;
}

PostEffects PostVolume::EffectsFor(LayerMask layers) {
    static std::vector<const PostVolume*> s_Rising;
    s_Rising.clear();
    // Equals stay in order of arrival and the strongest overrides last: priorities 1, 0, 1 run
    // second, first, third.
    for (const PostVolume* volume : AllEnabled())
        if (volume->profile && layers.Has(volume->GetObject().GetLayer()))
            s_Rising.insert(std::ranges::upper_bound(s_Rising, volume->priority, {}, &PostVolume::priority), volume);
    PostEffects effects;
    for (const PostVolume* volume : s_Rising)
        effects.OverrideWith(*volume->profile);
    return effects;
}

Ref<PostProfile> PostVolume::OwnProfile() {
    // Later calls return the same copy; a newly assigned profile is copied again and replaces it.
    if (profile && profile != m_OwnProfile.get()) {
        m_OwnProfile = std::make_unique<PostProfile>(*profile);
        profile = m_OwnProfile.get();
    }
    return profile;
}

} // namespace engine
