/*
 * Plays one clip when a gate opens and another when it closes, both through the same source, which
 * nothing here switches off afterwards.
 */
#include "game/audio/objects/GateAudioController.h"

#include "game/audio/Listening.h"

namespace game {

DESCRIBE(GateAudioController) {
    BASE(Component);
    FIELD(gateOpening);
    FIELD(gateClosing);
    FIELD(audioSource);
    OPERATION(PlayGateOpening);
    OPERATION(PlayGateClosing);
}

void GateAudioController::PlayGateOpening() {
    EnableAndPlayOnce(audioSource, gateOpening);
}

void GateAudioController::PlayGateClosing() {
    EnableAndPlayOnce(audioSource, gateClosing);
}

} // namespace game
