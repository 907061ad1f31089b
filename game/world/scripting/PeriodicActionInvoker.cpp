/*
 * A two-state timer: a countdown runs on frame time, and at zero the pause turns into an action or
 * the action into a pause, each drawing its next length from its own range. Enabling begins with a
 * fresh pause, and disabling ends a running action at once.
 */
#include "game/world/scripting/PeriodicActionInvoker.h"

#include "engine/core/Random.h"

namespace game {

DESCRIBE(PeriodicActionInvoker::ExtraEvent) {
    FIELD(OnExtraActionStarted);
    FIELD(OnExtraActionEnded);
}

DESCRIBE(PeriodicActionInvoker) {
    BASE(Component);
    FIELD(OnActionStarted);
    FIELD(OnActionEnded);
    FIELD(TimeBetweenActionsMin);
    FIELD(TimeBetweenActionsMax);
    FIELD(DurationOfActionMin);
    FIELD(DurationOfActionMax);
    FIELD(RandomExtraEvents);
    STATE(m_InAction);
    OPERATION(RequestNewTimeBetweenActions);
    OPERATION(GetNewDuration);
}

float PeriodicActionInvoker::RequestNewTimeBetweenActions() const {
    return Random::Range(TimeBetweenActionsMin, TimeBetweenActionsMax);
}

float PeriodicActionInvoker::GetNewDuration() const {
    return Random::Range(DurationOfActionMin, DurationOfActionMax);
}

void PeriodicActionInvoker::OnEnable() {
    m_TimeToChange = RequestNewTimeBetweenActions();
}

// The extra event gets no end.
void PeriodicActionInvoker::OnDisable() {
    // Clearing the flag as it is read gives each running action one end, and none is raised if it
    // was pausing.
    if (std::exchange(m_InAction, false))
        OnActionEnded.Raise();
}

void PeriodicActionInvoker::OnFrame() {
    m_TimeToChange -= Clock::FrameTime();
    // At most one change comes per frame, and the overrun is dropped: at -0.2 s the next phase
    // still gets its full length.
    if (m_TimeToChange <= 0)
        m_InAction ? EndAction() : StartAction();
}

void PeriodicActionInvoker::StartAction() {
    m_InAction = true;
    m_TimeToChange = GetNewDuration();
    OnActionStarted.Raise();
    if (RandomExtraEvents.empty())
        return;
    m_ExtraRandomEventStarted = Random::Range(0, int(RandomExtraEvents.size()));
    RandomExtraEvents[m_ExtraRandomEventStarted].OnExtraActionStarted.Raise();
}

void PeriodicActionInvoker::EndAction() {
    // State and timer change before the event, so a handler that disables this component doesn't
    // make OnDisable raise the end a second time.
    m_InAction = false;
    m_TimeToChange = RequestNewTimeBetweenActions();
    OnActionEnded.Raise();
    // Stays at -1 when the action began without extra events, and then there is nothing to end.
    if (const int extra = std::exchange(m_ExtraRandomEventStarted, -1); extra >= 0)
        RandomExtraEvents[extra].OnExtraActionEnded.Raise();
}

} // namespace game
