// Where the story wants the truck next, so that it can be put down facing that way.
#pragma once

#include "game/Game.h"

namespace game {

struct MissionStep;

class NextStop {
public:
    // Of the running job, else of the story's next one. None while the player is free to choose.
    static const MissionStep* FindStep();
    // In the current scene: the stop itself, or the gate on the way there.
    static std::optional<Vec3> Find();
    // The place's rotation, turned round if the way leads back from there: to the next stop, or else to `otherwise`.
    static Quat HeadingFrom(const Vec3& place, const Quat& rotation, std::optional<Vec3> otherwise = {});
    // Whether the truck, which is there, stands with its back to the way.
    static bool MustTurnTruck(const Object& place);
    // Sets it down with its load, facing the way. It shows, so the road should be covered.
    static void PutTruck(const Vec3& place, const Quat& rotation);
};

} // namespace game
