// What the tests of cargo ask again and again.
#pragma once

#include "engine/physics/RigidBody.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/PackageTracker.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/devtools/commands/TestLoad.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "tests/support/Bubbles.h"
#include "tests/support/TestGame.h"

namespace test {

using Names = std::vector<std::string>;

// Twelve cells, two layers high.
inline const Names k_FullBed{"PKG_Crate", "PKG_Ada",  "PKG_Sand", "PKG_Gearbox", "PKG_Books",
                             "PKG_Coal",  "PKG_Eggs", "PKG_Vase", "PKG_Glass",   "PKG_Cup"};

// This is the truck's own list, not a copy, and it shrinks as packages fall off. Copy it before a
// loop that throws them out.
inline const std::vector<Ref<PackageIdentifier>>& OnBed() {
    return CargoController::PlayerCargo()->CurrentPackages;
}

inline RigidBody& TruckBody() {
    return *PlayerCar::ActiveInstance()->CarRigidbody;
}

// Each record has one body, in the place that it names, and there are no others.
inline testing::AssertionResult CargoLies(int onBed, int onGround) {
    // Gives the number of records, or -1 if one of them has no body, which can't equal an expected
    // count. An empty list gives 0.
    const auto count = [](const PackageList& records, auto hasBody) {
        const bool allHave = std::ranges::all_of(records, [&](const auto& record) { return hasBody(*record); });
        return allHave ? int(records.size()) : -1;
    };
    const int carried = count(GeneralCargoController::GetPackagesOnTruck(), [](const PackageData& record) {
        return std::ranges::any_of(OnBed(), [&](auto body) { return body->Compare(record) && body->InsideTrunk(); });
    });
    const int dropped =
        count(GeneralCargoController::GetAllDroppedPackages(), &DroppedPackagesController::ContainsPackage);
    // Counting bodies as a whole catches strays that no record names. For CargoLies(2, 0) a third
    // body fails the check even if both records have theirs.
    const int bodies = Autoplay::PackageTracker::ActiveCount();
    if (carried == onBed && dropped == onGround && bodies == onBed + onGround)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << Format("{} carried, {} dropped (-1: one lacks its body), {} bodies", carried,
                                                 dropped, bodies);
}

// In the next step the package feels this many g.
inline void Knock(PackageIdentifier& package, float gForce) {
    // The tracker is shown a velocity that is higher by g times 9.81 times the step, then the true
    // one is put back. The next step sees the difference as a jolt, though the body's motion
    // hasn't changed. With a step of 0.02 s, 5 g would be 0.98 m/s.
    const Vec3 velocity = package.Rigidbody()->Velocity();
    package.Rigidbody()->SetVelocity(velocity + k_Up * (gForce * 9.81f * Clock::StepLength()));
    package.SyncVelocityTracking();
    package.Rigidbody()->SetVelocity(velocity);
}

// Over the side of the bed.
inline void ThrowOff(const PackageIdentifier& package) {
    package.GetObject().SetPosition(package.Rigidbody()->Position() + k_Up * 0.6f);
    package.Rigidbody()->SetVelocity(TruckBody().Velocity() + Vec3(4, 3, 0));
}

} // namespace test
