/*
 * Wheels enter and leave a list, and each physics step rebuilds the total load from zero, so a
 * wheel that has left stops counting at the next step.
 */
#include "game/vehicle/wheel/WheelControllerManager.h"

#include "engine/core/Lists.h"
#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

DESCRIBE(WheelControllerManager) {
    BASE(Component);
    STATE(combinedLoad);
}

void WheelControllerManager::Register(WheelInterface& wheel) {
    AddOnce(_wheels, &wheel);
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
