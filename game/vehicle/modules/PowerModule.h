// A module that scales the engine's power for as long as it is enabled.
#pragma once

#include "game/vehicle/FactorList.h"
#include "game/vehicle/VehicleComponent.h"

namespace game {

class PowerModule : public VehicleComponent {
public:
    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;

protected:
    using PowerModifier = FactorList::value_type;
    virtual PowerModifier Modifier() = 0;
};

} // namespace game
