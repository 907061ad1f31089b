/*
 * Polls the horn once on the first frame and then on every frame, and passes its state on to
 * objects and animator.
 */
#include "game/world/scripting/HornControl.h"

#include "engine/animation/Animator.h"
#include "game/truck/skills/horn/InputManagement.h"

namespace game {

DESCRIBE(HornControl) {
    BASE(Component);
    FIELD(AnimatorToControl);
    FIELD(ExtraObjectsToControl);
    OPERATION(UpdateVisibility);
}

void HornControl::UpdateVisibility() {
    const bool isSounding = InputManagement::IsHornActive();
    // Comparing first means SetActive is called only when the horn's state and the object's
    // differ.
    for (const Ref<Object>& object : ExtraObjectsToControl)
        if (object && object->IsActiveSelf() != isSounding)
            object->SetActive(isSounding);
    if (AnimatorToControl)
        AnimatorToControl->SetInteger("HornState", isSounding ? 1 : 0);
}

} // namespace game
