// The interface root's list of the prompts in the world, and which of them answers the interaction button.
#pragma once

#include "game/ui/prompts/UIGameplayInteractionsBase.h"

namespace game {

class GameplayPopups {
public:
    using Popup = Ref<UIGameplayInteractionsBase>;

    void Register(Popup popup);
    void Unregister(Popup popup) { std::erase(m_RegisteredPopups, popup); }
    // Until the next switch of view; also those that register meanwhile.
    void Hide();
    void OnViewSwitched(bool isGameplay);

    bool IsAnyReady() const;
    bool IsAnyConsuming() const;
    // Of those that are ready: the highest priority, then the nearest, then the earliest. Chosen once a frame.
    Popup Focused(const Vec3& truckPosition);

private:
    void TellAll(bool isMainViewVisible);

    std::vector<Popup> m_RegisteredPopups;
    bool m_GameplayPopupsHidden = false;
    Popup m_FocusedPopup;
    int m_FocusedPopupFrame = -1;
};

} // namespace game
