// Logs how long the body that it rides on takes from rest to some speeds.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
} // namespace engine

namespace game {

class AccelerationControl final : public Component {
    DESCRIBED(AccelerationControl)

    std::vector<float> SpeedsToReport{30, 45, 58}; // km/h, ascending

private:
    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<RigidBody> m_Body;
    float m_StartTime = 0;
    size_t m_ReportedCount = 0;
};

} // namespace game
