/*
 * Plays the journal's tab sound from the shared audio settings whenever PlayChangeCategory is
 * called, and keeps no state.
 */
#include "game/audio/interface/UIJournalCategoryAudioController.h"

#include "game/audio/AudioManager.h"

namespace game {

DESCRIBE(UIJournalCategoryAudioController) {
    BASE(Component);
    OPERATION(PlayChangeCategory);
}

void UIJournalCategoryAudioController::PlayChangeCategory() {
    AudioManager::Play(&GameAudioSettings::UIJournalChangeTab);
}

} // namespace game
