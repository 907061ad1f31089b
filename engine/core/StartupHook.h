// Static functions that run at fixed moments of every start. The order inside a moment is free.
//
//   STARTUP_HOOK(Registration, TimeFreeze::ResetStatics);
#pragma once

namespace engine {

enum class StartupMoment { Registration, BeforeFirstScene, AfterFirstScene };

class StartupHook {
public:
    StartupHook(StartupMoment moment, const char* name, void (*function)());
    static void RunAll(StartupMoment moment);

private:
    StartupMoment m_Moment;
    const char* m_Name;
    void (*m_Function)();
    const StartupHook* m_Next;
};

} // namespace engine

#define ENGINE_PASTE_NOW(a, b) a##b
#define ENGINE_PASTE(a, b) ENGINE_PASTE_NOW(a, b)
#define ENGINE_UNIQUE_NAME(prefix) ENGINE_PASTE(prefix, __COUNTER__)

#define STARTUP_HOOK(moment, function)                                                                                 \
    static const ::engine::StartupHook ENGINE_UNIQUE_NAME(s_Hook)(::engine::StartupMoment::moment, #function, function)
