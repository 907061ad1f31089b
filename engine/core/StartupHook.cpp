/*
 * Chains hooks as they are constructed and runs those of one moment, the last constructed first.
 */
#include "engine/core/StartupHook.h"

#include "engine/core/Log.h"

#include <utility>

namespace engine {

namespace {
const StartupHook* s_First = nullptr;
}

StartupHook::StartupHook(StartupMoment moment, const char* name, void (*function)())
    : m_Moment(moment), m_Name(name), m_Function(function), m_Next(std::exchange(s_First, this)) {}

void StartupHook::RunAll(StartupMoment moment) {
    for (const StartupHook* hook = s_First; hook; hook = hook->m_Next) {
        // Caught for each hook, so that one failure is logged and the remaining hooks still run.
        try {
            if (hook->m_Moment == moment)
                hook->m_Function();
        } catch (const std::exception& error) {
            Log::Error("Start-up hook {} failed: {}", hook->m_Name, error.what());
        }
    }
}

} // namespace engine
