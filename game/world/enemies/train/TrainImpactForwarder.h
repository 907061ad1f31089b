// On each of a train's bodies: tells the train what it has hit.
#pragma once

#include "game/Game.h"

namespace game {

class AITrainController;

class TrainImpactForwarder final : public Component {
    DESCRIBED(TrainImpactForwarder)

    void OnCollisionEnter(const Collision& collision) override;

    Ref<AITrainController> Owner;
};

} // namespace game
