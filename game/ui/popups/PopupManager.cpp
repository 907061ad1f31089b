// Not built yet: there are no windows, so requests are dropped.
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(PopupManager) {
    BASE(Component);
    OPERATION(IsShowing);
}

bool PopupManager::HidesGameplayTouchHud() {
    return false;
}

bool PopupManager::IsExchangeShown() {
    return false;
}

void PopupManager::ShowAuto(std::string, float, Ref<Sprite>, float, std::optional<Color>) {}

void PopupManager::ShowConfirm(std::string, Delegate<void()>, std::string, Ref<Sprite>, float, bool,
                               std::optional<Color>) {}

void PopupManager::ShowChoice(std::string, std::vector<PopupChoice>, Delegate<void(int)>, Ref<Sprite>, float, bool,
                              std::optional<Color>, PopupLayout) {}

void PopupManager::ShowList(PopupLayout, std::string, std::vector<PopupListEntry>, std::string, Delegate<void(int)>,
                            int, std::vector<std::string>) {}

void PopupManager::ShowExchange(std::string, Ref<PlayerSetup>, Delegate<void(bool)>) {}

void PopupManager::RunAfterPopups(Delegate<void()> action) {
    if (action)
        action();
}

} // namespace game
