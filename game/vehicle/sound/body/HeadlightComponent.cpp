/*
 * Follows the vehicle's low and high beams, playing one clip when the first light of a group goes
 * on and the other when it goes off.
 */
#include "game/vehicle/sound/body/HeadlightComponent.h"

#include "engine/scene/Assets.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"

namespace game {

DESCRIBE(HeadlightComponent) {
    BASE(SoundComponent);
}

HeadlightComponent::HeadlightComponent()
    : SoundComponent({.priority = 180, .clipsNeeded = 2, .defaultVolume = 0.8f, .defaultClip = "BlinkerOn"}) {}

void HeadlightComponent::OnEnabled() {
    auto& lights = vehicleController->effectsManager->lightsManager;
    for (VehicleLight* group : {&lights.lowBeamLights, &lights.highBeamLights}) {
        // A vehicle may lack either kind of beam, and an empty list has no first light.
        if (group->lightSources.empty())
            continue;
        // Each group is listened to separately, so switching both beams calls the handler twice,
        // but further lights within a group add no clicks.
        Listen(group->lightSources.front().onLightTurnedOn, &HeadlightComponent::PlayHeadlightOn);
        Listen(group->lightSources.front().onLightTurnedOff, &HeadlightComponent::PlayHeadlightOff);
    }
}

void HeadlightComponent::PlayHeadlightOn() {
    SetVolume(baseVolume);
    PlayOneShot(k_On, 1);
}

void HeadlightComponent::PlayHeadlightOff() {
    SetVolume(baseVolume);
    PlayOneShot(k_Off, 1);
}

void HeadlightComponent::VC_SetDefaults() {
    SoundComponent::VC_SetDefaults();
    // Makes room for index 1, k_Off, whose clip is loaded next.
    clips.resize(2);
    clips[k_Off] = Assets::Load<SoundClip>("Sound/BlinkerOff");
}

} // namespace game
