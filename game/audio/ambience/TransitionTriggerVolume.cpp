#include "game/audio/ambience/TransitionTriggerVolume.h"

#include "engine/physics/BoxCollider.h"
#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioTransitionCalculator.h"
#include "game/audio/ambience/Beds.h"

namespace game {

DESCRIBE(TransitionTriggerVolume) {
    BASE(Component);
}

void TransitionTriggerVolume::OnCreate() {
    audioSource = Beds::FindBeside(*GetObject().Parent());
    transitionPosition = GetObject().Parent()->Position();
}

bool TransitionTriggerVolume::IsNearCenter() const {
    return Distance(transitionPosition, TruckPosition()) < Get<BoxCollider>()->Size().z / 2;
}

void TransitionTriggerVolume::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    Get<AudioTransitionCalculator>()->SetEnabled(true);
    audioSource->SetEnabled(true);
    audioSource->GetObject().SetPosition(transitionPosition);
    if (!IsNearCenter())
        Beds::Start(*audioSource);
}

void TransitionTriggerVolume::OnTriggerExit(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    Get<AudioTransitionCalculator>()->SetEnabled(false);
    if (!IsNearCenter() && audioSource->IsPlaying())
        Beds::Stop(*audioSource);
}

} // namespace game
