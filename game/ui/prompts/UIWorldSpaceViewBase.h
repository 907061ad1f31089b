// One look of a prompt in the world. A prompt shows at most one of its views, but tells all of them of its input.
#pragma once

#include "game/Game.h"

namespace game {

class UIGameplayInteractionsBase;

class UIWorldSpaceViewBase : public Component {
    DESCRIBED(UIWorldSpaceViewBase)

    virtual void Init(Ref<UIGameplayInteractionsBase> owner, Delegate<void()> onPopupInteraction) {}
    virtual void SetVisible(bool value) { GetObject().SetActive(value); }
    virtual void OnUIInteractionButton() {}

    // The actions of the pop-up context, for a view that opens a menu.
    virtual void OnSelectUpElement() {}
    virtual void OnSelectDownElement() {}
    virtual void OnAccept() {}
    virtual void OnBackToGame() {}
};

} // namespace game
