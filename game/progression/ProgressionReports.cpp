// The running mission's clock, and what the player is told when it goes wrong.
#include "game/audio/AudioManager.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/foundation/CurrentRun.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/ui/Turn.h"
#include "game/ui/UIManager.h"

namespace game {

namespace {

using Panel = UIGameplayPanelView;

// The flag is touched only once the failure is there, since the test stops at hasFailed. It
// belongs to the caller and stays set until ClearPopupFlags runs at the next start or abort.
void ShowOnce(bool& wasShown, bool hasFailed, void (Panel::*showPopup)()) {
    if (!hasFailed || std::exchange(wasShown, true))
        return;
    // The flag is already set here, so if the gameplay panel isn't available, the popup is not
    // made up for later.
    if (const auto panel = UIManager::GetMenuView<Panel>(UIViewType::Gameplay))
        (panel.Get()->*showPopup)();
}

// Nobody fails in story mode.
void ShowFailureOnce(bool& wasShown, bool hasFailed, void (Panel::*showPopup)()) {
    ShowOnce(wasShown, hasFailed && !CurrentRun::IsStoryMode, showPopup);
}

} // namespace

void ProgressionLogic::OnUpdate() {
    // Neither the mission nor the fast travel clock advances while the player isn't driving.
    if (!Turn::IsDriving())
        return;
    if (m_ActiveMission && m_ActiveMission->HasBegun()) {
        // The update comes first, so that the checks below judge this frame's values and not those
        // of the last.
        m_ActiveMission->OnActiveMissionUpdate();
        TryReportTimeLimitExceeded();
        TryReportDistanceLimitExceeded();
        TryReportCargoDamageExceeded();
        TryReportRepackFailed();
        TryReportForbiddenSkillUsed();
    }
    if (IsFastTravelRunActive())
        m_FastTravelRunTime += Clock::FrameTime();
}

void ProgressionLogic::TryReportTimeLimitExceeded() {
    ShowFailureOnce(m_TimeLimitPopupShown, m_ActiveMission->BasicGoalTimeExceeded(), &Panel::ShowMissionTimeoutPopup);
}

void ProgressionLogic::TryReportDistanceLimitExceeded() {
    ShowFailureOnce(m_DistanceLimitPopupShown, m_ActiveMission->BasicGoalDistanceExceeded(),
                    &Panel::ShowMissionDistancePopup);
}

void ProgressionLogic::TryReportCargoDamageExceeded() {
    // Both ways of failing on cargo lead to one popup. A destroyed package uses the same flag, so
    // the player sees either the damage popup or the destruction popup in a run, not both.
    const bool hasFailed = m_ActiveMission->MissionCargoPercentFailed() || m_ActiveMission->BasicGoalCargoFailed();
    ShowFailureOnce(m_CargoPopupShown, hasFailed, &Panel::ShowMissionDamageLimitPopup);
}

void ProgressionLogic::TryReportRepackFailed() {
    ShowFailureOnce(m_RepackPopupShown, m_ActiveMission->BasicGoalRepackFailed(), &Panel::ShowMissionRepackPopup);
}

void ProgressionLogic::TryReportForbiddenSkillUsed() {
    ShowFailureOnce(m_SkillPopupShown, m_ActiveMission->BasicGoalSkillFailed(), &Panel::ShowMissionSkillPopup);
}

// BeginRun and AbortMission call this, so a new attempt can warn again. FinishRun leaves the flags
// as they are until the next run begins.
void ProgressionLogic::ClearPopupFlags() {
    m_TimeLimitPopupShown = m_DistanceLimitPopupShown = m_CargoPopupShown = false;
    m_RepackPopupShown = m_SkillPopupShown = false;
}

void ProgressionLogic::ReportMissionHandicap(MissionHandicapType handicap) {
    if (m_ActiveMission)
        m_ActiveMission->OnMissionHandicapEncountered(handicap);
}

bool ProgressionLogic::IsLiveCargoOfActiveMission(const std::string& sourceMissionId) const {
    // Cargo of another mission doesn't count, nor does cargo that is lost while the run is already
    // ending.
    return m_ActiveMission && m_ActiveMission->Config()->MissionId == sourceMissionId && !Turn::IsRunEnding();
}

// Story mode needs no check here, for nothing breaks in it.
void ProgressionLogic::ReportMissionPackageDestroyed(const std::string& sourceMissionId) {
    ShowOnce(m_CargoPopupShown, IsLiveCargoOfActiveMission(sourceMissionId), &Panel::ShowMissionCargoDestroyedPopup);
}

// A load that spills makes one sound, not one for each package.
void ProgressionLogic::ReportMissionPackageDropped(const std::string& sourceMissionId) {
    const Ref<AudioManager> audio = AudioManager::Instance();
    if (!audio || !IsLiveCargoOfActiveMission(sourceMissionId))
        return;
    const auto isOfMission = [&](Ref<DroppedPackageController> package) {
        return package && package->PackageSourceMission() == sourceMissionId;
    };
    // Counts the mission's packages among the dropped cargo. The first one gives 1 and plays the
    // sound, the second gives 2 and stays silent. Once they are gone from that list, a new spill
    // is heard again.
    if (std::ranges::count_if(DroppedPackagesController::GetCargo(), isOfMission) == 1)
        audio->PlaySound(audio->Settings->UIMissionCargoDropped, 1, false);
}

} // namespace game
