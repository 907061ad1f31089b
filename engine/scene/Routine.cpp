/*
 * Runs coroutines that pause until a stage, a time, a condition or another routine lets them go
 * on. Start registers the state with its host and resumes it at once. Each co_await goes through
 * an await_transform, which notes what is awaited and enters the state in a stage's list or among
 * another routine's waiters. Serve then resumes what is due in one stage, and Free resumes the
 * waiters of a routine that is over.
 */
#include "engine/scene/Routine.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/asan_interface.h>
#else
#define ASAN_POISON_MEMORY_REGION(memory, size)
#define ASAN_UNPOISON_MEMORY_REGION(memory, size)
#endif

namespace engine {

namespace {

using Coroutine = std::coroutine_handle<RoutineState>;

// For each stage, in the order in which they began to wait.
std::vector<Ref<RoutineState>> s_Waiting[3];

RoutineState::Pause WaitIn(Routines::Stage stage, RoutineState* state) {
    s_Waiting[int(stage)].push_back(state);
    return {};
}

struct SpareFrame {
    SpareFrame* next;
};

constexpr size_t k_FrameGrain = 128; // bytes
// By their size in grains. A larger frame is not kept.
std::array<SpareFrame*, 16> s_SpareFrames{};

// Rounds up: 300 bytes make 3 grains, a block of 384 bytes, so any frame with the same count fits
// into it.
size_t GrainsOf(size_t size) {
    return (size + k_FrameGrain - 1) / k_FrameGrain;
}

} // namespace

void* RoutineState::operator new(size_t size) {
    const size_t grains = GrainsOf(size);
    if (grains >= s_SpareFrames.size() || !s_SpareFrames[grains])
        return ::operator new(grains * k_FrameGrain);
    ASAN_UNPOISON_MEMORY_REGION(s_SpareFrames[grains], size);
    return std::exchange(s_SpareFrames[grains], s_SpareFrames[grains]->next);
}

void RoutineState::operator delete(void* memory, size_t size) {
    const size_t grains = GrainsOf(size);
    if (grains >= s_SpareFrames.size())
        return ::operator delete(memory);
    s_SpareFrames[grains] = new (memory) SpareFrame{s_SpareFrames[grains]};
    ASAN_POISON_MEMORY_REGION(s_SpareFrames[grains] + 1, size - sizeof(SpareFrame));
}

Routine RoutineState::get_return_object() {
    return Routine(Coroutine::from_promise(*this));
}

// After this the coroutine reaches its final suspension, so Resume finds it done and frees it.
void RoutineState::unhandled_exception() {
    m_Host->ReportFailure("a routine");
}

RoutineState::Pause RoutineState::await_transform(NextFrame) {
    m_Wait = Wait::FrameNumber;
    // A wait begun in frame 10 is due from frame 11, even if the Frame stage of 10 is still to be
    // served.
    m_Deadline = Clock::FrameNumber() + 1;
    return WaitIn(Routines::Stage::Frame, this);
}

RoutineState::Pause RoutineState::await_transform(EndOfFrame) {
    m_Wait = Wait::Stage;
    return WaitIn(Routines::Stage::EndOfFrame, this);
}

RoutineState::Pause RoutineState::await_transform(NextPhysicsStep) {
    m_Wait = Wait::Stage;
    return WaitIn(Routines::Stage::PhysicsStep, this);
}

RoutineState::Pause RoutineState::await_transform(Seconds seconds) {
    m_Wait = Wait::GameTime;
    m_Deadline = Clock::ExactGameTime() + seconds.length;
    return WaitIn(Routines::Stage::Frame, this);
}

RoutineState::Pause RoutineState::await_transform(UnscaledSeconds seconds) {
    m_Wait = Wait::UnscaledTime;
    m_Deadline = Clock::ExactUnscaledTime() + seconds.length;
    return WaitIn(Routines::Stage::Frame, this);
}

RoutineState::Pause RoutineState::await_transform(Until until) {
    // A condition that is already true needs no pause. A stopped routine must pause all the same,
    // so that control returns to Resume, which frees it; the condition itself may have stopped it.
    if (m_IsStopped || until.condition())
        return {!m_IsStopped};
    m_Wait = Wait::Condition;
    m_Condition = std::move(until.condition);
    return WaitIn(Routines::Stage::Frame, this);
}

RoutineState::Pause RoutineState::await_transform(While during) {
    return await_transform(Until{std::not_fn(std::move(during.condition))});
}

RoutineState::Pause RoutineState::await_transform(AsyncOperation operation) {
    return await_transform(Until{[operation] { return operation.IsDone(); }});
}

RoutineState::Pause RoutineState::await_transform(RoutineHandle other) {
    if (m_IsStopped || !other.IsRunning())
        return {!m_IsStopped};
    other.m_State->m_Waiters.push_back(this);
    return {};
}

RoutineState::Pause RoutineState::await_transform(Routine other) {
    // Start runs the other up to its first wait. If it is over by then, this routine goes on
    // without a pause.
    return m_IsStopped ? Pause{} : await_transform(Routines::Start(*m_Host, std::move(other)));
}

bool RoutineState::IsDue() {
    switch (m_Wait) {
    case Wait::Stage:
        return true;
    case Wait::FrameNumber:
        return Clock::FrameNumber() >= m_Deadline;
    case Wait::GameTime:
        return Clock::HasCome(m_Deadline, Clock::ExactGameTime());
    case Wait::UnscaledTime:
        return Clock::HasCome(m_Deadline, Clock::ExactUnscaledTime());
    case Wait::Condition:
        break;
    }
    bool isMet = false;
    m_IsExecuting = true; // the condition is the routine's own code and may stop it
    // A condition that fails ends the routine. Stopped counts as due, so that Serve passes it to
    // Resume to be freed.
    if (!m_Host->Guarded("a routine's condition", [&] { isMet = m_Condition(); }))
        m_IsStopped = true;
    m_IsExecuting = false;
    return isMet || m_IsStopped;
}

void RoutineHandle::Stop() {
    if (RoutineState* state = m_State.Get())
        Routines::Stop(*state);
}

RoutineHandle Routines::Start(Component& host, Routine routine) {
    RoutineHandle handle;
    if (!host.CanHostRoutines()) {
        Log::Warning("{} can't start a routine: it is not active", host.Label());
        return handle;
    }
    // Emptying the Routine keeps its destructor from destroying the frame. After the refusal above
    // it still owns the frame, which is destroyed without having run.
    RoutineState& state = std::exchange(routine.m_Coroutine, nullptr).promise();
    state.m_Host = &host;
    host.m_Routines.push_back(&state);
    handle.m_State = &state;
    Resume(state);
    return handle;
}

void Routines::Stop(RoutineState& state) {
    // A frame can't be destroyed while it executes, so then it is only marked, and Resume frees it
    // afterwards.
    state.m_IsStopped = true;
    if (!state.m_IsExecuting)
        Free(state);
}

void Routines::StopAll(Component& host) {
    // All are marked first, so that none goes on because one that it waited for has ended.
    const auto routines = std::exchange(host.m_Routines, {});
    for (const auto& routine : routines)
        routine->m_IsStopped = true;
    // Freeing one resumes its waiters, which frees those marked here, so a later entry may already
    // be gone.
    for (const auto& routine : routines)
        if (routine)
            Stop(*routine);
}

void Routines::Serve(Stage stage) {
    auto& waiting = s_Waiting[int(stage)];
    // The count is fixed beforehand: a routine that waits again is appended and gets its turn at
    // the next Serve. Otherwise one that awaits EndOfFrame in a loop would keep this going
    // forever.
    for (size_t i = 0, count = waiting.size(); i < count; ++i) {
        RoutineState* state = waiting[i].Get();
        if (state && state->IsDue()) {
            waiting[i] = nullptr;
            Resume(*state);
        }
    }
    std::erase(waiting, nullptr);
}

void Routines::Resume(RoutineState& state) {
    const auto coroutine = Coroutine::from_promise(state);
    if (!state.m_Host->CanHostRoutines())
        state.m_IsStopped = true;
    if (!state.m_IsStopped) {
        state.m_IsExecuting = true;
        coroutine.resume();
        state.m_IsExecuting = false;
    }
    if (state.m_IsStopped || coroutine.done())
        Free(state);
}

void Routines::Free(RoutineState& state) {
    // Moved out because the state lies in the frame destroyed below. The waiters go on whether
    // this routine ended or was stopped, and resuming one may free another, hence the test.
    const auto waiters = std::move(state.m_Waiters);
    std::erase(state.m_Host->m_Routines, Ref(&state));
    state.Retire();
    Coroutine::from_promise(state).destroy();
    for (const auto& waiter : waiters)
        if (waiter)
            Resume(*waiter);
}

} // namespace engine
