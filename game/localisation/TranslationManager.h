// Keeps the current language and turns keys into texts: in that language, else in English, else the key itself.
#pragma once

#include "game/localisation/TranslationKeyCollection.h"
#include "game/localisation/TranslationTable.h"

#include <set>

namespace game {

class TranslationManager : public Component {
    DESCRIBED(TranslationManager)

    enum class RtlTextOrder {
        Visual,  // for a renderer that draws from left to right
        Logical, // for one that reverses each line itself
    };

    static constexpr std::string_view PrefsLanguageKey = "Language";
    static constexpr std::string_view DefaultLanguageId = "Default";

    static Ref<TranslationManager> Instance() { return s_Instance; }

    std::string Translate(std::string_view text, std::optional<Language> overrideLanguage = {},
                          RtlTextOrder rtlOrder = RtlTextOrder::Visual);
    bool TranslationExists(std::string_view textId) const;
    // Whether the key's text in the current language is the English one, for want of its own.
    bool FallsBackToEnglish(std::string_view textId) const;
    // These also work without a manager, in English, by loading the table for the one call.
    static std::string TranslateTextIncludingEditor(std::string_view text,
                                                    std::optional<Language> overrideLanguage = {},
                                                    RtlTextOrder rtlOrder = RtlTextOrder::Visual);
    static bool TranslationExistsIncludingEditor(std::string_view text);

    Language CurrentLanguage() const { return m_CurrentLanguage; }
    bool CurrentLanguageIsRightToLeft() const { return m_CurrentLanguage == Language::Arabic; }
    std::vector<Language> SupportedLanguages() const; // sorted by name
    // A language that the table lacks becomes English.
    void SetLanguage(Language language);
    // The stored code that overrides the device's language at start-up, or "Default".
    static std::string LanguageId();
    static void SetLanguageId(std::string_view code);

    // Replaces all tags of one key code by the glyph of the current device.
    static std::string ValidateSpriteHash(std::string_view translatedText, std::string_view spriteHash);
    static std::string GetTranslation(const TranslationCharPair& pair);

    static std::optional<std::string> GetIDForDialogStepTranslation(std::string_view dialogId, int stepIndex);
    // The data column of each step of the dialogue, and in `dialogIds` their keys.
    static std::vector<std::string> GetSerializedDataForDialog(std::string_view dialogId,
                                                               std::vector<std::string>& dialogIds);

    bool TextlessMode = false;
    Ref<TranslationKeyCollection> KeyCollection;

private:
    void OnCreate() override;
    void OnDestroy() override;

    void ApplyStartupLanguage();
    void OnLanguageChanged(const std::string& code);
    const std::string& Reordered(std::string_view key, const std::string& text, Language language, RtlTextOrder order);
    void ReportMissing(std::string_view key);

    static inline Ref<TranslationManager> s_Instance;

    bool m_PreventDestructionOnLoad = true;

    Language m_CurrentLanguage = Language::English;
    TranslationTable m_Table;
    std::map<std::pair<Language, RtlTextOrder>, TranslationTable::Dictionary> m_RightToLeftCache;
    std::set<std::string, std::less<>> m_ReportedKeys;
};

} // namespace game
