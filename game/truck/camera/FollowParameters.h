// One framing of the follow camera: where it stands, what it aims at, and how it is rolled.
#pragma once

#include "game/Game.h"

namespace game {

struct FollowParameters {
    DESCRIBED(FollowParameters)

    // The follow offset swings round the target on an arc, so that the camera never cuts through it.
    static void Lerp(FollowParameters& output, const FollowParameters& a, const FollowParameters& b, float t);

    bool IsSet() const;
    // Lifts the follow offset along its arc, to 89 degrees at most.
    void RaiseElevation(float degrees);

    float Dutch = 0;             // degrees
    Vec3 FollowOffset{0};        // m from the follow target
    Vec3 TrackedObjectOffset{0}; // m from the look-at target
};

} // namespace game
