/*
 * Sets the fast mode flags of a post volume's effects once, at creation, and doesn't follow later
 * changes of the quality level. An effect that the profile lacks is skipped.
 */
#include "game/performance/cuts/RuntimePostProcessFastMode.h"

#include "engine/render/Quality.h"
#include "engine/render/lighting/PostVolume.h"

namespace game {

DESCRIBE(RuntimePostProcessFastMode) {
    BASE(Component);
    FIELD(m_Volume);
}

void RuntimePostProcessFastMode::OnCreate() {
    const Ref<PostVolume> volume = m_Volume ? m_Volume : Get<PostVolume>();
    if (Quality::Level() > MaxQualityLevel || !volume || !volume->profile)
        return;
    PostProfile& profile = *volume->OwnProfile();
    if (profile.bloom)
        profile.bloom->fastMode = true;
    if (profile.chromaticAberration)
        profile.chromaticAberration->fastMode = true;
}

} // namespace game
