// For the first event of a creature's idle state. It finds the creature, and changes nothing.
#pragma once

#include "game/Game.h"

namespace game {

class NPCController;

class OnNPCBecameIdle final : public Component {
    DESCRIBED(OnNPCBecameIdle)

    void OnStateEnter();

private:
    Ref<NPCController> m_Creature;
};

} // namespace game
