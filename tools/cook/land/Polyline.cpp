/*
 * Evaluates a curve along z whose straight segments meet in corners rounded by parabolas. The
 * constructor checks the knots and works out their slopes once; At then finds the segment for z
 * and adds the roundings of its two ends.
 */
#include "tools/cook/land/Polyline.h"

#include <algorithm>
#include <cmath>

namespace engine {

Polyline::Polyline(const RecipeLine& line) {
    m_Knots.clear();
    for (const RecipeLine& row : line.Rows())
        m_Knots.push_back({row.Number(0), row.Number(1), row.Number(2)});
    if (m_Knots.size() < 2)
        line.Fail("\"" + line.Keyword() + "\" needs two knots");

    for (size_t i = 0; i + 1 < m_Knots.size(); ++i) {
        Knot &knot = m_Knots[i], &next = m_Knots[i + 1];
        // At looks only at the two knots around z, so neighbouring roundings may touch, within a
        // millimetre, but not overlap.
        if (next.z <= knot.z || next.z - knot.z + 1e-3f < knot.radius + next.radius)
            line.Fail("knot " + std::to_string(i + 2) + " lies too close behind the one before");
        knot.slopeAfter = (next.value - knot.value) / (next.z - knot.z);
        knot.bend = i > 0 ? knot.slopeAfter - m_Knots[i - 1].slopeAfter : 0;
    }
}

float Polyline::At(float z) const {
    const size_t segment = SegmentAt(z);
    float value = m_Knots[segment].value + m_Knots[segment].slopeAfter * (z - m_Knots[segment].z);
    // The first and last knots have no bend, so the ends run on straight. With radius 10 and a
    // bend of 0.1, the curve passes 0.25 above the corner itself.
    for (const Knot& knot : {m_Knots[segment], m_Knots[segment + 1]})
        if (const float inside = knot.radius - std::abs(z - knot.z); inside > 0)
            value += knot.bend * inside * inside / (4 * knot.radius);
    return value;
}

float Polyline::SlopeAt(float z) const {
    return At(z + 0.5f) - At(z - 0.5f);
}

size_t Polyline::SegmentAt(float z) const {
    // Leaving the first and last knots out of the search keeps the result between 0 and size - 2,
    // so segment + 1 exists for every z.
    const auto after = std::ranges::upper_bound(m_Knots.begin() + 1, m_Knots.end() - 1, z, {}, &Knot::z);
    return size_t(after - m_Knots.begin() - 1);
}

} // namespace engine
