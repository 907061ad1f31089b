/*
 * Drives the truck along the road to a point, a place or the nearest lost package and brings it to
 * rest there. The constructor settles the destination once; after that each frame turns the signed
 * way left into a signed speed and hands it to the RoadFollower, which works the controls. The
 * follower's answer decides HasArrived, which all errands share and each new one resets.
 */
#include "game/devtools/drivers/ErrandDriver.h"

#include "engine/console/Console.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/cargo/dropped/DroppedPackageController.h"
#include "game/foundation/TimeFreeze.h"
#include "game/session/points/OnScenePOI.h"
#include "game/vehicle/Vehicle.h"

namespace game {

DESCRIBE(ErrandDriver) {
    STATE(HasArrived);
}

CONSOLE_COMMAND("stopat", "PLACE KMH",
                "Drives to a point, a place of the land or the nearest \"lost\" package, and stops there. Wait for "
                "ErrandDriver.HasArrived.") {
    line.KeepRunning([driver = ErrandDriver(line.Text(0), line.Number(1))]() mutable { return driver.Drive(); });
}

CONSOLE_COMMAND("stopat", "", "Gives that up and lets go of the controls; the vehicle rolls on.") {
    RoadFollower::LetGo();
}

namespace {

constexpr float k_Deceleration = 1.6f; // m/s²; eggs don't mind it
constexpr float k_CreepSpeed = 1.5f;   // m/s
constexpr float k_NearEnough = 1;      // m
constexpr float k_Reach = 3;           // m from the truck's middle to a thing that it picks up
constexpr float k_TurnOffAt = 14;      // m before such a thing

// Needs a player vehicle even when nothing is lost. The constructor has one by then, as FindRoad
// throws without it before the constructor's body runs.
Ref<Object> NearestLostPackage() {
    const auto lost = World::FindAll<DroppedPackageController>();
    const Vec3 truck = Vehicle::PlayerCar()->GetObject().Position();
    const auto distance = [&](const auto& package) { return Distance(package->GetObject().Position(), truck); };
    return lost.empty() ? nullptr : &std::ranges::min(lost, {}, distance)->GetObject();
}

} // namespace

ErrandDriver::ErrandDriver(const std::string& destination, float kmh)
    : m_Road(RoadFollower::FindRoad("Road")), m_Follower(m_Road, kmh),
      m_CruiseSpeed(std::abs(kmh) / k_KmhPerMetrePerSecond) {
    const Ref<OnScenePOI> point = OnScenePOI::Find(destination);
    // A point is reached along the road alone; WayLeft never leaves the road for it.
    m_StopsOnRoad = bool(point);
    m_Destination = point                   ? Ref<Object>(&point->GetObject())
                    : destination == "lost" ? NearestLostPackage()
                                            : World::FindObject("Land/Places/" + destination);
    if (!m_Destination)
        throw CommandError(Format("there is no \"{}\" to drive to", destination));
    HasArrived = false;
}

bool ErrandDriver::Drive() {
    if (!m_Destination || !Vehicle::PlayerCar() || Core::TimeFreeze::IsFrozen()) {
        RoadFollower::LetGo(); // a screen that comes up on the way must find no control held
        m_Follower.ReadBubble();
        return m_Destination && Vehicle::PlayerCar();
    }
    const float way = WayLeft(Vehicle::PlayerCar()->GetObject().Position());
    // Once set, this stays set, so a truck that rolls past the mark brakes on and doesn't turn
    // back for it.
    m_IsStopping |= std::abs(way) < k_NearEnough;
    // The root falls to 0 with the way, so the creep speed keeps the truck moving over the last
    // metres.
    const float speed = std::min(std::max(std::sqrt(k_Deceleration * std::abs(way)), k_CreepSpeed), m_CruiseSpeed);
    m_Follower.SetSpeed(m_IsStopping ? 0 : Sign(way) * speed);
    HasArrived = !m_Follower.Drive();
    return !HasArrived;
}

float ErrandDriver::WayLeft(const Vec3& position) {
    const Vec3 destination = m_Destination->Position();
    const float alongRoad = (m_Road->NearestT(destination) - m_Road->NearestT(position)) * m_Road->Length();
    if (m_StopsOnRoad || std::abs(alongRoad) > k_TurnOffAt)
        return alongRoad;
    m_Follower.LeaveRoadFor(destination);
    // At exactly k_Reach this gives 3 - 3 + 1 = 1 m, the k_NearEnough below which Drive stops.
    return std::max(Distance(position, destination) - k_Reach + k_NearEnough, 0.0f);
}

} // namespace game
