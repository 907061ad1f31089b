// An animal that rests somewhere in an area, bolts to a safe place from the truck or its horn, and later comes back.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class SplineFollower;
class StartledAnimalAudioController;

enum class SplineAnimalState { Landed, RunningAway, InSafeZone, Landing };
DESCRIBE_ENUM(SplineAnimalState, Landed, RunningAway, InSafeZone, Landing)

class SplineAnimal final : public Component {
    DESCRIBED(SplineAnimal)

    using AnimalState = SplineAnimalState;

    // It comes back after so many seconds; with 0 or less, not by itself.
    void StartleAnimalNow(float returnToNormalTime);
    AnimalState State() const { return m_CurrentState; }

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void Validate(Validation& validation) override;

    Ref<Collider> LandingArea;
    Ref<Object> SafeTarget; // active only while the animal is there
    Ref<Object> AnimalObject;
    Ref<Animator> AnimalAnimator; // its "AnimalState" is the state
    Ref<SplineFollower> Follower; // may carry the safe target; it starts anywhere on its spline
    float RunToSafetyDuration = 0.5f, LandingDuration = 0.5f;
    bool RandomSplineInterpolation = true;
    float MaxLandingAngle = 360;
    bool RotateInstantly = true;
    Vec2 DelayedReturnTime{2.5f, 3}; // after the truck has left
    bool ReactsToHorn = false;
    Vec2 AfterHornReturnTime{3, 4.5f};
    float HornRangeMultiplier = 1;
    Ref<StartledAnimalAudioController> startledAnimalAudioController;

private:
    void OnCreate() override;
    void OnFrame() override;

    void Enter(AnimalState state);
    void StartLanding();
    void Move(float seconds);
    void ChooseLandingSpot();
    void Place() const;
    std::optional<Quat> LevelFacing(const Vec3& point) const;

    AnimalState m_CurrentState = AnimalState::Landed;
    Vec3 m_LandingTargetPos{0};
    Quat m_LandingTargetRot{1, 0, 0, 0};
    float m_TransitionInterp = 0; // 0 at the landing spot .. 1 safe
    float m_RandomOffset = 0;     // so that a flock doesn't sound as one
    float m_DelayedTriggerExitTime = -1;
};

} // namespace game
