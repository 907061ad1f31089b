#include "game/audio/ambience/AudioTransitionCalculatorHemisphere.h"

#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioZoneTrigger.h"
#include "game/audio/ambience/Beds.h"
#include "game/audio/ambience/TransitionTriggerVolumeHemisphere.h"

namespace game {

DESCRIBE(AudioTransitionCalculatorHemisphere) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(isReverse);
}

void AudioTransitionCalculatorHemisphere::OnCreate() {
    m_Volume = Get<TransitionTriggerVolumeHemisphere>();
    transitionPosition = GetObject().Position();
    transitionSphereRadius = Beds::SphereRadius(&GetObject());
    const Ref<Object> parent = GetObject().Parent();
    if (const Ref<AudioZoneTrigger> zone = parent ? parent->FindInChildren<AudioZoneTrigger>() : nullptr)
        baseVolume = zone->baseVolume;
}

void AudioTransitionCalculatorHemisphere::OnFrame() {
    if (!audioSource || !Beds::IsTruckOnBandsSide(GetObject()))
        return;
    if (m_Volume && audioSource->volume > Beds::k_AudibleVolume)
        m_Volume->isActive = true;
    if (!audioSource->IsPlaying())
        return;
    const float distance = Distance(transitionPosition, TruckPosition());
    const float far = AudioManager::scale(Beds::k_InnerEdge, transitionSphereRadius, 0, 1, distance);
    audioSource->spatialBlend = isReverse ? 1 - far : far;
    audioSource->volume = baseVolume * (1 - audioSource->spatialBlend);
}

} // namespace game
