/*
 * Waits for the MapPoints layer of the start-up, then evaluates Condition, and does so again
 * whenever progression reports a change. A new value switches the two objects at once and raises
 * events, either right away or when the mission summary is accepted. m_ConditionMet holds the last
 * value, so reports that don't alter it do nothing.
 */
#include "game/world/story/ProgressionBasedObject.h"

#include "game/foundation/GeneralMediator.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"

namespace game {

DESCRIBE(ProgressionBasedObject) {
    BASE(Component);
    FIELD(m_NotUsedYet);
    FIELD(Condition);
    FIELD(m_ShowIfTrue);
    FIELD(m_ShowIfFalse);
    FIELD(m_IfTrue);
    FIELD(m_IfFalse);
    FIELD(m_IfTrueSkipLoad);
    FIELD(m_IfFalseSkipLoad);
    FIELD(m_DeferEventsUntilMissionSummaryAccepted);
}

void ProgressionBasedObject::OnCreate() {
    if (!m_NotUsedYet)
        Core::GameInitializer::Register(Core::InitLayer::MapPoints, {this, &ProgressionBasedObject::Initialization});
}

void ProgressionBasedObject::Initialization() {
    // Must come before the call below, which returns early while this is false.
    m_Initialized = true;
    ContentManager::ProgressionLogic()->RegisterProgressionBasedObject(
        {this, &ProgressionBasedObject::OnProgressionStateChanged});
    OnProgressionStateChanged();
}

void ProgressionBasedObject::OnProgressionStateChanged() {
    if (!m_Initialized)
        return;
    const bool isMet = Condition.IsTrueInProgression(*ContentManager::ProgressionLogic(), this);
    const std::optional<bool> before = std::exchange(m_ConditionMet, isMet);
    // On the first evaluation the old value is empty and equals neither true nor false, so even
    // false gets applied.
    if (before == isMet)
        return;
    if (m_ShowIfTrue)
        m_ShowIfTrue->SetActive(isMet);
    if (m_ShowIfFalse)
        m_ShowIfFalse->SetActive(!isMet);

    if (!before.has_value() || !m_DeferEventsUntilMissionSummaryAccepted)
        InvokeConditionEvents(isMet, before.has_value());
    else if (!std::exchange(m_DeferredInvokePending, true))
        GeneralMediator::MissionSummaryAccepted.Subscribe(this, &ProgressionBasedObject::OnMissionSummaryAccepted);
}

void ProgressionBasedObject::OnMissionSummaryAccepted() {
    // Ends the wait first, so that a change set off by the events can begin a new one. They are
    // raised for the latest value, which may have flipped again since the wait began.
    StopWaitingForSummary();
    InvokeConditionEvents(*m_ConditionMet, true);
}

void ProgressionBasedObject::StopWaitingForSummary() {
    if (std::exchange(m_DeferredInvokePending, false))
        GeneralMediator::MissionSummaryAccepted.Unsubscribe(this, &ProgressionBasedObject::OnMissionSummaryAccepted);
}

void ProgressionBasedObject::InvokeConditionEvents(bool conditionIsMet, bool stateHasChangedAfterInit) const {
    (conditionIsMet ? m_IfTrue : m_IfFalse).Raise();
    if (stateHasChangedAfterInit)
        (conditionIsMet ? m_IfTrueSkipLoad : m_IfFalseSkipLoad).Raise();
}

} // namespace game
