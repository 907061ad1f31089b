// The heads-up display. Not built yet: it shows nothing.
#pragma once

#include "game/foundation/kinds/KillReason.h"
#include "game/ui/UIPanelViewBase.h"

namespace game {

class UIGameplayPanelView : public UIPanelViewBase {
public:
    void ShowKillScreen(KillReason reason) {}
    void ShowKillzoneUI(const std::string& sceneName) {}
    void ShowMissionTimeoutPopup() {}
    void ShowMissionDistancePopup() {}
    void ShowMissionDamageLimitPopup() {}
    void ShowMissionRepackPopup() {}
    void ShowMissionSkillPopup() {}
    void ShowMissionCargoDestroyedPopup() {}
    void ShowMissionBossPopup() {}
    void UpdateNotification(std::string_view text, bool hideIcon) {}
    void SetHudHidden(bool hidden) {}
    void SetSkillsHidden(bool hidden) {}
};

} // namespace game
