// The driving display's button that opens the journal.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournalIcon final : public Component {
    DESCRIBED(UIJournalIcon)

    void OnJournalIconClicked();

private:
    // The road doesn't go on without its driver.
    void OnApplicationFocus(bool focused) override;
    void OnApplicationPause(bool paused) override { OnApplicationFocus(!paused); }
};

} // namespace game
