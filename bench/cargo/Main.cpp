// What a load costs in a physics step, the truck under it included, against the same boxes in the physics library's own
// world; the two take turns step by step. And how long the automatic packer takes over a load that cannot fit.
#include "bench/cargo/LibraryLoad.h"
#include "bench/vehicle/LapTimes.h"
#include "engine/physics/Physics.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/packing/AutoPacker.h"
#include "game/devtools/commands/TestLoad.h"
#include "tests/support/TestYard.h"

#include <cstdio>

namespace bench {
namespace {

using namespace game;

constexpr int k_Packages = 20, k_Steps = 2000;
constexpr float k_Speed = 7; // m/s

// 28 cells for the big bed's 27, in shapes that have many ways to lie.
double PackerMilliseconds() {
    std::vector<PackingOperations::SessionPackage> packages;
    for (const char* kind : {"PKG_Chair", "PKG_Plank", "PKG_Coal"})
        for (int i = 0; i < 4; ++i)
            packages.push_back({{kind, "", int(packages.size())}, nullptr});
    LapTimes time;
    for (int i = 0; i < 21; ++i)
        time.Time([&] { AutoPacker::PerformAutopacking(packages); });
    return time.MedianMicroseconds() / 1000;
}

void StepOurs() {
    Clock::BeginFrame(Clock::StepLength());
    while (Clock::BeginStepIfDue()) {
        Physics::BeginStep();
        World::RunPhysicsStepCallbacks();
        Physics::Simulate(Clock::StepLength());
        Clock::EndStep();
    }
}

int Run() {
    test::TestYard yard;
    yard.Fit({"BED_Big"});
    std::printf("The packer gives up after %.2f ms\n", PackerMilliseconds());

    TestLoad::Pack("PKG_Coal", k_Packages);
    std::vector<Vec3> middles;
    for (const auto& record : GeneralCargoController::GetPackagesOnTruck())
        middles.push_back(record->RealPosition);
    LibraryLoad theirs(middles);
    yard.TakeControls();
    yard.vehicle->powertrain->engine.FlyingStart();
    yard.controls.steering = 0.15f;

    LapTimes ourTime, theirTime;
    const RigidBody& truck = *yard.car->CarRigidbody;
    for (int step = 0; step < k_Steps; ++step) {
        yard.controls.throttle = Clamp(k_Speed - Length(truck.Velocity()), 0, 0.35f);
        ourTime.Time(StepOurs);
        World::RunFrameCallbacks();
        theirTime.Time([&] { theirs.Step(Clock::StepLength(), Length(truck.Velocity()), truck.AngularVelocity().y); });
    }

    const int onBed = int(GeneralCargoController::GetPackagesOnTruck().size());
    std::printf("A step with %d packages at %.1f m/s:\n", k_Packages, Length(truck.Velocity()));
    std::printf("  the library's %7.1f us, %d still on the bed\n", theirTime.MedianMicroseconds(), theirs.CountOnBed());
    std::printf("  ours          %7.1f us, %d still on the bed\n", ourTime.MedianMicroseconds(), onBed);
    if (onBed < k_Packages || theirs.CountOnBed() < k_Packages || Length(truck.Velocity()) < k_Speed / 2) {
        std::puts("Some fell off or nothing moved, so the times say nothing.");
        return 1;
    }
    std::printf("ratio %.2f\n", ourTime.MedianMicroseconds() / theirTime.MedianMicroseconds());
    return 0;
}

} // namespace
} // namespace bench

int main() {
    engine::Log::SetTerminalLevel(engine::LogLevel::Warning);
    return bench::Run();
}
