/*
 * Starts the looping rattles whenever a start of the engine is attempted.
 */
#include "game/vehicle/sound/body/RattleComponent.h"

#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(RattleComponent) {
    BASE(BodyNoiseComponent);
}

void RattleComponent::OnEnabled() {
    Listen(Engine().onStartAttempt, &RattleComponent::PlayRattlesInLoop);
}

void RattleComponent::PlayRattlesInLoop() {
    // Sets the volume before the loop begins, as PlayWhileStarting leaves it to the fade.
    SetVolume(baseVolume);
    PlayWhileStarting();
}

} // namespace game
