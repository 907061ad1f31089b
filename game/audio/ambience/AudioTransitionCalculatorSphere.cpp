#include "game/audio/ambience/AudioTransitionCalculatorSphere.h"

#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/ambience/Beds.h"

namespace game {

DESCRIBE(AudioTransitionCalculatorSphere) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(audioZoneTrigger);
    FIELD(isReverse);
}

void AudioTransitionCalculatorSphere::OnCreate() {
    transitionPosition = GetObject().Position();
    transitionSphereRadius = Beds::SphereRadius(&GetObject());
    audioTriggerSphereRadius = Beds::SphereRadius(audioZoneTrigger);
}

void AudioTransitionCalculatorSphere::OnFrame() {
    if (!audioSource || !audioZoneTrigger)
        return;
    const float far =
        AudioManager::scale(audioTriggerSphereRadius + Beds::k_InnerEdge, transitionSphereRadius - Beds::k_InnerEdge, 0,
                            1, Distance(transitionPosition, TruckPosition()));
    audioSource->spatialBlend = far;
    audioSource->volume = isReverse ? far : 1 - far;
    if (isReverse && far > 0)
        Beds::Start(*audioSource); // the zone has stopped it
    audioSource->GetObject().SetPosition(Beds::NearestToTruck(audioZoneTrigger->Position(), audioTriggerSphereRadius));
}

} // namespace game
