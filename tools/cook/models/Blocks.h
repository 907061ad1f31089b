// The closed, unpainted forms that models are put together from. Their faces look outside.
#pragma once

#include "tools/cook/models/Shape.h"

#include <span>

namespace engine::blocks {

struct SlabCorner {
    Vec2 place{};       // z, y
    float radius = 0;   // rounds the outline here
    float rounding = 1; // how far the slab's rounded edges draw this corner in; 0 keeps it sharp
};

struct LatheStyle {
    int sides = 8;
    Vec2 zigzag{};    // every second corner's radius shrinks by x and rises by y, both times radius / largest radius
    float square = 1; // below 1 the circle bulges towards a square
};

struct TubeStyle {
    int sides = 6;
    float startRadius = 0, endRadius = 0;
    float bend = 0; // corners become curves from this far before to this far after them
};

// A side outline, concave or not, pushed out along x, with edges rounded in `steps` facets (0: as the radius asks).
Shape Slab(std::span<const SlabCorner> outline, float width, float edgeRadius, int steps);
// Stands on its origin.
Shape Box(Vec3 size, float edgeRadius);
// A profile of (radius, y) turned about y. Open ends get lids; a profile that ends where it began makes a ring.
Shape Lathe(std::span<const Vec2> profile, const LatheStyle& style);
Shape Tube(std::span<const Vec3> path, const TubeStyle& style);
// An icosahedron whose faces are quartered `splits` times, around the origin.
Shape Blob(Vec3 size, int splits);
// Three-sided blades without a floor; size is the feet's spread, the height and the thickness.
Shape Tuft(Vec3 size, int blades, int seed);
// Flat ones that lie across z, for fluff. Each is widest at that share of its height: 0 for grass, more for an ear.
Shape Blades(Vec3 size, int blades, float widestAt, int seed);

} // namespace engine::blocks
