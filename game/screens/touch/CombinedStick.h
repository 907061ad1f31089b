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

    // Where on the ground the stick points. While the camera swings round the truck, each direction of the stick keeps
    // the meaning that it had before, until the thumb points elsewhere or lifts: else a truck that is told to turn
    // round would never have done so.
    class Bearing {
    public:
        // Degrees from where the vehicle points to where the stick does, clockwise from above. None without a
        // direction.
        std::optional<float> TryGetHeadingError(const Object& vehicle, const Object& camera, Vec2 stick);

    private:
        void Follow(const Vec3& cameraAhead, Vec2 stick);
        void FeelGround(const Vec3& truckUp);

        Vec3 m_Ahead{0.0f}; // what "up" means to the stick
        Vec3 m_LastCameraAhead{0.0f};
        Vec3 m_Ground = k_Up;            // its slope below the truck
        std::optional<Vec2> m_HeldStick; // where it pointed when the camera began to swing
    };

    DrivingControls ControlsFor(Vec2 stick, const Truck& truck) const;
    DrivingControls ControlsWhenLetGo(const Truck& truck) const;

    float fullLockAngle = 45; // degrees of heading error, as the next two
    float reverseAngle = 140;
    float reverseAngleWhileReversing = 90;
    float brakeZone = 0.3f;       // of the deflection
    float letGoBrake = 0.6f;      // gentler than a thumb in the middle, for the load's sake
    float standstillSpeed = 0.5f; // m/s
};

} // namespace game
