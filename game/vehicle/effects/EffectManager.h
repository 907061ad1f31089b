// The sub-system that owns what is seen of a vehicle's driving: flames, smoke, lights, marks and dust.
#pragma once

#include "game/vehicle/ManagerVehicleComponent.h"
#include "game/vehicle/effects/ExhaustFlash.h"
#include "game/vehicle/effects/ExhaustSmoke.h"
#include "game/vehicle/effects/LightsMananger.h"
#include "game/vehicle/effects/SkidmarkManager.h"
#include "game/vehicle/effects/SurfaceParticleManager.h"

namespace game {

class EffectManager : public ManagerVehicleComponent {
    DESCRIBED(EffectManager)

    ExhaustFlash exhaustFlash;
    ExhaustSmoke exhaustSmoke;
    LightsMananger lightsManager;
    SkidmarkManager skidmarkManager;
    SurfaceParticleManager surfaceParticleManager;

protected:
    void FillComponentList() override;
};

} // namespace game
