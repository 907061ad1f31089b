/*
 * Lets trigger zones force the camera's angle, zoom and follow parameters, or stop it, while the
 * truck's main collider is inside. All zones share s_ActivatedZones, sorted by priority, and
 * ApplyActivatedZones takes each setting from the first zone that forces it. Leaving works in two
 * steps: ApplyExit clears the zone's settings, then the remaining zones are applied again. In a
 * snap window, exits are queued in s_ZonesToExit and carried out together at its close.
 */
#include "game/truck/camera/CameraLockingZone.h"

#include "engine/core/Lists.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/World.h"
#include "game/foundation/CollisionDetector.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/camera/EnemyCameraRange.h"

namespace game {
namespace {

constexpr float k_BackingToEndIgnore = 1; // m
constexpr size_t k_UsualZoneCount = 10;

Ref<Collider> FindMainCollider() {
    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    if (camera && camera->targetRigidbody)
        for (const Ref<Collider>& collider : camera->targetRigidbody->GetObject().FindAllInChildren<Collider>())
            if (collider->IsEnabled() && CollisionDetector::IsMainCollider(*collider))
                return collider;
    return nullptr;
}

void SetCarFollowing(bool follows) {
    // A killed truck that rolls out of a stopping zone must not take the camera with it again.
    const Ref<CommonObjectReferences> references = CommonObjectReferences::ActiveInstance();
    if (references && !CommonObjectReferences::IsKillPending())
        references->SetCarFollowing(follows);
}

// The enemy set is used only if it has been set, so a zone without one keeps its usual parameters
// when an enemy is near.
const FollowParameters& Choose(const FollowParameters& usual, const FollowParameters& withEnemy) {
    return EnemyCameraRange::EnemyInRange() && withEnemy.IsSet() ? withEnemy : usual;
}

} // namespace

DESCRIBE(CameraLockingZone) {
    BASE(Component);
    FIELD(ZonePriority);
    FIELD(ForceCameraInterpolation);
    FIELD(LockedCameraInterpolation);
    FIELD(ForceCameraZoom);
    FIELD(LockedCameraZoom);
    FIELD(MaxSpeedInfluence);
    FIELD(ForceBodyParameters);
    FIELD(ForwardParams);
    FIELD(BackwardParams);
    FIELD(ForwardParamsWithEnemy);
    FIELD(BackwardParamsWithEnemy);
    FIELD(ForciblyStopCamera);
    STATE(s_ActivatedZones);
}

STARTUP_HOOK(BeforeFirstScene, CameraLockingZone::OnStartup);

void CameraLockingZone::OnStartup() {
    // Unsubscribing first keeps the handlers from being registered twice if startup runs again.
    CameraZoom::ZoneSnapWindowOpened.Unsubscribe(&OnSnapWindowOpened);
    CameraZoom::ZoneSnapWindowOpened.Subscribe(&OnSnapWindowOpened);
    CameraZoom::ZoneSnapWindowClosing.Unsubscribe(&OnSnapWindowClosing);
    CameraZoom::ZoneSnapWindowClosing.Subscribe(&OnSnapWindowClosing);
    s_ActivatedZones.reserve(k_UsualZoneCount);
    s_ZonesToExit.reserve(k_UsualZoneCount);
    CleanupForNewScene();
}

// Forgets the zones without ApplyExit, so nothing is cleared on the camera here.
void CameraLockingZone::CleanupForNewScene() {
    s_ActivatedZones.clear();
    s_ZonesToExit.clear();
}

void CameraLockingZone::ResetForTeleport() {
    // QueueExit takes the zone off the list, which ends the loop. What the zones force stays on
    // the camera until OnSnapWindowClosing, so a zone that is entered again by then is not
    // released.
    while (!s_ActivatedZones.empty())
        s_ActivatedZones.back()->QueueExit();
}

const FollowParameters& CameraLockingZone::ActiveForwardParams() const {
    return Choose(ForwardParams, ForwardParamsWithEnemy);
}

const FollowParameters& CameraLockingZone::ActiveBackwardParams() const {
    return Choose(BackwardParams, BackwardParamsWithEnemy);
}

bool CameraLockingZone::Overlaps(const Collider& other) const {
    return std::ranges::any_of(GetObject().GetAll<Collider>(), [&](const Ref<Collider>& own) {
        return own->IsEnabled() && PhysicsQuery::Overlap(*own, other);
    });
}

// Runs for as long as the truck stays inside, so an enemy that comes into range switches the
// follow parameters without the zone being entered again.
void CameraLockingZone::OnTriggerStay(Collider& other) {
    if (!IsActiveAndEnabled() || !CollisionDetector::IsMainCollider(other))
        return;
    if (m_IgnoredUntilExit) {
        const RigidBody* body = other.Body();
        // The distance is measured along the truck's heading at the start. Half a metre back gives
        // -0.5 and the zone stays ignored; at -1 or less it takes effect. Driving on or sideways
        // does not end it.
        if (!body || Dot(body->Position() - m_IgnoreStartPosition, m_IgnoreStartForward) > -k_BackingToEndIgnore)
            return;
        m_IgnoredUntilExit = false;
    }
    Activate();
    ApplyActivatedZones();
}

void CameraLockingZone::OnTriggerExit(Collider& other) {
    // An ignored zone was never activated, so leaving it only resets the flag and there is nothing
    // to clear.
    if (!IsActiveAndEnabled() || !CollisionDetector::IsMainCollider(other) || std::exchange(m_IgnoredUntilExit, false))
        return;
    std::erase(s_ActivatedZones, Ref(this));
    // The exit must come first: it may clear a setting that another active zone also forces, and
    // the second call puts that back.
    ApplyExit();
    ApplyActivatedZones();
}

void CameraLockingZone::OnDisable() {
    m_IgnoredUntilExit = false;
    // Both lists must be searched, as a zone queued for exit still has its settings on the camera.
    // A zone in neither list forces nothing.
    if (std::erase(s_ActivatedZones, Ref(this)) + std::erase(s_ZonesToExit, Ref(this)) == 0)
        return;
    ApplyExit();
    ApplyActivatedZones();
}

// Triggers would tell only after a physics step, and the camera must be right in the first frame.
void CameraLockingZone::OnSnapWindowOpened(bool sceneStart) {
    if (sceneStart)
        CleanupForNewScene();
    const Ref<Collider> truck = FindMainCollider();
    if (!truck)
        return;
    // The collider was found through the active camera's targetRigidbody, so both exist here.
    const RigidBody& body = *CameraZoom::ActiveInstance()->targetRigidbody;
    for (const Ref<CameraLockingZone>& zone : World::FindAll<CameraLockingZone>()) {
        if (!zone->IsEnabled() || !zone->Overlaps(*truck)) {
            zone->m_IgnoredUntilExit = false;
            zone->QueueExit();
        } else if (sceneStart && zone->ForciblyStopCamera) {
            // A truck that starts a scene inside a stopping zone would otherwise never be
            // followed. The zone waits until the truck leaves it or backs away from its start.
            zone->m_IgnoredUntilExit = true;
            zone->m_IgnoreStartPosition = body.Position();
            zone->m_IgnoreStartForward = body.Rotation() * k_Forward;
        } else if (!zone->m_IgnoredUntilExit) {
            zone->Activate();
        }
    }
    // Applied at once, without waiting for the window to close.
    OnSnapWindowClosing();
}

void CameraLockingZone::OnSnapWindowClosing() {
    // A zone that was queued and then activated again keeps its settings. All exits run before the
    // active zones are applied, so that none of them clears a setting just made.
    for (const Ref<CameraLockingZone>& zone : s_ZonesToExit)
        if (std::ranges::count(s_ActivatedZones, zone) == 0)
            zone->ApplyExit();
    s_ZonesToExit.clear();
    ApplyActivatedZones();
}

void CameraLockingZone::ApplyActivatedZones() {
    const auto firstWith = [](bool CameraLockingZone::* flag) -> const CameraLockingZone* {
        // The list runs from high to low priority, so the first match wins. The settings are
        // chosen separately: one zone may give the zoom while a lower one gives the angle.
        const auto found = std::ranges::find_if(s_ActivatedZones, [&](const auto& zone) { return (*zone).*flag; });
        return found == s_ActivatedZones.end() ? nullptr : found->Get();
    };
    const bool stops = firstWith(&CameraLockingZone::ForciblyStopCamera);
    if (stops)
        SetCarFollowing(false);

    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    if (!camera)
        return;
    if (const CameraLockingZone* zone = firstWith(&CameraLockingZone::ForceCameraInterpolation))
        camera->SetLockedCameraAngle(zone->LockedCameraInterpolation);
    if (const CameraLockingZone* zone = firstWith(&CameraLockingZone::ForceCameraZoom)) {
        camera->SetLockedCameraZoom(zone->LockedCameraZoom);
        camera->SetLockedMaxSpeedInfluence(zone->MaxSpeedInfluence);
    }
    if (const CameraLockingZone* zone = firstWith(&CameraLockingZone::ForceBodyParameters))
        camera->SetOverriddenCameraFollow(&zone->ActiveForwardParams(), &zone->ActiveBackwardParams());
    // Also unfreezes the camera when no active zone stops it.
    camera->SetFrozenByZone(stops);
}

void CameraLockingZone::Activate() {
    if (std::ranges::count(s_ActivatedZones, Ref(this)) > 0)
        return;
    // Inserts before the first zone of lower priority, so among equals the one entered earlier
    // stays ahead. With 5, 3 and 1 in the list, a new 3 goes between the old 3 and the 1.
    const auto ranksLower = [this](const auto& other) { return other->ZonePriority < ZonePriority; };
    s_ActivatedZones.insert(std::ranges::find_if(s_ActivatedZones, ranksLower), this);
}

void CameraLockingZone::QueueExit() {
    if (std::erase(s_ActivatedZones, Ref(this)) > 0)
        AddOnce(s_ZonesToExit, this);
}

// Clears what this zone forces, and nothing else.
void CameraLockingZone::ApplyExit() const {
    // Each caller goes on to ApplyActivatedZones, which stops the following again if another
    // stopping zone is still active.
    if (ForciblyStopCamera)
        SetCarFollowing(true);

    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    if (!camera)
        return;
    if (ForceCameraInterpolation)
        camera->SetLockedCameraAngle({});
    if (ForceCameraZoom) {
        camera->SetLockedCameraZoom({});
        camera->SetLockedMaxSpeedInfluence({});
    }
    if (ForceBodyParameters)
        camera->SetOverriddenCameraFollow(nullptr, nullptr);
    if (ForciblyStopCamera)
        camera->SetFrozenByZone(false);
}

} // namespace game
