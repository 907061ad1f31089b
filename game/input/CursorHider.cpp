/*
 * Keeps one static flag for the pointer; setting it changes nothing on screen until
 * ApplyCursorState passes it on, which happens here when the application gains the focus.
 */
#include "game/input/CursorHider.h"

#include "engine/platform/Platform.h"
#include "engine/platform/Screen.h"

namespace game::Core {

DESCRIBE(CursorHider) {
    BASE(Component);
    STATE(s_PointerAllowed);
}

STARTUP_HOOK(Registration, CursorHider::RestorePlatformDefault);

void CursorHider::RestorePlatformDefault() {
    s_PointerAllowed = !Platform::IsMobile();
}

void CursorHider::ApplyCursorState() {
    Screen::SetCursorVisible(s_PointerAllowed);
}

void CursorHider::OnApplicationFocus(bool focused) {
    if (focused)
        ApplyCursorState();
}

} // namespace game::Core
