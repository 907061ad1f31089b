// Keeps a list of a body's speeds.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
} // namespace engine

namespace game {

class SpeedControlGraph final : public Component {
    DESCRIBED(SpeedControlGraph)

    void StopRecording();

    Ref<RigidBody> targetRigidbody;
    float recordInterval = 0.1f; // seconds

    std::vector<float> speedRecords; // m/s

private:
    void OnFirstFrame() override;
    Routine Record();

    bool isRecording = true;
    float elapsedTime = 0;
};

} // namespace game
