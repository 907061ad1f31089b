// Keeps its object looking in the direction from one object to another.
#pragma once

#include "game/Game.h"

namespace game {

class ForwardConstraint final : public Component {
    DESCRIBED(ForwardConstraint)

    Ref<Object> FromTransform, ToTransform;

private:
    void OnFrame() override;
};

} // namespace game
