/*
 * Runs a liquid's drowning volume around the active truck. VehicleStaysInSurface does the work of
 * a physics step: it sets the volume's height from the truck's speed, places the bow spray and
 * hands the values for the fitted tyres to the wheel modifier, which calls back
 * OnWheelBelowSurface for the sound. Each full pass also postpones a reset. When the passes cease,
 * OnPhysicsStep disables the component and OnDisable puts back height, drag and spray. The air
 * intake reports from outside, which starts the kill procedure unless the winch is in use.
 */
#include "game/truck/drowning/DrowningController.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/foundation/GameplayMediator.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/particles/ParticleFxController.h"
#include "game/truck/skills/SnorkelSkill.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/vehicle/wheel/WheelInterface.h"
#include "game/water/WaterSurfaceController.h"

namespace game {

DESCRIBE(DrowningSettings) {
    FIELD(MinDepth);
    FIELD(MaxDepth);
    FIELD(MinSlippage);
    FIELD(MaxSlippage);
}

DESCRIBE(DrowningController) {
    BASE(Component);
    FIELD(MinScale);
    FIELD(MaxScale);
    FIELD(DrowningSpeed);
    FIELD(FloatingVelocityKmh);
    FIELD(m_SurfaceLevelReference);
    FIELD(WheelModifier);
    FIELD(TyreLevel1);
    FIELD(TyreLevel2);
    FIELD(TyreLevel3);
    FIELD(TyreLevel4);
    OPERATION(VehicleStaysInSurface);
}

namespace {

constexpr float MinMudSpeed = 12;                    // km/h
constexpr float MudDecelLimit = 2;                   // km/h a second
constexpr float MinWinchLiftDepth = 0.5f;            // m
constexpr float SurfaceDetectionMargin = 0.15f;      // m
constexpr float ResetDelay = 0.5f;                   // s
constexpr float MudSubmergeAchievementDepth = 0.05f; // m

// Depths of the wheels, in metres.
constexpr float k_BodyUnder = 0.3f, k_AllUnder = 1.2f;

void SetShowerWet(const PlayerCar& car, bool isWet) {
    for (const Ref<ParticleSystem>& particles : car.ShowerParticles())
        if (const Ref<ParticleFxController> emitter = particles ? particles->Get<ParticleFxController>() : nullptr)
            emitter->SetWaterState(isWet);
}

// Hz, for a depth from 0 to 1: it falls with the fourth root, so the first splash already dulls the sound.
float Cutoff(float depth) {
    // A depth of 0 leaves the filter at its dry cutoff. At 0.0625 the fourth root is already 0.5,
    // so the cutoff is about halfway down to 100 Hz.
    const float open = 1 - std::pow(std::max(depth, 0.0f), 0.25f);
    return Lerp(100, SoundManager::k_DryCutoff, InverseLerp(10, 22000, open * 22000));
}

// The lower filter closes over the whole 1.2 m, the upper one only from 0.3 m on. A wheel 0.75 m
// down gives them 0.625 and 0.5 of their range. The average of the wheels decides whether a filter
// is touched, the depth of the reported wheel how far it closes.
void Muffle(SoundManager& sounds, float metersBelow, float averageDepth) {
    if (averageDepth <= 0)
        return sounds.SetUnderwaterFilters(SoundManager::k_DryCutoff, SoundManager::k_DryCutoff);
    sounds.SetLowerUnderwaterFilter(Cutoff(metersBelow / k_AllUnder));
    if (averageDepth > k_BodyUnder)
        sounds.SetUpperUnderwaterFilter(Cutoff((metersBelow - k_BodyUnder) / (k_AllUnder - k_BodyUnder)));
}

// Called again and again while the truck is in the liquid, so it acts only on a change; otherwise
// the sound would start afresh each time.
void Breathe(SoundSnorkelComponent& snorkel, bool shouldBreathe) {
    if (shouldBreathe && !snorkel.IsPlaying())
        snorkel.PlaySnorkel();
    else if (!shouldBreathe && snorkel.IsPlaying())
        snorkel.StopSnorkel();
}

} // namespace

void DrowningController::OnCreate() {
    SetHeightScale(GetObject().LocalScale().y);
    // Stays subscribed while the component is disabled, so that the winch's state is right when
    // the truck drives in; hence OnDestroy unsubscribes, not OnDisable.
    GameplayMediator::IsWinchUsed.Subscribe(this, &DrowningController::OnWinchUsed);
    const auto surface = GetObject().FindInParents<WaterSurfaceController>(Search::IncludeInactive);
    m_IsMud = surface && surface->SurfaceType == WaterSurfaceType::Mud;
    m_FoundCollider = Get<Collider>();
    // Off until the first full pass of VehicleStaysInSurface switches it on.
    SetEnabled(false);
}

void DrowningController::OnDestroy() {
    GameplayMediator::IsWinchUsed.UnsubscribeAllOf(this);
}

void DrowningController::VehicleStaysInSurface() {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    // Leaving here does not postpone the reset, so a truck that is carried over the liquid inside
    // its trigger lets the volume fall back after half a second.
    if (!car || !car->CarRigidbody || AreAllWheelsAboveSurface())
        return;
    RigidBody& body = *car->CarRigidbody;
    if (m_IsWinchUsed)
        HoldOnWinch(body);
    UpdateShowerRootOnVehicle(*car);
    if (m_IsMud && GetDeepestWheelDepth() >= MudSubmergeAchievementDepth && AchievementManager::ActiveInstance())
        AchievementManager::ActiveInstance()->ReportSubmergedInMud();

    const float rate = m_IsWinchUsed ? 0 : DrowningSpeed;
    const float speedKmh = Length(body.Velocity()) * k_KmhPerMetrePerSecond;
    // With the default values a standing truck makes the scale grow by 0.1 * 10 = 1 a second, from
    // 0.15 to 0.3 in 0.15 s. At 10 km/h it holds, and at 20 km/h it shrinks as fast. On the winch
    // the rate is 0, so the height stays as it is.
    SetHeightScale(GetObject().LocalScale().y + rate * (FloatingVelocityKmh - speedKmh) * Clock::StepLength());

    if (WheelModifier)
        ActivateWheelModifier();
    // Pushed ahead in each pass. The delay bridges steps without one, so that a hop of the wheels
    // does not switch everything off and on.
    m_TimeOfReset = Clock::GameTime() + ResetDelay;
    SetEnabled(true);
}

void DrowningController::OnPhysicsStep() {
    if (Clock::GameTime() >= m_TimeOfReset)
        SetEnabled(false);
}

void DrowningController::OnDisable() {
    SetHeightScale(MinScale);
    if (WheelModifier)
        WheelModifier->SetEnabled(false);
    if (WheelPhysicsModifier::AreaLiquidSettings == WheelModifier) // the truck may be in the next liquid by now
        WheelPhysicsModifier::AreaLiquidSettings = nullptr;
    if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance())
        SetShowerWet(*car, false);
    SetEnabled(false);
}

