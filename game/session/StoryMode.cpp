/*
 * The switch lives in the active slot's stored text and in a cached flag that the game reads. Set
 * writes both, while the reloads go from the store to the cache.
 */
#include "game/session/StoryMode.h"

#include "engine/platform/Prefs.h"
#include "game/foundation/GeneralMediator.h"
#include "game/session/GameProgressController.h"
#include "game/session/cloud/CloudSaveSync.h"

namespace game {

DESCRIBE(StoryMode) {
    OPERATION(IsEnabled);
    OPERATION(Set);
}

STARTUP_HOOK(BeforeFirstScene, StoryMode::ResetStatics);

bool StoryMode::ReadFromPrefs() {
    // Text other than "1" reads as off.
    return Prefs::GetString(GameProgressController::StoryModeKey()) == EnabledValue;
}

void StoryMode::Set(bool isEnabled) {
    if (isEnabled == IsEnabled())
        return;
    Prefs::SetString(GameProgressController::StoryModeKey(), std::string(isEnabled ? EnabledValue : DisabledValue));
    CloudSaveSync::RequestUpload(); // which flushes the store
    UpdateCached(isEnabled);
}

void StoryMode::UpdateCached(bool isEnabled) {
    // Listeners hear only of a real change, so reloading an equal value is silent.
    if (std::exchange<bool>(CurrentRun::IsStoryMode, isEnabled) != isEnabled)
        GeneralMediator::UpdateStoryMode(isEnabled);
}

} // namespace game
