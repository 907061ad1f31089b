// What a line of a model recipe does to its block: bend, roughen, shade, place and repeat it, always in this order.
#pragma once

#include "tools/cook/models/BlockLine.h"
#include "tools/cook/models/Shape.h"

namespace engine {

class Modifiers {
public:
    explicit Modifiers(BlockLine& line);

    // `usualJitter` is the random share of each face's brightness unless the line names another.
    Shape Apply(Shape shape, float usualJitter, int seed) const;

private:
    void Bend(Shape& shape) const;
    void Roughen(Shape& shape, int seed) const;
    void Shade(Shape& shape, float jitter, int seed) const;
    Shape Repeat(Shape shape) const;

    std::optional<Vec2> m_Lean, m_Nose, m_Taper, m_Ramp;
    float m_Roughness, m_Jitter;
    Vec3 m_Scale, m_Turn, m_At;
    std::vector<float> m_Row;
    int m_Ring;
    bool m_Mirrored;
    Matter m_Solid, m_Hull;
    bool m_Open;
};

} // namespace engine
