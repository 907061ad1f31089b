/*
 * Describes the three flags to content, though UpdateVisibility heeds only the Android one.
 */
#include "game/ui/controls/PlatformVisibilityController.h"

namespace game {

DESCRIBE(PlatformVisibilityController) {
    BASE(Component);
    FIELD(m_StandaloneIsVisible);
    FIELD(m_SwitchIsVisible);
    FIELD(m_AndroidIsVisible);
    OPERATION(UpdateVisibility);
}

} // namespace game
