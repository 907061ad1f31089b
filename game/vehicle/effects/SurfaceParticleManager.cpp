/*
 * Gives each drivetrain wheel its own particle system when the vehicle is initialised, then passes
 * enabling and disabling on to all of them. Its tuning fields are the master copy, written into
 * the systems on each update.
 */
#include "game/vehicle/effects/SurfaceParticleManager.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(SurfaceParticleManager) {
    BASE(Effect);
    FIELD(lateralSlipParticleCoeff);
    FIELD(longitudinalSlipParticleCoeff);
    FIELD(particleSizeCoeff);
    FIELD(emissionRateCoeff);
    FIELD(binaryEmission);
    STATE(particleSystems);
}

void SurfaceParticleManager::VC_Initialize() {
    // The systems are held by pointer, so they keep their addresses, which their routines rely on,
    // when the list grows.
    for (const auto& wheel : vehicleController->powertrain->wheels)
        particleSystems.emplace_back(std::make_unique<SurfaceParticleSystem>())->Initialize(*vehicleController, *wheel);
    Effect::VC_Initialize();
}

void SurfaceParticleManager::VC_Update() {
    for (const auto& system : particleSystems) {
        // Copying on each update lets changed settings act at once; values set directly on a
        // system are overwritten.
        system->lateralSlipCoeff = lateralSlipParticleCoeff;
        system->longitudinalSlipCoeff = longitudinalSlipParticleCoeff;
        system->particleSizeCoeff = particleSizeCoeff;
        system->emissionRateCoeff = emissionRateCoeff;
        system->binaryEmission = binaryEmission;
    }
}

bool SurfaceParticleManager::VC_Enable(bool calledByParent) {
    if (!Effect::VC_Enable(calledByParent))
        return false;
    for (const auto& system : particleSystems)
        system->Enable();
    return true;
}

bool SurfaceParticleManager::VC_Disable(bool calledByParent) {
    if (!Effect::VC_Disable(calledByParent))
        return false;
    for (const auto& system : particleSystems)
        system->Disable();
    return true;
}

} // namespace game
