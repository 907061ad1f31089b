/*
 * Loops the fan while the engine runs and raises its volume and pitch with engine speed. The
 * wobble comes from the top engine layer through SetRandomness, and the last value given stays in
 * force until the next.
 */
#include "game/vehicle/sound/drivetrain/EngineFanComponent.h"

#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(EngineFanComponent) {
    BASE(SoundComponent);
    FIELD(basePitch);
    FIELD(pitchRange);
    FIELD(volumeRange);
}

EngineFanComponent::EngineFanComponent()
    : SoundComponent({.container = SoundContainer::Engine,
                      .group = SoundGroup::Engine,
                      .priority = 100,
                      .loop = true,
                      .defaultVolume = 0.05f,
                      .defaultClip = "EngineFan"}) {}

void EngineFanComponent::OnEnabled() {
    Listen(Engine().onStart, &EngineFanComponent::PlayAuxNoise);
    Listen(Engine().onStop, &EngineFanComponent::StopAuxNoise);
    // The engine may already be running when this is enabled, and its onStart is then long past.
    if (Engine().IsRunning())
        PlayAuxNoise();
    else
        StopAuxNoise();
}

void EngineFanComponent::StopAuxNoise() {
    SetVolume(baseVolume);
    Stop();
}

void EngineFanComponent::VC_Update() {
    if (Engine().IsRunning())
        PlayAuxNoise(); // a flying start raises no onStart
    // At 0.565 of the top speed this is 0.5, which with the defaults and no wobble gives volume
    // 0.55 and pitch 1.25.
    const float speed = InverseLerp(0.13f, 1, Engine().RPMPercent());
    const float wobble = 0.1f * Clamp01(maxRandomness);
    SetVolume(baseVolume + speed * volumeRange + wobble);
    SetPitch(basePitch + speed * pitchRange + wobble);
}

} // namespace game
