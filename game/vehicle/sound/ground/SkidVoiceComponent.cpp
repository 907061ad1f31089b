/*
 * Gives the skid voices their common sound settings and reports how far the current clip has run.
 */
#include "game/vehicle/sound/ground/SkidVoiceComponent.h"

namespace game {

DESCRIBE(SkidVoiceComponent) {
    BASE(SoundComponent);
}

SkidVoiceComponent::SkidVoiceComponent(bool loop)
    : SoundComponent(
          {.group = SoundGroup::SurfaceNoise, .priority = 60, .loop = loop, .playOnAwake = true, .clipsNeeded = 0}) {}

float SkidVoiceComponent::PlayingPercentage() const {
    // 0.5 s into a 2 s clip gives 0.25; without a source or clip it is 0.
    return source && source->Clip() ? source->Time() / source->Clip()->Length() : 0;
}

} // namespace game
