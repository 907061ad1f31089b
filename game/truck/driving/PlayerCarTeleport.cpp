// PlayerCar: moving without driving. The rig is moved while it is switched off, so that nothing in it feels the jump.
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

namespace {

void SnapCamera() {
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance())
        camera->SnapDirectionToTarget();
}

} // namespace

Object& PlayerCar::Rig() const {
    // A truck without a parent is its own rig.
    return GetObject().Parent() ? *GetObject().Parent() : GetObject();
}

Vec3 PlayerCar::TeleportTo(const Vec3& worldPos, const Quat& worldRot) {
    EngineComponent& motor = m_VehicleController->powertrain->engine;
    LightsMananger& lights = m_VehicleController->effectsManager->lightsManager;
    // Engine and lights are noted before the rig is switched off, so that they can be put back
    // once it is on again.
    const bool engineRan = motor.IsRunning();
    const bool hadLowBeam = lights.lowBeamLights.On(), hadHighBeam = lights.highBeamLights.On();
    Object &truck = GetObject(), &rig = Rig();
    const Vec3 before = truck.Position();

    if (!CarRigidbody->IsKinematic()) {
        CarRigidbody->SetVelocity(Vec3(0));
        CarRigidbody->SetAngularVelocity(Vec3(0));
    }
    rig.SetActive(false);
    // The target is meant for the truck, not the rig, so the rig turns by what the truck still
    // lacks.
    rig.SetRotation(glm::normalize(worldRot * Inverse(truck.Rotation()) * rig.Rotation()));
    // Must follow the turn, which swings the truck around the rig's pivot: a truck 2 m ahead of it
    // moves 4 m in a half turn, and the position read here includes that.
    rig.SetPosition(rig.Position() + worldPos - truck.Position());
    rig.SetActive(true);

    if (engineRan)
        motor.FlyingStart();
    if (hadLowBeam)
        lights.TurnOnLowBeam();
    if (hadHighBeam)
        lights.highBeamLights.TurnOn();
    // Needs the rig active and in its new place, so that the wheels look for the ground there.
    UpdateWheelCollisionNow();
    SnapCamera();
    return truck.Position() - before;
}

// Unlike TeleportTo, this sets the pose of the rig itself, doesn't touch speeds, engine or lights,
// and returns how far the rig moved, not the truck.
Vec3 PlayerCar::RepositionOnSave(const Vec3& worldPos, const Quat& rotation) {
    Object& rig = Rig();
    rig.SetActive(false);
    const Vec3 before = rig.Position();
    rig.SetPose(worldPos - GetObject().LocalPosition(), rotation);
    rig.SetActive(true);
    SnapCamera();
    return rig.Position() - before;
}

void PlayerCar::UpdateWheelCollisionNow() {
    for (const auto& component : m_VehicleController->powertrain->wheels)
        if (const Ref<WheelController> wheel = component->wheelInterface.As<WheelController>())
            wheel->UpdateHitPointNow();
}

} // namespace game
