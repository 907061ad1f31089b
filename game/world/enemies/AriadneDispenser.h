// On the truck: drops the trail that a boss follows when the truck itself is far.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class AriadneDispenser final : public Component {
    DESCRIBED(AriadneDispenser)

    Ref<RigidBody> RigidbodyForCollisions() const { return m_RigidbodyForCollisions; }
    // The newest point in sight, or else the nearest. The older ones are dropped.
    Vec3 GetClosestNodeForAI(const Vec3& position, float maxSight);

    void OnCreate() override;

    int MaxEntries = 30;
    float DistBetweenEntries = 1;

private:
    void OnFrame() override;

    Ref<RigidBody> m_RigidbodyForCollisions;
    std::vector<Vec3> m_WorldPositions; // oldest first
};

} // namespace game
