// While a mission is replayed, the world looks as it did when that mission was new. Explore mode hides the ending.
#include "game/progression/ProgressionLogic.h"

namespace game {

// Hides missions and dialogs whose anchor lies at or after the mask point. That point comes from
// one of two sources: the overlay, which a replay or SetProgressionMask sets, or the base mask of
// explore mode. A change to either source has to end in UpdateEffectiveMask, which derives
// m_MaskActive and m_MaskPoint from both. SetReplayOverlay and ClearReplayOverlay leave the
// refresh of the logic to their callers, so a new caller must run RefreshLogic itself.
bool ProgressionLogic::IsMaskedByProgression(Ref<const MissionKeeper> keeper) const {
    return IsProgressionMaskActive() && keeper && !keeper->IsReplayed() &&
           GetProgressionAnchor(keeper->Config()) >= m_MaskPoint;
}

bool ProgressionLogic::IsMaskedByProgression(Ref<const DialogKeeper> keeper) const {
    return IsProgressionMaskActive() && keeper && !m_MaskCompletedDialogs.Contains(keeper->Config()->DialogId) &&
           GetProgressionAnchor(keeper->Config()) >= m_MaskPoint;
}

// The destructor lowers the depth even if the handler throws. A depth instead of a flag lets such
// evaluations nest.
bool ProgressionLogic::EvaluateWithoutMask(const ConditionalHandler& handler) const {
    struct Suspension {
        ~Suspension() { --depth; }
        int& depth;
    } const suspension{++m_MaskSuspendDepth};
    return handler.IsTrueInProgression(*this);
}

ProgressionPoint ProgressionLogic::GetSideMissionCompletePoint(Ref<MissionConfig> mission) const {
    return m_Anchors.SideMissionCompletePoint(mission);
}

ProgressionPoint ProgressionLogic::GetReplayOverlayPoint(Ref<MissionConfig> mission, int missionIndex) const {
    const auto point = mission->IsSideMission ? GetSideMissionCompletePoint(mission) : ProgressionPoint::Origin;
    // A side mission whose complete point is the origin is treated like a main mission and masks
    // from its own start.
    return point.IsOrigin() ? ProgressionPoint::MissionStart(missionIndex) : point;
}

void ProgressionLogic::SetProgressionMask(ProgressionPoint point) {
    SetReplayOverlay(point);
    RefreshLogic(true);
}

void ProgressionLogic::ClearProgressionMask() {
    if (!m_OverlayActive)
        return;
    ClearReplayOverlay();
    RefreshLogic(true);
}

void ProgressionLogic::EnterExploreMode() {
    m_ExploreMode = true;
    if (m_ActiveMission)
        AbortMission(m_ActiveMission->Config());
    ClearReplayOverlay();
    UpdateBaseMask();
    RefreshLogic(true);
}

void ProgressionLogic::SetReplayOverlay(ProgressionPoint point) {
    m_OverlayActive = true;
    m_OverlayPoint = point;
    // Dialogs completed under an earlier overlay must not stay exempt under a new one.
    m_MaskCompletedDialogs.Clear();
    UpdateEffectiveMask();
}

void ProgressionLogic::ClearReplayOverlay() {
    m_OverlayActive = false;
    m_OverlayPoint = ProgressionPoint::Origin;
    m_MaskCompletedDialogs.Clear();
    m_ReplayReturnCheckpoint.clear();
    m_CompletedReplayReturnCheckpoint.clear();
    UpdateEffectiveMask();
}

void ProgressionLogic::RecordDialogCompletedUnderMask(const std::string& dialogId) {
    if (m_OverlayActive && !dialogId.empty())
        m_MaskCompletedDialogs.Insert(dialogId);
}

void ProgressionLogic::UpdateBaseMask() {
    const auto isEndgame = [](const auto& mission) {
        return mission && mission->ConfirmEndgame && !mission->IsSideMission;
    };
    const auto endgame = std::ranges::find_if(m_Content->Missions, isEndgame);
    m_HasBaseMask = m_ExploreMode && endgame != m_Content->Missions.end();
    // If the first endgame mission has index 12, the base mask is MissionStart(12). Without such a
    // mission, explore mode sets no base mask.
    m_BaseMaskPoint =
        m_HasBaseMask ? ProgressionPoint::MissionStart(GetMissionIndex(*endgame)) : ProgressionPoint::Origin;
    UpdateEffectiveMask();
}

void ProgressionLogic::UpdateEffectiveMask() {
    m_MaskActive = m_OverlayActive || m_HasBaseMask;
    // The overlay wins: replaying main mission 3 in explore mode masks from MissionStart(3), and
    // clearing the overlay brings the base point back.
    m_MaskPoint = m_OverlayActive ? m_OverlayPoint : m_BaseMaskPoint;
}

} // namespace game
