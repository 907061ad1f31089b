/*
 * Starts the breathing loop at a random point of the clip that the source already holds.
 * LiquidSplashesComponent stops it when the vehicle leaves the liquid.
 */
#include "game/vehicle/sound/skills/SoundSnorkelComponent.h"

namespace game {

DESCRIBE(SoundSnorkelComponent) {
    BASE(SoundComponent);
}

SoundSnorkelComponent::SoundSnorkelComponent()
    : SoundComponent({.group = SoundGroup::Aux,
                      .priority = 100,
                      .loop = true,
                      .defaultVolume = 0.05f,
                      .defaultClip = "EngineFan"}) {}

void SoundSnorkelComponent::PlaySnorkel() {
    if (source)
        RestartAtRandomTime(source->Clip());
}

} // namespace game
