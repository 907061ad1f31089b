// The wading loop, chosen by liquid and depth. It also keeps the vehicle's liquid state for the other sounds.
#pragma once

#include "game/foundation/kinds/WaterSurfaceType.h"
#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class LiquidSplashesComponent : public SoundComponent {
    DESCRIBED(LiquidSplashesComponent)

    LiquidSplashesComponent();

    // Values of depthLevel, which is also the index of the level's clip.
    static constexpr int k_Dry = -1, k_Shallow = 0, k_Medium = 1, k_Deep = 2;

    void PlayMovement(WaterSurfaceType surfaceType); // a wheel has entered
    void StopMovement();                             // a wheel has left
    void ForceExit();                                // the liquid has dropped all wheels at once
    void Underwater();
    // Records how far a wheel is below the surface, in metres, and returns the mean of all that have reported.
    float AverageWheelsLevel(Ref<Object> wheelObject, float newLevel);
    void SetDepth(float metres) { depth = metres; }

    void VC_Update() override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    SoundClips waterMovementClips, mudMovementClips; // shallow, medium, deep
    // Factors on the volume.
    float shallowDepthVolume = 1, mediumDepthVolume = 1.1f, deepDepthVolume = 3;
    float waterResistance = 1, mudResistance = 5;

    WaterSurfaceType SurfaceType = WaterSurfaceType::Water;
    int wetWheels = 0;
    int depthLevel = k_Dry;
    float depth = k_DryDepth;
    float averageWheelLevel = 0;
    float newVolume = 0;
    bool exitingLiquid = false;
    bool underwaterFade = false;

protected:
    void OnEnabled() override;

private:
    static constexpr float k_DryDepth = -0.5f;

    struct WheelLevel {
        Ref<Object> wheelObject;
        float wheelLevel;
    };

    void UpdateVolume();
    void SetSurfaceClips();
    void SetDepthClip();
    void ClearUnderwaterFade();
    void BecomeDry();
    void Leave();

    std::vector<WheelLevel> wheels;
    float liquidResistance = 1, liquidDepthModifier = 1;
    RoutineHandle underwaterFadeCoroutine;
};

} // namespace game
