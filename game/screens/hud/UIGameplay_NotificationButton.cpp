/*
 * Shows one line of text in one of three looks: beside a button glyph, as a touch button, or as a
 * plain name that cannot be pressed. Init stores the text and whether there is an action.
 * RefreshLook derives the rest from that flag and the current device, so a change of device only
 * has to run it again.
 */
#include "game/screens/hud/UIGameplay_NotificationButton.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/layout/Layout.h"
#include "game/input/DeviceDetection.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIGameplay_NotificationButton) {
    BASE(Component);
    FIELD(m_Icon);
    FIELD(m_Text);
    FIELD(m_LayoutGroupToRebuild);
    FIELD(m_TouchFace);
    FIELD(m_NameLook);
    FIELD(m_Plate);
    FIELD(m_TextColor);
    FIELD(m_TouchTextColor);
    OPERATION(OnButtonClicked);
}

void UIGameplay_NotificationButton::OnCreate() {
    DeviceDetection::DetectedDeviceChanged.Subscribe(this, [this](DeviceDetection::InputDeviceType) { RefreshLook(); });
}

void UIGameplay_NotificationButton::Init(std::string_view labelText, bool hideIcon) {
    m_Text->text = labelText;
    m_HasAction = !hideIcon;
    RefreshLook();
}

void UIGameplay_NotificationButton::RefreshLook() {
    const bool isTouch = DeviceDetection::UseTouchHints();
    m_Icon->GetObject().Parent()->SetActive(m_HasAction && !isTouch); // its own object belongs to the glyph's adjuster
    m_TouchFace->SetActive(m_HasAction && isTouch);
    // A name only tells where one is: a signpost in a flat frame, and nothing to press.
    m_NameLook->SetActive(!m_HasAction);
    // With an action the corners follow the height: a plate 48 high gets 24.
    m_Plate->cornerSize = m_HasAction ? m_Plate->Get<Rectangle>()->Size().y / 2 : 10;
    m_Plate->isPointerTarget = m_HasAction;
    m_Text->color = m_HasAction && isTouch ? m_TouchTextColor : m_TextColor;
    // Comes last, since the new text and the switched objects change what has to be laid out.
    Layout::Rebuild(*m_LayoutGroupToRebuild);
}

void UIGameplay_NotificationButton::OnButtonClicked() {
    UIManager::TriggerGameplayPopupInteraction();
}

} // namespace game
