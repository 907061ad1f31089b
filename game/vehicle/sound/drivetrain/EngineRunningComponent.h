// One layer of the running engine: a loop that sounds in its own range of engine speed and fades into its neighbours.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class EngineRunningComponent : public SoundComponent {
    DESCRIBED(EngineRunningComponent)

    EngineRunningComponent();

    void PlayEngine();
    void StopEngine(); // the source runs on, silent

    void VC_Update() override;
    void VC_SetDefaults() override;

    int engineLayer = 1;      // 1 is the lowest; the one whose number is that of the gear list's entries wobbles
    float startThreshold = 0; // its range, as shares of the limiter's speed
    float endThreshold = 0.5f;
    float crossFadeTime = 0.1f; // the share of the range that fades at each end
    float pitchRange = 1.5f;
    float pitchOffset = 0;
    float volumeRange = 0.208f; // added at full load
    float maxDistortion = 0;
    float smoothing = 0.145f;         // s
    float randomnessFrequency = 0.3f; // s: how long the wobble rises

    bool layerActive = false;
    float maxEngineRandomnessTime = 0;
    bool isSinRising = true;

protected:
    void OnEnabled() override;

private:
    void FollowLoad();
    // Also fades `_volume`; `t` is the place in the layer's range, 0 to 1.
    float ShapeLayer(float t);
    float Wobble(bool isAtTop);

    float _volume = 0, _volumeVelocity = 0;
    float _distortion = 0, _distortionVelocity = 0;
};

} // namespace game
