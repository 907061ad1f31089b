/*
 * Holds the table of texts and the current language, and looks keys up in that language, then in
 * English, and at last gives the key itself. The live component stands in s_Instance; the two
 * lookups named IncludingEditor load the table for the call when there is none. SetLanguage
 * settles the language together with reading direction and fonts, and needs the table loaded,
 * since it takes only languages found there. ValidateSpriteHash replaces glyph tags by the signs
 * of the device in use, and the dialog methods gather numbered steps into lists.
 */
#include "game/localisation/TranslationManager.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Font.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/settings/TranslationUtilities.h"
#include "game/input/InputController.h"
#include "game/localisation/LocalText.h"
#include "game/localisation/RightToLeftText.h"

namespace game {

DESCRIBE(TranslationManager) {
    BASE(Component);
    FIELD(TextlessMode);
    FIELD(m_PreventDestructionOnLoad);
    FIELD(KeyCollection);
    OPERATION(CurrentLanguage);
    OPERATION(CurrentLanguageIsRightToLeft);
    OPERATION(SupportedLanguages);
    OPERATION(SetLanguage);
    OPERATION(LanguageId);
    OPERATION(SetLanguageId);
}

namespace {

constexpr std::pair<Language, std::string_view> LanguageFallbackFontNames[] = {
    {Language::Japanese, "NotoSansJP-SemiBold SDF"},
    {Language::Korean, "NotoSansKR-SemiBold SDF"},
    {Language::ChineseSimplified, "NotoSansSC-SemiBold SDF"},
    {Language::ChineseTraditional, "NotoSansTC-SemiBold SDF"},
    {Language::Thai, "NotoSansThai-SemiBold SDF"},
    {Language::Arabic, "NotoSansArabic-SemiBold SDF"}};

// Japanese, Korean and Chinese share signs but draw them differently, so the language's own font is asked first.
void PreferFontOf(Language language) {
    const std::span<Ref<Font>> fonts = Font::Fallbacks();
    for (const auto& [fontLanguage, name] : LanguageFallbackFontNames) {
        const auto font = std::ranges::find_if(fonts, [&](Ref<Font> it) { return it && it->Name() == name; });
        // Moves the font to the front and keeps the others in order: A, B, C with C preferred
        // becomes C, A, B. A language without an entry leaves the list as it is.
        if (fontLanguage == language && font != fonts.end())
            std::rotate(fonts.begin(), font, font + 1);
    }
}

} // namespace

void TranslationManager::OnCreate() {
    // A second manager removes itself before it can load the table, subscribe or take the
    // instance's place.
    if (s_Instance && !s_Instance->IsDestroyed()) {
        Destroy();
        return;
    }
    if (m_PreventDestructionOnLoad)
        GetObject().KeepAcrossScenes();
    s_Instance = this;
    m_Table = TranslationTable::Load();

    // Instance and table have to be set by now: SetLanguageId applies the language through
    // s_Instance, and SetLanguage looks in m_Table.
    if (!Prefs::Has(PrefsLanguageKey))
        SetLanguageId(DefaultLanguageId);
    ApplyStartupLanguage();
    Core::GameSetup::RequestedDefaultLanguageCode = TranslationUtilities::GetLanguageIdFromLanguage(m_CurrentLanguage);
    GeneralMediator::LanguageChanged.Subscribe(this, &TranslationManager::OnLanguageChanged);
}

void TranslationManager::OnDestroy() {
    GeneralMediator::LanguageChanged.Unsubscribe(this, &TranslationManager::OnLanguageChanged);
}

std::string TranslationManager::Translate(std::string_view text, std::optional<Language> overrideLanguage,
                                          RtlTextOrder rtlOrder) {
    if (TextlessMode)
        return {};
    const Language language = overrideLanguage.value_or(m_CurrentLanguage);
    // Arabic alone is reordered. English that stands in for it is returned as written, which
    // FallsBackToEnglish lets callers know.
    if (const std::string* own = m_Table.Find(language, text))
        return language == Language::Arabic ? Reordered(text, *own, language, rtlOrder) : *own;
    if (const std::string* english = m_Table.Find(Language::English, text))
        return *english;
    ReportMissing(text);
    return std::string(text);
}

const std::string& TranslationManager::Reordered(std::string_view key, const std::string& text, Language language,
                                                 RtlTextOrder order) {
    const auto [entry, isNew] = m_RightToLeftCache[{language, order}].try_emplace(std::string(key));
    // A key is reordered once for each language and order; the cache holds good because the table
    // is loaded once, in OnCreate.
    if (isNew)
        entry->second = order == RtlTextOrder::Visual ? RightToLeftText::ToVisualOrder(text)
                                                      : RightToLeftText::ToLogicalOrder(text);
    return entry->second;
}

void TranslationManager::ReportMissing(std::string_view key) {
    // A table without any text has had its one line in the log.
    const bool hasTexts =
        std::ranges::any_of(m_Table.languagesToDictionaries, [](const auto& it) { return !it.second.empty(); });
    // The set takes a key once, so a text asked for in each frame gives one warning.
    if (hasTexts && !key.empty() && m_ReportedKeys.emplace(key).second)
        Log::Warning("There is no translation of \"{}\"; the key is shown instead.", key);
}

bool TranslationManager::TranslationExists(std::string_view textId) const {
    return !TextlessMode && (m_Table.Find(m_CurrentLanguage, textId) || m_Table.Find(Language::English, textId));
}

bool TranslationManager::FallsBackToEnglish(std::string_view textId) const {
    // True even if English lacks the key as well.
    return !textId.empty() && !m_Table.Find(m_CurrentLanguage, textId);
}

std::string TranslationManager::TranslateTextIncludingEditor(std::string_view text,
                                                             std::optional<Language> overrideLanguage,
                                                             RtlTextOrder rtlOrder) {
    if (s_Instance)
        return s_Instance->Translate(text, overrideLanguage, rtlOrder);
    // Without a manager there is no current language: the answer is in English whatever the other
    // arguments say, and each call loads the table.
    const TranslationTable table = TranslationTable::Load();
    const std::string* english = table.Find(Language::English, text);
    return english ? *english : std::string(text);
}

bool TranslationManager::TranslationExistsIncludingEditor(std::string_view text) {
    return s_Instance ? s_Instance->TranslationExists(text)
                      : TranslationTable::Load().Find(Language::English, text) != nullptr;
}

std::vector<Language> TranslationManager::SupportedLanguages() const {
    std::vector<Language> languages;
    for (const auto& [language, dictionary] : m_Table.languagesToDictionaries)
        languages.push_back(language);
    std::ranges::sort(languages, {}, [](Language language) { return ToText(language); });
    return languages;
}

void TranslationManager::SetLanguage(Language language) {
    if (language == Language::Chinese)
        language = Language::ChineseSimplified;
    // A language that the table does not hold becomes English, and the fonts follow the one
    // settled on.
    m_CurrentLanguage = m_Table.languagesToDictionaries.contains(language) ? language : Language::English;
    Canvas::SetReadFromTheRight(CurrentLanguageIsRightToLeft());
    PreferFontOf(m_CurrentLanguage);
}

std::string TranslationManager::LanguageId() {
    return Prefs::GetString(PrefsLanguageKey, DefaultLanguageId);
}

void TranslationManager::SetLanguageId(std::string_view code) {
    // Stored first, because ApplyStartupLanguage reads the id back from the preferences. Without a
    // manager the stored id waits for the next OnCreate.
    Prefs::SetString(PrefsLanguageKey, std::string(code.empty() ? DefaultLanguageId : code));
    SaveSlot::SavePrefs();
    if (s_Instance)
        s_Instance->ApplyStartupLanguage();
}

void TranslationManager::ApplyStartupLanguage() {
    const Language stored = TranslationUtilities::GetLanguageFromLanguageId(LanguageId());
    // An id that names no language gives way to the language of the system.
    SetLanguage(stored != Language::Unknown ? stored
                                            : TranslationUtilities::GetLanguageFromLocale(Platform::SystemLanguage()));
}

void TranslationManager::OnLanguageChanged(const std::string& code) {
    const Language language = TranslationUtilities::GetLanguageFromLanguageId(code);
    if (language == Language::Unknown) {
        Log::Warning("Couldn't locate language: {}", code);
    } else if (language != m_CurrentLanguage) {
        SetLanguage(language);
        // Has to follow SetLanguage, since the texts are made in the language that is current
        // then.
        LocalText::FollowLanguage();
    }
}

std::string TranslationManager::ValidateSpriteHash(std::string_view translatedText, std::string_view spriteHash) {
    const Ref<TranslationKeyCollection> keys = s_Instance ? s_Instance->KeyCollection : nullptr;
    const TranslationCharPair* pair = keys ? keys->FindTagged(translatedText, spriteHash) : nullptr;
    std::string text(translatedText);
    if (!pair)
        return text;
    // One call handles one tag, at each place where it stands; ProcessTextTags calls again for the
    // next.
    const std::string tag = std::string(spriteHash) + pair->KeyCode;
    const std::string glyph = GetTranslation(*pair);
    // Without a glyph the space behind the tag goes too, so "Press ##A now" becomes "Press now"
    // with one space between.
    if (glyph.empty())
        text = ReplaceAll(ReplaceAll(text, tag + " ", ""), tag + "\u00A0", "");
    return ReplaceAll(text, tag, glyph);
}

std::string TranslationManager::GetTranslation(const TranslationCharPair& pair) {
    const auto orXBox = [&](const std::string& glyph) { return glyph.empty() ? pair.ImageId_XBox : glyph; };
    // Touch hints have no glyphs, and the tag disappears. Elsewhere an empty entry falls back to
    // the XBox one.
    if (InputController::UseTouchHints())
        return {};
    if (InputController::UseSwitchGlyphs())
        return orXBox(pair.ImageId_Switch);
    if (InputController::LastDetectedDevice() == InputController::InputDeviceType::Gamepad)
        return InputController::IsPlayStationGamepad() ? orXBox(pair.ImageId_PS) : pair.ImageId_XBox;
    return orXBox(pair.ImageId_PC);
}

std::optional<std::string> TranslationManager::GetIDForDialogStepTranslation(std::string_view dialogId, int stepIndex) {
    // The id with two digits is tried first: step 3 looks for X_03, then X_3. From step 10 on the
    // two are the same.
    for (const std::string& id : {Format("{0}_{1:D2}", dialogId, stepIndex), Format("{0}_{1}", dialogId, stepIndex)})
        if (TranslationExistsIncludingEditor(id))
            return id;
    return std::nullopt;
}

std::vector<std::string> TranslationManager::GetSerializedDataForDialog(std::string_view dialogId,
                                                                        std::vector<std::string>& dialogIds) {
    dialogIds.clear();
    // Steps may count from 0 or from 1, and the first number without a text ends the talk.
    int step = GetIDForDialogStepTranslation(dialogId, 0) ? 0 : 1;
    while (const std::optional<std::string> id = GetIDForDialogStepTranslation(dialogId, step++))
        dialogIds.push_back(*id);

    // The loaded table needs a name to live as long as the reference data; with a manager its own
    // table is used without a copy.
    const TranslationTable loaded = s_Instance ? TranslationTable() : TranslationTable::Load();
    const TranslationTable::Dictionary& data = (s_Instance ? s_Instance->m_Table : loaded).idToData;
    std::vector<std::string> stages;
    // A step without data gives an empty string, so both lists keep the same length and order.
    for (const std::string& id : dialogIds)
        stages.push_back(data.contains(id) ? data.at(id) : "");
    return stages;
}

} // namespace game
