/*
 * Replaces the address rule of the base class: the button shows only while GameProgressController
 * says that exploring is available.
 */
#include "game/screens/title/UIMainMenuButton_ExploreValley.h"

#include "game/session/GameProgressController.h"

namespace game {

DESCRIBE(UIMainMenuButton_ExploreValley) {
    BASE(UIMainMenuButton);
}

void UIMainMenuButton_ExploreValley::RefreshAvailability() {
    GetObject().SetActive(GameProgressController::IsExploreAvailable());
}

} // namespace game
