/*
 * Runs one looping layer of the engine sound. VC_Update first checks whether the engine speed lies
 * in the layer's range. FollowLoad then smooths distortion and volume towards the load, and
 * ShapeLayer fades that volume near the ends of the range and returns the pitch. The layer whose
 * number equals the size of the gear list also wobbles, and passes its wobble to the fan.
 */
#include "game/vehicle/sound/drivetrain/EngineRunningComponent.h"

#include "engine/core/Random.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(EngineRunningComponent) {
    BASE(SoundComponent);
    FIELD(engineLayer);
    FIELD(startThreshold);
    FIELD(endThreshold);
    FIELD(crossFadeTime);
    FIELD(pitchRange);
    FIELD(pitchOffset);
    FIELD(volumeRange);
    FIELD(maxDistortion);
    FIELD(smoothing);
    FIELD(randomnessFrequency);
    STATE(layerActive);
}

EngineRunningComponent::EngineRunningComponent()
    : SoundComponent({.container = SoundContainer::Engine,
                      .group = SoundGroup::Engine,
                      .priority = 10,
                      .loop = true,
                      .defaultVolume = 0.5f,
                      .defaultClip = "EngineRunning"}) {}

void EngineRunningComponent::PlayEngine() {
    Play(0);
    layerActive = true;
}

void EngineRunningComponent::StopEngine() {
    SetVolume(0);
    layerActive = false;
}

void EngineRunningComponent::OnEnabled() {
    Listen(Engine().onStop, &EngineRunningComponent::StopEngine);
}

void EngineRunningComponent::VC_Update() {
    if (vehicleController->isFrozenInPlace)
        return;
    const float rpm = Engine().RPMPercent();
    if (rpm < startThreshold || rpm > endThreshold || !Engine().IsRunning()) {
        // StopEngine runs once on leaving the range. `_volume` keeps its last value, and the
        // smoothing goes on from there when the layer returns.
        if (layerActive)
            StopEngine();
        return;
    }
    // A flying start may have marked the layer while its source was missing or switched off.
    if (!layerActive || !IsPlaying())
        PlayEngine();

    FollowLoad();
    // ShapeLayer also scales `_volume`, so it must come after FollowLoad and before SetVolume.
    // With a range of 0 to 0.5, an engine speed of 0.25 gives t = 0.5.
    SetPitch(ShapeLayer(InverseLerp(startThreshold, endThreshold, rpm)));
    SetVolume(_volume);
}

void EngineRunningComponent::FollowLoad() {
    const float dt = vehicleController->deltaTime;
    const float drive = Engine().revLimiterActive ? 0.5f : Engine().ThrottlePosition();
    _distortion = SmoothDamp(_distortion, drive * maxDistortion, _distortionVelocity, smoothing, dt);
    source->bus.SetParameter("engineDistortion", _distortion);

    // Distortion is loud by itself.
    const float wanted = std::max(std::min(baseVolume + Engine().Load() * volumeRange - _distortion, 2.0f), baseVolume);
    // With baseVolume 0.5, volumeRange 0.4, full load and distortion 0.1, the wanted volume is
    // 0.8. It never drops below baseVolume, however strong the distortion.
    _volume = SmoothDamp(_volume, wanted, _volumeVelocity, smoothing, dt);
}

// The fades multiply the smoothed volume itself, so they compound from frame to frame. The ranges are tuned on that.
float EngineRunningComponent::ShapeLayer(float t) {
    const float fadeIn = t <= crossFadeTime ? InverseLerp(0, crossFadeTime, t) : 1;
    const bool isInTopBand = t >= 1 - crossFadeTime;
    // With crossFadeTime 0.1, fadeIn is 0.5 at t = 0.05 and fadeOut is 0.5 at t = 0.95.
    const float fadeOut = 1 - InverseLerp(1 - crossFadeTime, 1, t);
    const int topLayer = int(vehicleController->powertrain->transmission.gears.size());

    // The lowest layer has no neighbour below, so it doesn't fade in. It is tested first: with a
    // single entry in the gear list, layer 1 takes this branch and never wobbles.
    if (engineLayer == 1) {
        _volume *= fadeOut;
        return 1 + t + pitchOffset;
    }
    if (engineLayer < topLayer) {
        _volume *= fadeIn * fadeOut * (engineLayer == 3 && isInTopBand ? 0.8f : 1);
        return Lerp(0.75f, pitchRange, t) + pitchOffset;
    }
    if (engineLayer == topLayer) {
        const float wobble = Wobble(t == 1);
        Hub().engineFanComponent.SetRandomness(wobble);
        _volume *= fadeIn * (1 - 0.02f * wobble);
        return Lerp(1 - crossFadeTime, 1.0f, t) + pitchOffset - 0.05f * wobble;
    }
    // Layers numbered above the size of the gear list end here, with no fade and a plain pitch.
    return 1;
}

// 0 to 1: swings while the engine sits at the top of the range, and dies away below it.
float EngineRunningComponent::Wobble(bool isAtTop) {
    const float dt = vehicleController->deltaTime;
    // Drawn anew on each call, so the result flickers even at a steady time: with
    // randomnessFrequency 0.3, a time of 0.15 gives between 0.15 and 0.5.
    const float fullSwing = randomnessFrequency + Random::Range(0.0f, 0.7f);
    float& time = maxEngineRandomnessTime;

    time += isAtTop && isSinRising ? dt : -dt;
    // At either end the direction turns and a new length is drawn. The second step then takes back
    // the one that overshot.
    if (isAtTop && (time > randomnessFrequency || time < 0)) {
        isSinRising = time < 0;
        randomnessFrequency = Random::Range(0.1f, 0.3f);
        time += isSinRising ? dt : -dt;
    }
    // Below the top, time only falls, and the clamp lets it rest at 0.
    time = Clamp01(time);
    return InverseLerp(0, fullSwing, time);
}

void EngineRunningComponent::VC_SetDefaults() {
    SoundComponent::VC_SetDefaults();
    volumeRange = 0.4f;
    pitchRange = 1.8f;
}

} // namespace game
