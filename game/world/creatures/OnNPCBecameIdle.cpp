/*
 * Looks for a controller from this object upwards when the state is entered, and stores the
 * result.
 */
#include "game/world/creatures/OnNPCBecameIdle.h"

#include "game/world/creatures/NPCController.h"

namespace game {

DESCRIBE(OnNPCBecameIdle) {
    BASE(Component);
    OPERATION(OnStateEnter);
}

void OnNPCBecameIdle::OnStateEnter() {
    m_Creature = GetObject().FindInParents<NPCController>();
}

} // namespace game