void DrowningController::SetHeightScale(float scale) {
    const Vec3 old = GetObject().LocalScale();
    // The limits hold for every caller, and the object is written only if its height really
    // changes.
    if (const float height = Clamp(scale, MinScale, MaxScale); height != old.y)
        GetObject().SetLocalScale({old.x, height, old.z});
}

// Of the lowest point of any tyre; below 0 above the liquid.
std::optional<float> DrowningController::LowestWheelDepth() const {
    // With the surface at 10, a wheel's centre at 10.2 and a radius of 0.5, the tyre reaches down
    // to 9.7 and the depth is 0.3. No vehicle or no wheels gives no value, which the callers read
    // as 0.
    const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle();
    if (!vehicle || vehicle->powertrain->wheels.empty())
        return std::nullopt;
    float lowest = k_Infinity;
    for (const auto& wheel : vehicle->powertrain->wheels)
        lowest = std::min(lowest, wheel->wheelInterface->WheelPosition().y - wheel->wheelInterface->Radius());
    return (m_SurfaceLevelReference ? *m_SurfaceLevelReference : GetObject()).Position().y - lowest;
}

bool DrowningController::AreAllWheelsAboveSurface() const {
    // A tyre up to 0.15 m above the surface still counts as in the liquid, so small bounces do not
    // end the contact.
    return LowestWheelDepth().value_or(0) < -SurfaceDetectionMargin;
}

float DrowningController::GetDeepestWheelDepth() const {
    return std::max(LowestWheelDepth().value_or(0), 0.0f);
}

void DrowningController::HoldOnWinch(RigidBody& body) const {
    const Vec3 velocity = body.Velocity();
    // Only the fall is taken out, and only once the body's origin is half a metre or more below
    // the volume's. The sideways motion stays, so the winch can still pull the truck along.
    if (velocity.y < 0 && GetObject().Position().y - body.Position().y >= MinWinchLiftDepth)
        body.SetVelocity({velocity.x, 0, velocity.z});
}

