// Finds the surface under each wheel.
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace game {

class SurfacePreset;

class GroundDetection : public VehicleComponent {
    DESCRIBED(GroundDetection)

    Ref<SurfacePreset> GetSurface(int wheelIndex) const { return {}; }
    Ref<SurfacePreset> GetUniqueSurface(int slotIndex) const { return {}; }
    bool IsUniqueSurface(int wheelIndex) const { return false; }
    Ref<SurfacePreset> DominantSurfacePreset() const { return {}; }
};

} // namespace game
