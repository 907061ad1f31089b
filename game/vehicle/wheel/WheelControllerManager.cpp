#include "game/vehicle/wheel/WheelControllerManager.h"

#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

DESCRIBE(WheelControllerManager) {
    BASE(Component);
    STATE(combinedLoad);
}

void WheelControllerManager::Register(WheelInterface& wheel) {
    if (std::ranges::count(_wheels, Ref(&wheel)) == 0)
        _wheels.push_back(&wheel);
}

void WheelControllerManager::Deregister(WheelInterface& wheel) {
    std::erase(_wheels, Ref(&wheel));
}

void WheelControllerManager::OnPhysicsStep() {
    combinedLoad = 0;
    for (const Ref<WheelInterface>& wheel : _wheels)
        combinedLoad += wheel->Load();
}

} // namespace game
