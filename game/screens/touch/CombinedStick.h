// The rule of the one stick that both steers and drives: it points where the truck shall go, as seen on the screen.
// Near its middle it brakes.
#pragma once

#include "game/Game.h"

namespace game {

struct DrivingControls {
    float throttle = 0, brakes = 0, steering = 0, handbrake = 0;
};

struct CombinedStick {
    // What the rule needs of the truck.
    struct Truck {
        float speed = 0; // m/s, below 0 when it rolls backwards
        int gear = 0;
        std::optional<float> headingError;
    };

    // Degrees from where the vehicle points to where the stick does, clockwise from above. None without a direction.
    static std::optional<float> TryGetHeadingError(const Object& vehicle, const Object& camera, Vec2 stick);
    DrivingControls ControlsFor(Vec2 stick, const Truck& truck) const;

    float fullLockAngle = 45; // degrees of heading error, as the next two
    float reverseAngle = 140;
    float reverseAngleWhileReversing = 90;
    float brakeZone = 0.3f;       // of the deflection
    float standstillSpeed = 0.5f; // m/s
};

} // namespace game
