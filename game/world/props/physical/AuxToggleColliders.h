// Takes over one collider from a twin object: this one's is on if the twin's was, and the twin's goes off.
#pragma once

#include "game/Game.h"

namespace game {

class AuxToggleColliders final : public Component {
    DESCRIBED(AuxToggleColliders)

    int colliderIndex = 0;
    Ref<Object> dependentObject;

private:
    void OnFirstFrame() override;
};

} // namespace game
