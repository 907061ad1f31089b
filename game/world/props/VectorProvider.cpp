/*
 * Draws a random point from the world bounding box of the volume, draws again while it is too near
 * a remembered one, and then remembers it. The box can be larger than the shape, so a point may
 * lie outside the collider itself.
 */
#include "game/world/props/VectorProvider.h"

#include "engine/physics/Collider.h"
#include "game/world/Chance.h"

namespace game {

DESCRIBE(VectorProvider) {
    BASE(Component);
    FIELD(Volume);
    FIELD(NumberOfTrackedCollisions);
    FIELD(NumberOfRetries);
    FIELD(MinCollisionDistance);
    OPERATION(GetVector);
}

void VectorProvider::OnCreate() {
    if (!Volume)
        Volume = Get<Collider>();
}

Vec3 VectorProvider::GetVector() {
    if (!Volume)
        return GetObject().Position();
    const Bounds box = Volume->WorldBounds();
    Vec3 point = Chance::PointIn(box);
    // The default of 0.5 therefore means about 0.71 apart.
    const auto isTooNear = [&](const Vec3& other) { return LengthSquared(other - point) <= MinCollisionDistance; };
    // When the retries run out, the last draw is used however near it is.
    for (int retry = 0; retry < NumberOfRetries && std::ranges::any_of(m_LastVals, isTooNear); ++retry)
        point = Chance::PointIn(box);

    if (NumberOfTrackedCollisions > 0) {
        m_LastVals.push_back(point);
        while (std::ssize(m_LastVals) > NumberOfTrackedCollisions)
            m_LastVals.erase(m_LastVals.begin());
    }
    return point;
}

} // namespace game
