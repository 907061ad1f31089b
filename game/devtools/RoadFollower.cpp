#include "game/devtools/RoadFollower.h"

#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/VehicleController.h"

namespace game {

namespace {

constexpr float k_LookAheadMetres = 5, k_LookAheadSeconds = 0.45f;
constexpr float k_StoppedSpeed = 0.6f; // m/s; braking on to 0 would engage reverse

void WorkControls(float steering, float pedal) {
    VirtualPlayer::SetAxis("Steering", {steering, 0});
    VirtualPlayer::SetAxis("Throttle", {std::max(pedal, 0.0f), 0});
    VirtualPlayer::SetAxis("Brakes", {std::max(-pedal, 0.0f), 0});
}

} // namespace

CONSOLE_COMMAND("follow", "ROAD KMH", "Drives along that object's spline; below 0 towards its start; 0 stops.") {
    // By its component: every place has a child named "Road" too.
    const auto roads = World::FindAll<SplineContainer>();
    const auto road = std::ranges::find_if(roads, [&](const auto& it) { return it->Name() == line.Text(0); });
    if (road == roads.end())
        throw CommandError(Format("there is no road named \"{0}\"", line.Text(0)));
    if (!Vehicle::PlayerCar())
        throw CommandError("there is no vehicle to drive");
    line.KeepRunning([follower = RoadFollower(*road, line.Number(1))]() mutable { return follower.Drive(); });
}

CONSOLE_COMMAND("follow", "", "Stops following the road and lets go of the controls; the vehicle rolls on.") {
    WorkControls(0, 0);
}

RoadFollower::RoadFollower(Ref<SplineContainer> road, float kmh)
    : m_Road(road), m_Speed(kmh / k_KmhPerMetrePerSecond) {}

bool RoadFollower::Drive() {
    const Ref<VehicleController> vehicle = Vehicle::PlayerCar().As<VehicleController>();
    if (!m_Road || !vehicle || (m_Speed == 0 && vehicle->SpeedSigned() < k_StoppedSpeed)) {
        WorkControls(0, 0);
        return false;
    }
    WorkControls(SteeringFor(*vehicle), m_Speed == 0 ? -1 : PedalFor(*vehicle));
    return true;
}

// Pure pursuit: the angle that takes the vehicle on an arc through a point ahead on the road.
float RoadFollower::SteeringFor(const VehicleController& vehicle) const {
    const Object& body = vehicle.GetObject();
    const SplineContainer& road = *m_Road;
    const float here = road.NearestT(body.Position());
    const float way = m_Speed != 0 ? m_Speed : Dot(road.Tangent(here), body.Forward());
    const float lookAhead = k_LookAheadMetres + k_LookAheadSeconds * vehicle.Speed();
    const Vec3 aim = body.PointToLocal(road.Point(road.Advance(here, Sign(way) * lookAhead)));
    if (aim.z <= 0)
        return Sign(aim.x);

    const float curvature = 2 * aim.x / (Square(aim.x) + Square(aim.z));
    const float degrees = std::atan(vehicle.wheelbase * curvature) * k_RadiansToDegrees;
    return Clamp(degrees / vehicle.steering->ReachAt(vehicle.Speed()), -1, 1);
}

float RoadFollower::PedalFor(const VehicleController& vehicle) {
    const float lack = std::abs(m_Speed) - vehicle.SpeedSigned();
    if (std::abs(lack) < 2)
        m_CruiseThrottle = Clamp01(m_CruiseThrottle + 0.3f * lack * Clock::FrameTime());
    return Clamp(m_CruiseThrottle + 0.4f * lack, -1, 1);
}

} // namespace game
