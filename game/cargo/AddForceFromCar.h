// Couples a package to the truck's motion while it is enabled, and gives its knocks their sounds.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class CargoNpcAudioController;
class CargoWobble;
class DestructionAudioController;
class PackageIdentifier;

class AddForceFromCar final : public Component {
    DESCRIBED(AddForceFromCar)

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnCollisionEnter(const Collision& collision) override;
    void OnCollisionExit(const Collision& collision) override;

    // 1/s. With a linear damping of the same size the two cancel up to 9 m/s; above that the wind gets at the load.
    float ForceFromCar = 1;

private:
    void OnPhysicsStep() override;
    void OnBottomOut(RigidBody& vehicle, Vec3 impulse, Vec3 position);
    bool IsInReach() const;

    bool IsGameReady() const;
    void PlayRattle(float volume) const;
    void PlayCrash(float volume) const;

    float maxImpactStrength = 4; // m/s, at which a knock is at its loudest

    Ref<RigidBody> m_VehicleRigid, m_MyRigid;
    Ref<PackageIdentifier> packageIdentifier;
    Ref<DestructionAudioController> destructionAudioController;
    Ref<CargoNpcAudioController> cargoNpcController;
    Ref<CargoWobble> OnPickupCargoWobble;
    float m_StartTime = k_Infinity; // game time
};

} // namespace game
