#include "game/foundation/startup/GameInitializerLauncher.h"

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
        ;//PHYSICS
}

} // namespace game::Core
