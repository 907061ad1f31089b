/*
 * Plays one interface sound for each of the journal's four operations. Each passes AudioManager a
 * pointer to a member of GameAudioSettings, so the sound is picked from the settings when it is
 * played, and no state is kept here.
 */
#include "game/audio/interface/UIJournalAudioController.h"

#include "game/audio/AudioManager.h"

namespace game {

DESCRIBE(UIJournalAudioController) {
    BASE(Component);
    OPERATION(PlayShowJournal);
    OPERATION(PlayHideJournal);
    OPERATION(PlayShowExtended);
    OPERATION(PlayHideExtended);
}

void UIJournalAudioController::PlayShowJournal() {
    AudioManager::Play(&GameAudioSettings::UIJournalOpen);
}

void UIJournalAudioController::PlayHideJournal() {
    AudioManager::Play(&GameAudioSettings::UIJournalClosed);
}

void UIJournalAudioController::PlayShowExtended() {
    AudioManager::Play(&GameAudioSettings::UIJournalExtendedOpen);
}

void UIJournalAudioController::PlayHideExtended() {
    AudioManager::Play(&GameAudioSettings::UIJournalExtendedClose);
}

} // namespace game
