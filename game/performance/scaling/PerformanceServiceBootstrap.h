// Starts the engine's performance service before the first scene, with the scalers that the game needs.
#pragma once

namespace game {

class PerformanceServiceBootstrap {
public:
    static void Bootstrap();
};

} // namespace game
