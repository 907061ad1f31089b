// The base of what a view shows on the journal's right page.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournalExtendedViewBase : public Component {
    DESCRIBED(UIJournalExtendedViewBase)

    virtual void Show() { GetObject().SetActive(true); }
    virtual void Hide() { GetObject().SetActive(false); }
    virtual void RecordIsExtendedViewVisible(bool isVisible) {}
};

} // namespace game
