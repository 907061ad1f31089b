// What the developers' buttons are wired to, to get from one panel to another.
#pragma once

#include "game/ui/UIPanelViewBase.h"

namespace game {

class UINavigationUtility : public Component {
    DESCRIBED(UINavigationUtility)

    void SwitchCanvas(UIViewType viewType);
    void SwitchToGarage();

private:
    void OnFirstFrame() override;

    bool m_IsGarageButton = false; // then it is shown only where it is asked for and there is a garage
};

} // namespace game
