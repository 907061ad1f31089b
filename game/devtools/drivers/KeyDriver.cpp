/*
 * Steers along a road with full lock or none, each decision reaching the virtual player a quarter
 * of a second after it was made. Every frame Drive aims at a spot ahead on the road, corrects the
 * angle for the turning already to come, queues a decision, and then plays those that are old
 * enough.
 */
#include "game/devtools/drivers/KeyDriver.h"

#include "engine/console/Console.h"
#include "engine/core/Random.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/SplineContainer.h"
#include "game/devtools/drivers/RoadFollower.h"
#include "game/vehicle/VehicleController.h"

namespace game {

CONSOLE_COMMAND("followkeys", "ROAD KMH", "Drives along that road as one does by keys: full lock or none, and late.") {
    const Ref<SplineContainer> road = RoadFollower::FindRoad(line.Text(0));
    line.KeepRunning([driver = KeyDriver(road, line.Number(1))]() mutable { return driver.Drive(); });
}

CONSOLE_COMMAND("followkeys", "", "Lets go of those keys; the vehicle rolls on.") {
    RoadFollower::LetGo();
}

bool KeyDriver::Drive() {
    constexpr float k_Reaction = 0.25f, k_IgnoredDegrees = 3, k_Lapse = 0.8f;
    constexpr float k_TurnRate = 25; // degrees a second at full lock
    const Ref<VehicleController> vehicle = Vehicle::PlayerCar().As<VehicleController>();
    if (!m_Road || !vehicle)
        return false;
    const float now = Clock::GameTime();
    if (now >= m_NextLapse) {
        m_NextLapse = now + 2;
        // Every two seconds it picks another line, up to 0.8 m to either side of the road's
        // middle.
        m_Sloppiness = PhysicsRandom::Range(-k_Lapse, k_Lapse);
    }

    // People know that they are late, and allow for the turn that is under way or on its way.
    const Object& body = vehicle->GetObject();
    const float ahead = m_Road->Advance(m_Road->NearestT(body.Position()), 7 + 0.9f * vehicle->Speed());
    const Vec3 aim = body.PointToLocal(m_Road->Point(ahead) + k_Right * m_Sloppiness);
    float degrees = (std::atan2(aim.x, aim.z) - vehicle->AngularVelocity().y * k_Reaction) * k_RadiansToDegrees;
    // Each waiting decision counts for one frame of turning. A full queue of one lock makes 0.25 s
    // * 25 = 6.25 degrees, without which it would steer too long and swing from side to side.
    for (const Decision& pending : m_Decisions)
        degrees -= pending.steering * k_TurnRate * Clock::FrameTime();
    m_Decisions.push_back({now, std::abs(degrees) < k_IgnoredDegrees ? 0 : Sign(degrees)});

    // The decision just queued bears the time now and so never qualifies, which keeps the queue
    // from running empty under front().
    for (; m_Decisions.front().time <= now - k_Reaction; m_Decisions.pop_front())
        VirtualPlayer::SetAxis("Steering", {m_Decisions.front().steering, 0});
    VirtualPlayer::SetAxis("Throttle", {vehicle->SpeedKmh() < m_Kmh ? 1 : 0, 0});
    return true;
}

} // namespace game
