/*
 * Runs steps along a line of time. Start hands the tween to Tweens, the building methods place
 * steps, and each Advance runs the steps, then OnUpdate, and at the end OnComplete and OnKill.
 * User functions go through the owner's Guarded, and m_IsOver is checked before each, as any of
 * them may kill the tween.
 */
#include "engine/animation/Tween.h"

#include "engine/animation/Tweens.h"
#include "engine/scene/Component.h"

namespace engine {

namespace {
// Frame times are floats: fifty of 0.02 s must still reach 1 s.
constexpr double k_TimeTolerance = 1e-6;
} // namespace

Tween::Tween(Component& owner, TweenClock clock) : m_Owner(&owner), m_Clock(clock) {}

Tween& Tween::Start(Component& owner, TweenClock clock) {
    return Tweens::Add(std::unique_ptr<Tween>(new Tween(owner, clock)));
}

Tween& Tween::Drive(std::function<void(float)> apply, float seconds, Ease ease) {
    if (m_HasTicked)
        throw std::logic_error("a tween can't get further steps once it has ticked");
    // Taken before Wait moves the beginning of the next step to the end of this one.
    const float begin = m_NextBegin;
    Wait(seconds);
    // Steps with equal ends keep the order in which they were added.
    m_Steps.insert(std::ranges::upper_bound(m_Steps, m_NextBegin, {}, &Step::end),
                   Step{begin, m_NextBegin, ease, std::move(apply)});
    return *this;
}

Tween& Tween::Call(Callback callback) {
    // A step without length is never in the middle of running, so the function is called just
    // once, when its moment is reached.
    return Drive([callback = std::move(callback)](float) { callback ? callback() : void(); }, 0);
}

Tween& Tween::Wait(float seconds) {
    return At(m_NextBegin + std::max(0.0f, seconds));
}

Tween& Tween::At(float seconds) {
    m_NextBegin = std::max(0.0f, seconds);
    // Going back in time with At doesn't shorten the tween.
    m_Duration = std::max(m_Duration, m_NextBegin);
    return *this;
}

Tween& Tween::OnUpdate(Callback callback) {
    m_OnUpdate = std::move(callback);
    return *this;
}

Tween& Tween::OnComplete(Callback callback) {
    m_OnComplete = std::move(callback);
    return *this;
}

Tween& Tween::OnKill(Callback callback) {
    m_OnKill = std::move(callback);
    return *this;
}

void Tween::Kill() {
    if (m_IsOver)
        return;
    // It is over before OnKill runs, so a Kill from in there does nothing. Run would refuse a
    // tween that is over, hence the direct call.
    Discard();
    if (m_OnKill && m_Owner)
        m_Owner->Guarded("a tween", m_OnKill);
}

// Does nothing once the end is reached, so OnComplete may call it without starting over. A tween
// without length still gets its one tick.
void Tween::Complete() {
    if (!m_HasTicked || m_Elapsed < m_Duration)
        Advance(m_Duration);
}

void Tween::Discard() {
    m_IsOver = true;
    Retire();
}

void Tween::Advance(double seconds) {
    m_HasTicked = true;
    const bool reachesEnd = m_Elapsed + seconds + k_TimeTolerance >= m_Duration;
    // Set to the exact duration, so that rounding can't leave the last steps undone.
    m_Elapsed = reachesEnd ? m_Duration : m_Elapsed + seconds;
    Run([this] { RunStepsUntil(Elapsed()); });
    Run(m_OnUpdate);
    if (reachesEnd) {
        Run(m_OnComplete);
        Kill();
    }
}

void Tween::RunStepsUntil(float time) {
    for (Step& step : m_Steps) {
        if (step.isDone || step.end > time + k_TimeTolerance)
            continue;
        // If a tick goes from 0 to 0.8 s, a call at 0.5 s sees a longer step at 0.5 s; only
        // afterwards does that step move on to 0.8 s.
        MoveRunningSteps(step.end); // a call sees the values of its own moment, however long the tick was
        // Marked as done before it is applied, so that completing the tween from inside doesn't
        // run the step twice.
        if (!m_IsOver && !std::exchange(step.isDone, true))
            step.apply(1);
    }
    MoveRunningSteps(time);
}

// Leaves out both ends: the last value belongs to RunStepsUntil, and a step without length would
// divide by zero.
void Tween::MoveRunningSteps(float time) {
    for (Step& step : m_Steps)
        if (!m_IsOver && !step.isDone && step.begin < time && time < step.end)
            step.apply(Eased(step.ease, (time - step.begin) / (step.end - step.begin)));
}

void Tween::Run(const Callback& callback) {
    if (callback && !m_IsOver && !(m_Owner && m_Owner->Guarded("a tween", callback)))
        Kill();
}

} // namespace engine
