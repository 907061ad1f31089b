// Anti-lock brakes: they let go while a wheel locks.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

class ABSModule final : public VehicleComponent {
    DESCRIBED(ABSModule)

    float BrakeTorqueModifier();

    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;

    float lowerSpeedThreshold = 1; // m/s
    float slipThreshold = 0.1f;
    WiredEvent<> absActivated;

    bool active = false;

private:
    bool MayAct() const;
    Delegate<float()> Modifier() { return {this, &ABSModule::BrakeTorqueModifier}; }
};

class ABSModuleWrapper final : public ModuleWrapperOf<ABSModule> {
    DESCRIBED(ABSModuleWrapper)
};

} // namespace game
