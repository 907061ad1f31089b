// The running mission's clock, and what the player is told when it goes wrong.
#include "game/audio/AudioManager.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/foundation/CurrentRun.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/Turn.h"
#include "game/ui/UIManager.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

namespace {

using Panel = UIGameplayPanelView;

void ShowOnce(bool& wasShown, bool hasFailed, void (Panel::*showPopup)()) {
    if (!hasFailed || std::exchange(wasShown, true))
        return;
    if (const auto panel = UIManager::GetMenuView<Panel>(UIViewType::Gameplay))
        (panel.Get()->*showPopup)();
}

// Nobody fails in story mode.
void ShowFailureOnce(bool& wasShown, bool hasFailed, void (Panel::*showPopup)()) {
    ShowOnce(wasShown, hasFailed && !CurrentRun::IsStoryMode, showPopup);
}

// As the crow flies from gate to gate: nobody gets there on fewer. 0 if no gate leads there.
float MetresBetween(const SceneConfig& from, const Vec3& start, const SceneConfig& to, const Vec3& end) {
    if (&from == &to)
        return Distance(start, end);
    const SceneGatePOI* gate = from.GateTowards(to);
    const SceneGatePOI* other = gate ? gate->TargetConfig->FindSceneGate(gate->TargetSceneGatePOI) : nullptr;
    return other ? Distance(start, gate->PositionOnScene) +
                       MetresBetween(*gate->TargetConfig, other->PositionOnScene, to, end)
                 : 0;
}

} // namespace

void ProgressionLogic::OnUpdate() {
    if (!Turn::IsDriving())
        return;
    if (m_ActiveMission) {
        m_ActiveMission->OnActiveMissionUpdate(IsOnTheWay());
        TryReportTimeLimitExceeded();
        TryReportDistanceLimitExceeded();
        TryReportCargoDamageExceeded();
        TryReportRepackFailed();
        TryReportForbiddenSkillUsed();
    }
    if (IsFastTravelRunActive())
        m_FastTravelRunTime += Clock::FrameTime();
}

// From the first pedal until the truck is where the job goes on: whoever gets there in time may take time to stop.
bool ProgressionLogic::IsOnTheWay() {
    if (std::exchange(m_IsAtStopOfJob, false))
        return false;
    if (m_ActiveMission->Log().ElapsedMissionTime() > 0)
        return true;
    const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle();
    return vehicle && std::max(vehicle->input->Throttle(), vehicle->input->Brakes()) > 0;
}

void ProgressionLogic::TryReportTimeLimitExceeded() {
    ShowFailureOnce(m_TimeLimitPopupShown, m_ActiveMission->BasicGoalTimeExceeded(), &Panel::ShowMissionTimeoutPopup);
}

void ProgressionLogic::TryReportDistanceLimitExceeded() {
    ShowFailureOnce(m_DistanceLimitPopupShown, m_ActiveMission->BasicGoalDistanceExceeded(),
                    &Panel::ShowMissionDistancePopup);
}

void ProgressionLogic::TryReportCargoDamageExceeded() {
    const bool hasFailed = m_ActiveMission->MissionCargoPercentFailed() || m_ActiveMission->BasicGoalCargoFailed();
    ShowFailureOnce(m_CargoPopupShown, hasFailed, &Panel::ShowMissionDamageLimitPopup);
}

void ProgressionLogic::TryReportRepackFailed() {
    ShowFailureOnce(m_RepackPopupShown, m_ActiveMission->BasicGoalRepackFailed(), &Panel::ShowMissionRepackPopup);
}

void ProgressionLogic::TryReportForbiddenSkillUsed() {
    ShowFailureOnce(m_SkillPopupShown, m_ActiveMission->BasicGoalSkillFailed(), &Panel::ShowMissionSkillPopup);
}

bool ProgressionLogic::IsActiveMissionLost() const {
    constexpr float k_FastestSpeed = 25; // m/s
    if (!m_ActiveMission || CurrentRun::IsStoryMode)
        return false;
    const MissionKeeper& run = *m_ActiveMission;
    const MissionConfig& mission = *run.Config();
    if (run.BasicGoalTimeExceeded() || run.BasicGoalDistanceExceeded() || run.MissionCargoPercentFailed() ||
        run.BasicGoalCargoFailed() || run.BasicGoalRepackFailed() || run.BasicGoalSkillFailed())
        return true;
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (mission.BasicGoal.Type != MedalType::Time || !truck || !m_ActiveScene)
        return false;
    const float secondsLeft = float(mission.BasicGoal.TimeLimit) - run.Log().ElapsedMissionTime();
    const Vec3 here = truck->GetObject().Position();
    const auto isOutOfReach = [&](const MissionStep& step) {
        const POI* place = step.SceneConfig ? step.SceneConfig->FindPOI(step.POI) : nullptr;
        return place && MetresBetween(*m_ActiveScene, here, *step.SceneConfig, place->PositionOnScene) >
                            secondsLeft * k_FastestSpeed;
    };
    bool isLost = false;
    for (int index = 0; index < mission.StepCount(); ++index) {
        const MissionStep& step = mission.Steps[index];
        if (run.IsStepComplete(index))
            continue;
        if (isOutOfReach(step))
            isLost = true;
        else if (step.SpecialSettings && step.CompleteAllActiveSteps) // it stands in for the others
            return false;
    }
    return isLost;
}

void ProgressionLogic::ClearPopupFlags() {
    m_TimeLimitPopupShown = m_DistanceLimitPopupShown = m_CargoPopupShown = false;
    m_RepackPopupShown = m_SkillPopupShown = false;
}

void ProgressionLogic::ReportMissionHandicap(MissionHandicapType handicap) {
    if (m_ActiveMission)
        m_ActiveMission->OnMissionHandicapEncountered(handicap);
}

bool ProgressionLogic::IsLiveCargoOfActiveMission(const std::string& sourceMissionId) const {
    return m_ActiveMission && m_ActiveMission->Config()->MissionId == sourceMissionId && !Turn::IsRunEnding();
}

// Also in story mode: the mission can't be finished any more.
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
    if (std::ranges::count_if(DroppedPackagesController::GetCargo(), isOfMission) == 1)
        audio->PlaySound(audio->Settings->UIMissionCargoDropped, 1, false);
}

} // namespace game
