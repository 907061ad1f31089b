// While the truck is far, the animators and animal voices on and below this object are switched off. They keep their
// states, and cost nothing.
#pragma once

#include "game/Game.h"

namespace game {

class SleepsWhenFar final : public Component {
    DESCRIBED(SleepsWhenFar)

    float range = 70;

private:
    void OnCreate() override;
    void Look();

    std::vector<Ref<Component>> m_Sleepers;
    bool m_IsAwake = true;
};

} // namespace game
