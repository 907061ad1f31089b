// The base of the garage's own pop-ups, which stand apart from the queue of the pop-up service: a column of buttons.
// Up and down move the selection; Accept, or a click on the selected button, applies it.
#pragma once

#include "game/input/ActionHandlers.h"
#include "game/input/InputHold.h"

namespace engine {
class Tween;
} // namespace engine

namespace game {

class UIBasePopupButton;

class UIBasePopup : public Component {
    DESCRIBED(UIBasePopup)

    // These bracket its life. It begins hidden.
    void Init();
    void Clear();

    virtual void Show();
    // Forced, it is gone at once.
    void Hide(bool isForced, Delegate<void()> onHidden = {});
    bool IsOpened() const { return m_IsOpened; }

protected:
    void SelectButton(int index, bool firstOpen);
    virtual void OnButtonSelected(bool firstOpen) {}
    virtual void Apply() = 0;
    virtual void OnBack() { Hide(false); }
    virtual bool ShrinksAway() const { return false; } // otherwise it lingers as long

    std::vector<Ref<UIBasePopupButton>> m_Buttons;

    int m_ButtonId = -1;

private:
    void OnCreate() override { m_StartContentScale = m_ContentRect->LocalScale(); }
    bool Answers() const { return m_IsOpened && !m_IsClosing; }
    void OnBackToGame();
    void MoveSelection(int direction);
    void OnButtonClicked(int index);
    Tween& ScaleContentTo(const Vec3& scale);

    Ref<Object> m_ContentRect;

    ActionHandlers m_Input;
    InputHold m_Controls;
    bool m_IsOpened = false, m_IsClosing = false;
    Vec3 m_StartContentScale{1};
    Ref<Tween> m_ChangeVisibleSequence;
};

} // namespace game
