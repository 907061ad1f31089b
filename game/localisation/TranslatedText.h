// Keeps a text showing the translation of a key, with the glyphs of the device that the player holds.
#pragma once

#include "game/foundation/settings/Language.h"
#include "game/input/InputController.h"

namespace engine {
class Text;
}

namespace game {

class TranslatedText : public Component {
    DESCRIBED(TranslatedText)

    static constexpr std::string_view s_SpriteHash = "##";

    void UpdateKeys(const std::string& newKey);
    // Expands glyph tags, and "ICON" to the character written like "0xE010".
    static std::string ProcessTextTags(std::string_view translatedText, std::string_view customReplaceForIcon = {});

    std::string TextForMouse;
    std::string TextForGamepad;
    std::string TextForTouch;
    std::string CustomReplaceForIcon;
    std::string ExtraPrefix;
    std::string ExtraPrefixForMouse;
    std::string ExtraSuffix;
    bool TranslateOnEnable = false;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override { Translate(); }
    void OnFrame() override { Translate(); }
    void OnDestroy() override;
    void OnDetectedDeviceChanged(InputController::InputDeviceType);

    const std::string& CurrentKey() const;
    const std::string& CurrentPrefix() const;
    void Translate();
    void Compose();
    void Apply(Text& renderer);

    Ref<Text> m_TextRenderer;

    bool m_ChangedAlignmentFromLeft = false;
    // All that the result depends on, so that a frame in which nothing has changed only compares.
    std::tuple<std::string, std::string, std::string, std::string, AnyRef, Language, bool,
               InputController::InputDeviceType, bool, bool, bool>
        m_ComposedFrom;
    std::string m_Composed;
    bool m_IsRightToLeft = false;
};

} // namespace game
