/*
 * Steers the player's vehicle along a spline by writing virtual controls. Each frame Drive finds
 * the nearest point of the road, picks an aim further along it in the vehicle's own space, and
 * turns that into steering and pedal. If the aim lies too far to the side or behind, the vehicle
 * first turns round in short legs. Tutorial texts interrupt the driving until they are dismissed.
 * A target speed of 0 means braking, and is also how the end of the road is handled.
 */
#include "game/devtools/RoadFollower.h"

#include "engine/canvas/Canvas.h"
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/devtools/Thumbs.h"
#include "game/input/DeviceDetection.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/VehicleController.h"

namespace game {

namespace {

constexpr float k_LookAheadMetres = 5, k_LookAheadSeconds = 0.45f;
constexpr float k_TurningSpeed = 2.5f, k_LegSeconds = 2; // m/s, s
constexpr float k_StoppedSpeed = 0.6f;                   // m/s; braking on to 0 would engage reverse
constexpr float k_ReadingSeconds = 1.5f;
constexpr int k_DismissingFinger = 7;

// A pedal of 0.5 is half throttle and no brakes, -0.4 the reverse with 0.4 of brakes. Both axes
// are written each time, so the one used before is released.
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
    // The follower lives in the closure, so its throttle, leg and reading times carry over from
    // frame to frame.
    line.KeepRunning([follower = RoadFollower(road, line.Number(1))]() mutable { return follower.Drive(); });
}

CONSOLE_COMMAND("follow", "", "Stops following the road and lets go of the controls; the vehicle rolls on.") {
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
}

RoadFollower::RoadFollower(Ref<SplineContainer> road, float kmh)
    : m_Road(road), m_Speed(kmh / k_KmhPerMetrePerSecond) {}

bool RoadFollower::Drive() {
    const Ref<VehicleController> vehicle = Vehicle::PlayerCar().As<VehicleController>();
    // The signed speed also ends the run when the vehicle rolls backwards while stopping.
    if (!m_Road || !vehicle || (m_Speed == 0 && vehicle->SpeedSigned() < k_StoppedSpeed)) {
        WorkControls(0, 0);
        return false;
    }
    if (ReadBubble())
        return true;
    const float here = m_Road->NearestT(vehicle->GetObject().Position());
    // Past the end it was heading for, the target becomes 0 and stays so; the following frames
    // brake until the vehicle counts as stopped.
    if (m_Speed > 0 ? here >= 1 : here <= 0)
        m_Speed = 0;
    const Vec3 aim = AimFor(*vehicle, here);
    // True while the aim is less than about 63 degrees off straight ahead: 4 m aside needs more
    // than 2 m ahead.
    const bool facesAim = aim.z > 0.5f * std::abs(aim.x);
    if (m_Speed == 0)
        WorkControls(SteeringFor(*vehicle, aim), -1);
    else if (facesAim && !m_IsBackingUp)
        WorkControls(SteeringFor(*vehicle, aim), PedalFor(*vehicle, std::abs(m_Speed)));
    else
        TurnRound(*vehicle, aim, facesAim);
    return true;
}

// True while a text holds up the driving. The time counts up to the reading time, then the text is
// dismissed and the time starts from minus that value, so a text that stays gets its next try
// after 3 seconds instead of 1.5.
bool RoadFollower::ReadBubble() {
    // The finger put down in one call is lifted in the next. This has to come before the reset to
    // 0 below, or it would stay down.
    if (m_ReadingSeconds < 0 && VirtualPlayer::IsTouching(k_DismissingFinger))
        VirtualPlayer::Lift(k_DismissingFinger);
    if (TutorialManager::CurrentTextId().empty() || TutorialManager::IsGateActive()) {
        m_ReadingSeconds = 0;
        return false;
    }
    LetGo();
    // Unscaled, so that it goes on even if the game's time is slowed or stopped.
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
    // While braking there is no sign to go by, so it follows the road whichever way the vehicle is
    // pointing.
    const float way = m_Speed != 0 ? m_Speed : Dot(m_Road->Tangent(here), body.Forward());
    // At 20 m/s that is 14 m; a fixed short distance would make a fast vehicle swerve.
    const float lookAhead = k_LookAheadMetres + k_LookAheadSeconds * vehicle.Speed();
    return body.PointToLocal(m_Road->Point(m_Road->Advance(here, Sign(way) * lookAhead)));
}

// Pure pursuit: the angle that takes the vehicle on an arc through the aim.
float RoadFollower::SteeringFor(const VehicleController& vehicle, const Vec3& aim) {
    // An aim 2 m to the side and 10 m ahead gives 4 / 104, or about 0.038 per metre; with a
    // wheelbase of 3 m that is about 6.6 degrees. The floor of 1 keeps an aim close to the vehicle
    // from dividing by almost nothing.
    const float curvature = 2 * aim.x / std::max(Square(aim.x) + Square(aim.z), 1.0f);
    const float degrees = std::atan(vehicle.wheelbase * curvature) * k_RadiansToDegrees;
    // A share of the angle the steering reaches at this speed, so the same bend needs more input
    // where the reach is smaller.
    return Clamp(degrees / vehicle.steering->ReachAt(vehicle.Speed()), -1, 1);
}

float RoadFollower::PedalFor(const VehicleController& vehicle, float speed) {
    const float lack = speed - vehicle.SpeedSigned();
    // Learns only close to the target; otherwise a long run-up would fill it and overshoot.
    if (std::abs(lack) < 2)
        m_CruiseThrottle = Clamp01(m_CruiseThrottle + 0.3f * lack * Clock::FrameTime());
    return Clamp(m_CruiseThrottle + 0.4f * lack, -1, 1);
}

// Forwards and back in short legs, since no road is wide enough to do it in one.
void RoadFollower::TurnRound(const VehicleController& vehicle, const Vec3& aim, bool facesAim) {
    // Too fast for a tight turn, so it brakes with straight wheels first.
    if (vehicle.SpeedSigned() > 2 * k_TurningSpeed) {
        WorkControls(0, -1);
        return;
    }
    m_LegSeconds += Clock::FrameTime();
    // Facing the aim here means it was backing up, so this switches to forwards and Drive takes
    // over normal driving from the next frame.
    if (m_LegSeconds > k_LegSeconds || facesAim) {
        m_IsBackingUp = !m_IsBackingUp;
        m_LegSeconds = 0;
    }
    // Backing up also flips the steering, so the nose goes on swinging the same way. At -1 m/s the
    // lack is -1.5 and the pedal -0.6.
    const float direction = m_IsBackingUp ? -1 : 1;
    const float lack = direction * k_TurningSpeed - vehicle.SpeedSigned();
    // The pedal of the other direction would brake, and then change gear.
    WorkControls(direction * Sign(aim.x), direction * Clamp01(0.4f * direction * lack));
}

} // namespace game
