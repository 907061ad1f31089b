/*
 * Puts the game's pickups on the course and takes them through whole engine frames, timing the
 * physics step in parts. The constructor sets the step lengths before it builds ground and
 * vehicles. Advance steps first and calls Drive afterwards, so throttle and steering set in one
 * call act from the next one on.
 */
#include "bench/vehicle/OurFleet.h"

#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Template.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace bench {

using namespace game;

OurFleet::OurFleet(int innerSteps) {
    Physics::SetInnerSteps(innerSteps);
    Clock::SetStepLength(k_StepLength);
    const Ref<MeshCollider> ground = Object::Create("Ground")->Add<MeshCollider>();
    ground->SetPoints(GroundCorners());
    // The bounds themselves are thrown away; asking for them is what gets timed as the building of
    // the ground.
    groundLoading.Time([&] { ground->WorldBounds(); });

    for (int i = 0; i < k_Vehicles; ++i) {
        const auto vehicle = Template::Find("vehicle/Pickup")->Copy(StartOf(i), Quat())->Get<VehicleController>();
        vehicle->input->autoSetInput = false;
        vehicle->powertrain->engine.FlyingStart();
        m_Vehicles.push_back(vehicle);
    }
}

void OurFleet::Advance(Times& times) {
    // Frame and step have the same length, so that one call makes one step.
    Clock::BeginFrame(k_StepLength);
    while (Clock::BeginStepIfDue()) {
        // The whole also covers the routines served after the simulation, so it comes to more than
        // callbacks and simulation together.
        times.whole.Time([&] {
            times.callbacks.Time([] {
                Physics::BeginStep();
                World::RunPhysicsStepCallbacks();
            });
            times.simulation.Time([] { Physics::Simulate(k_StepLength); });
            Routines::Serve(Routines::Stage::PhysicsStep);
        });
        Clock::EndStep();
    }
    Physics::Interpolate(Clock::StepFraction());
    Drive();
    World::RunFrameCallbacks();
    Routines::Serve(Routines::Stage::Frame);
    World::RunLateCallbacks();
    World::FreeDestroyed();
}

void OurFleet::Drive() const {
    for (const Ref<VehicleController>& vehicle : m_Vehicles) {
        VehicleInputHandler& input = *vehicle->input;
        input.SetThrottle(ThrottleAt(vehicle->Speed()));
        // Steering is corrected bit by bit until the wheels stand at k_SteerDegrees: at 0 degrees
        // the input grows by 0.012 a frame, at 12 degrees it no longer changes.
        input.SetSteering(input.Steering() + 0.001f * (k_SteerDegrees - vehicle->steering->angle));
    }
}

Census OurFleet::TakeCensus() const {
    Census census;
    for (const Ref<VehicleController>& vehicle : m_Vehicles)
        census.Count(vehicle->GetObject().Up().y, vehicle->Speed());
    return census;
}

} // namespace bench
