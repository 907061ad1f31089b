#include "game/audio/ambience/TransitionTriggerVolumeHemisphere.h"

#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioTransitionCalculatorHemisphere.h"
#include "game/audio/ambience/Beds.h"

namespace game {

DESCRIBE(TransitionTriggerVolumeHemisphere) {
    BASE(Component);
    STATE(isActive);
}

void TransitionTriggerVolumeHemisphere::OnCreate() {
    audioSource = Beds::FindBeside(GetObject());
    transitionPosition = GetObject().Position();
}

bool TransitionTriggerVolumeHemisphere::IsOutsideZone() const {
    return Beds::IsTruckOutside(GetObject(), Get<AudioTransitionCalculatorHemisphere>()->isReverse);
}

void TransitionTriggerVolumeHemisphere::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    Get<AudioTransitionCalculatorHemisphere>()->SetEnabled(true);
    audioSource->SetEnabled(true);
    if (!audioSource->IsPlaying() && IsOutsideZone()) {
        audioSource->GetObject().SetPosition(transitionPosition);
        audioSource->Play();
    }
}

void TransitionTriggerVolumeHemisphere::OnTriggerExit(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    Get<AudioTransitionCalculatorHemisphere>()->SetEnabled(false);
    if (audioSource->IsPlaying() && IsOutsideZone() && std::exchange(isActive, false))
        Beds::Stop(*audioSource);
}

} // namespace game
