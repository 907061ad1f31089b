#include "game/world/props/VectorProvider.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"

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
    const auto draw = [box = Volume->WorldBounds()] {
        return box.min + box.Size() * Vec3{Random::Value(), Random::Value(), Random::Value()};
    };
    Vec3 point = draw();
    const auto isTooNear = [&](const Vec3& other) { return LengthSquared(other - point) <= MinCollisionDistance; };
    for (int retry = 0; retry < NumberOfRetries && std::ranges::any_of(m_LastVals, isTooNear); ++retry)
        point = draw();

    if (NumberOfTrackedCollisions > 0) {
        m_LastVals.push_back(point);
        while (std::ssize(m_LastVals) > NumberOfTrackedCollisions)
            m_LastVals.erase(m_LastVals.begin());
    }
    return point;
}

} // namespace game
