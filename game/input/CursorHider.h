// Decides whether the system's mouse cursor shows over the game.
#pragma once

#include "game/Game.h"

namespace game::Core {

class CursorHider : public Component {
    DESCRIBED(CursorHider)

    // Takes effect when the application next gains the focus.
    static void SetPointerAllowed(bool allowed) { s_PointerAllowed = allowed; }
    // Allowed on a desktop, where menus and packing take the mouse; elsewhere not.
    static void RestorePlatformDefault();
    static void ApplyCursorState();

    void OnApplicationFocus(bool focused) override;

private:
    static inline bool s_PointerAllowed = false;
};

} // namespace game::Core
