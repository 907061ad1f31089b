/*
 * Lays out a plane and a pickup with the set-up's tilt and changes, takes over the controls, and
 * measures how long the truck needs to reach a speed.
 */
#include "tests/support/TestTrack.h"

namespace test {

TestTrack::TestTrack(const TrackSetUp& setUp) {
    Clock::SetStepLength(setUp.stepLength);
    const Quat tilt = FromEuler(setUp.tilt);
    ground = Spawn(R"({"name": "Ground", "layer": "Ground",
                       "components": {"BoxCollider": {"center": [0, -1, 0], "size": [1600, 2, 1600]}}})");
    ground->SetRotation(tilt);

    // The changes are further members of the same JSON object, so a comma goes before them only if
    // there are any.
    truck = Spawn(R"({"name": "Pickup", "template": "vehicle/Pickup")" + std::string(setUp.changes.empty() ? "" : ",") +
                  setUp.changes + "}");
    // The height is measured along the tilted up direction, so the truck starts square to the
    // slope: a drop of 1 puts it 1.07 m off the plane.
    truck->SetPose(tilt * (k_Up * (0.07f + setUp.dropHeight)), tilt);
    body = truck->Get<RigidBody>();
    vehicle = truck->Get<VehicleController>();
    vehicle->input->autoSetInput = false;
    Frames();
}

float TestTrack::AccelerateTo(float kmh) {
    if (!Engine().IsRunning())
        Engine().FlyingStart();
    const float start = Clock::GameTime();
    Controls().throttle = 1;
    EXPECT_TRUE(RunUntil([&] { return vehicle->SpeedKmh() >= kmh; }, 20)) << "only " << vehicle->SpeedKmh() << " km/h";
    Controls().throttle = 0;
    return Clock::GameTime() - start;
}

} // namespace test
