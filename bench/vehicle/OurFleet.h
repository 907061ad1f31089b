// The game's own pickups, complete, in the game's own world.
#pragma once

#include "bench/vehicle/Course.h"
#include "bench/vehicle/LapTimes.h"
#include "game/vehicle/VehicleController.h"
#include "tests/support/TestGame.h"

namespace bench {

class OurFleet {
public:
    struct Times {
        LapTimes whole, callbacks, simulation;
    };

    explicit OurFleet(int innerSteps);

    // One physics step, which is timed, and a frame without picture and sound, which is not.
    void Advance(Times& times);
    Census TakeCensus() const;

    LapTimes groundLoading;

private:
    void Drive() const;

    test::TestGame m_Game;
    std::vector<Ref<game::VehicleController>> m_Vehicles;
};

} // namespace bench
