// The base of the full-screen panels, of which the interface root shows one at a time.
#pragma once

#include "game/Game.h"

namespace game {

enum class UIViewType { None, MainMenu, Gameplay, PackingView, Journal, DialogueMenu, GarageView };
DESCRIBE_ENUM(UIViewType, None, MainMenu, Gameplay, PackingView, Journal, DialogueMenu, GarageView)

class UIPanelViewBase : public Component {
    DESCRIBED(UIPanelViewBase)

    virtual UIViewType ViewType() const = 0;
    // Once, when the root is set up.
    virtual void Init() { SetVisible(false); }
    // If it is the first panel of its scene, which waits for this.
    virtual Routine BeforeFirstShow() { co_return; }
    // When the root is destroyed: drops subscriptions and references.
    virtual void Clear() = 0;
    // Overrides call this one first.
    virtual void SetVisible(bool isVisible);
    bool IsVisible() const { return m_IsVisible; }

protected:
    virtual void IsVisibleChanged() {}

private:
    bool m_IsVisible = false;
};

} // namespace game
