// Sums the load on all wheels of one body, so that each knows its share. The first wheel adds it to the body.
#pragma once

#include "game/Game.h"

namespace game {

class WheelInterface;

class WheelControllerManager final : public Component {
    DESCRIBED(WheelControllerManager)

    void Register(WheelInterface& wheel);
    void Deregister(WheelInterface& wheel);

    void OnPhysicsStep() override;

    float combinedLoad = 0; // N, one step old when the wheels read it

private:
    std::vector<Ref<WheelInterface>> _wheels;
};

} // namespace game
