// The pickup on a wide plane, with its controls in the test's hands.
#pragma once

#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "tests/support/TestGame.h"

namespace test {

struct TrackSetUp {
    Vec3 tilt{0};             // Euler angles of ground and truck: a negative x climbs
    float dropHeight = 0;     // m above the place at rest
    float stepLength = 0.02f; // s
    // Members of a template file that change the pickup, such as R"("components": {"RigidBody": {"mass": 900}})".
    std::string changes;
};

class TestTrack : public TestGame {
public:
    // The truck stands at the origin, facing +z, initialised and with its engine off.
    explicit TestTrack(const TrackSetUp& setUp = {});

    // With the throttle, from a flying start if the engine is off. Returns the seconds that it took.
    float AccelerateTo(float kmh);

    VehicleInputStates& Controls() const { return vehicle->input->states; }
    EngineComponent& Engine() const { return vehicle->powertrain->engine; }
    TransmissionComponent& Gearbox() const { return vehicle->powertrain->transmission; }
    WheelInterface& WheelAt(int index) const { return *vehicle->powertrain->wheels.at(index)->wheelInterface; }

    Ref<Object> ground;
    Ref<Object> truck;
    Ref<RigidBody> body;
    Ref<VehicleController> vehicle;
};

} // namespace test
