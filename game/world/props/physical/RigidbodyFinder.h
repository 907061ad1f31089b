// Connects a joint to a body that a template can't name: the one above it, or the truck's.
#pragma once

#include "game/Game.h"

namespace engine {
class Joint;
} // namespace engine

namespace game {

class RigidbodyFinder final : public Component {
    DESCRIBED(RigidbodyFinder)

    Ref<engine::Joint> Joint;
    bool FindRigidbodyInParent = true;
    bool GetRigidbodyFromCar = false; // if there is no other

private:
    void OnEnable() override;
};

} // namespace game
