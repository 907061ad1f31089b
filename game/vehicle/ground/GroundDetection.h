// Finds out, about ten times a second, which surface each wheel stands on, and hands its grip, bumps and drag to the
// wheel and the body.
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace engine {
class Terrain;
}

namespace game {

class GroundDetectionPreset;
class SurfacePreset;
class WheelInterface;

struct WheelSurface {
    int wheelIndex = 0;
    Ref<SurfacePreset> uniqueSurface;
    int surfaceIndex = -1; // of the surface map; -1 for the fallback
    bool ignore = false;   // this wheel brings no new surface
};

class GroundDetection : public VehicleComponent {
    DESCRIBED(GroundDetection)

    // What lies under one wheel.
    struct Ground {
        int surfaceIndex = -1;
        Ref<SurfacePreset> surfacePreset; // none if nothing was found
        float drag = 0;
        float stuckValue = 0;
    };

    // Of the last pass; none where there is none.
    Ref<SurfacePreset> GetSurface(int wheelIndex) const;
    Ref<SurfacePreset> GetUniqueSurface(int slotIndex) const;
    bool IsUniqueSurface(int wheelIndex) const;
    Ref<SurfacePreset> DominantSurfacePreset() const { return _dominantSurfacePreset; }
    float AverageStuckValue() const { return _averageStuckValue; }
    std::span<const WheelSurface> wheelSurfaces() const { return _wheelSurfaces; }
    // Each distinct surface keeps its slot while any wheel stays on it. An empty slot has no surface.
    const std::array<WheelSurface, 4>& uniqueSurfaces() const { return _uniqueWheelSurfaces; }

    // By the wheel's forced index, else by the tag of its ground, else by the terrain, else the fallback.
    Ground GetCurrentSurfaceMap(const WheelInterface& wheel) const;
    // The layer with the largest weight; -1 off the terrain.
    static int GetDominantTerrainTexture(const Vec3& worldPos, const Terrain& terrain);

    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;
    void VC_SetDefaults() override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    Ref<GroundDetectionPreset> groundDetectionPreset;
    float groundDetectionInterval = 0.1f; // s

protected:
    void VC_Initialize() override;

private:
    Routine DetectRepeatedly();
    void Detect();
    std::optional<Ground> ForcedGround(const WheelInterface& wheel, const Object& hit) const;
    std::optional<Ground> RecognisedGround(const WheelInterface& wheel, const Object& hit) const;
    void ListSurface(const Ground& ground);
    void UpdateUniqueSurfaces();
    void UpdateDominantSurface();

    std::vector<WheelSurface> _wheelSurfaces;
    std::array<WheelSurface, 4> _uniqueWheelSurfaces;
    std::vector<int> _dominanceWeighs; // wheels on each surface map
    Ref<SurfacePreset> _dominantSurfacePreset;
    float _averageStuckValue = 0;
    RoutineHandle _groundDetectionCoroutine;
};

} // namespace game
