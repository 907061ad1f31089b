// A value along z: straight between knots, an exact parabola within each knot's radius, straight on beyond the ends.
#pragma once

#include "tools/cook/models/RecipeLine.h"

namespace engine {

class Polyline {
public:
    // 0 everywhere.
    Polyline() = default;
    // From rows of "z value radius".
    explicit Polyline(const RecipeLine& line);

    float At(float z) const;
    float SlopeAt(float z) const;

private:
    struct Knot {
        float z = 0, value = 0, radius = 0;
        float slopeAfter = 0;
        float bend = 0; // slope after less slope before
    };

    size_t SegmentAt(float z) const;

    std::vector<Knot> m_Knots{{}, {.z = 1}};
};

} // namespace engine
