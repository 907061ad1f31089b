/*
 * Moves an animal between a landing spot and SafeTarget by one number, m_TransitionInterp, and
 * steps it through its four states. Trigger and horn both lead to StartleAnimalNow, which sets the
 * state and the return timer. OnFrame runs that timer, lets Move change the number, and then has
 * Place turn it into a pose. A startle during Landing, or a return during RunningAway, reverses
 * from wherever the number stands.
 */
#include "game/world/creatures/SplineAnimal.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Validation.h"
#include "game/audio/objects/StartledAnimalAudioController.h"
#include "game/foundation/CollisionDetector.h"
#include "game/world/Chance.h"
#include "game/world/creatures/Earshot.h"
#include "game/world/creatures/MovementSound.h"
#include "game/world/splines/SplineFollower.h"

namespace game {

DESCRIBE(SplineAnimal) {
    BASE(Component);
    FIELD(LandingArea);
    FIELD(SafeTarget);
    FIELD(AnimalObject);
    FIELD(AnimalAnimator);
    FIELD(Follower);
    FIELD(RunToSafetyDuration);
    FIELD(LandingDuration);
    FIELD(RandomSplineInterpolation);
    FIELD(MaxLandingAngle);
    FIELD(RotateInstantly);
    FIELD(DelayedReturnTime);
    FIELD(ReactsToHorn);
    FIELD(AfterHornReturnTime);
    FIELD(HornRangeMultiplier);
    FIELD(startledAnimalAudioController);
    OPERATION(StartleAnimalNow);
    OPERATION(State);
}

namespace {

// Within this distance of either end the transition counts as finished, and Move snaps it to
// exactly 0 or 1.
constexpr float k_AlmostThere = 0.0001f;
constexpr float k_NewSpotShare = 0.2f, k_LandingSoundShare = 0.16f; // of the way to safety

} // namespace

// The spot has to be chosen before Place, which at m_TransitionInterp 0 puts the animal exactly
// there. Halving the draw makes MaxLandingAngle the full width of the range: 360 gives -180 to
// 180.
void SplineAnimal::OnCreate() {
    ChooseLandingSpot();
    m_LandingTargetRot = AngleAxis(Chance::Between({-MaxLandingAngle, MaxLandingAngle}) / 2, k_Up);
    AnimalObject->SetRotation(m_LandingTargetRot);
    Place();
    SafeTarget->SetActive(false);
}

void SplineAnimal::OnTriggerEnter(Collider& other) {
    // The -1 cancels a pending return, so the animal stays away while the truck is inside;
    // OnTriggerExit starts the way back.
    if (CollisionDetector::IsMainCollider(other))
        StartleAnimalNow(-1);
}

void SplineAnimal::OnTriggerExit(Collider& other) {
    if (!CollisionDetector::IsMainCollider(other))
        return;
    if (DelayedReturnTime.y <= 0)
        StartLanding();
    else
        m_DelayedTriggerExitTime = std::max(Chance::Between(DelayedReturnTime), 0.0f);
}

void SplineAnimal::OnFrame() {
    // Each frame in which the horn is heard draws the return time afresh, so the wait effectively
    // runs from the last of them.
    if (ReactsToHorn && HornHeardAt(GetObject(), HornRangeMultiplier) != HeardHorn::None)
        StartleAnimalNow(std::max(Chance::Between(AfterHornReturnTime), 0.0f));
    // Counts down in any state. Setting -1 before landing marks the timer as idle, so that it
    // fires once.
    if (m_DelayedTriggerExitTime > 0 && (m_DelayedTriggerExitTime -= Clock::FrameTime()) <= 0) {
        m_DelayedTriggerExitTime = -1;
        StartLanding();
    }
    if (m_CurrentState == AnimalState::Landed)
        return;
    Move(Clock::FrameTime());
    Place();
}

void SplineAnimal::StartleAnimalNow(float returnToNormalTime) {
    // Set before the state is tested, so that an animal already running or safe has its return put
    // off or cancelled too.
    m_DelayedTriggerExitTime = returnToNormalTime;
    // While landed, the safe target has no weight in Place, so it can move along the spline
    // without shifting the animal. In mid-flight the same change would make it jump.
    if (m_CurrentState == AnimalState::Landed && RandomSplineInterpolation && Follower) {
        if (StartMovementSound(startledAnimalAudioController))
            m_RandomOffset = Random::Range(0.0f, 0.02f);
        Follower->CurrentSplinePos = Random::Value();
        Follower->UpdateForTime(0);
    }
    // A landing animal turns back from where it is: at 0.4, with a RunToSafetyDuration of 0.5 s,
    // it needs another 0.3 s.
    if (m_CurrentState != AnimalState::Landed && m_CurrentState != AnimalState::Landing)
        return;
    Enter(AnimalState::RunningAway);
    if (const auto facing = LevelFacing(SafeTarget->Position()); facing && RotateInstantly)
        AnimalObject->SetRotation(*facing);
}

void SplineAnimal::StartLanding() {
    if (m_CurrentState != AnimalState::RunningAway && m_CurrentState != AnimalState::InSafeZone)
        return;
    SafeTarget->SetActive(false);
    // Place weighs the spot by 1 - m_TransitionInterp, so a new one shifts the animal by that
    // share of the distance between the spots: nothing at 1, but nine tenths at 0.1, where the old
    // spot is kept.
    if (m_TransitionInterp > k_NewSpotShare)
        ChooseLandingSpot();
    // Needs the final spot, hence after the choice. With the spot straight below, there is no
    // level direction and the former rotation stays.
    m_LandingTargetRot = LevelFacing(m_LandingTargetPos).value_or(m_LandingTargetRot);
    if (RotateInstantly)
        AnimalObject->SetRotation(m_LandingTargetRot);
    Enter(AnimalState::Landing);
}

void SplineAnimal::Move(float seconds) {
    // A duration of 0 or less covers the whole way in one frame and avoids the division. Otherwise
    // 0.02 s of a 0.5 s run adds 0.04.
    const auto step = [&](float duration) { return duration > 0 ? seconds / duration : 1; };
    if (m_CurrentState == AnimalState::RunningAway) {
        m_TransitionInterp = Clamp01(m_TransitionInterp + step(RunToSafetyDuration));
        if (m_TransitionInterp >= 1 - k_AlmostThere) {
            m_TransitionInterp = 1;
            SafeTarget->SetActive(true);
            Enter(AnimalState::InSafeZone);
        }
    } else if (m_CurrentState == AnimalState::Landing) {
        m_TransitionInterp = Clamp01(m_TransitionInterp - step(LandingDuration));
        // With an offset of 0.01 the sound starts at 0.15, which is 0.075 s before touchdown for a
        // LandingDuration of 0.5. The stop below has to come later, since the last frame passes
        // here too.
        if (m_TransitionInterp <= k_LandingSoundShare - m_RandomOffset)
            StartMovementSound(startledAnimalAudioController);
        if (m_TransitionInterp <= k_AlmostThere) {
            m_TransitionInterp = 0;
            StopMovementSound(startledAnimalAudioController);
            Enter(AnimalState::Landed);
        }
    }
}

// The animator gets the enum's number, Landed 0 to Landing 3, so reordering SplineAnimalState
// changes what its transitions see.
void SplineAnimal::Enter(AnimalState state) {
    m_CurrentState = state;
    if (AnimalAnimator)
        AnimalAnimator->SetInteger("AnimalState", int(state));
}

void SplineAnimal::ChooseLandingSpot() {
    // The bounds are a box around the area, so a point drawn outside the collider itself is
    // brought back to it.
    m_LandingTargetPos = LandingArea->ClosestPoint(Chance::PointIn(LandingArea->WorldBounds()));
}

void SplineAnimal::Place() const {
    AnimalObject->SetPosition(Lerp(m_LandingTargetPos, SafeTarget->Position(), m_TransitionInterp));
    // With RotateInstantly the facing is set once at each departure and left alone on the way; the
    // safe target's rotation takes over on arrival.
    if (!RotateInstantly)
        AnimalObject->SetRotation(Slerp(m_LandingTargetRot, SafeTarget->Rotation(), m_TransitionInterp));
    else if (m_CurrentState == AnimalState::InSafeZone)
        AnimalObject->SetRotation(SafeTarget->Rotation());
}

std::optional<Quat> SplineAnimal::LevelFacing(const Vec3& point) const {
    const Vec3 way = ProjectOnPlane(point - AnimalObject->Position(), k_Up);
    // Below about 3 mm of level distance there is no usable direction to look in.
    return LengthSquared(way) > 0.00001f ? std::optional(LookRotation(way)) : std::nullopt;
}

void SplineAnimal::Validate(Validation& validation) {
    // These three are used without a null check elsewhere; the animator and the follower are
    // optional.
    if (!LandingArea || !SafeTarget || !AnimalObject)
        validation.Error("{} needs a LandingArea, a SafeTarget and an AnimalObject", Label());
}

} // namespace game
