// Gives random points of a volume, and tries to keep them apart from the last ones.
#pragma once

#include "game/Game.h"

namespace game {

class VectorProvider final : public Component {
    DESCRIBED(VectorProvider)

    Vec3 GetVector();

    Ref<Collider> Volume; // none: that of this object, or else its position
    int NumberOfTrackedCollisions = 20;
    int NumberOfRetries = 5;
    float MinCollisionDistance = 0.5f; // compared with the square of a distance

private:
    void OnCreate() override;

    std::vector<Vec3> m_LastVals;
};

} // namespace game
