// Created last in its scene: runs the initialiser's layers, and lets physics simulate after the first frame.
#pragma once

#include "game/Game.h"

namespace game::Core {

class GameInitializerLauncher : public Component {
    DESCRIBED(GameInitializerLauncher)

    int ExecutionOrder() const override { return 30000; }
    void OnCreate() override;
    void OnLateFrame() override;

private:
    bool m_PhysicsStarted = false;
};

} // namespace game::Core
