// The whole teleport: it sets the truck down on its wheels, and makes camera and sensors forget the old place.
#pragma once

#include "game/Game.h"

namespace game {

class PlayerCar;

class CarTeleporter {
public:
    // The position is on the ground. Gives the displacement.
    static Vec3 TeleportToWithOffset(PlayerCar& playerCar, const Vec3& worldPos, const Quat& worldRot,
                                     bool turnOnLowBeam);
    static void RefreshSurfaceState(PlayerCar& playerCar);

    // From a point on the ground to where this truck is set down above it.
    static Vec3 RideHeightLift(const PlayerCar& playerCar);
    // After the truck was moved by that much, so that the camera doesn't fly after it.
    static void WarpCamera(const Vec3& displacement);
};

} // namespace game
