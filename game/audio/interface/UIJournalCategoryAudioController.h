// The page that turns with the journal's category.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournalCategoryAudioController : public Component {
    DESCRIBED(UIJournalCategoryAudioController)

    void PlayChangeCategory();
};

} // namespace game
