// Beyond a line along z the land is drawn falling away, and more so to both sides of the main camera's view: the
// horizon comes near, and bends. Nothing really moves, and shadows lie where they would.
//
// Its globals: "_DistantLandStart" (the x where it begins, the x where the bend to the sides is full, metres of fall
// for a square metre of distance), "_SqueezeFactor" (x: the share of that fall to the sides) and "_MainCameraToWorld".
#pragma once

#include "engine/maths/Bounds.h"

namespace engine {

// Laid out as the view's uniform block has it.
struct DistantLand {
    static DistantLand FromGlobals();

    // As the shaders' "Bent" does.
    float FallAt(float x, float z) const;
    // Holds all of the box as it is drawn.
    Bounds Bent(const Bounds& box) const;

    float begin = 0, fall = 0, sideFall = 0, middleZ = 0, perSpan = 0;
};

} // namespace engine
