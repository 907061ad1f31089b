// Shows objects, and sets an animator's "HornState", while the horn sounds, however far away.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
} // namespace engine

namespace game {

class HornControl final : public Component {
    DESCRIBED(HornControl)

    void UpdateVisibility();

    Ref<Animator> AnimatorToControl;
    std::vector<Ref<Object>> ExtraObjectsToControl;

private:
    void OnFirstFrame() override { UpdateVisibility(); }
    void OnFrame() override { UpdateVisibility(); }
};

} // namespace game
