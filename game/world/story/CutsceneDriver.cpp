/*
 * Replaces the player's input and moves the truck by setting its velocity: each physics step aims
 * to close the gap to the lead within Lag seconds. The throttle is there for the sound, and
 * without a lead, or close to it, the handbrake holds the truck.
 */
#include "game/world/story/CutsceneDriver.h"

#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(CutsceneDriver) {
    BASE(Component);
    FIELD(Lag);
    OPERATION(Follow);
}

namespace {

constexpr float k_Standstill = 0.3f; // m/s
constexpr float k_Throttle = 0.12f;  // enough to be heard

} // namespace

void CutsceneDriver::OnEnable() {
    TakeTurn();
    if (const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle()) {
        vehicle->input->autoSetInput = false;
        vehicle->input->states.Reset();
    }
}

void CutsceneDriver::TakeTurn() {
    // The method hands itself over as the callback, so after a wait it asks again before it takes
    // the turn.
    if (!Turn::MustWait({this, &CutsceneDriver::TakeTurn}))
        m_Turn.Take();
}

void CutsceneDriver::Follow(Ref<Object> lead) {
    m_Lead = lead;
    if (const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle()) {
        vehicle->effectsManager->lightsManager.TurnOffAllLights(); // what follows is by day
        vehicle->brakes->brakeWhileIdle = false;
        vehicle->powertrain->engine.FlyingStart();
        vehicle->input->states.shiftInto = 1;
    }
}

void CutsceneDriver::OnPhysicsStep() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck)
        return;
    const Object& pose = truck->GetObject();
    // A lead 2 m away with a Lag of 0.5 s asks for 4 m/s, so behind a lead at a steady 8 m/s the
    // truck settles 4 m back.
    const Vec3 wanted = m_Lead ? (m_Lead->Position() - pose.Position()) / Lag : Vec3(0);
    const bool rolls = Dot(wanted, pose.Forward()) > k_Standstill;
    VehicleInputHandler& input = *truck->GetVehicleController()->input;
    input.SetThrottle(rolls ? k_Throttle : 0);
    input.SetHandbrake(rolls ? 0 : 1);
    // Past this point there is a lead, since without one the wanted velocity is zero.
    if (!rolls)
        return;
    RigidBody& body = *truck->CarRigidbody;
    // The vertical speed stays with physics, so gravity and the ground still act.
    body.SetVelocity({wanted.x, body.Velocity().y, wanted.z});
    const Vec3 spin = body.AngularVelocity();
    body.SetAngularVelocity({spin.x, DeltaAngle(pose.Euler().y, m_Lead->Euler().y) * k_DegreesToRadians / Lag, spin.z});
}

} // namespace game
