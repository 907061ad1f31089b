// Hangs a joint from a point of the world near to wherever its object was put.
#pragma once

#include "game/Game.h"

namespace engine {
class Joint;
} // namespace engine

namespace game {

class JointInitializer final : public Component {
    DESCRIBED(JointInitializer)

    Ref<Joint> JointToInitialize; // none: that of this object
    Vec3 ConnectedAnchorOffset{0};

private:
    void OnCreate() override;
};

} // namespace game
