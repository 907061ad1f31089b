// Cuts the power above a speed.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"
#include "game/vehicle/modules/PowerModule.h"

namespace game {

// SpeedPowerLimiter treats a unit that is neither kmh nor mph as m/s.
enum class SpeedUnits { ms, kmh, mph };
DESCRIBE_ENUM(SpeedUnits, ms, kmh, mph)

class SpeedLimiterModule final : public PowerModule {
    DESCRIBED(SpeedLimiterModule)

    float SpeedPowerLimiter();

    // Counted in speedUnits, so changing the unit alone moves the limit: 90 is about 25 m/s in
    // kmh.
    float speedLimit = 0; // 0 is none
    SpeedUnits speedUnits = SpeedUnits::ms;

    // Each call of SpeedPowerLimiter overwrites it.
    bool active = false;

private:
    PowerModifier Modifier() override { return {this, &SpeedLimiterModule::SpeedPowerLimiter}; }
};

class SpeedLimiterModuleWrapper final : public ModuleWrapperOf<SpeedLimiterModule> {
    DESCRIBED(SpeedLimiterModuleWrapper)
};

} // namespace game
