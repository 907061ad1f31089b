/*
 * Passes button presses on to the UI manager and the garage panel, and decides once whether its
 * own object is shown.
 */
#include "game/devtools/UINavigationUtility.h"

#include "game/devtools/GarageCheats.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UINavigationUtility) {
    BASE(Component);
    FIELD(m_IsGarageButton);
    OPERATION(SwitchCanvas);
    OPERATION(SwitchToGarage);
}

void UINavigationUtility::SwitchCanvas(UIViewType viewType) {
    UIManager::SwitchCanvas(viewType);
}

void UINavigationUtility::SwitchToGarage() {
    // Without a garage view the press does nothing.
    if (const Ref<UIGaragePanelView> garage = UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView))
        garage->OpenGarage();
}

void UINavigationUtility::OnFirstFrame() {
    // Looked at on the first frame only, so a later change of either condition doesn't show or
    // hide the button.
    if (m_IsGarageButton)
        GetObject().SetActive(GarageCheats::IsGarageButtonVisible() && GarageManager::Instance());
}

} // namespace game
