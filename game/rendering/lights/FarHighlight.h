// A cone along its object's forward axis, in which every SuperReflectiveMesh lights up.
#pragma once

#include "engine/maths/Color.h"
#include "engine/scene/Listed.h"
#include "game/Game.h"

namespace game {

class FarHighlight final : public Listed<FarHighlight> {
    DESCRIBED(FarHighlight)

    static std::span<FarHighlight* const> ActiveHighlights() { return AllEnabled(); }

    // The share of its colour that a point gets; none out of its reach.
    std::optional<float> WeightAt(const Vec3& point) const;

    Color AddedColor;
    float Range = 30;
    float MostIntensiveRange = 24;            // the weight grows with the distance from this one
    float FocusAngle = 10, FalloffAngle = 20; // from the axis
};

} // namespace game
