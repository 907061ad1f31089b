#include "game/screens/touch/CombinedStick.h"

namespace game {

namespace {

constexpr float k_SwingSpeed = 25;      // degrees per second from which a camera's turn counts as a swing
constexpr float k_PointsElsewhere = 40; // degrees, of the stick
constexpr float k_HasComeBack = 3;      // degrees, of the camera
constexpr float k_FlattestView = 0.2f;  // the sine of its angle to the ground
constexpr float k_GroundSeconds = 0.3f; // in which the ground is felt; the springs swing faster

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
    FeelGround(vehicle.Up());

    // The way over the ground that looks on the screen as the thumb points there.
    const float sine = std::min(std::abs(camera.Forward().y), 1.0f), cosine = std::sqrt(1 - sine * sine);
    const Vec3 view = m_Ahead * cosine - k_Up * sine;
    const Vec3 onScreen = Cross(k_Up, m_Ahead) * stick.x + (m_Ahead * sine + k_Up * cosine) * stick.y;
    const float steepness = std::max(-Dot(view, m_Ground), k_FlattestView);
    const Vec3 desiredHeading = ProjectOnPlane(onScreen + view * (Dot(onScreen, m_Ground) / steepness), k_Up);
    const Vec3 carForward = ProjectOnPlane(vehicle.Forward(), k_Up);
    if (LengthSquared(desiredHeading) < 1e-6f || LengthSquared(carForward) < 1e-6f)
        return std::nullopt;
    return SignedAngle(carForward, desiredHeading, k_Up);
}

void CombinedStick::Bearing::FeelGround(const Vec3& truckUp) {
    const Vec3 felt = truckUp.y > 0.7f ? truckUp : k_Up;
    m_Ground = Normalized(Lerp(felt, m_Ground, std::exp(-Clock::FrameTime() / k_GroundSeconds)));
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
