// What a vehicle costs in a physics step, against the physics library's ray-cast vehicle on the same ground. The two
// fleets take turns step by step, so that whatever else the machine does slows both alike.
#include "bench/vehicle/LibraryFleet.h"
#include "bench/vehicle/OurFleet.h"
#include "engine/core/Log.h"

#include <cstdio>

namespace bench {
namespace {

constexpr int k_WarmUpSteps = 250, k_TimedSteps = 1500;

struct Result {
    double ratio;
    bool isValid; // all drove, and are upright at the end
};

bool Report(const char* name, LapTimes& time, const Census& census) {
    std::printf("  %-28s %6.2f us   %d of %d upright, at %.1f m/s\n", name, time.MedianMicroseconds() / k_Vehicles,
                census.upright, k_Vehicles, census.meanSpeed);
    return census.upright == k_Vehicles && census.meanSpeed > k_Speed / 2;
}

Result Run(int innerSteps) {
    OurFleet ours(innerSteps);
    LibraryFleet theirs(innerSteps);
    OurFleet::Times ourTimes;
    LapTimes theirTime;
    for (const int steps : {k_WarmUpSteps, k_TimedSteps}) {
        ourTimes = {};
        theirTime = {};
        for (int step = 0; step < steps; ++step) {
            ours.Advance(ourTimes);
            theirs.Advance(theirTime);
        }
    }

    std::printf("Inner steps: %d. For each vehicle and step:\n", innerSteps);
    bool isValid = Report("the library's vehicle", theirTime, theirs.TakeCensus());
    isValid &= Report("ours", ourTimes.whole, ours.TakeCensus());
    std::printf("    %-26s %6.2f us\n", "drivetrain, wheels, probes",
                ourTimes.callbacks.MedianMicroseconds() / k_Vehicles);
    std::printf("    %-26s %6.2f us\n", "bodies and contacts", ourTimes.simulation.MedianMicroseconds() / k_Vehicles);
    const double ratio = ourTimes.whole.MedianMicroseconds() / theirTime.MedianMicroseconds();
    std::printf("  ours over the library's: %.2f; our ground was built in %.0f ms\n\n", ratio,
                ours.groundLoading.MedianMicroseconds() / 1000);
    return {ratio, isValid};
}

} // namespace
} // namespace bench

int main() {
    engine::Log::SetTerminalLevel(engine::LogLevel::Warning);
    const bench::Result one = bench::Run(1), four = bench::Run(4);
    if (!one.isValid || !four.isValid) {
        std::puts("Some vehicles fell over or stood still, so the times say nothing.");
        return 1;
    }
    std::printf("ratio %.2f\n", one.ratio);
}
