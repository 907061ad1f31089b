/*
 * Runs the registered layers as soon as the launcher is created, and switches physics to fixed
 * steps once, in its first late frame.
 */
#include "game/foundation/startup/GameInitializerLauncher.h"

#include "engine/physics/Physics.h"

#include "game/foundation/startup/GameInitializer.h"

namespace game::Core {

DESCRIBE(GameInitializerLauncher) {
    BASE(Component);
}

void GameInitializerLauncher::OnCreate() {
    GameInitializer::Init();
}

void GameInitializerLauncher::OnLateFrame() {
    if (!std::exchange(m_PhysicsStarted, true))
        Physics::SetMode(PhysicsMode::FixedStep);
}

} // namespace game::Core
