/*
 * Carries the player's car from one scene to another on an animated vehicle, with a departure at
 * the point being left and an arrival at the target point. Depart stores the target's id in
 * s_FastTravelArrivalPOI before the scene changes, and the point with that id takes it up in
 * PlayFastTravelArrival. Both routines mark the journey as running, put the car at the anchor and
 * start CarryCar beside themselves, which makes the car and its trunk packages follow the anchor.
 * StopCarryingCar ends that by emptying the shared list of carried bodies, and OnDisable gives
 * back the same state when a journey is cut short.
 */
#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Scenes.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/UIManager.h"
#include "game/world/props/TargetValueAnimator.h"

namespace game {

namespace {

constexpr const char* FastTravelStartingTrigger = "Starting";
constexpr const char* FastTravelArrivingTrigger = "Arriving";
constexpr const char* FastTravelWaitingTrigger = "Waiting";
constexpr const char* FastTravelDrivingOutState = "DrivingOut";
constexpr const char* FastTravelAnchorName = "SpawningRoot";
constexpr float FastTravelDepartureFadeDelay = 1; // seconds of driving out
constexpr float FastTravelArrivalHoldTime = 0.1f; // seconds into the arrival at which it waits for the fade
constexpr float k_FirstAdvance = 0.01f;           // seconds; takes the transition

// Lets go also when its routine is stopped.
class BrakeHold {
public:
    explicit BrakeHold(Ref<PlayerCar> truck) : m_Truck(truck) { m_Truck->ForceBraking(); }
    // A copy would release the forced braking a second time, and the first release would come
    // while the other hold still stands.
    BrakeHold(const BrakeHold&) = delete;
    ~BrakeHold() {
        if (m_Truck)
            m_Truck->ReleaseForcedBraking();
    }

private:
    Ref<PlayerCar> m_Truck;
};

// A disabled hinge is passed over even if it is playing, and a vehicle without hinges counts as
// still.
bool IsAnyHingeMoving(const Object& vehicle) {
    return std::ranges::any_of(vehicle.FindAllInChildren<TargetValueAnimator>(),
                               [](Ref<TargetValueAnimator> hinge) { return hinge->IsEnabled() && hinge->IsPlaying(); });
}

} // namespace

void OnScenePOI::StartFastTravel(Ref<SceneConfig> targetScene, std::string targetPoiId) {
    if (!IsFastTravelInProgress)
        StartRoutine(Depart(targetScene, std::move(targetPoiId)));
}

void OnScenePOI::PlayFastTravelArrival() {
    if (s_FastTravelArrivalPOI != ID())
        return;
    // The id is used up before the anchor is looked for, so a point without an anchor does not
    // keep a stale arrival waiting.
    s_FastTravelArrivalPOI.clear();
    if (FastTravelAnchor())
        StartRoutine(Arrive());
}

// The anchor is looked up once and then kept. A spawn point inside the vehicle wins, then the
// first part named SpawningRoot, then the spawn point wherever it stands. Without an animator
// there is no anchor, and Depart then goes straight to the scene change.
Ref<Object> OnScenePOI::FastTravelAnchor() {
    if (m_FastTravelAnchor || !m_FastTravelAnimator)
        return m_FastTravelAnchor;
    Object& vehicle = m_FastTravelAnimator->GetObject();
    if (m_SpawnPoint && m_SpawnPoint->IsInside(vehicle))
        return m_FastTravelAnchor = m_SpawnPoint;
    vehicle.VisitTree([this](Object& part) {
        if (!m_FastTravelAnchor && part.Name() == FastTravelAnchorName)
            m_FastTravelAnchor = &part;
    });
    if (m_FastTravelAnchor)
        return m_FastTravelAnchor;
    Log::Warning("[FastTravel] POI {}: no SpawningRoot under the fast travel animator and the spawn point is not its "
                 "child, the car will not move with the vehicle.",
                 ID());
    return m_FastTravelAnchor = m_SpawnPoint;
}

// Bodies are let go in any case, but the rest is only for a point that holds the journey. The
// routines are stopped before the journey is given back, so that none of them goes on with it
// afterwards.
void OnScenePOI::OnDisable() {
    StopCarryingCar();
    if (!m_Journey.IsTaken())
        return;
    StopAllRoutines();
    if (Scenes::IsSceneLoaded(GetObject()))
        m_Journey.ReturnToTheRoad();
    SetFastTravelRunning(false);
}

Routine OnScenePOI::Depart(Ref<SceneConfig> targetScene, std::string targetPoiId) {
    SetFastTravelRunning(true);
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    const BrakeHold brake(truck);

    if (const Ref<Object> anchor = FastTravelAnchor()) {
        const Ref<CargoController> cargo = CargoController::PlayerCargo();
        if (cargo)
            cargo->SaveCurrentCargoPositions();
        CarTeleporter::TeleportToWithOffset(*truck, anchor->Position(), anchor->Rotation(), false);
        if (cargo)
            cargo->LoadCargo();
        // CarryCar takes its offsets from where the bodies stand, so it has to follow the teleport
        // and the loading of the cargo, and the trigger that moves the vehicle comes after it.
        StartRoutine(CarryCar());
        SetFastTravelTrigger(FastTravelStartingTrigger);
        // Goes on once DrivingOut has played for 1 second, so the scene change begins while the
        // vehicle may still be driving, or earlier if the animator comes to rest first.
        co_await WaitForAnimator(FastTravelDrivingOutState, FastTravelDepartureFadeDelay);
    }
    s_FastTravelArrivalPOI = targetPoiId;
    OnSceneGatePOI::TeleportToOtherScenePOI(targetScene, targetPoiId, false, false);
    co_await While{[]() -> bool { return QuorinSceneManager::IsLeavingScene; }};
    StopCarryingCar(); // the other scene could not be opened
    m_Journey.ReturnToTheRoad();
    SetFastTravelRunning(false);
}

Routine OnScenePOI::Arrive() {
    SetFastTravelRunning(true);
    const Ref<Animator> animator = m_FastTravelAnimator;
    SetFastTravelTrigger(FastTravelArrivingTrigger);
    // The first 0.01 s lets the trigger take its transition, the next 0.1 s brings the vehicle
    // into its arrival pose. Speed 0 then holds it there until the fade has cleared.
    animator->Advance(k_FirstAdvance);
    animator->Advance(FastTravelArrivalHoldTime);
    const float speed = std::exchange(animator->speed, 0);
    // Inactive hinges are searched too and snapped to their target, but only active and enabled
    // ones are told to close first.
    for (const auto hinge : animator->GetObject().FindAllInChildren<TargetValueAnimator>(Search::IncludeInactive)) {
        if (hinge->IsActiveAndEnabled())
            hinge->PlayClose();
        hinge->SnapToTarget();
    }
    GameProgressController::SpawnPlayerInPoint(*FastTravelAnchor());
    co_await NextFrame{};
    co_await While{UIManager::IsFadeOpaque};

    // Offsets are taken while the vehicle is still frozen. Restoring the speed first could let it
    // move away from under the car.
    StartRoutine(CarryCar());
    animator->speed = speed;
    co_await WaitForAnimator({}, 0);

    if (animator)
        animator->SetTrigger(FastTravelWaitingTrigger);
    StopCarryingCar();
    SetFastTravelRunning(false);
}

// Until the stop state has played for that long, or the animator has come to rest; then until its hinges have.
Routine OnScenePOI::WaitForAnimator(std::string stopState, float stopTime) {
    co_await NextFrame{};
    const Ref<Animator> animator = m_FastTravelAnimator;
    // A finished state may still be left in the next frame.
    for (std::string_view finishedState; animator && animator->GetObject().IsActive(); co_await NextFrame{}) {
        const std::string_view state = animator->CurrentState();
        const bool isSettled = !animator->IsInTransition();
        if (isSettled && state == stopState && animator->StateSeconds() >= stopTime)
            break;
        const bool hasFinished = isSettled && animator->Progress() >= 1;
        if (hasFinished && state == finishedState)
            break;
        // A state has to be found finished in two frames running. If A is at progress 1 it is only
        // remembered; if the next frame shows B at 0.2, the memory is cleared and the wait goes
        // on, but if it shows A again, the animator is at rest.
        finishedState = hasFinished ? state : "";
    }
    while (animator && IsAnyHingeMoving(animator->GetObject()))
        co_await NextFrame{};
}

Routine OnScenePOI::CarryCar() {
    const Ref<Object> anchor = FastTravelAnchor();
    const Ref<RigidBody> truck = PlayerCar::ActiveInstance()->CarRigidbody;
    const auto carry = [&](Ref<RigidBody> body) {
        body->SetKinematic(true);
        // The pose is kept relative to the anchor. With the anchor turned to 90 degrees and the
        // body to 100 about the same axis, 10 is stored, and an anchor at 120 later puts the body
        // at 130.
        m_FastTravelCarriedBodies.push_back(
            {body, anchor->PointToLocal(body->Position()), Inverse(anchor->Rotation()) * body->Rotation()});
    };
    carry(truck);
    std::vector<Ref<PackageIdentifier>> packages;
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        packages = cargo->CurrentPackages;
    std::erase_if(packages, [](Ref<PackageIdentifier> it) { return !it || !it->InsideTrunk() || !it->Rigidbody(); });
    for (const Ref<PackageIdentifier> package : packages)
        carry(package->Rigidbody());

    // An emptied list is the signal to stop, so StopCarryingCar needs no handle to this routine.
    while (truck && anchor && !m_FastTravelCarriedBodies.empty()) {
        for (const CarriedBody& carried : m_FastTravelCarriedBodies)
            if (carried.body) {
                carried.body->MoveTo(anchor->PointToWorld(carried.position));
                carried.body->TurnTo(anchor->Rotation() * carried.rotation);
            }
        for (const Ref<PackageIdentifier> package : packages)
            if (package)
                package->SyncVelocityTracking(); // being carried is no knock
        co_await NextPhysicsStep{};
    }
}

void OnScenePOI::StopCarryingCar() {
    // The list is emptied before the bodies are released, so a second call finds nothing to do.
    for (const CarriedBody& carried : std::exchange(m_FastTravelCarriedBodies, {}))
        if (carried.body)
            carried.body->SetKinematic(false);
}

void OnScenePOI::SetFastTravelTrigger(std::string_view trigger) const {
    for (const Ref<Animator> animator : m_FastTravelAnimator->GetObject().FindAllInChildren<Animator>())
        animator->SetTrigger(trigger);
}

void OnScenePOI::SetFastTravelRunning(bool isRunning) {
    isRunning ? m_Journey.Take() : m_Journey.GiveBack();
    IsFastTravelInProgress = isRunning;
}

} // namespace game
