#include "game/audio/ambience/AudioZoneTriggerSphere.h"

#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioTransitionCalculatorSphere.h"
#include "game/audio/ambience/Beds.h"

namespace game {

DESCRIBE(AudioZoneTriggerSphere) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(_AudioTransitionCalculator);
    FIELD(isReverse);
}

void AudioZoneTriggerSphere::OnCreate() {
    if (!audioSource)
        Log::Warning("no set audiosource in: {}", Name());
}

void AudioZoneTriggerSphere::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    if (_AudioTransitionCalculator)
        _AudioTransitionCalculator->SetEnabled(false);
    if (isReverse && audioSource->IsEnabled()) {
        Beds::Silence(*audioSource);
        audioSource->spatialBlend = 1;
    } else if (!isReverse && !audioSource->IsPlaying()) {
        audioSource->volume = 1;
        audioSource->spatialBlend = 0;
        Beds::Start(*audioSource);
    }
}

void AudioZoneTriggerSphere::OnTriggerExit(Collider& other) {
    if (IsPlayer(other) && _AudioTransitionCalculator)
        _AudioTransitionCalculator->SetEnabled(true);
}

} // namespace game
