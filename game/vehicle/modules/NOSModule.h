// Nitrous: more power while the primary skill is held, for as long as the charge lasts.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"
#include "game/vehicle/modules/NOSSoundComponent.h"
#include "game/vehicle/modules/PowerModule.h"

namespace game {

class NOSModule final : public PowerModule {
    DESCRIBED(NOSModule)

    bool IsUsingNOS() const;
    float NOSPowerModifier();

    float capacity = 2, charge = 2;
    float flow = 0.1f; // of the charge, a second
    float powerCoefficient = 2;
    bool disableInReverse = true;
    bool disableOffThrottle = true;
    NOSSoundComponent nosSoundComponent;

private:
    void VC_Initialize() override;
    PowerModifier Modifier() override { return {this, &NOSModule::NOSPowerModifier}; }
};

class NOSModuleWrapper final : public ModuleWrapperOf<NOSModule> {
    DESCRIBED(NOSModuleWrapper)
};

} // namespace game
