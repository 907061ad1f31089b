// The title: the game's name over the village, and one prompt that starts the game.
#pragma once

#include "game/ui/UIPanelViewBase.h"

namespace engine {
class InputAction;
class Rectangle;
} // namespace engine

namespace game {

class UIMainMenuPanelView : public UIPanelViewBase {
    DESCRIBED(UIMainMenuPanelView)

    UIViewType ViewType() const override { return UIViewType::MainMenu; }
    void Clear() override;

private:
    void IsVisibleChanged() override;
    void OnFrame() override;
    void OnAccept(InputAction&) { StartGame(); }
    void StartGame();

    Ref<Rectangle> m_PromptFace; // sinks into its lip when pressed
};

} // namespace game
