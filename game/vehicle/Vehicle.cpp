/*
 * Keeps the list of active vehicles in the order of their enabling and turns the body's world
 * motion into the vehicle's own axes. Enabling and disabling raise the vehicle's own event first,
 * then change the list, then report the active vehicle before and after.
 */
#include "game/vehicle/Vehicle.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(Vehicle) {
    BASE(Component);
    FIELD(isPlayerControllable);
    FIELD(onEnable);
    FIELD(onDisable);
    STATE(vehicleRigidbody);
    OPERATION(Speed);
    OPERATION(SpeedSigned);
    OPERATION(SpeedKmh);
    OPERATION(Velocity);
    OPERATION(VelocityMagnitude);
}

Ref<Vehicle> Vehicle::ActiveVehicle() {
    return ActiveVehicles.empty() ? nullptr : ActiveVehicles.back();
}

Ref<Vehicle> Vehicle::PlayerCar() {
    for (const Ref<Vehicle>& vehicle : ActiveVehicles)
        if (vehicle && vehicle->isPlayerControllable)
            return vehicle;
    return nullptr;
}

void Vehicle::SetCameraInsideVehicle(bool isInside) {
    // Raised only on a change and before the flag is stored, so a listener still reads the old
    // value.
    if (isInside != _cameraInsideVehicle)
        (isInside ? onCameraEnterVehicle : onCameraExitVehicle).Raise();
    _cameraInsideVehicle = isInside;
}

void Vehicle::OnCreate() {
    vehicleRigidbody = Get<RigidBody>();
    if (vehicleRigidbody)
        vehicleRigidbody->SetInterpolates(true);
}

void Vehicle::OnEnable() {
    onEnable.Raise();
    // The count keeps a vehicle from entering the list twice.
    if (!isPlayerControllable || std::ranges::count(ActiveVehicles, Ref(this)) > 0)
        return;
    const Ref<Vehicle> previous = ActiveVehicle();
    ActiveVehicles.push_back(this);
    onActiveVehicleChanged.Raise(previous, ActiveVehicle());
}

void Vehicle::OnDisable() {
    onDisable.Raise();
    if (!isPlayerControllable)
        return;
    const Ref<Vehicle> previous = ActiveVehicle();
    std::erase(ActiveVehicles, Ref(this));
    // Also raised when the active vehicle stays the same: with A and B listed, disabling A reports
    // B and B.
    onActiveVehicleChanged.Raise(previous, ActiveVehicle());
}

void Vehicle::MeasureMotion(const RigidBody& body) {
    const Vec3 previous = _localVelocity;
    _velocity = body.Velocity();
    _localVelocity = Inverse(body.Rotation()) * _velocity;
    // The change of local velocity over one step: from 10 to 10.2 m/s in 0.02 s is 10 m/s².
    _localAcceleration = (_localVelocity - previous) / Clock::StepLength();
    _angularVelocity = body.AngularVelocity();
}

} // namespace game
