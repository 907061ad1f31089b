// Shows a showcase's remaining time now and then, and when it is over the way back to the title.
#pragma once

#include "game/ui/Turn.h"
#include "game/ui/popups/OverlayPopup.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace game {

class UITimerPopup final : public OverlayPopup {
    DESCRIBED(UITimerPopup)

    void BackToMainMenu();

private:
    void OnCreate() override;
    void OnFrame() override;

    void TurnFadeVisible(bool isVisible);
    void DemoTimedOut();
    void TryAsk();

    Ref<Object> m_TimeoutPanel;
    Ref<Text> m_TimerText;
    Ref<Image> m_TimerBackground;
    float m_WarmUpShowDuration = 10; // seconds for which it stays at first
    float m_ShowDuration = 0.2f;     // of a fade

    float m_WarmUpTimer = 0;
    std::optional<int> m_ShownSeconds;
    bool IsVisible = true;
    Turn m_Turn{Turn::Kind::Question};
};

} // namespace game
