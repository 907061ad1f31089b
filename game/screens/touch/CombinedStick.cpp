/*
 * Turns one stick position into pedals and steering. TryGetHeadingError flattens camera and
 * vehicle onto the ground and measures the angle between them; the caller hands that angle, with
 * speed and gear, to ControlsFor, which keeps no state between calls.
 */
#include "game/screens/touch/CombinedStick.h"

namespace game {

std::optional<float> CombinedStick::TryGetHeadingError(const Object& vehicle, const Object& camera, Vec2 stick) {
    Vec3 ahead = ProjectOnPlane(camera.Forward(), k_Up);
    // Seen from straight above, the camera's up vector is what points to the top of the screen.
    if (LengthSquared(ahead) < 1e-4f) // it looks straight down
        ahead = ProjectOnPlane(camera.Up(), k_Up);
    ahead = Normalized(ahead);
    const Vec3 desiredHeading = ahead * stick.y + Cross(k_Up, ahead) * stick.x;
    const Vec3 carForward = ProjectOnPlane(vehicle.Forward(), k_Up);
    if (LengthSquared(desiredHeading) < 1e-6f || LengthSquared(carForward) < 1e-6f)
        return std::nullopt;
    return SignedAngle(carForward, desiredHeading, k_Up);
}

DrivingControls CombinedStick::ControlsFor(Vec2 stick, const Truck& truck) const {
    const float deflection = std::min(Length(stick), 1.0f);
    const bool rollsForward = truck.speed > standstillSpeed, rollsBack = truck.speed < -standstillSpeed;
    if (deflection <= brakeZone) {
        // Braking is strongest in the middle: with a zone of 0.3, a deflection of 0.15 gives 0.5.
        // A zone of 0 gets here only with the stick centred, and must not divide by itself.
        const float amount = brakeZone > 0 ? 1 - deflection / brakeZone : 1;
        return rollsForward ? DrivingControls{.brakes = amount}
               : rollsBack  ? DrivingControls{.throttle = amount} // in reverse the pedals are swapped
                            : DrivingControls{.handbrake = amount};
    }

    // Starts from 0 at the zone's edge, so the pedal does not jump: 0.65 with a zone of 0.3 gives
    // 0.5. A zone of 1 never gets here, as deflection is capped at 1.
    const float amount = (deflection - brakeZone) / (1 - brakeZone);
    if (!truck.headingError)
        return {.throttle = amount};
    const float error = *truck.headingError;
    const bool isForward = rollsForward || truck.gear >= 0;
    const auto lock = [this](float degrees) { return Clamp(degrees / fullLockAngle, -1, 1); };
    // While the truck backs up the limit is the narrower one, so a heading error of 120 drives on
    // when going forwards but keeps reversing when rolling back.
    if (std::abs(error) <= (isForward && !rollsBack ? reverseAngle : reverseAngleWhileReversing))
        return {.throttle = amount, .steering = lock(error)};
    // The brake pedal slows a truck going forwards, with the wheels straight, and drives one in
    // reverse. There the error is taken from the tail: at 180 it already points the right way and
    // the lock is 0.
    return {.brakes = amount, .steering = isForward ? 0 : -lock(DeltaAngle(180, error))};
}

} // namespace game
