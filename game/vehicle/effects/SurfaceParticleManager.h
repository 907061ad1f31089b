// Gives every wheel its dust or tyre smoke and its thrown chunks.
#pragma once

#include "game/vehicle/effects/Effect.h"
#include "game/vehicle/effects/SurfaceParticleSystem.h"

namespace game {

class SurfaceParticleManager : public Effect {
    DESCRIBED(SurfaceParticleManager)

    void VC_Update() override;
    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;

    // How much sliding and wheel spin add to tyre smoke.
    float lateralSlipParticleCoeff = 1, longitudinalSlipParticleCoeff = 1;
    float particleSizeCoeff = 1, emissionRateCoeff = 1;
    bool binaryEmission = false; // tyre smoke at full rate or none

    std::vector<std::unique_ptr<SurfaceParticleSystem>> particleSystems; // in the drivetrain's wheel order

protected:
    void VC_Initialize() override;
};

} // namespace game
