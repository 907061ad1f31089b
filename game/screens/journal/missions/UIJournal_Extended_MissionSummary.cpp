/*
 * Shows a mission's sheet and cargo, with a stamp for each of its two goals. Init and
 * RecordIsExtendedViewVisible may come in either order: Init sets the stamps at rest if the page
 * is already visible, and becoming visible plays them for the mission that Init stored. Hide
 * forgets the mission, and Job gives null from then on.
 */
#include "game/screens/journal/missions/UIJournal_Extended_MissionSummary.h"

#include "engine/animation/Animator.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/cargo/UIJournal_CargoDisplay.h"
#include "game/screens/journal/missions/UIJournal_MissionSheet.h"

namespace game {

DESCRIBE(UIJournal_Extended_MissionSummary) {
    BASE(UIJournalExtendedViewBase);
    FIELD(m_Sheet);
    FIELD(m_CargoDisplay);
    FIELD(m_Status_BasicGoalAnimator);
    FIELD(m_Status_AdditionalGoalAnimator);
    FIELD(m_ButtonsContent);
    FIELD(m_LeaveButton);
    OPERATION(Job);
}

void UIJournal_Extended_MissionSummary::Init(Ref<MissionConfig> missionConfig, bool showButtons) {
    // Has to come before Job() below, which looks the keeper up by this mission.
    m_CurrentMission = missionConfig;
    m_Sheet->Show(missionConfig);
    m_CargoDisplay->GenerateCargo(*Job());
    m_ButtonsContent->SetActive(showButtons);
    m_LeaveButton->SetActive(!showButtons);
    if (m_IsExtendedViewVisible)
        ApplyGoalStatusAnimations(false);
}

void UIJournal_Extended_MissionSummary::Hide() {
    UIJournalExtendedViewBase::Hide();
    m_CurrentMission = nullptr;
}

void UIJournal_Extended_MissionSummary::RecordIsExtendedViewVisible(bool isVisible) {
    m_IsExtendedViewVisible = isVisible;
    // With no mission Job() is null, and the stamps would read through it.
    if (isVisible && m_CurrentMission)
        ApplyGoalStatusAnimations(true);
}

Ref<MissionKeeper> UIJournal_Extended_MissionSummary::Job() const {
    return m_CurrentMission ? ContentManager::ProgressionLogic()->GetMission(m_CurrentMission->MissionId) : nullptr;
}

void UIJournal_Extended_MissionSummary::ApplyGoalStatusAnimations(bool animated) {
    const MissionKeeper& keeper = *Job();
    // A goal that is met while the mission is still under way gets no stamp yet.
    ApplyGoalStatus(m_Status_BasicGoalAnimator, keeper.IsProgressionComplete() && keeper.BasicGoalIsMet(), animated);
    ApplyGoalStatus(m_Status_AdditionalGoalAnimator, keeper.IsProgressionComplete() && keeper.MedalGoalIsMet(),
                    animated);
}

void UIJournal_Extended_MissionSummary::ApplyGoalStatus(Ref<Animator> stamp, bool isSuccess, bool animated) {
    if (!stamp)
        return;
    // Switched before the check for an active animator, so that the parts are right even when
    // nothing can be played.
    for (const std::string_view name : {StampMaskName, StampShadowName})
        if (const Ref<Object> part = stamp->GetObject().FindChild(name))
            part->SetActive(isSuccess);
    if (!stamp->IsActiveAndEnabled())
        return;
    if (isSuccess)
        stamp->Play(animated ? StateKeySuccess : StateKeySuccessLoop);
    else
        stamp->PlayFrom(StateKeyNone, animated ? 0 : 1); // at its end, an old miss is not heard again
}

} // namespace game
