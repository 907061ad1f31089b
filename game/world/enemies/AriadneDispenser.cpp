/*
 * Records where the truck has been, oldest point first, and gives a boss the one to head for.
 * OnFrame adds at the back, while GetClosestNodeForAI cuts from the front, so asking for a target
 * changes the trail.
 */
#include "game/world/enemies/AriadneDispenser.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(AriadneDispenser) {
    BASE(Component);
    FIELD(MaxEntries);
    FIELD(DistBetweenEntries);
    STATE(m_WorldPositions);
}

void AriadneDispenser::OnCreate() {
    m_RigidbodyForCollisions = GetObject().FindInParents<RigidBody>();
    // One more than MaxEntries, because OnFrame adds a point before it drops the oldest.
    m_WorldPositions.reserve(size_t(std::max(MaxEntries, 0)) + 1);
}

// A truck that closes a loop cuts it off. One that stands keeps its trail as it is.
void AriadneDispenser::OnFrame() {
    const Vec3 here = GetObject().Position();
    const auto near = std::ranges::find_if(m_WorldPositions,
                                           [&](const Vec3& it) { return Distance(it, here) <= DistBetweenEntries; });
    if (near != m_WorldPositions.end()) {
        // Near the third of ten points, the last seven go. Near the newest, nothing does.
        m_WorldPositions.erase(near + 1, m_WorldPositions.end());
        return;
    }
    m_WorldPositions.push_back(here);
    if (std::ssize(m_WorldPositions) > MaxEntries)
        m_WorldPositions.erase(m_WorldPositions.begin());
}

Vec3 AriadneDispenser::GetClosestNodeForAI(const Vec3& position, float maxSight) {
    if (m_WorldPositions.empty())
        return GetObject().Position();
    const auto distanceTo = [&](const Vec3& point) { return Distance(point, position); };
    auto chosen = std::ranges::min_element(m_WorldPositions, {}, distanceTo);
    // Runs from the nearest point towards the newest and keeps the last one within maxSight.
    for (auto point = chosen; point != m_WorldPositions.end(); ++point)
        if (distanceTo(*point) <= maxSight)
            chosen = point;
    m_WorldPositions.erase(m_WorldPositions.begin(), chosen);
    return m_WorldPositions.front();
}

} // namespace game
