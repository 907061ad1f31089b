/*
 * Turns the arrow on the display into a direction on the ground and drives the truck that way.
 * Each frame ReadArrow gives the direction, Drive lays m_Bearing as a straight line through the
 * truck, and m_Hands follows it like a road. The console keeps the driver in a lambda and calls
 * Drive until it returns false.
 */
#include "game/devtools/drivers/ArrowFollower.h"

#include "engine/console/Console.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/screens/hud/UISkillButtonController.h"
#include "game/truck/PlayerCar.h"

namespace game {

namespace {
constexpr float k_Patience = 4;       // s; through a gate the arrow is gone for a moment
constexpr float k_BearingLength = 60; // m
} // namespace

CONSOLE_COMMAND("followarrow", "KMH", "Drives where the radio's arrow points, also through gates, until it has gone.") {
    line.KeepRunning([driver = ArrowFollower(line.Number(0))]() mutable { return driver.Drive(); });
}

bool ArrowFollower::Drive() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // Without a truck it waits, and that time doesn't count as time without an arrow.
    if (!truck)
        return true;
    if (!m_Bearing) {
        m_Bearing = Object::Create("Bearing")->Add<SplineContainer>();
        m_Hands.emplace(m_Bearing, m_Kmh);
    }
    const std::optional<Vec3> arrow = ReadArrow();
    const Vec3 here = truck->GetObject().Position(), way = arrow.value_or(truck->GetObject().Forward());
    // The truck is in the middle: at z 100 and with the way along z, the knots lie at z 40 and
    // 160.
    m_Bearing->SetKnots(std::array{here - way * k_BearingLength, here + way * k_BearingLength});
    // A follower made for the moment brakes with speed 0, so m_Hands keeps its own speed.
    arrow ? m_Hands->Drive() : RoadFollower(m_Bearing, 0).Drive();
    m_SecondsWithoutArrow = arrow ? 0 : m_SecondsWithoutArrow + Clock::FrameTime();
    return m_SecondsWithoutArrow < k_Patience;
}

std::optional<Vec3> ArrowFollower::ReadArrow() {
    // Searches only while no active arrow is known; of several active ones the last is taken.
    if (!m_Arrow || !m_Arrow->IsActive())
        for (const Ref<UISkillButtonController>& button : World::FindAll<UISkillButtonController>())
            if (const Ref<Object> arrow = button->GetObject().FindChild("Look/Direction"); arrow && arrow->IsActive())
                m_Arrow = arrow;
    const Ref<Camera> camera = Camera::Main();
    if (!m_Arrow || !m_Arrow->IsActive() || !camera)
        return std::nullopt;
    const Vec3 onScreen = m_Arrow->LocalRotation() * k_Right; // its sprite points to the right
    const Object& eye = camera->GetObject();
    // Up on the screen becomes the camera's forward, and right its right. Both are laid flat
    // first, or a camera that looks down would point the way into the ground.
    return Normalized(ProjectOnPlane(eye.Right(), k_Up)) * onScreen.x +
           Normalized(ProjectOnPlane(eye.Forward(), k_Up)) * onScreen.y;
}

} // namespace game
