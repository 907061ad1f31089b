/*
 * Runs a pop-up with a column of buttons, from taking the input to giving it back. Show selects
 * the first button and grows the content from nothing; an unforced Hide plays a tween and then
 * calls itself, forced, to finish. In between, m_IsOpened stays true while m_IsClosing makes the
 * pop-up deaf to keys and clicks. Derived classes supply Apply and may react to each selection.
 */
#include "game/screens/garage/popups/UIBasePopup.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/widgets/Selection.h"
#include "game/input/InputController.h"
#include "game/screens/garage/popups/UIBasePopupButton.h"

namespace game {

DESCRIBE(UIBasePopup) {
    BASE(Component);
    FIELD(m_ContentRect);
    FIELD(m_Buttons);
    STATE(m_ButtonId);
    OPERATION(IsOpened);
}

void UIBasePopup::Init() {
    auto& input = InputController::PopupInput();
    m_Input.Add(input.SelectNorth, this, [](UIBasePopup* popup) { popup->MoveSelection(-1); });
    m_Input.Add(input.SelectSouth, this, [](UIBasePopup* popup) { popup->MoveSelection(1); });
    m_Input.Add(input.Accept, this, [](UIBasePopup* popup) { popup->OnButtonClicked(popup->m_ButtonId); });
    m_Input.Add(input.BackToGame, this, &UIBasePopup::OnBackToGame);
    // A button reports its own option number, which is compared with m_ButtonId, so these numbers
    // must follow the order of m_Buttons.
    for (const Ref<UIBasePopupButton>& button : m_Buttons)
        button->ButtonClicked.Subscribe(this, &UIBasePopup::OnButtonClicked);
    Hide(true);
}

void UIBasePopup::Clear() {
    m_Input.Clear();
    for (const Ref<UIBasePopupButton>& button : m_Buttons)
        button->ButtonClicked.Unsubscribe(this, &UIBasePopup::OnButtonClicked);
}

void UIBasePopup::Show() {
    m_Controls.Take(InputType::Popup);
    m_IsOpened = true;
    m_IsClosing = false;
    Selection::Clear();
    GetObject().SetActive(true);
    SelectButton(0, true);
    m_ContentRect->SetLocalScale(Vec3(0));
    ScaleContentTo(m_StartContentScale);
}

void UIBasePopup::Hide(bool isForced, Delegate<void()> onHidden) {
    if (!isForced) {
        m_IsClosing = true;
        // Without ShrinksAway the target is the full scale, so an open pop-up merely stays for the
        // length of the tween, and one still growing finishes its growth.
        ScaleContentTo(ShrinksAway() ? Vec3(0) : m_StartContentScale).OnComplete([=, this] { Hide(true, onHidden); });
        return;
    }
    m_IsClosing = m_IsOpened = false;
    m_Controls.GiveBack();
    GetObject().SetActive(false);
    // Called last, when the input is given back and the object is inactive, so the callback may
    // open another pop-up.
    if (onHidden)
        onHidden();
}

Tween& UIBasePopup::ScaleContentTo(const Vec3& scale) {
    constexpr float k_Seconds = 0.2f;
    if (m_ChangeVisibleSequence)
        m_ChangeVisibleSequence->Kill();
    // It starts from the present scale, so hiding halfway through the growth does not jump.
    m_ChangeVisibleSequence = Tween::Start(*this, TweenClock::Unscaled)
                                  .To<Vec3>([this] { return m_ContentRect->LocalScale(); },
                                            [this](Vec3 it) { m_ContentRect->SetLocalScale(it); }, scale, k_Seconds);
    return *m_ChangeVisibleSequence;
}

void UIBasePopup::SelectButton(int index, bool firstOpen) {
    m_ButtonId = index;
    for (int other = 0; const Ref<UIBasePopupButton>& button : m_Buttons)
        button->SetSelected(other++ == index);
    OnButtonSelected(firstOpen);
}

void UIBasePopup::MoveSelection(int direction) {
    if (const int count = int(m_Buttons.size()); Answers())
        SelectButton((m_ButtonId + count + direction) % count, false);
}

void UIBasePopup::OnButtonClicked(int index) {
    if (Answers())
        index == m_ButtonId ? Apply() : SelectButton(index, false);
}

void UIBasePopup::OnBackToGame() {
    if (Answers())
        OnBack();
}

} // namespace game
