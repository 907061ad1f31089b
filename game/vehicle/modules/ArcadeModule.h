// Assists that make a vehicle turn in more eagerly and hold a drift.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace engine {
class RigidBody;
}

namespace game {

class ArcadeModule final : public VehicleComponent {
    DESCRIBED(ArcadeModule)

    float DriftAngle() const { return _driftAngle; } // degrees

    void VC_FixedUpdate() override;

    float artificialSteerStrength = 1;
    float driftAssistStrength = 1;
    float targetDriftAngle = 45;       // degrees
    float steerAngleContribution = 10; // degrees that full lock adds to it
    float maxDriftAssistForce = 800;   // N for each degree too far

private:
    void AssistSteering(RigidBody& body) const;
    void AssistDrift(RigidBody& body);

    float _driftAngle = 0, _prevDriftError = 0;
};

class ArcadeModuleWrapper final : public ModuleWrapperOf<ArcadeModule> {
    DESCRIBED(ArcadeModuleWrapper)
};

} // namespace game
