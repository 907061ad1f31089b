// The base of the rows and buttons of the settings, one of which is selected at a time.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "game/Game.h"
#include "game/ui/Palette.h"

namespace engine {
class Graphic;
}

namespace game {

class UISettingsButtonsContainer;

class UISettingsElementBase : public Component, public PointerHandler {
    DESCRIBED(UISettingsElementBase)

    virtual void Initialize(UISettingsButtonsContainer& owner, int index);
    // Shows the value in force, and whether it is selected.
    virtual void Refresh() { ShowSelection(); }
    virtual void SetSelected(bool value);
    virtual void Submit() {}
    virtual void Close() {}

    bool IsSelected() const { return m_IsSelected; }
    bool IsAvailableToSelect() const { return GetObject().IsActive(); }
    virtual bool IsAvailableToClick() const { return false; }
    Ref<UISettingsButtonsContainer> Owner() const { return m_Owner; }
    int ElementIndex() const { return m_ElementIndex; }

protected:
    Color TextColor() const { return m_IsSelected ? m_SelectedTextColor : m_DefaultTextColor; }
    static void Dye(Ref<Graphic> graphic, Color color);

private:
    // The selection follows the mouse and the finger.
    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Hover; }
    void OnPointerEnter(const PointerEvent& event) override;
    void ShowSelection();

    Ref<Graphic> m_SelectedImage;
    Color m_DefaultImageColor = Palette::k_Ink.WithAlpha(0.88f), m_SelectedImageColor = Palette::k_Cream;
    Ref<Graphic> m_TitleText;
    Color m_DefaultTextColor = Palette::k_Cream, m_SelectedTextColor = Palette::k_Ink;
    std::vector<Ref<Graphic>> m_TextColored; // as the title
    Ref<Object> m_FocusMark;                 // active while selected

    bool m_IsSelected = false;
    Ref<UISettingsButtonsContainer> m_Owner;
    int m_ElementIndex = -1;
};

} // namespace game