void DrowningController::UpdateShowerRootOnVehicle(const PlayerCar& car) const {
    const Vec3 travel = ProjectOnPlane(car.CarRigidbody->Velocity(), k_Up);
    // The limit is on the square, so it stands for 0.1 m/s. It also keeps a zero direction from
    // FindBow, which could not be normalized or cast along.
    const std::optional<Vec3> bow = LengthSquared(travel) > 0.01f ? FindBow(*car.CarRigidbody, travel) : std::nullopt;
    if (bow && car.ShowerRoot())
        car.ShowerRoot()->SetPose(*bow, LookRotation(-travel));
    SetShowerWet(car, bow.has_value());
}

// Feels back along the surface from a point ahead, until it meets the truck.
std::optional<Vec3> DrowningController::FindBow(const RigidBody& body, const Vec3& travel) const {
    const auto onSurface = [this](const Vec3& point) { return Vec3(point.x, GetObject().Position().y, point.z); };
    // Starts 10 m ahead and casts 20 m back, so the way leads past the truck's origin. The start
    // is drawn to the nearest point of the liquid's collider, as near a shore 10 m may lie outside
    // it. Heights are set to that of the volume's object, before the cast and for the result.
    Vec3 ahead = onSurface(body.Position() + 10.0f * Normalized(body.Velocity()));
    if (m_FoundCollider)
        ahead = onSurface(m_FoundCollider->ClosestPoint(ahead));
    const auto hit =
        PhysicsQuery::Box(ahead, Vec3(0.01f), body.Rotation(), -travel, 20, {.layers = LayerMask::Of(Layer::Vehicle)});
    return hit ? std::optional(onSurface(hit->point)) : std::nullopt;
}

const DrowningSettings& DrowningController::GetSettingsForCurrentTires() const {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    const Ref<TireSettings> tires = car && car->Setup() ? car->Setup()->Configuration.Tires : nullptr;
    // Without a car, a setup or tyres the first level applies, as it does for levels outside 2 to
    // 4.
    switch (tires ? tires->LevelForMud : 1) {
    case 2:
        return TyreLevel2;
    case 3:
        return TyreLevel3;
    case 4:
        return TyreLevel4;
    default:
        return TyreLevel1;
    }
}

// Repeated in each pass, so newly fitted tyres count at once. The area's settings and level are
// static and thus shared by all liquids: the volume that ran last owns them, and OnDisable clears
// them only if they are still its own.
void DrowningController::ActivateWheelModifier() {
    const DrowningSettings& tyres = GetSettingsForCurrentTires();
    WheelPhysicsModifier& modifier = *WheelModifier;
    modifier.MinDepth = tyres.MinDepth;
    modifier.MaxDepth = tyres.MaxDepth;
    modifier.MinSlippage = tyres.MinSlippage;
    modifier.MaxSlippage = tyres.MaxSlippage;
    modifier.MinMudSpeed = MinMudSpeed;
    modifier.MudDecelLimit = MudDecelLimit;
    modifier.BelowColliderLevelCallback = {this, &DrowningController::OnWheelBelowSurface};
    modifier.SetEnabled(true);
    WheelPhysicsModifier::AreaLiquidSettings = WheelModifier;
    WheelPhysicsModifier::AreaLiquidLevel = modifier.GetObject().Position().y;
}

void DrowningController::OnWheelBelowSurface(Object& wheel, float metersBelow) {
    const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle();
    if (!vehicle)
        return;
    SoundManager& sounds = *vehicle->soundManager;
    // Comes once for a wheel; the component turns the reports into an average, on which the
    // snorkel's sound and the choice of filters depend.
    const float depth = sounds.liquidSplashesComponent.AverageWheelsLevel(&wheel, metersBelow);
    if (sounds.liquidSplashesComponent.depthLevel == LiquidSplashesComponent::k_Dry) {
        Muffle(sounds, 0, 0);
        Breathe(sounds.snorkelComponent, false);
        return;
    }
    Muffle(sounds, metersBelow, depth);
    // The snorkel is heard from 0.3 m until just below 1.2 m of average depth, and stops on either
    // side of that.
    if (SnorkelSkill::SnorkelIsActive)
        Breathe(sounds.snorkelComponent, depth >= k_BodyUnder && depth < k_AllUnder);
}

void DrowningController::ReportAirIntakeDrown(const AirIntakeController&) const {
    // On the winch a drowned intake is forgiven, since the truck is just being pulled out.
    if (!m_IsWinchUsed && CommonObjectReferences::ActiveInstance())
        CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::TooDeep);
}

} // namespace game
