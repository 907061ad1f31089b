// A button of the title. One that opens a web page is there only if it has an address.
#pragma once

#include "game/Game.h"
#include "game/ui/Palette.h"

namespace engine {
class Button;
class Graphic;
enum class ControlState;
} // namespace engine

namespace game {

class UIMainMenuPanelView;

enum class MainMenuAction { None, Continue, NewGame, Settings, Quit, SignIn, Feedback, CommunityChat, ExploreValley };
DESCRIBE_ENUM(MainMenuAction, None, Continue, NewGame, Settings, Quit, SignIn, Feedback, CommunityChat, ExploreValley)

class UIMainMenuButton : public Component {
    DESCRIBED(UIMainMenuButton)

    virtual void Init(UIMainMenuPanelView& owner);
    virtual void Clear() {}
    // One that is not available is hidden, and the column closes up.
    bool IsAvailable() const { return GetObject().IsActiveSelf(); }
    virtual void RefreshAvailability();

    void SetSelected(bool selected);
    void SetInteractable(bool enabled);
    void SetId(int id) { m_Id = id; }
    void ExecuteThisButton();

    MainMenuAction Action() const { return m_Action; }
    const std::string& Address() const { return m_Address; }
    Ref<Button> ButtonController() const { return m_Button; }

private:
    void OnStateChanged(ControlState state);
    void ApplyColors();

    MainMenuAction m_Action = MainMenuAction::None;
    std::string m_Address; // of the web page
    Ref<Graphic> m_SelectedImage, m_TitleText, m_Icon;
    Ref<Object> m_FocusMark; // active while selected
    Color m_DefaultImageColor = Palette::k_Cream.WithAlpha(0);
    Color m_SelectedImageColor = Palette::k_Cream;
    Color m_DisabledImageColor = Palette::k_Cream.WithAlpha(0);
    Color m_DefaultTextColor = Palette::k_Cream;
    Color m_SelectedTextColor = Palette::k_Ink;
    Color m_DisabledTextColor = Palette::k_Cream.WithAlpha(0.38f);

    Ref<UIMainMenuPanelView> m_Owner;
    Ref<Button> m_Button;
    int m_Id = -1;
    bool m_IsSelected = false;
    bool m_IsDisabled = false;
};

} // namespace game
