// Lets every wheel leave marks: tracks on soft ground, and skid marks where it slips.
#pragma once

#include "game/vehicle/effects/Effect.h"
#include "game/vehicle/effects/SkidmarkGenerator.h"

namespace engine {
class Material;
}

namespace game {

class SkidmarkManager : public Effect {
    DESCRIBED(SkidmarkManager)

    void InitializeSkidmarks();
    // One that has faded, or else a new one; it now belongs to that wheel.
    Ref<SkidmarkDestroy> SpareSection(Object& wheel);

    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;

    float globalSkidmarkIntensity = 0.6f;
    float groundOffset = 0.025f;           // m above the contact
    float lowerIntensityThreshold = 0.05f; // at or below it nothing is laid
    int maxTrisPerSection = 300;
    int maxTotalTris = 1440; // for each wheel; beyond it the oldest section fades
    float maxSkidmarkAlpha = 0.6f;
    float minDistance = 0.12f;           // m between two points of a strip
    float skidmarkDestroyDistance = 100; // m from its wheel at which a finished section fades
    float skidmarkDestroyTime = 0;       // s after which a finished section fades; 0 is never

    Ref<Object> skidmarkContainer; // holds the sections of all vehicles
    Ref<Material> fallbackMaterial;

private:
    Routine UpdateSkidmarks();
    void CorrectLimits();
    float IntensityOf(const WheelComponent& wheel) const;

    std::vector<SkidmarkGenerator> _skidmarkGenerators; // in the drivetrain's wheel order
    std::vector<Ref<SkidmarkDestroy>> _sections;        // of all wheels, laid or spare
    RoutineHandle _updateCoroutine;
};

} // namespace game
