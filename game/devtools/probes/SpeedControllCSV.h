// Samples a body's time, speed and distance until the S key stops it, and saves them as a table.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
} // namespace engine

namespace game {

class SpeedControllCSV final : public Component {
    DESCRIBED(SpeedControllCSV)

    void StopRecording();
    bool CanSaveData() const { return !isRecording; }
    void SaveToCSV() const;

    Ref<RigidBody> targetRigidbody;
    float recordInterval = 0.1f; // seconds

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    Routine Record(Vec3 start);

    bool isRecording = true;
    std::string m_Table;
};

} // namespace game
