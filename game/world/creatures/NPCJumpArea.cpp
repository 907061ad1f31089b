/*
 * Answers whether a collider belongs to a creature, if the area is enabled and has both colliders.
 * The trigger handlers ignore the answer, so entering has no effect.
 */
#include "game/world/creatures/NPCJumpArea.h"

#include "engine/physics/Collider.h"
#include "game/world/creatures/NPCController.h"

namespace game {

DESCRIBE(NPCJumpArea) {
    BASE(Component);
    FIELD(MyCollider);
    FIELD(JumpTarget);
}

void NPCJumpArea::OnCreate() {
    if (!MyCollider)
        MyCollider = Get<Collider>();
}

bool NPCJumpArea::ReportJump(const Collider& other) const {
    return MyCollider && JumpTarget && IsActiveAndEnabled() && other.GetObject().FindInParents<NPCController>();
}

} // namespace game
