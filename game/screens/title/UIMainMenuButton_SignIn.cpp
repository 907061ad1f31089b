/*
 * Keeps the sign-in button hidden until the mediator asks for it, then follows each change.
 */
#include "game/screens/title/UIMainMenuButton_SignIn.h"

#include "game/foundation/GeneralMediator.h"
#include "game/screens/title/UIMainMenuPanelView.h"

namespace game {

DESCRIBE(UIMainMenuButton_SignIn) {
    BASE(UIMainMenuButton);
}

void UIMainMenuButton_SignIn::Init(UIMainMenuPanelView& owner) {
    UIMainMenuButton::Init(owner);
    GetObject().SetActive(false);
    GeneralMediator::SignInButtonVisibilityChanged.Subscribe(this, [this, &owner](bool isVisible) {
        GetObject().SetActive(isVisible);
        // Hiding the selected button would leave the selection on something unseen, so the panel
        // picks another.
        owner.KeepSelectionValid();
    });
}

void UIMainMenuButton_SignIn::Clear() {
    // The handler holds a reference to the panel and must not outlive it.
    GeneralMediator::SignInButtonVisibilityChanged.UnsubscribeAllOf(this);
}

} // namespace game
