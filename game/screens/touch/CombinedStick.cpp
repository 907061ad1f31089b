#include "game/screens/touch/CombinedStick.h"

namespace game {

namespace {

constexpr float k_SwingSpeed = 25;      // degrees per second from which a camera's turn counts as a swing
constexpr float k_PointsElsewhere = 40; // degrees, of the stick
constexpr float k_HasComeBack = 3;      // degrees, of the camera
constexpr float k_FlattestView = 0.3f;

float AngleBetween(const Vec3& a, const Vec3& b) {
    return std::abs(SignedAngle(a, b, k_Up));
}

} // namespace

void CombinedStick::Bearing::Follow(const Vec3& cameraAhead, Vec2 stick) {
    const float turn = AngleBetween(std::exchange(m_LastCameraAhead, cameraAhead), cameraAhead);
    const auto flat = [](Vec2 direction) { return Vec3(direction.x, 0, direction.y); };
    if (stick == Vec2(0) || m_Ahead == Vec3(0))
        m_HeldStick.reset();
    else if (!m_HeldStick && turn > k_SwingSpeed * Clock::FrameTime())
        m_HeldStick = stick;
    else if (m_HeldStick && (AngleBetween(flat(*m_HeldStick), flat(stick)) > k_PointsElsewhere ||
                             AngleBetween(m_Ahead, cameraAhead) < k_HasComeBack))
        m_HeldStick.reset();
    if (!m_HeldStick)
        m_Ahead = cameraAhead;
}

std::optional<float> CombinedStick::Bearing::TryGetHeadingError(const Object& vehicle, const Object& camera,
                                                                Vec2 stick) {
    Vec3 ahead = ProjectOnPlane(camera.Forward(), k_Up);
    if (LengthSquared(ahead) < 1e-4f) // it looks straight down
        ahead = ProjectOnPlane(camera.Up(), k_Up);
    Follow(Normalized(ahead), stick);
    // The flatter the view, the shorter a way ahead looks on the screen, where the thumb points.
    const float shortening = std::max(std::abs(camera.Forward().y), k_FlattestView);
    const Vec3 desiredHeading = m_Ahead * (stick.y / shortening) + Cross(k_Up, m_Ahead) * stick.x;
    const Vec3 carForward = ProjectOnPlane(vehicle.Forward(), k_Up);
    if (LengthSquared(desiredHeading) < 1e-6f || LengthSquared(carForward) < 1e-6f)
        return std::nullopt;
    return SignedAngle(carForward, desiredHeading, k_Up);
}

DrivingControls CombinedStick::ControlsWhenLetGo(const Truck& truck) const {
    DrivingControls controls = ControlsFor(Vec2(0), truck);
    controls.brakes *= letGoBrake;
    controls.throttle *= letGoBrake;
    return controls;
}

DrivingControls CombinedStick::ControlsFor(Vec2 stick, const Truck& truck) const {
    const float deflection = std::min(Length(stick), 1.0f);
    const bool rollsForward = truck.speed > standstillSpeed, rollsBack = truck.speed < -standstillSpeed;
    if (deflection <= brakeZone) {
        const float amount = brakeZone > 0 ? 1 - deflection / brakeZone : 1;
        if (rollsBack) // in reverse the pedals are swapped; down a hill that was too steep the truck brakes by itself
            return {.throttle = truck.gear < 0 ? amount : 0};
        return rollsForward ? DrivingControls{.brakes = amount} : DrivingControls{.handbrake = amount};
    }

    const float amount = (deflection - brakeZone) / (1 - brakeZone);
    if (!truck.headingError)
        return {.throttle = amount};
    const float error = *truck.headingError;
    const bool isForward = rollsForward || truck.gear >= 0;
    const auto lock = [this](float degrees) { return Clamp(degrees / fullLockAngle, -1, 1); };
    if (std::abs(error) <= (isForward && !rollsBack ? reverseAngle : reverseAngleWhileReversing))
        return {.throttle = amount, .steering = lock(error)};
    return {.brakes = amount, .steering = isForward ? 0 : -lock(DeltaAngle(180, error))};
}

} // namespace game
