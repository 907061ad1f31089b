// Logs how far the body that it rides on goes until it stands.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
} // namespace engine

namespace game {

class BrakingControl final : public Component {
    DESCRIBED(BrakingControl)

    void ReportWhenStopped() { m_Start = GetObject().Position(); }

private:
    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<RigidBody> m_Body;
    std::optional<Vec3> m_Start;
};

} // namespace game
