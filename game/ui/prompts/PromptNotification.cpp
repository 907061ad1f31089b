/*
 * Puts a translated line into the driving display and takes it back. Show finds the panel on first
 * need and tries again on a later call if there was none. Withdraw clears the line only after a
 * Show of its own, so an idle prompt does not wipe out another's.
 */
#include "game/ui/prompts/PromptNotification.h"

#include "game/localisation/TranslationManager.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/ui/UIManager.h"

namespace game {

void PromptNotification::Show(std::string_view key, bool hideIcon) {
    if (!m_UIGameplay)
        m_UIGameplay = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay);
    const Ref<TranslationManager> translations = TranslationManager::Instance();
    if (!m_UIGameplay || !translations)
        return;
    // A change of language renews the text even under the same key.
    if (key != m_Key || translations->CurrentLanguage() != m_Language) {
        m_Key = key;
        m_Language = translations->CurrentLanguage();
        // A key without a translation is shown as it stands.
        m_Text = translations->TranslationExists(key) ? translations->Translate(key) : m_Key;
    }
    m_IsShown = true;
    m_UIGameplay->UpdateNotification(m_Text, hideIcon);
}

void PromptNotification::Withdraw() {
    if (std::exchange(m_IsShown, false) && m_UIGameplay)
        m_UIGameplay->UpdateNotification({}, false);
}

} // namespace game
