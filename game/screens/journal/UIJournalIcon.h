// The driving display's button that opens the journal.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournalIcon final : public Component {
    DESCRIBED(UIJournalIcon)

    void OnJournalIconClicked();
};

} // namespace game
