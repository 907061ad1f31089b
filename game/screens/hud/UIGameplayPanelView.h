// The heads-up display. Not built yet: no scene has one, so nobody finds it.
#pragma once

#include "game/ui/UIPanelViewBase.h"

namespace game {

class UIGameplayPanelView : public UIPanelViewBase {
public:
    void ShowMissionTimeoutPopup() {}
    void ShowMissionDistancePopup() {}
    void ShowMissionDamageLimitPopup() {}
    void ShowMissionRepackPopup() {}
    void ShowMissionSkillPopup() {}
    void ShowMissionCargoDestroyedPopup() {}
};

} // namespace game
