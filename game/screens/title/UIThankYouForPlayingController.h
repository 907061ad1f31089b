// The end screen. A first press only selects its button, so that one meant for a talk does not skip it.
#pragma once

#include "game/input/ActionHandlers.h"

namespace engine {
class Button;
} // namespace engine

namespace game {

class UIThankYouForPlayingController : public Component {
    DESCRIBED(UIThankYouForPlayingController)

    void BackToMenu();

private:
    void OnEnable() override;
    void OnDisable() override { m_Input.Clear(); }
    void Listen();
    void OnAgree();
    void SelectButton();

    Ref<Button> m_BackToMenuButton;
    std::string m_TitleSceneName;

    ActionHandlers m_Input;
    bool m_IsButtonSelected = false;
    int m_SelectedInFrame = -1;
};

} // namespace game
