/*
 * Activates the zone's object and its echo when the player's collider enters, and ends both when
 * it leaves; other colliders are ignored.
 */
#include "game/audio/space/ReverbZoneTrigger.h"

#include "game/audio/Listening.h"
#include "game/audio/space/ReverbZonePositioner.h"

namespace game {

DESCRIBE(ReverbZoneTrigger) {
    BASE(Component);
    FIELD(reverbZone);
}

void ReverbZoneTrigger::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other))
        return;
    reverbZone->SetActive(true);
    reverbZone->Get<ReverbZonePositioner>()->ActivateEcho();
}

void ReverbZoneTrigger::OnTriggerExit(Collider& other) {
    if (!IsPlayer(other))
        return;
    reverbZone->SetActive(false);
    // Get has to find the positioner on an object that was just made inactive.
    reverbZone->Get<ReverbZonePositioner>()->DisableEcho();
}

} // namespace game
