// A texture that is computed from a few numbers when it loads: white, with the pattern in its alpha.
#pragma once

#include "engine/maths/Maths.h"
#include "engine/render/Texture.h"

namespace engine {

enum class Pattern {
    Disc,   // with lobes, a cloud or a star
    Glare,  // a bright core in a wide, faint glow
    Track,  // a band along v; the lobes are its ribs
    Clouds, // their shadows: a tile that is as many clouds across as it has lobes, covered by the share of their depth
};
DESCRIBE_ENUM(Pattern, Disc, Glare, Track, Clouds)

// From 0 to 1. It repeats from one unit square to the next, with about so many heaps along a side.
float Billows(const Vec2& place, int heaps);

class PatternTexture : public Texture {
    DESCRIBED(PatternTexture)

    void OnLoaded() override;

    Pattern pattern = Pattern::Disc;
    float softness = 0.5f; // the share of the radius over which the edge fades
    int lobes = 0;
    float lobeDepth = 0; // 0 to 1

private:
    float AlphaAt(const Vec2& point) const;
};

} // namespace engine
