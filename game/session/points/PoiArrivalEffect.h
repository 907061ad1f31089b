// Greets the truck when it was put down at the point or gate beside it, and keeps the load on while the truck settles.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class PoiArrivalEffect final : public Component {
    DESCRIBED(PoiArrivalEffect)

    void Play(); // once the fade is over

private:
    Routine PlayAfterFade();

    Ref<Animator> m_Animator;
    std::string m_TriggerName = "Teleport";
    float m_StickyCargoDuration = 2.6f; // s; 0 holds nothing

    RoutineHandle m_Routine;
};

} // namespace game
