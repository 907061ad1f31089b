// The base of the entries of the journal's lists of missions. Each has a UIJournal_RowLook beside it.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournal_ListEntry : public Component {
    DESCRIBED(UIJournal_ListEntry)

    void SetFocus(bool isFocused);
    virtual void SetSelected(bool isSelected);
};

} // namespace game
