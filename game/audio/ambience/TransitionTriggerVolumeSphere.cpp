#include "game/audio/ambience/TransitionTriggerVolumeSphere.h"

#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioTransitionCalculatorSphere.h"
#include "game/audio/ambience/Beds.h"

namespace game {

DESCRIBE(TransitionTriggerVolumeSphere) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(audioZoneTrigger);
    FIELD(isReverse);
}

void TransitionTriggerVolumeSphere::OnCreate() {
    if (!audioSource)
        audioSource = Beds::FindBeside(GetObject());
    if (!audioSource)
        Log::Warning("no audiosource for {}", Name());
    transitionPosition = GetObject().Position();
}

bool TransitionTriggerVolumeSphere::IsInsideTrigger() const {
    return Distance(transitionPosition, TruckPosition()) < Beds::SphereRadius(audioZoneTrigger);
}

void TransitionTriggerVolumeSphere::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other) || !audioSource || IsInsideTrigger())
        return;
    Get<AudioTransitionCalculatorSphere>()->SetEnabled(true);
    if (!isReverse)
        Beds::Start(*audioSource);
}

void TransitionTriggerVolumeSphere::OnTriggerExit(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    Get<AudioTransitionCalculatorSphere>()->SetEnabled(false);
    if (isReverse) {
        audioSource->volume = 1;
        audioSource->spatialBlend = 0;
    } else if (!IsInsideTrigger() && audioSource->IsPlaying()) {
        Beds::Stop(*audioSource);
    }
}

} // namespace game
