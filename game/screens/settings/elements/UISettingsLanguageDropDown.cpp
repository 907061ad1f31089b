/*
 * Builds the list from the languages the translation manager supports and remembers them in
 * m_Languages, so that a position can be turned back into a language. The setup stores a
 * language's id rather than its position, so the list may change its order without harm to it.
 */
#include "game/screens/settings/elements/UISettingsLanguageDropDown.h"

#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/settings/TranslationUtilities.h"
#include "game/localisation/TranslationManager.h"

namespace game {

DESCRIBE(UISettingsLanguageDropDown) {
    BASE(UISettingsDropDownList);
}

std::vector<std::string> UISettingsLanguageDropDown::Options() {
    const Ref<TranslationManager> manager = TranslationManager::Instance();
    // Gathered again at each refresh, before OptionInForce searches it. Without a manager both
    // lists stay empty.
    m_Languages = manager ? manager->SupportedLanguages() : std::vector<Language>();
    std::vector<std::string> names;
    for (const Language language : m_Languages) {
        const std::string name = manager->Translate("SETTINGS_LANGUAGENAME", language);
        // The size tag shows the Arabic name a quarter larger than the others.
        names.push_back(language == Language::Arabic ? Format("<size=125%>{0}</size>", name) : name);
    }
    return names;
}

std::optional<int> UISettingsLanguageDropDown::OptionInForce() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    // The list is filled only when a manager was there, so testing it first also guards the use of
    // the manager below.
    if (!setup || m_Languages.empty())
        return std::nullopt;
    // A device's language that the game lacks is stored all the same, and English is spoken.
    for (const Language language : {TranslationUtilities::GetLanguageFromLanguageId(setup->SelectedLanguageCode),
                                    TranslationManager::Instance()->CurrentLanguage()})
        if (const auto found = std::ranges::find(m_Languages, language); found != m_Languages.end())
            return int(found - m_Languages.begin());
    return std::nullopt;
}

void UISettingsLanguageDropDown::PreviewTargetOption(int targetOption) {
    // The position counts in the same list that gave the names.
    Core::GameSetup::SetLanguageCode(TranslationUtilities::GetLanguageIdFromLanguage(m_Languages[targetOption]));
}

} // namespace game
