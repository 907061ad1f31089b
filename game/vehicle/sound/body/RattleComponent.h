// The rattles of the body.
#pragma once

#include "game/vehicle/sound/body/BodyNoiseComponent.h"

namespace game {

class RattleComponent : public BodyNoiseComponent {
    DESCRIBED(RattleComponent)

    void PlayCarBodyRattleSound() { PlayForMovement(); }
    // Full volume for 0.3, against half volume for 0.1 on movement.
    void PlayRattleSoundOnbrake() { PlayForBraking(); }
    void PlayDelayedRattleSound() { PlayDelayed(); }
    // The factor is fixed at 1, whereas the squeak's counterpart takes it from the caller.
    void PlayRattleSound() { PlaySingle(1); }
    void PlayRattlesInLoop();

protected:
    void OnEnabled() override;
};

} // namespace game
