/*
 * Drives the vehicle along a spline, or at a spot beside it, by the virtual controls. Each frame
 * Drive first deals with a bubble, then takes an aim ahead and picks one of three ways to go:
 * brake, follow the aim, or turn round in legs. The sign of the speed is the direction along the
 * road, and 0 means stop. Its commands and the other drivers share one set of controls, which
 * LetGo releases whoever held them.
 */
#include "game/devtools/drivers/RoadFollower.h"

#include "engine/canvas/Canvas.h"
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/devtools/drivers/Thumbs.h"
#include "game/input/DeviceDetection.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/world/creatures/NPCHornReceiver.h"

namespace game {

namespace {

constexpr float k_LookAheadMetres = 5, k_LookAheadSeconds = 0.45f;
constexpr float k_TurningSpeed = 2.5f, k_LegSeconds = 2; // m/s, s
constexpr float k_StoppedSpeed = 0.6f;                   // m/s; braking on to 0 would engage reverse
constexpr float k_ReadingSeconds = 1.5f;
constexpr int k_DismissingFinger = 7;
constexpr float k_HerdSpeed = 7, k_HerdDeceleration = 3; // m/s where the horn first reaches it; m/s²
constexpr float k_HonkSeconds = 0.4f;

// The pedal runs from -1 to 1 and is split onto two axes: -0.4 gives no throttle and 0.4 of
// brakes. Both are set each time, so neither stays pressed after a change.
void WorkControls(float steering, float pedal) {
    if (DeviceDetection::UseTouchLayout())
        return Thumbs::Work(steering, pedal);
    VirtualPlayer::SetAxis("Steering", {steering, 0});
    VirtualPlayer::SetAxis("Throttle", {std::max(pedal, 0.0f), 0});
    VirtualPlayer::SetAxis("Brakes", {std::max(-pedal, 0.0f), 0});
}

} // namespace

CONSOLE_COMMAND("follow", "ROAD KMH", "Drives along that object's spline; below 0 towards its start; 0 stops.") {
    const Ref<SplineContainer> road = RoadFollower::FindRoad(line.Text(0));
    line.KeepRunning([follower = RoadFollower(road, line.Number(1))]() mutable { return follower.Drive(); });
}

CONSOLE_COMMAND("follow", "", "Stops following the road and lets go of the controls; the vehicle rolls on.") {
    RoadFollower::LetGo();
}

CONSOLE_COMMAND("runat", "PLACE KMH", "Drives straight at a place of the land, and brakes once that lies behind.") {
    const Ref<Object> place = World::FindObject("Land/Places/" + line.Text(0));
    if (!place)
        throw CommandError(Format("there is no place \"{}\"", line.Text(0)));
    RoadFollower follower(RoadFollower::FindRoad("Road"), line.Number(1));
    // The way is kept from the start, so the product below turns negative as soon as the truck is
    // past the place.
    const Vec3 target = place->Position(), way = target - Vehicle::PlayerCar()->GetObject().Position();
    // The aim lies 5 m behind the place, so it is still ahead when the truck gets there and the
    // steering doesn't swing round at the last moment.
    follower.LeaveRoadFor(target + Normalized(way) * k_LookAheadMetres);
    line.KeepRunning([=]() mutable {
        if (Vehicle::PlayerCar() && Dot(target - Vehicle::PlayerCar()->GetObject().Position(), way) < 0)
            follower.SetSpeed(0);
        return follower.Drive();
    });
}

CONSOLE_COMMAND("runat", "", "Gives that up and lets go of the controls; the vehicle rolls on.") {
    RoadFollower::LetGo();
}

Ref<SplineContainer> RoadFollower::FindRoad(const std::string& name) {
    // By its component: every place has a child named "Road" too.
    const auto roads = World::FindAll<SplineContainer>();
    const auto road = std::ranges::find_if(roads, [&](const auto& it) { return it->Name() == name; });
    if (road == roads.end())
        throw CommandError(Format("there is no road named \"{0}\"", name));
    if (!Vehicle::PlayerCar())
        throw CommandError("there is no vehicle to drive");
    return *road;
}

void RoadFollower::LetGo() {
    WorkControls(0, 0);
    Thumbs::Honk(false);
}

RoadFollower::RoadFollower(Ref<SplineContainer> road, float kmh)
    : m_Road(road), m_Speed(kmh / k_KmhPerMetrePerSecond) {}

bool RoadFollower::Drive() {
    const Ref<VehicleController> vehicle = Vehicle::PlayerCar().As<VehicleController>();
    // The signed speed also lets a vehicle that rolls backwards count as stopped, since the brake
    // pedal would drive it further back.
    if (!m_Road || !vehicle || (m_Speed == 0 && vehicle->SpeedSigned() < k_StoppedSpeed)) {
        WorkControls(0, 0);
        return false;
    }
    if (ReadBubble())
        return true;
    const float here = m_Road->NearestT(vehicle->GetObject().Position());
    // The road runs from 0 to 1, and at the end it is heading for the follower stops by itself.
    if (m_Speed > 0 ? here >= 1 : here <= 0)
        m_Speed = 0;
    const Vec3 aim = AimFor(*vehicle, here);
    // True within about 63 degrees to either side: an aim 4 m to the side must be more than 2 m
    // ahead.
    const bool facesAim = aim.z > 0.5f * std::abs(aim.x);
    if (m_Speed == 0)
        WorkControls(SteeringFor(*vehicle, aim), -1);
    else if (facesAim && !m_IsBackingUp)
        WorkControls(SteeringFor(*vehicle, aim), PedalFor(*vehicle, std::min(std::abs(m_Speed), MindHerds(*vehicle))));
    else
        TurnRound(*vehicle, aim, facesAim);
    return true;
}

// True while a bubble holds up the drive, with the controls let go. The time read counts up from 0
// to 1.5 s, then the bubble is dismissed and the count starts at -1.5, so a bubble that stays gets
// its next press 3 s later.
bool RoadFollower::ReadBubble() {
    // This comes before the early return, so the finger is lifted even when its touch has closed
    // the bubble.
    if (m_ReadingSeconds < 0 && VirtualPlayer::IsTouching(k_DismissingFinger))
        VirtualPlayer::Lift(k_DismissingFinger);
    if (TutorialManager::CurrentTextId().empty() || TutorialManager::IsGateActive()) {
        m_ReadingSeconds = 0;
        return false;
    }
    LetGo();
    m_ReadingSeconds += Clock::UnscaledFrameTime();
    if (m_ReadingSeconds < k_ReadingSeconds)
        return true;
    m_ReadingSeconds = -k_ReadingSeconds;
    if (DeviceDetection::UseTouchLayout())
        VirtualPlayer::Touch(k_DismissingFinger, Canvas::ToScreen(Canvas::Area().Center()));
    else
        VirtualPlayer::Press("PopupInput/Accept");
    return true;
}

Vec3 RoadFollower::AimFor(const VehicleController& vehicle, float here) const {
    const Object& body = vehicle.GetObject();
    if (m_OffRoadAim)
        return body.PointToLocal(*m_OffRoadAim);
    // A stopping vehicle has no direction of its own, so it aims the way it faces and doesn't
    // steer for a point behind it.
    const float way = m_Speed != 0 ? m_Speed : Dot(m_Road->Tangent(here), body.Forward());
    // At 20 m/s this looks 5 + 9 = 14 m ahead; a fixed short distance would make it weave at
    // speed.
    const float lookAhead = k_LookAheadMetres + k_LookAheadSeconds * vehicle.Speed();
    return body.PointToLocal(m_Road->Point(m_Road->Advance(here, Sign(way) * lookAhead)));
}

// Pure pursuit: the angle that takes the vehicle on an arc through the aim.
float RoadFollower::SteeringFor(const VehicleController& vehicle, const Vec3& aim) {
    // An aim 2 m to the right and 10 m ahead gives 4 / 104 = 0.038 per metre, which at a wheelbase
    // of 3 m is about 6.6 degrees. The lower bound of 1 keeps an aim close to the vehicle from
    // dividing by almost 0.
    const float curvature = 2 * aim.x / std::max(Square(aim.x) + Square(aim.z), 1.0f);
    const float degrees = std::atan(vehicle.wheelbase * curvature) * k_RadiansToDegrees;
    return Clamp(degrees / vehicle.steering->ReachAt(vehicle.Speed()), -1, 1);
}

float RoadFollower::PedalFor(const VehicleController& vehicle, float speed) {
    const float lack = speed - vehicle.SpeedSigned();
    // The steady throttle is learnt only near the wanted speed. Otherwise it would fill up during
    // a long start and carry the vehicle far beyond that speed.
    if (std::abs(lack) < 2)
        m_CruiseThrottle = Clamp01(m_CruiseThrottle + 0.3f * lack * Clock::FrameTime());
    return Clamp(m_CruiseThrottle + 0.4f * lack, -1, 1);
}

// The highest speed that herds ahead allow, infinite when there is none to mind. It also sounds
// the horn once one is within earshot.
float RoadFollower::MindHerds(const VehicleController& vehicle) {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    const float now = Clock::UnscaledTime();
    float speed = k_Infinity;
    for (const NPCHornReceiver* herd : NPCHornReceiver::AllEnabled()) {
        const Vec3 place = vehicle.GetObject().PointToLocal(herd->GetObject().Position());
        if (!truck || herd->SmallHornActivated || place.z < 0)
            continue;
        const float toEarshot = std::max(Length(place) - truck->HornRange(), 0.0f);
        // The speed from which it can still slow to 7 m/s by the edge of earshot: 20 m before it,
        // the root of 49 + 2 * 3 * 20 = 169, so 13 m/s.
        speed = std::min(speed, std::sqrt(Square(k_HerdSpeed) + 2 * k_HerdDeceleration * toEarshot));
        // Counted from the start of the last honk: 0.4 s of horn, then at least 0.4 s of silence,
        // however many herds are near.
        if (toEarshot == 0 && now > m_LastHonk + 2 * k_HonkSeconds) {
            m_LastHonk = now;
            if (!DeviceDetection::UseTouchLayout())
                VirtualPlayer::Press("Horn", k_HonkSeconds);
        }
    }
    // Told every frame, since the thumb has no set time and must also be lifted when the honk is
    // over.
    Thumbs::Honk(DeviceDetection::UseTouchLayout() && now < m_LastHonk + k_HonkSeconds);
    return speed;
}

// Forwards and back in short legs, since no road is wide enough to do it in one.
void RoadFollower::TurnRound(const VehicleController& vehicle, const Vec3& aim, bool facesAim) {
    // Above 5 m/s it brakes with straight wheels first, and the legs begin only after that.
    if (vehicle.SpeedSigned() > 2 * k_TurningSpeed) {
        WorkControls(0, -1);
        return;
    }
    m_LegSeconds += Clock::FrameTime();
    // Drive comes here with the aim ahead only during a backward leg, so facing the aim ends that
    // leg and hands over to normal following.
    if (m_LegSeconds > k_LegSeconds || facesAim) {
        m_IsBackingUp = !m_IsBackingUp;
        m_LegSeconds = 0;
    }
    const float direction = m_IsBackingUp ? -1 : 1;
    // From standstill the pedal is 0.4 * 2.5 = 1, at 2 m/s in the leg's direction 0.2, and above
    // 2.5 m/s it is 0.
    const float lack = direction * k_TurningSpeed - vehicle.SpeedSigned();
    // The pedal of the other direction would brake, and then change gear.
    const float pedal = Clamp01(0.4f * direction * lack);
    // The lock changes sides with the direction, so the nose keeps turning the same way: for an
    // aim to the right, right lock forwards and left lock backwards.
    m_IsBackingUp ? BackUp(vehicle, -Sign(aim.x), pedal) : WorkControls(Sign(aim.x), pedal);
}

void RoadFollower::BackUp(const VehicleController& vehicle, float steering, float pedal) {
    constexpr float k_Standstill = 0.3f, k_LiftSeconds = 0.2f, k_LiftEvery = 1.2f; // m/s, s
    const float now = Clock::GameTime();
    // When it stands with the pedal down but isn't in reverse, the pedal is lifted for 0.2 s and
    // pressed afresh. The wait of 1.2 s leaves each press time to take effect before the next
    // lift.
    if (vehicle.Speed() < k_Standstill && vehicle.powertrain->transmission.Gear() >= 0 &&
        now > m_LiftedAt + k_LiftEvery)
        m_LiftedAt = now;
    WorkControls(steering, now < m_LiftedAt + k_LiftSeconds ? 0 : -pedal);
}

} // namespace game
