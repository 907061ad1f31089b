/*
 * Moves an object through a flight steered by two flags. The trigger sets isActivated and draws a
 * duration and a first target; OnFrame then roams until the timer reaches that duration, and
 * isReturning turns it home. Landing clears both flags, which arms the trigger again.
 */
#include "game/world/creatures/EscapeFlight.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Validation.h"
#include "game/world/Chance.h"

namespace game {

DESCRIBE(EscapeFlight) {
    BASE(Component);
    FIELD(movingObject);
    FIELD(movingObjectSpeedMin);
    FIELD(movingObjectSpeedMax);
    FIELD(movingObjectNoise);
    FIELD(volumeArea);
    FIELD(flightTimeMin);
    FIELD(flightTimeMax);
    FIELD(triggeringLayer);
    FIELD(animator);
    STATE(isActivated);
    STATE(isReturning);
}

namespace {

constexpr float k_NearEnough = 0.1f;
// A frame of 0.02 s turns it by 2 * 0.02 = 4 % of the angle that is left.
constexpr float k_TurnRate = 2; // 1/s

} // namespace

void EscapeFlight::OnCreate() {
    rootPosition = movingObject->Position();
    rootRotation = movingObject->Rotation();
}

void EscapeFlight::OnTriggerEnter(Collider& other) {
    // The layer is tested first, so a collider on another layer can't set the flag. Entries during
    // a flight change nothing.
    if (!triggeringLayer.Has(other.GetObject().GetLayer()) || std::exchange(isActivated, true))
        return;
    isReturning = false;
    flightTime = Chance::Between({flightTimeMin, flightTimeMax});
    flightTimer = 0;
    targetPosition = Chance::PointIn(volumeArea->WorldBounds());
    animator->SetInteger("Flight", 1);
}

void EscapeFlight::OnFrame() {
    if (isActivated)
        isReturning ? Return() : Roam();
}

void EscapeFlight::Roam() {
    // Read before the flying below, so the frame in which time runs out still roams.
    isReturning = flightTimer >= flightTime;
    const Bounds box = volumeArea->WorldBounds();
    if (!box.Contains(movingObject->Position()))
        FlyTowards(box.Center(), movingObjectSpeedMax);
    else if (FlyTowards(targetPosition, movingObjectSpeedMin))
        targetPosition = Chance::PointIn(box);
    flightTimer += Clock::FrameTime();
}

void EscapeFlight::Return() {
    if (!FlyTowards(rootPosition, movingObjectSpeedMin))
        return;
    // Closes the last bit of distance that counts as near enough, and undoes the turning done in
    // flight.
    movingObject->SetPose(rootPosition, rootRotation);
    isActivated = isReturning = false;
    animator->SetInteger("Flight", 0);
}

bool EscapeFlight::FlyTowards(const Vec3& point, float speed) const {
    const Vec3 from = movingObject->Position(), to = MoveTowards(from, point, speed * Clock::FrameTime());
    movingObject->SetPosition(to);
    // The way is zero when it already stands on the point; it then keeps its rotation.
    if (const Vec3 way = Normalized(point - from); way != Vec3(0))
        movingObject->SetRotation(Slerp(movingObject->Rotation(), LookRotation(way), k_TurnRate * Clock::FrameTime()));
    return Distance(to, point) < k_NearEnough;
}

void EscapeFlight::Validate(Validation& validation) {
    if (!movingObject || !volumeArea || !animator)
        validation.Error("{} needs a movingObject, a volumeArea and an animator", Label());
}

} // namespace game
