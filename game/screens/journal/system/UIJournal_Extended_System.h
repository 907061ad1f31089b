// The right page of the system category, which holds the right column of the settings.
#pragma once

#include "game/screens/journal/UIJournalExtendedViewBase.h"

namespace engine {
class Rectangle;
}

namespace game {

class UIJournal_Extended_System final : public UIJournalExtendedViewBase {
    DESCRIBED(UIJournal_Extended_System)

    void Show() override;
    void Hide() override;
    Ref<Rectangle> SettingsRightPanel() const { return m_SettingsRightPanel; }

private:
    Ref<Rectangle> m_SettingsRightPanel;
};

} // namespace game
