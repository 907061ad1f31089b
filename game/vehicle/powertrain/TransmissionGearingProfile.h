// A set of gear ratios that several vehicles can share.
#pragma once

#include "game/Game.h"

namespace game {

class TransmissionGearingProfile : public Asset {
    DESCRIBED(TransmissionGearingProfile)

    // As a gearbox lists them: reverse, neutral, forward.
    std::vector<float> AllGears() const;

    std::vector<float> forwardGears{8, 5.5f, 4, 3, 2.2f, 1.7f, 1.3f};
    std::vector<float> reverseGears{-5};
};

} // namespace game
