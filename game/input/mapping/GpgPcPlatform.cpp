/*
 * Switches the touch layout off, once before the first scene, when the platform's profile is the
 * PC one, and otherwise does nothing.
 */
#include "game/input/mapping/GpgPcPlatform.h"

#include "engine/platform/Platform.h"
#include "game/input/InputController.h"

namespace game {

STARTUP_HOOK(BeforeFirstScene, GpgPcPlatform::ApplyPlatformInputSetup);

bool GpgPcPlatform::IsGooglePlayGamesOnPC() {
    return Platform::GetProfile() == Profile::Pc;
}

void GpgPcPlatform::ApplyPlatformInputSetup() {
    if (IsGooglePlayGamesOnPC())
        InputController::DisableTouchLayout();
}

} // namespace game
