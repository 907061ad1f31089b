// A skid set: the loop of the surface that a wheel slips on, and its four companions. With noise per wheel a second set
// voices a second surface.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SurfacePreset;
class WheelAuxSkidComponent;
class WheelAuxStartSkidComponent;
class WheelEndSkidComponent;
class WheelStartSkidComponent;

class WheelSkidComponent : public SoundComponent {
    DESCRIBED(WheelSkidComponent)

    WheelSkidComponent();

    Ref<SurfacePreset> GetMultiSurface() const;
    Ref<SurfacePreset> SearchForUniqueSurface(Ref<SurfacePreset> surfaceMain) const;
    static void SortWheelSlips(std::vector<Ref<WheelInterface>>& wheels); // the most slipping first
    float CalculateWheelVolume(const WheelInterface& wheel) const;
    void StopSkid(Ref<SurfacePreset> preset);
    void PlayEndSkid(Ref<SurfacePreset> preset);
    void SetSkidThreshold() { skidThreshold = 0.001f + 0.009f * Shabbiness(); }
    // 1 for a plain truck, 0.5 for a fully upgraded one, whose tyres and wake are quieter.
    float UpgradeQuieting() const { return 0.5f + 0.5f * Shabbiness(); }

    void VC_Update() override;

    int skidIndex = 0; // set by the hub
    bool isSkidding = false;
    bool changeSurface = false; // the loop that plays is not yet that of the current surface
    float newVolume = 0;
    float skidThreshold = 0;
    float overallUpgradeLevel = 0;                                   // 0 to 1
    float timeSinceLastPlayedSkid = 0, timeSinceLastChangedSkid = 0; // s
    float minTimeBeforePlayingSkid = 0.3f;
    std::vector<Ref<WheelInterface>> wheelSkidingComponents;
    Ref<SurfacePreset> oldSurfacePreset, currentSurfacePreset;

protected:
    void VC_Initialize() override;

private:
    float Shabbiness() const { return Clamp01(1 - overallUpgradeLevel); }
    void CountTime();
    void ChooseSurface();
    Ref<WheelInterface> ChooseWheel();
    void SetVolumes(const WheelInterface& wheel);
    void BeginSkid();
    void SwitchSurface();
    void EndSkid(Ref<SurfacePreset> heardOn);

    WheelStartSkidComponent* wheelStartSkidComponent = nullptr;
    WheelEndSkidComponent* wheelEndSkidComponent = nullptr;
    WheelAuxSkidComponent* wheelAuxSkidComponent = nullptr;
    WheelAuxStartSkidComponent* wheelAuxStartSkidComponent = nullptr;
    float _prevVolume = 0;
};

} // namespace game
