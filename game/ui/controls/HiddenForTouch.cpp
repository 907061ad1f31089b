/*
 * Sets opacity and pointer blocking anew in every late frame, so a change of device needs no
 * event.
 */
#include "game/ui/controls/HiddenForTouch.h"

#include "engine/canvas/OpacityGroup.h"
#include "game/input/DeviceDetection.h"

namespace game {

DESCRIBE(HiddenForTouch) {
    BASE(Component);
    FIELD(m_Group);
}

void HiddenForTouch::OnLateFrame() {
    m_Group->blocksPointer = !DeviceDetection::UseTouchHints(); // unseen, it mustn't answer either
    m_Group->alpha = m_Group->blocksPointer ? 1 : 0;
}

} // namespace game
