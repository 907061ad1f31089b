// A tab of the journal. It shows whether its category is the open one, and opens it when clicked.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournal_OpenCategoryButton final : public Component {
    DESCRIBED(UIJournal_OpenCategoryButton)

    void ExecuteAction();
    void ShowOpenCategory(int category);

private:
    int m_SelectedCategory = 0;
    Ref<Object> m_OpenLook, m_ClosedLook;
};

} // namespace game
