#include "game/ui/controls/HiddenForTouch.h"

#include "engine/canvas/OpacityGroup.h"
#include "game/input/DeviceDetection.h"

namespace game {

DESCRIBE(HiddenForTouch) {
    BASE(Component);
    FIELD(m_Group);
}

void HiddenForTouch::OnLateFrame() {
    m_Group->alpha = DeviceDetection::UseTouchHints() ? 0 : 1;
}

} // namespace game
