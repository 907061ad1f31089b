// The journal opening and closing, for its animations to call.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournalAudioController : public Component {
    DESCRIBED(UIJournalAudioController)

    void PlayShowJournal();
    void PlayHideJournal();
    void PlayShowExtended();
    void PlayHideExtended();
};

} // namespace game
