/*
 * Composes a prefix, a translation and a suffix into one text and keeps a Text showing it.
 * Translate, called in each frame and also after a change of device, compares its inputs with
 * m_ComposedFrom and calls Compose only when one differs. Apply follows in either case, so a label
 * that other code has written to gets its text back. What the composed text depends on must be
 * among the inputs, or the label stays stale.
 */
#include "game/localisation/TranslatedText.h"

#include "engine/canvas/Text.h"
#include "engine/canvas/WorldText.h"
#include "game/localisation/RightToLeftText.h"
#include "game/localisation/TranslationManager.h"

#include <charconv>

namespace game {

DESCRIBE(TranslatedText) {
    BASE(Component);
    FIELD(m_TextRenderer);
    FIELD(TextForMouse);
    FIELD(TextForGamepad);
    FIELD(TextForTouch);
    FIELD(CustomReplaceForIcon);
    FIELD(ExtraPrefix);
    FIELD(ExtraPrefixForMouse);
    FIELD(ExtraSuffix);
    FIELD(TranslateOnEnable);
    OPERATION(UpdateKeys);
}

namespace {

using Device = InputController::InputDeviceType;

// An unknown tag keeps its "##" in the text, and without this limit the loop would not end.
constexpr int k_MostTagPasses = 10;
constexpr float k_WorldBoundsGrowth = 2;

bool UsesKeyboardOrMouse() {
    const Device device = InputController::LastDetectedDevice();
    return device == Device::Keyboard || device == Device::Mouse;
}

// Skips the first two characters unread as the "0x" and takes the rest as hexadecimal: "0xE010"
// gives 57360. Empty digits, a stray character behind them or a value above Unicode's last code
// point give nothing.
std::optional<char32_t> IconCodePoint(std::string_view written) {
    const std::string_view digits = written.substr(std::min<size_t>(2, written.size()));
    uint32_t codePoint = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), codePoint, 16);
    if (error != std::errc() || end != digits.end() || codePoint > 0x10FFFF)
        return std::nullopt;
    return codePoint;
}

} // namespace

void TranslatedText::UpdateKeys(const std::string& newKey) {
    // TextForTouch keeps its key and still goes first in the touch layout.
    TextForMouse = TextForGamepad = newKey;
    Translate();
}

std::string TranslatedText::ProcessTextTags(std::string_view translatedText, std::string_view customReplaceForIcon) {
    std::string text(translatedText);
    for (int pass = 0; pass < k_MostTagPasses && Contains(text, s_SpriteHash); ++pass)
        text = TranslationManager::ValidateSpriteHash(text, s_SpriteHash);
    if (text.empty() || customReplaceForIcon.empty())
        return text;
    if (const std::optional<char32_t> icon = IconCodePoint(customReplaceForIcon))
        return ReplaceAll(text, "ICON", ToUtf8({&*icon, 1}));
    Log::Warning("\"{}\" is no code point for an icon.", customReplaceForIcon);
    return text;
}

void TranslatedText::OnCreate() {
    InputController::DetectedDeviceChanged.Subscribe(this, &TranslatedText::OnDetectedDeviceChanged);
}

void TranslatedText::OnEnable() {
    if (TranslateOnEnable)
        Translate();
}

void TranslatedText::OnDestroy() {
    InputController::DetectedDeviceChanged.Unsubscribe(this, &TranslatedText::OnDetectedDeviceChanged);
}

void TranslatedText::OnDetectedDeviceChanged(Device) {
    // The subscription lasts from creation to destruction, so the call also reaches a component
    // that is switched off.
    if (IsActiveAndEnabled())
        Translate();
}

const std::string& TranslatedText::CurrentKey() const {
    if (InputController::UseTouchLayout() && !TextForTouch.empty())
        return TextForTouch;
    return UsesKeyboardOrMouse() && !TextForMouse.empty() ? TextForMouse : TextForGamepad;
}

const std::string& TranslatedText::CurrentPrefix() const {
    return UsesKeyboardOrMouse() && !ExtraPrefixForMouse.empty() ? ExtraPrefixForMouse : ExtraPrefix;
}

void TranslatedText::Translate() {
    const Ref<TranslationManager> manager = TranslationManager::Instance();
    // The strings are tied by reference, so a frame without a change copies none of them.
    const auto inputs =
        std::tuple_cat(std::tie(CurrentKey(), CurrentPrefix(), ExtraSuffix, CustomReplaceForIcon),
                       std::tuple(AnyRef(manager), manager ? manager->CurrentLanguage() : Language::English,
                                  manager && manager->TextlessMode, InputController::LastDetectedDevice(),
                                  InputController::UseTouchHints(), InputController::IsPlayStationGamepad(),
                                  InputController::UseSwitchGlyphs()));
    if (inputs != m_ComposedFrom) {
        m_ComposedFrom = inputs;
        Compose();
    }
    if (m_TextRenderer)
        Apply(*m_TextRenderer);
}

void TranslatedText::Compose() {
    const Ref<TranslationManager> manager = TranslationManager::Instance();
    // The renderer reverses whole lines, so English that stands in for Arabic is left to run from left to right, and
    // what is put around Arabic is ordered as the Arabic itself.
    m_IsRightToLeft = manager && manager->CurrentLanguageIsRightToLeft() && !manager->FallsBackToEnglish(CurrentKey());
    const auto extra = [this](const std::string& text) {
        return ProcessTextTags(m_IsRightToLeft ? RightToLeftText::ToLogicalOrder(text) : text, CustomReplaceForIcon);
    };
    const std::string translation =
        TranslationManager::TranslateTextIncludingEditor(CurrentKey(), {}, TranslationManager::RtlTextOrder::Logical);
    // The prefix comes first in both directions, as the renderer's reversal takes it to the right
    // end.
    m_Composed = extra(CurrentPrefix()) + ProcessTextTags(translation, CustomReplaceForIcon) + extra(ExtraSuffix);
}

void TranslatedText::Apply(Text& renderer) {
    renderer.rightToLeft = m_IsRightToLeft;
    if (m_IsRightToLeft && renderer.alignment == TextAlignment::Left) {
        renderer.alignment = TextAlignment::Right;
        // Remembered so that a label set to the right from the start is not moved to the left when
        // the language changes back.
        m_ChangedAlignmentFromLeft = true;
    } else if (!m_IsRightToLeft && std::exchange(m_ChangedAlignmentFromLeft, false)) {
        renderer.alignment = TextAlignment::Left;
    }
    // Direction and alignment are set before this, for they can change while the text stays the
    // same.
    if (renderer.text == m_Composed)
        return;
    renderer.text = m_Composed;
    if (const Ref<WorldText> inWorld = renderer.Get<WorldText>())
        inWorld->boundsGrowth = k_WorldBoundsGrowth;
}

} // namespace game
