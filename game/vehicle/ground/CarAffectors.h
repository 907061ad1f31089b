// What the ground does to the player's vehicle, for those who don't know that vehicle.
#pragma once

#include "game/Game.h"

namespace game {

class CarAffectors {
public:
    // Over all wheels, 0 free to 1 stuck. Raised about ten times a second, changed or not.
    static inline PerRun<Event<float>> AverageStuckValueChanged;

    static void UpdateAverageStuckValue(float averageStuckValue) { AverageStuckValueChanged.Raise(averageStuckValue); }
};

} // namespace game
