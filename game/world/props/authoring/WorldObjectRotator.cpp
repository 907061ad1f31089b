/*
 * Measures how far the wanted direction lies to the side in the object's own space, adds that
 * angle to its local y rotation, and repeats.
 */
#include "game/world/props/authoring/WorldObjectRotator.h"

namespace game {

DESCRIBE(WorldObjectRotator) {
    BASE(Component);
    FIELD(DirectionToFace);
    OPERATION(ApplyRotation);
}

void WorldObjectRotator::ApplyRotation() {
    // In the order of Direction, whose value is the index.
    constexpr Vec3 k_Directions[] = {{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}};
    constexpr int k_Rounds = 5; // a tilted object only comes nearer with each
    Object& object = GetObject();
    for (int round = 0; round < k_Rounds; ++round) {
        const Vec3 local = object.DirectionToLocal(k_Directions[int(DirectionToFace)]);
        // A level object facing z and wanting x gets atan2(1, 0), 90 degrees, and is done in one
        // round.
        object.SetLocalEuler(object.LocalEuler() + k_Up * std::atan2(local.x, local.z) * k_RadiansToDegrees);
    }
}

} // namespace game
