/*
 * Follows the vehicle's blinker lights, playing one clip when the first light of a side goes on
 * and the other when it goes off.
 */
#include "game/vehicle/sound/body/BlinkerComponent.h"

#include "engine/scene/Assets.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"

namespace game {

DESCRIBE(BlinkerComponent) {
    BASE(SoundComponent);
}

BlinkerComponent::BlinkerComponent()
    : SoundComponent({.priority = 180, .clipsNeeded = 2, .defaultVolume = 0.8f, .defaultClip = "BlinkerOn"}) {}

void BlinkerComponent::OnEnabled() {
    auto& lights = vehicleController->effectsManager->lightsManager;
    for (VehicleLight* group : {&lights.leftBlinkers, &lights.rightBlinkers}) {
        // A side without lights has no front element to listen to.
        if (group->lightSources.empty())
            continue;
        // Listening to one light per side gives one tick per flash, however many lights that side
        // has.
        Listen(group->lightSources.front().onLightTurnedOn, &BlinkerComponent::PlayBlinkerOn);
        Listen(group->lightSources.front().onLightTurnedOff, &BlinkerComponent::PlayBlinkerOff);
    }
}

void BlinkerComponent::PlayBlinkerOn() {
    SetVolume(baseVolume);
    Play(k_On);
}

void BlinkerComponent::PlayBlinkerOff() {
    SetVolume(baseVolume);
    Play(k_Off);
}

void BlinkerComponent::VC_SetDefaults() {
    SoundComponent::VC_SetDefaults();
    // k_Off is index 1, so the list needs two entries before that one is written.
    clips.resize(2);
    clips[k_Off] = Assets::Load<SoundClip>("Sound/BlinkerOff");
}

} // namespace game
