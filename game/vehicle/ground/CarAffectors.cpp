/*
 * Empties the event of the averaged stuck value in the Registration startup hook.
 */
#include "game/vehicle/ground/CarAffectors.h"

namespace game {

Event<float> CarAffectors::AverageStuckValueChanged;

STARTUP_HOOK(Registration, [] { CarAffectors::AverageStuckValueChanged.Clear(); });

} // namespace game
