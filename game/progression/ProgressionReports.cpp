// The running mission's clock, and what the player is told when it goes wrong.
#include "game/audio/AudioManager.h"
#include "game/cargo/DroppedPackagesController.h"
#include "game/foundation/saving/StoryMode.h"
#include "game/foundation/scenes/QuorinSceneManager.h"
#include "game/input/InputController.h"
#include "game/progression/ProgressionLogic.h"
#include "game/ui/UIGameplayPanelView.h"
#include "game/ui/UIManager.h"

namespace game {

namespace {

void ShowOnce(bool& wasShown, bool hasFailed, void (UIGameplayPanelView::*showPopup)()) {
    if (!hasFailed || std::exchange(wasShown, true))
        return;
    if (const auto panel = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay))
        (panel.Get()->*showPopup)();
}

} // namespace

void ProgressionLogic::OnUpdate() {
    if (InputController::IsFadeInProgress || QuorinSceneManager::IsWorldInteractionBlocked() ||
        !InputController::IsDrivingInputActive())
        return;
    if (m_ActiveMission) {
        m_ActiveMission->OnActiveMissionUpdate();
        TryReportFailures();
    }
    if (IsFastTravelRunActive())
        m_FastTravelRunTime += Clock::FrameTime();
}

void ProgressionLogic::TryReportFailures() {
    if (StoryMode::IsEnabled())
        return;
    using Panel = UIGameplayPanelView;
    const MissionKeeper& run = *m_ActiveMission;
    ShowOnce(m_PopupsShown.TimeLimit, run.BasicGoalTimeExceeded(), &Panel::ShowMissionTimeoutPopup);
    ShowOnce(m_PopupsShown.DistanceLimit, run.BasicGoalDistanceExceeded(), &Panel::ShowMissionDistancePopup);
    ShowOnce(m_PopupsShown.Cargo, run.MissionCargoPercentFailed() || run.BasicGoalCargoFailed(),
             &Panel::ShowMissionDamageLimitPopup);
    ShowOnce(m_PopupsShown.Repack, run.BasicGoalRepackFailed(), &Panel::ShowMissionRepackPopup);
    ShowOnce(m_PopupsShown.Skill, run.BasicGoalSkillFailed(), &Panel::ShowMissionSkillPopup);
}

void ProgressionLogic::ReportMissionHandicap(MissionHandicapType handicap) {
    if (m_ActiveMission)
        m_ActiveMission->OnMissionHandicapEncountered(handicap);
}

bool ProgressionLogic::IsLiveCargoOfActiveMission(const std::string& sourceMissionId) const {
    return m_ActiveMission && m_ActiveMission->Config()->MissionId == sourceMissionId &&
           !QuorinSceneManager::IsWorldInteractionBlocked();
}

// Also in story mode: the mission can't be finished any more.
void ProgressionLogic::ReportMissionPackageDestroyed(const std::string& sourceMissionId) {
    ShowOnce(m_PopupsShown.Cargo, IsLiveCargoOfActiveMission(sourceMissionId),
             &UIGameplayPanelView::ShowMissionCargoDestroyedPopup);
}

// A load that spills makes one sound, not one for each package.
void ProgressionLogic::ReportMissionPackageDropped(const std::string& sourceMissionId) {
    const Ref<AudioManager> audio = AudioManager::Instance();
    if (!audio || !IsLiveCargoOfActiveMission(sourceMissionId))
        return;
    const auto isOfMission = [&](Ref<DroppedPackageController> package) {
        return package && package->PackageSourceMission == sourceMissionId;
    };
    if (std::ranges::count_if(DroppedPackagesController::GetCargo(), isOfMission) == 1)
        audio->PlaySound(audio->Settings->UIMissionCargoDropped, 1, false);
}

} // namespace game
