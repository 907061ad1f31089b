// A sphere (a ray, at radius 0) on its way along a line, in closed form. Each thing that it meets shortens the way, so
// the nearest hit is what remains. All is computed relative to the start, which keeps floats exact far from the origin.
#pragma once

#include "engine/physics/shapes/Triangle.h"

#include <array>
#include <span>

namespace engine::physics {

struct SphereSweep {
    Vec3 origin;
    Vec3 direction; // unit length
    float radius;
    float distance;    // how far it may go; after a hit, how far it came
    Vec3 normal{0.0f}; // of the last hit, pointing at the sphere's centre

    Vec3 Point() const { return origin + direction * distance - normal * radius; }
    Bounds Extent() const { return Bounds::At(origin).Grown(radius).Swept(direction * distance); }

    // Triangles that face away, or that the sphere overlaps at its start, are not met.
    bool Meet(std::span<const Triangle* const> triangles);
    bool Meet(const Triangle& triangle) { return Meet(std::array{&triangle}); }
    // The segment from a to b, thickened by a radius of its own. The sphere must start outside it.
    bool MeetCapsule(const Vec3& a, const Vec3& b, float thickness);
    // Narrows [enter, leave] to the stretch of the way on which the sphere can touch the box. False if there is none.
    bool Clip(const Bounds& box, float& enter, float& leave) const;

private:
    // How far it goes until it touches the triangle's plane, below 0 if it does at its start; endless if it never meets
    // that triangle.
    float WayToPlane(const Triangle& triangle) const;
    void MeetRim(const Triangle& triangle, float toPlane);
    // These take places relative to the origin, and the distance at which the centre touches.
    bool MeetEdge(const Vec3& a, const Vec3& b, float reach);
    bool MeetCorner(const Vec3& corner, float reach);
};

} // namespace engine::physics
