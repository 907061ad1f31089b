// One pop-up window: a dimmed screen, a plate with a message and perhaps a picture, and a row of buttons. It is also
// the frame of the list and of the exchange, which derive from it. Only the pop-up service opens it.
#pragma once

#include "engine/canvas/Text.h"
#include "game/audio/GameAudioSettings.h"
#include "game/foundation/settings/Language.h"
#include "game/input/DeviceDetection.h"
#include "game/localisation/LocalText.h"
#include "game/ui/Turn.h"
#include "game/ui/popups/PopupTypes.h"

namespace engine {
class Button;
class Image;
class InputAction;
class Rectangle;
class Tween;
} // namespace engine

namespace game {

class PlayerSetup;

struct PopupButton {
    DESCRIBED(PopupButton)
    Ref<engine::Button> Button;
    Ref<Text> Label; // may be absent
};

class UIPopupView : public Component {
    DESCRIBED(UIPopupView)

    struct Option {
        LocalText label;
        PopupButtonSlot slot = PopupButtonSlot::A;

        // The label after the slot's glyph, if the player's device has one.
        LocalText WithGlyph() const;
    };
    using Closed = Delegate<void()>;    // when the window has gone
    using Chosen = Delegate<void(int)>; // at the moment of choice

    void ShowAuto(const LocalText& text, float duration, Closed onClosed, const PopupPicture& picture);
    void ShowConfirm(const LocalText& text, const LocalText& buttonLabel, Closed onClosed, const PopupPicture& picture);
    // Options for which there is no button are left out.
    void ShowChoice(const LocalText& text, std::span<const Option> options, Chosen onChosen, Closed onClosed,
                    const PopupPicture& picture);
    // These two throw in a window that is not made for them.
    virtual void ShowList(const LocalText& text, std::span<const PopupListEntry> entries, const LocalText& backLabel,
                          Chosen onChosen, Closed onClosed, int selectedIndex,
                          std::span<const std::string> sectionLabels);
    virtual void ShowExchange(const LocalText& text, Ref<PlayerSetup> setup, const LocalText& acceptLabel,
                              const LocalText& switchLabel, const LocalText& backLabel, Chosen onChosen,
                              Closed onClosed);
    // Closes at once, and calls nobody.
    void Abort();

    Ref<Rectangle> GetChoiceButtonRect(PopupButtonSlot slot) const;
    virtual void LogMissingReferences(PopupLayout layout) const;

protected:
    void OnCreate() override;
    void OnFrame() override;

    // Opens the window without any button. A blocking one freezes time and takes the input.
    void BeginShow(const LocalText& text, Closed onClosed, Chosen onChosen, bool blocking,
                   const PopupPicture& picture = {});
    // These hold until the window closes.
    void Listen(InputAction& action, std::function<void()> handler);
    void Listen(Button& button, std::function<void()> handler);
    // Uses the next choice button.
    void AddButton(Option option, std::function<void()> onClick);
    void LayoutButtons();
    // Gives time and input back, answers, and hides. Only the first call counts.
    void Finish(int answer, GameAudioSettings::Slot sound);
    bool IsOpen() const { return m_IsOpen; } // false from the choice on

    virtual void OnDetectedDeviceChanged(DeviceDetection::InputDeviceType device);
    virtual void OnHidden() {}
    void LogMissing(PopupLayout layout, std::string_view what) const;

    Ref<Rectangle> m_ContentRect; // scales in and out
    Ref<Text> m_Text;
    std::vector<PopupButton> m_ChoiceButtons; // from left to right
    float m_AnimationTime = 0.2f;             // unscaled seconds
    Vec3 m_StartContentScale{1};

private:
    void ListenForSlot(InputAction& action, PopupButtonSlot slot);
    void OnOptionSelected(int index) { Finish(index, &GameAudioSettings::UIConfirmButton); }
    Routine AutoCloseAfter(float seconds);
    void Cleanup();
    void HideAndNotifyClosed();
    void Hide();
    void QuietenAudio();
    void RestoreAudio();
    void ApplyImage(const PopupPicture& picture);
    void ApplyFitScale();
    void FollowLanguage();
    Tween& Animate(Vec3 contentScale, float dimAlpha);

    Ref<Image> m_DimBackground;
    Ref<Image> m_Image;
    Ref<Object> m_ImageGround; // shown with the picture
    float m_ButtonSpacing = 250;
    float m_DimAlpha = 0.6f;
    float m_ImageTextSpacing = 7;
    bool m_KeepAuthoredButtonPositions = false;
    float m_FitReferenceWidth = 0; // in a narrower window all shrinks; 0 never

    // The message as it was authored.
    Vec2 m_DefaultTextAnchoredPosition{0.0f}, m_DefaultTextSize{0.0f};
    Sides m_DefaultTextMargin;

    LocalText m_Message;
    Language m_Language = Language::English; // of the message and the options
    Closed m_OnClosed;
    Chosen m_OnChosen;
    std::vector<Option> m_Options; // of the buttons in use
    std::vector<Ref<Button>> m_BoundButtons;
    std::vector<Ref<InputAction>> m_BoundActions;
    Ref<Tween> m_VisibilitySequence;
    RoutineHandle m_AutoCloseRoutine;
    bool m_IsOpen = false;
    Turn m_Turn{Turn::Kind::Question}; // of a blocking one
    bool m_PausedMusic = false, m_MutedCarSounds = false;
};

} // namespace game
