// An animal that flees from the truck or its horn along one route, waits at the end, and comes back along another.
#pragma once

#include "engine/maths/Curve.h"
#include "game/Game.h"

namespace engine {
class Animator;
class SplineContainer;
} // namespace engine

namespace game {

class StartledAnimalAudioController;

enum class RouteAxis { Z, NegativeZ, X, NegativeX, Y, NegativeY };
DESCRIBE_ENUM(RouteAxis, Z, NegativeZ, X, NegativeX, Y, NegativeY)

enum class RouteState { AtStart, Running, AtSplineEnd, Returning, Safe, Emerging }; // Safe is never entered
DESCRIBE_ENUM(RouteState, AtStart, Running, AtSplineEnd, Returning, Safe, Emerging)

class SimpleSplineAnimal final : public Component {
    DESCRIBED(SimpleSplineAnimal)

    using ForwardAxis = RouteAxis;
    using AnimalState = RouteState;

    void Init();
    void StartleAnimalNow();
    AnimalState State() const { return m_CurrentState; }

    void Play() { isPlaying = true; }
    void PlayState() { Play(); }
    void Pause() { isPlaying = false; }
    void Stop();
    void SetProgress(float value);
    void SetBaseSpeed(float speed) { baseSpeed = std::max(speed, 0.0f); }
    void DisableOnFinished(bool disables) { disableOnFinished = disables; }

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;

    Ref<SplineContainer> splineRoute, splineRouteReturn;
    bool playOnStart = true;
    bool loop = true; // it then circles, and hardly ever reaches the end
    float baseSpeed = 10;
    Curve speedCurve{{0, 1}}, speedCurveReturn{{0, 1}}; // factors, over the progress
    bool CanBarrelRoll = false;                         // else it never pitches
    ForwardAxis forwardAxis = ForwardAxis::Z;
    float minSpeedMultiplier = 0.05f;
    bool alignToSpline = true;
    float rotationSmoothness = 10; // 1/s
    Vec3 rotationOffsetEuler{0};
    Ref<Object> AnimalObject;
    Ref<Animator> AnimalAnimator; // its "AnimalState" is the state
    Vec2 ReturnTimeMinMax{2.5f, 3};
    bool ReactsToHorn = false;
    float HornRangeMultiplier = 1;
    bool disableOnFinished = false; // its object, at the end of the escape
    Ref<StartledAnimalAudioController> startledAnimalAudioController;

private:
    void OnFirstFrame() override { Init(); }
    void OnFrame() override;

    void Enter(AnimalState state);
    void TakeRoute(Ref<SplineContainer> route, const Curve& curve);
    void DrawReturnTime();
    void ChangeState();
    void Advance(float seconds);
    void UpdateTransform() const;

    AnimalState m_CurrentState = AnimalState::AtStart;
    Ref<SplineContainer> currentSpline;
    const Curve* currentSpeedCurve = nullptr;
    float progress = 0, splineLength = 0;
    float ReturnTime = 0, ReturnTimer = 0;
    bool isPlaying = false, initialized = false;
};

} // namespace game
