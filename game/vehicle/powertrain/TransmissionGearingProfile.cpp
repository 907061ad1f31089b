/*
 * Joins a profile's reverse and forward ratios into one list, with neutral between them.
 */
#include "game/vehicle/powertrain/TransmissionGearingProfile.h"

namespace game {

DESCRIBE(TransmissionGearingProfile) {
    BASE(Asset);
    FIELD(forwardGears);
    FIELD(reverseGears);
}

std::vector<float> TransmissionGearingProfile::AllGears() const {
    std::vector<float> gears = reverseGears;
    // Neutral's index thus equals the number of reverse gears.
    gears.push_back(0);
    gears.insert(gears.end(), forwardGears.begin(), forwardGears.end());
    return gears;
}

} // namespace game
