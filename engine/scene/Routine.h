// Routines: member functions of components that can wait. Take arguments by value, and after a wait use only those,
// `this` and Refs.
//
//   Routine Door::Close(float delay) { co_await Seconds{delay}; ... }      StartRoutine(Close(2));
//
// One can also wait for a RoutineHandle, an AsyncOperation, or a Routine, which is then started on the same host.
#pragma once

#include "engine/core/AsyncOperation.h"
#include "engine/core/Ref.h"

#include <coroutine>
#include <functional>
#include <utility>
#include <vector>

namespace engine {

class Component;
class Routine;
class RoutineHandle;

struct NextFrame {};
struct EndOfFrame {};
struct NextPhysicsStep {};
struct Seconds {
    float length;
};
struct UnscaledSeconds {
    float length;
};
// These two don't wait at all if there is nothing to wait for.
struct Until {
    std::function<bool()> condition;
};
struct While {
    std::function<bool()> condition;
};

// The promise of a routine: who hosts it and what it waits for.
class RoutineState : public Entity {
public:
    struct Pause {
        bool isOver = false;
        bool await_ready() const noexcept { return isOver; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}
    };

    // The memory of a routine that has ended serves the next one of its size.
    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);

    Routine get_return_object();
    Pause initial_suspend() noexcept { return {}; }
    Pause final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    Pause await_transform(NextFrame);
    Pause await_transform(EndOfFrame);
    Pause await_transform(NextPhysicsStep);
    Pause await_transform(Seconds seconds);
    Pause await_transform(UnscaledSeconds seconds);
    Pause await_transform(Until until);
    Pause await_transform(While during);
    Pause await_transform(AsyncOperation operation);
    Pause await_transform(RoutineHandle other);
    Pause await_transform(Routine other);

private:
    friend class Routines;
    friend class RoutineHandle;
    enum class Wait : uint8_t { Stage, FrameNumber, GameTime, UnscaledTime, Condition };

    bool IsDue();

    Component* m_Host = nullptr; // stops its routines before it goes
    Wait m_Wait = Wait::Stage;
    double m_Deadline = 0;
    std::function<bool()> m_Condition;
    std::vector<Ref<RoutineState>> m_Waiters;
    bool m_IsExecuting = false;
    bool m_IsStopped = false;
};

// A routine that has not been started yet.
class [[nodiscard]] Routine {
public:
    using promise_type = RoutineState;

    Routine(Routine&& other) noexcept : m_Coroutine(std::exchange(other.m_Coroutine, nullptr)) {}
    ~Routine() {
        if (m_Coroutine)
            m_Coroutine.destroy();
    }

private:
    friend class RoutineState;
    friend class Routines;
    explicit Routine(std::coroutine_handle<RoutineState> coroutine) : m_Coroutine(coroutine) {}

    std::coroutine_handle<RoutineState> m_Coroutine;
};

class RoutineHandle {
public:
    bool IsRunning() const { return m_State && !m_State->m_IsStopped; }
    explicit operator bool() const { return IsRunning(); }
    void Stop(); // harmless when it is over

private:
    friend class RoutineState;
    friend class Routines;
    Ref<RoutineState> m_State;
};

// Resumes, guards and frees all routines. Game code goes through Component.
class Routines {
public:
    enum class Stage { Frame, EndOfFrame, PhysicsStep };

    static RoutineHandle Start(Component& host, Routine routine);
    static void Stop(RoutineState& state);
    static void StopAll(Component& host);
    static void Serve(Stage stage);

private:
    static void Resume(RoutineState& state);
    static void Free(RoutineState& state);
};

} // namespace engine
