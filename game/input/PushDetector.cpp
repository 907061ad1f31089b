/*
 * Remembers for each axis which way it is out, so that a push is reported once until it is
 * released.
 */
#include "game/input/PushDetector.h"

namespace game {

Vec2i PushDetector::Take(Vec2 value) {
    const Vec2 strength = glm::abs(value);
    for (const int axis : {0, 1})
        if (value[axis] * float(m_Out[axis]) < m_ReleasePoint)
            m_Out[axis] = 0;
    // Taken after the releases, so the difference returned holds new pushes only.
    const Vec2i before = m_Out;
    for (const int axis : {0, 1}) {
        const float other = strength[1 - axis];
        // With both axes in, (0.9, 0.6) lets only x go; with the other already out, only equal
        // strength does.
        const bool leads = before[1 - axis] == 0 ? strength[axis] >= other : strength[axis] == other;
        if (before[axis] == 0 && leads && strength[axis] >= m_PressPoint)
            m_Out[axis] = value[axis] > 0 ? 1 : -1;
    }
    return m_Out - before;
}

} // namespace game
