/*
 * Plays the source's own clip on request, but only while the trigger is enabled. The trigger is
 * merely read here; DisableSource affects the source alone.
 */
#include "game/audio/objects/HazardLightsAudioController.h"

#include "game/audio/Listening.h"
#include "game/audio/emitters/Aux3dAmbientTrigger.h"

namespace game {

DESCRIBE(HazardLightsAudioController) {
    BASE(Component);
    FIELD(source);
    FIELD(trigger);
    OPERATION(PlayHazardLight);
    OPERATION(DisableSource);
}

void HazardLightsAudioController::PlayHazardLight() {
    if (source && trigger && trigger->IsEnabled())
        EnableAndPlayOnce(source, source->Clip());
}

void HazardLightsAudioController::DisableSource() {
    if (source)
        source->SetEnabled(false);
}

} // namespace game
