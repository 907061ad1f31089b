// A body's speed, and the highest that it has had.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
class Text;
} // namespace engine

namespace game {

class DebugCountersUI final : public Component {
    DESCRIBED(DebugCountersUI)

    Ref<RigidBody> vehicleRigidbody;
    Ref<Text> speedText;

private:
    void OnFrame() override;

    float maxSpeed = 0; // m/s
};

} // namespace game
