// A prompt's line in the driving display's notification. Showing the same again costs a comparison.
#pragma once

#include "game/Game.h"
#include "game/foundation/settings/Language.h"

namespace game {

class UIGameplayPanelView;

class PromptNotification {
public:
    void Show(std::string_view key, bool hideIcon);
    void Withdraw();

private:
    Ref<UIGameplayPanelView> m_UIGameplay;
    bool m_IsShown = false;
    std::string m_Key, m_Text;
    Language m_Language = Language::English; // of the text
};

} // namespace game
