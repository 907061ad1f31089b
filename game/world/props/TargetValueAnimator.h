// A hinged part that swings to its open or its closed angle, overshoots, and bounces to rest.
#pragma once

#include "game/Game.h"

namespace game {

class TargetValueAnimator final : public Component {
    DESCRIBED(TargetValueAnimator)

    void PlayOpen() { StartMove(TargetRotationOpen); }
    void PlayClose() { StartMove(TargetRotationClose); }
    void SnapToTarget();
    bool IsPlaying() const { return phase != Phase::Idle; }

    bool Open = false, Close = false;                   // requests for the next frame; of both, closing wins
    Vec3 TargetRotationOpen{0}, TargetRotationClose{0}; // local, degrees
    float RotationSpeed = 90;                           // degrees/s
    float RotationAcceleration = 180;                   // degrees/s²; 0 starts at full speed
    float OvershootAngle = 5;                           // degrees; 0 stops dead
    float BounceDamping = 0.4f;                         // each swing against the one before

private:
    enum class Phase { Idle, Approach, Settle };

    void OnEnable() override { phase = Phase::Idle; }
    void OnFrame() override;

    void TakeRequests();
    void StartMove(const Vec3& euler);
    void Approach(float seconds);
    void StartSettle(float excessAngle);
    void Settle(float seconds);
    void Finish();
    void SetAngle(float angle) const;

    Phase phase = Phase::Idle;
    Quat startRotation{1, 0, 0, 0}, targetRotation{1, 0, 0, 0};
    float totalAngle = 0, travelled = 0, velocity = 0;
    float bounceAmplitude = 0, bounceFrequency = 0, bounceDecay = 0, bounceTime = 0;
};

} // namespace game
