// Traction control: it cuts the power while a wheel spins.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/vehicle/modules/ModuleWrapper.h"
#include "game/vehicle/modules/PowerModule.h"

namespace game {

class TCSModule final : public PowerModule {
    DESCRIBED(TCSModule)

    float TCSPowerLimiter();

    float slipThreshold = 0.1f;
    WiredEvent<> onTCSActive;

    bool active = false;

private:
    PowerModifier Modifier() override { return {this, &TCSModule::TCSPowerLimiter}; }
};

class TCSModuleWrapper final : public ModuleWrapperOf<TCSModule> {
    DESCRIBED(TCSModuleWrapper)
};

} // namespace game
