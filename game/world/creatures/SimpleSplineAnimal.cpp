/*
 * Drives an animal along splines with a state machine. The truck or its horn leads to
 * StartleAnimalNow, which takes the escape route; each frame ChangeState reacts to the progress
 * reached so far, and Advance then moves the animal on. TakeRoute swaps spline, speed curve and
 * length together, and Enter passes each new state to the animator. The progress runs from 0 to 1
 * on whichever route is current, so it has to be reset when the way back begins.
 */
#include "game/world/creatures/SimpleSplineAnimal.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SplineContainer.h"
#include "game/audio/objects/StartledAnimalAudioController.h"
#include "game/foundation/CollisionDetector.h"
#include "game/world/Chance.h"
#include "game/world/creatures/Earshot.h"
#include "game/world/creatures/MovementSound.h"

namespace game {

DESCRIBE(SimpleSplineAnimal) {
    BASE(Component);
    FIELD(splineRoute);
    FIELD(splineRouteReturn);
    FIELD(playOnStart);
    FIELD(loop);
    FIELD(baseSpeed);
    FIELD(speedCurve);
    FIELD(speedCurveReturn);
    FIELD(CanBarrelRoll);
    FIELD(forwardAxis);
    FIELD(minSpeedMultiplier);
    FIELD(alignToSpline);
    FIELD(rotationSmoothness);
    FIELD(rotationOffsetEuler);
    FIELD(AnimalObject);
    FIELD(AnimalAnimator);
    FIELD(ReturnTimeMinMax);
    FIELD(ReactsToHorn);
    FIELD(HornRangeMultiplier);
    FIELD(disableOnFinished);
    FIELD(startledAnimalAudioController);
    STATE(progress);
    OPERATION(Init);
    OPERATION(StartleAnimalNow);
    OPERATION(State);
    OPERATION(Play);
    OPERATION(PlayState);
    OPERATION(Pause);
    OPERATION(Stop);
    OPERATION(SetProgress);
    OPERATION(SetBaseSpeed);
    OPERATION(DisableOnFinished);
}

namespace {

constexpr float k_End = 0.9999f, k_EmergesAt = 0.9f;

// Turns that axis of a model along the tangent.
Quat Along(const Vec3& tangent, const Vec3& up, RouteAxis axis) {
    // Indexed by RouteAxis, so the rows must keep the order of that enum.
    constexpr Vec3 k_Corrections[] = {{0, 0, 0}, {0, 180, 0}, {0, -90, 0}, {0, 90, 0}, {90, 0, 0}, {-90, 0, 0}};
    return LookRotation(tangent, up) * FromEuler(k_Corrections[int(axis)]);
}

} // namespace

void SimpleSplineAnimal::Init() {
    // StartleAnimalNow calls this as well; a second pass would throw a running animal back to
    // AtStart.
    if (initialized)
        return;
    // Here initialized stays false, which makes StartleAnimalNow give up too.
    if (!splineRoute) {
        Log::Error("{}: Brakuje SplineContainer.", Label());
        return SetEnabled(false);
    }
    initialized = true;
    Enter(AnimalState::AtStart);
    DrawReturnTime();
    // This alone moves nothing: the length is 0 until a route is taken.
    isPlaying = playOnStart;
}

// Rewinds the progress but leaves the state and the animal's position alone.
void SimpleSplineAnimal::Stop() {
    isPlaying = false;
    progress = 0;
}

void SimpleSplineAnimal::SetProgress(float value) {
    progress = Clamp01(value);
    UpdateTransform();
}

void SimpleSplineAnimal::OnTriggerEnter(Collider& other) {
    // A new wait is drawn just for a new escape; later entries refill the timer with the one
    // already drawn.
    if (m_CurrentState == AnimalState::AtStart && CollisionDetector::IsMainCollider(other))
        DrawReturnTime();
    OnTriggerStay(other);
}

void SimpleSplineAnimal::OnTriggerStay(Collider& other) {
    if (!CollisionDetector::IsMainCollider(other))
        return;
    // Refilled for as long as the truck stays, so the animal doesn't come back until the truck has
    // been gone for the whole time.
    ReturnTimer = ReturnTime;
    if (m_CurrentState == AnimalState::AtStart)
        StartleAnimalNow();
}

void SimpleSplineAnimal::StartleAnimalNow() {
    // A trigger or the horn may come before the first frame.
    Init();
    if (!initialized)
        return;
    StartMovementSound(startledAnimalAudioController);
    if (m_CurrentState != AnimalState::AtStart && m_CurrentState != AnimalState::Running)
        return; // the progress is that of the way back: on the other route it would leap
    // The progress is kept, so a horn held over many frames doesn't restart a run.
    TakeRoute(splineRoute, speedCurve);
    Enter(AnimalState::Running);
    isPlaying = true;
}

void SimpleSplineAnimal::OnFrame() {
    // Drawing anew in each frame the horn is heard also holds off the return of an animal that
    // waits at the end.
    if (ReactsToHorn && HornHeardAt(GetObject(), HornRangeMultiplier) != HeardHorn::None) {
        DrawReturnTime();
        StartleAnimalNow();
    }
    if (m_CurrentState == AnimalState::AtSplineEnd)
        ReturnTimer -= Clock::FrameTime();
    // Comes before Advance, so an animal that has arrived is stopped before it can move on.
    ChangeState();
    if (isPlaying && splineLength > 0)
        Advance(Clock::FrameTime());
}

void SimpleSplineAnimal::ChangeState() {
    if (m_CurrentState == AnimalState::Running && progress >= k_End) {
        // The transition still finishes, so if the object is activated again, the animal is
        // waiting at the end.
        if (disableOnFinished)
            GetObject().SetActive(false);
        isPlaying = false;
        // Taken early, but with isPlaying off the frames don't move the animal, so it stays at the
        // end of the escape while it waits.
        TakeRoute(splineRouteReturn, speedCurveReturn);
        Enter(AnimalState::AtSplineEnd);
    } else if (m_CurrentState == AnimalState::AtSplineEnd && ReturnTimer < 0) {
        isPlaying = true;
        progress = 0;
        Enter(AnimalState::Returning);
    } else if (m_CurrentState == AnimalState::Returning && progress >= k_EmergesAt) {
        Enter(AnimalState::Emerging);
    } else if (m_CurrentState == AnimalState::Emerging && progress >= k_End) {
        Stop();
        StopMovementSound(startledAnimalAudioController);
        Enter(AnimalState::AtStart);
    }
}

void SimpleSplineAnimal::Advance(float seconds) {
    // At a base speed of 10 and a factor of 1, 0.02 s on a route of length 50 adds 0.02 * 10 / 50
    // = 0.004. The minimum keeps a curve that drops to 0 from halting the animal for good.
    progress +=
        seconds * baseSpeed * std::max(currentSpeedCurve->Evaluate(progress), minSpeedMultiplier) / splineLength;
    if (progress >= 1) {
        isPlaying = loop;
        // When looping, 1.05 becomes 0.05, so the overshoot isn't lost.
        progress = loop ? Repeat(progress, 1) : 1;
    }
    UpdateTransform();
}

void SimpleSplineAnimal::UpdateTransform() const {
    if (!currentSpline || !AnimalObject)
        return;
    AnimalObject->SetPosition(currentSpline->Point(progress));
    if (!alignToSpline)
        return;
    Quat target = Along(currentSpline->Tangent(progress), currentSpline->Up(progress), forwardAxis) *
                  FromEuler(rotationOffsetEuler);
    if (!CanBarrelRoll)
        target = FromEuler(ToEuler(target) * Vec3(0, 1, 1));
    // At the default smoothness a frame of 0.02 s covers 20 % of the remaining turn, so
    // SetProgress places the animal at once but turns it only partly.
    AnimalObject->SetRotation(Slerp(AnimalObject->Rotation(), target, Clock::FrameTime() * rotationSmoothness));
}

void SimpleSplineAnimal::Enter(AnimalState state) {
    m_CurrentState = state;
    // The animator sees the enum's number, so reordering the states would break its transitions.
    if (AnimalAnimator)
        AnimalAnimator->SetInteger("AnimalState", int(state));
}

void SimpleSplineAnimal::TakeRoute(Ref<SplineContainer> route, const Curve& curve) {
    currentSpline = route;
    // Keeps the address, so the curve has to outlive the route, as the two members do.
    currentSpeedCurve = &curve;
    // A length of 0 stops OnFrame from advancing, and so from dividing by it; without a return
    // route the animal stays in Returning.
    splineLength = route ? route->Length() : 0;
}

void SimpleSplineAnimal::DrawReturnTime() {
    ReturnTimer = ReturnTime = Chance::Between(ReturnTimeMinMax);
}

} // namespace game
