// A drop-down whose list is no higher than it must be, and whose options share one size of type.
#pragma once

#include "engine/canvas/widgets/Dropdown.h"
#include "game/Game.h"

namespace game {

class UISettings_Text_Dropdown : public Dropdown {
    DESCRIBED(UISettings_Text_Dropdown)

private:
    void OnListMade(Object& list) override;

    float m_MaxSize = 600;               // of the list's height
    float m_MinUniformItemFontSize = 28; // one long option makes the others no smaller than this
};

} // namespace game
