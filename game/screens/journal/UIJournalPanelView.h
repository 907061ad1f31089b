// The journal: the pause menu, and the frame around a mission's offer and its summary.
// Not built yet: no scene has the panel, and it opens nothing.
#pragma once

#include "game/screens/journal/UIJournalViewType.h"
#include "game/ui/UIPanelViewBase.h"

namespace game {

class MissionConfig;

class UIJournalPanelView final : public UIPanelViewBase {
public:
    UIViewType ViewType() const override { return UIViewType::Journal; }
    void Clear() override {}

    bool IsPaused() const { return false; } // open or opening
    bool IsAdditionalViewEnabled() const { return false; }
    UIJournalViewType CurrentViewType() const { return UIJournalViewType::NotDefined; }

    // Opening. The callbacks run once the journal has closed again.
    void OnPausePerformed() {}
    void ShowCommission(Ref<MissionConfig> missionConfig, Delegate<void(bool)> onComplete) {}
    void ShowMissionDetails(Ref<MissionConfig> missionConfig, Delegate<void()> onResultAccepted,
                            Delegate<void()> onMissionReplayed) {}
    void ShowAdditionalView(UIJournalViewType viewType) {}
    void ShowView(int viewId) {}
    void BackToGame(Delegate<void()> onComplete = {}) {}

    static void ResetSelectedCategory() {}
};

} // namespace game
