// Switches objects and raises wired events by one condition of the story.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/progression/content/ConditionalHandler.h"

namespace game {

class ProgressionBasedObject final : public Component {
    DESCRIBED(ProgressionBasedObject)

    void OnProgressionStateChanged();

    ConditionalHandler Condition;

private:
    void OnCreate() override;
    void OnDestroy() override { StopWaitingForSummary(); }

    void Initialization();
    void OnMissionSummaryAccepted();
    void StopWaitingForSummary();
    void InvokeConditionEvents(bool conditionIsMet, bool stateHasChangedAfterInit) const;

    bool m_NotUsedYet = false; // it stays as authored
    Ref<Object> m_ShowIfTrue, m_ShowIfFalse;
    WiredEvent<> m_IfTrue, m_IfFalse;
    WiredEvent<> m_IfTrueSkipLoad, m_IfFalseSkipLoad;      // not for the value that the scene starts with
    bool m_DeferEventsUntilMissionSummaryAccepted = false; // those of a change; the objects switch at once

    bool m_Initialized = false;
    std::optional<bool> m_ConditionMet;
    bool m_DeferredInvokePending = false;
};

} // namespace game
