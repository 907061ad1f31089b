// Steers the particle system on its object by a wheel's or a body's speed, while that is in water, mud or some surface.
#pragma once

#include "engine/render/particles/Ranges.h"
#include "game/Game.h"

namespace engine {
class ParticleSystem;
class RigidBody;
} // namespace engine

namespace game {

class SurfaceDetector;
class WaterSurfaceController;
class WheelInterface;

// "Rod" is the rate over distance, "rot" the rate over time.
class ParticleFxController : public Component {
    DESCRIBED(ParticleFxController)

    static constexpr float IdleEmissionRate = 0.01f;

    void SetWaterState(bool inWater);
    // For the events of water probes and surface detectors.
    void onEnterWater() { SetWaterState(true); }
    void onExitWater() { SetWaterState(false); }
    void OnWaterSurfaceEnter(Ref<WaterSurfaceController> waterSurface);
    void OnSurfaceEntered(Ref<SurfaceDetector> detector);
    // Counts only from the detector that reported entering last.
    void OnSurfaceExited(Ref<SurfaceDetector> detector);

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    Ref<RigidBody> targetRigidbody;
    Ref<WheelInterface> targetWheel; // if set, its rad/s stand in for the body's m/s
    float VehicleMinSpeed = 4, VehicleMaxSpeed = 15;
    bool ForceInSurface = false;

    bool ControlRod = true;
    float rodEmissionMax = 10;
    float CurrentRodMultiplier = 1;
    float lerpSpeed = 1; // the share of the rate that fades in a second after leaving

    bool ControlRot = false;
    float rotEmissionMax = 10;
    // Instead, the rate over time may follow the wheel's rad/s, while the body is slower than MaxCarSpeed.
    bool WheelRotControlsRateOverTime = false;
    float WheelMinimumSpeed = 0, WheelMaximumSpeed = 100;
    float MaxRateOverTime = 50;
    float MaxCarSpeed = 9999;

    bool startSpeedMultiplyOn = false;
    float startSpeedMultiply = 1;
    bool SizeMultiplyOn = false;
    float SizeMultiply = 1; // at full speed

private:
    ParticleSystem& Particles();
    float SpeedShare(float speed) const;
    float WheelDrivenRate(float bodySpeed) const;
    void ApplySizeScaling(float currentSpeed);
    void RestoreBaseStartSize();
    void UpdateSuspension();
    Routine DecreaseEmissionManually();

    Ref<ParticleSystem> m_ParticleSystem;
    FloatRange m_BaseSize;
    Ref<SurfaceDetector> m_LastSetter;
    float m_ReportedSpeed = 0;
    bool m_InSurface = false;
    RoutineHandle m_EmissionFade;
    bool m_IsDecreasingEmission = false;
    bool m_Suspended = false; // stopped, because it has nothing to emit
};

} // namespace game
