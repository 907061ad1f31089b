// What every vehicle has: its motion, measured once per physics step, and a place in the list of active vehicles.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class Vehicle : public Component {
    DESCRIBED(Vehicle)

    // Of the enabled, player-controllable vehicles: the last and the first to have been enabled.
    static Ref<Vehicle> ActiveVehicle();
    static Ref<Vehicle> PlayerCar();
    static inline PerRun<std::vector<Ref<Vehicle>>> ActiveVehicles;
    // The one before, the one now.
    static inline PerRun<Event<Ref<Vehicle>, Ref<Vehicle>>> onActiveVehicleChanged;

    // Along the vehicle's nose, in m/s.
    float Speed() const { return std::abs(SpeedSigned()); }
    float SpeedSigned() const { return LocalForwardVelocity(); }
    float SpeedKmh() const { return SpeedSigned() * k_KmhPerMetrePerSecond; }

    const Vec3& Velocity() const { return _velocity; }
    float VelocityMagnitude() const { return Length(_velocity); }
    const Vec3& LocalVelocity() const { return _localVelocity; }
    float LocalForwardVelocity() const { return _localVelocity.z; }
    const Vec3& LocalAcceleration() const { return _localAcceleration; }
    float LocalForwardAcceleration() const { return _localAcceleration.z; }
    const Vec3& AngularVelocity() const { return _angularVelocity; } // rad/s, world axes
    float AngularVelocityMagnitude() const { return Length(_angularVelocity); }

    bool CameraInsideVehicle() const { return _cameraInsideVehicle; }
    void SetCameraInsideVehicle(bool isInside);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    bool isPlayerControllable = true;
    WiredEvent<> onEnable, onDisable;

    Ref<RigidBody> vehicleRigidbody;
    Event<> onCameraEnterVehicle, onCameraExitVehicle;

protected:
    void MeasureMotion(const RigidBody& body);

private:
    Vec3 _velocity{}, _localVelocity{}, _localAcceleration{}, _angularVelocity{};
    bool _cameraInsideVehicle = false;
};

} // namespace game
