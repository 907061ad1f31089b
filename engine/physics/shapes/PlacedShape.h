// A shape at a pose in the world, and what can be asked of two such.
#pragma once

#include "engine/physics/shapes/Shape.h"

namespace engine::physics {

// Where two shapes are nearest, or deepest in each other.
struct Separation {
    float distance; // negative when they overlap
    Vec3 normal;    // away from the second shape
    Vec3 point;     // on the second shape
};

struct PlacedShape {
    const Shape& shape;
    Pose pose;

    Bounds Extent() const { return pose.ToWorld(shape.Extent()); }

    bool Meet(SphereSweep& sweep) const;
    bool Touches(const Vec3& center, float radius) const { return shape.Touches(pose.ToLocal(center), radius); }
    bool Touches(const PlacedShape& other) const;
    // The deepest overlap, if there is any.
    std::optional<Separation> Penetration(const PlacedShape& other) const;
    // Where this convex shape first meets the other when it moves, with the way it came as the distance. What it
    // overlaps at its start does not count: a convex shape as a whole, of a mesh the single triangles.
    std::optional<Separation> Cast(const Vec3& direction, float distance, const PlacedShape& other) const;
};

} // namespace engine::physics
