// The rolling of tyres on one surface. The first voice covers the whole vehicle unless there is noise per wheel.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class AuxWheelTireNoiseComponent;
class SurfacePreset;

class WheelTireNoiseComponent : public SoundComponent {
    DESCRIBED(WheelTireNoiseComponent)

    WheelTireNoiseComponent();

    // Raises this frame's targets to what that wheel asks for.
    void SetWheelParameters(const WheelInterface& wheel);
    Ref<WheelInterface> GetGroudedWheel() const; // the first that touches the ground
    void StopSurfaceNoise();

    void VC_Update() override;

    int wheelIndex = 0; // set by the hub
    float newVolume = 0, newPitch = 0;
    float newStationaryVolume = 0, newStationaryPitch = 0;
    bool stationaryWheel = false; // a front wheel of a vehicle that nearly stands: steering is heard, not rolling
    bool playingStationary = false;
    Ref<SurfacePreset> dominantSurfacePreset, previousSurfacePreset;

protected:
    void VC_Initialize() override;

private:
    Ref<SurfacePreset> ChooseSurface();
    void GatherTargets();
    void UpdateBumps(const SurfacePreset& surface);
    void UpdateScrub(const SurfacePreset& surface, float easing);

    AuxWheelTireNoiseComponent* auxWheelTireNoiseComponent = nullptr;
    float _prevVolume = 0, _prevPitch = 0;
    float _prevStationaryVolume = 0, _prevStationaryPitch = 0;
    float _prevSteerAngle = 0;
};

} // namespace game
