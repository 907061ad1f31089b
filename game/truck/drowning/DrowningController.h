// The drowning volume of a water or mud. It grows towards the air intake while the truck crawls in the liquid and
// shrinks while it is quick; meanwhile it drags at the wheels, throws a bow wave and muffles the truck.
// It is switched off while the truck is elsewhere.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class AirIntakeController;
class PlayerCar;
class WheelPhysicsModifier;

// What a liquid does to one kind of tyre; see WheelPhysicsModifier.
struct DrowningSettings {
    DESCRIBED(DrowningSettings)
    float MinDepth = 0, MaxDepth = 1;
    float MinSlippage = 0, MaxSlippage = 4;
};

class DrowningController final : public Component {
    DESCRIBED(DrowningController)

    // Wired to the liquid's trigger: once in every physics step while the truck is in it.
    void VehicleStaysInSurface();
    void OnWheelBelowSurface(Object& wheel, float metersBelow);
    void ReportAirIntakeDrown(const AirIntakeController& intakeController) const;

    const DrowningSettings& GetSettingsForCurrentTires() const;
    bool AreAllWheelsAboveSurface() const; // by a margin; false without wheels
    float GetDeepestWheelDepth() const;    // m, at least 0

    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;

    float MinScale = 0.15f, MaxScale = 0.3f; // of its object's height
    float DrowningSpeed = 0.1f;              // scale a second, for each km/h below the floating speed
    float FloatingVelocityKmh = 10;
    Ref<WheelPhysicsModifier> WheelModifier;
    DrowningSettings TyreLevel1, TyreLevel2, TyreLevel3, TyreLevel4;

private:
    void OnWinchUsed(bool isUsed) { m_IsWinchUsed = isUsed; }
    void OnPhysicsStep() override;
    std::optional<float> LowestWheelDepth() const;
    void SetHeightScale(float scale);
    void HoldOnWinch(RigidBody& body) const;
    void UpdateShowerRootOnVehicle(const PlayerCar& car) const;
    std::optional<Vec3> FindBow(const RigidBody& body, const Vec3& travel) const;
    void ActivateWheelModifier();

    Ref<Object> m_SurfaceLevelReference; // at the liquid's level; without it the volume's own object is

    float m_TimeOfReset = 0; // game time
    Ref<Collider> m_FoundCollider;
    bool m_IsWinchUsed = false;
    bool m_IsMud = false;
};

} // namespace game
