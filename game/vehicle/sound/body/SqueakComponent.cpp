/*
 * Starts the looping squeaks whenever a start of the engine is attempted.
 */
#include "game/vehicle/sound/body/SqueakComponent.h"

#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(SqueakComponent) {
    BASE(BodyNoiseComponent);
}

void SqueakComponent::OnEnabled() {
    Listen(Engine().onStartAttempt, &SqueakComponent::PlaySqueaksInLoop);
}

} // namespace game
