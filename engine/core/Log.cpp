/*
 * Sends each log line to the terminal, if its level is high enough, and then to the registered
 * listeners in the order they were constructed. One lock covers the level, the list and the
 * output, so lines from several threads don't mix.
 */
#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

namespace engine {

namespace {
// Recursive, so that a listener's callback may itself log without deadlocking its thread.
std::recursive_mutex s_Lock;
std::vector<LogListener*> s_Listeners;
LogLevel s_TerminalLevel = LogLevel::Info;
} // namespace

void Log::Write(LogLevel level, std::string_view text) {
    constexpr const char* k_Prefixes[] = {"", "warning: ", "error: "};
    const std::lock_guard lock(s_Lock);
    if (level >= s_TerminalLevel) {
        std::printf("%s%.*s\n", k_Prefixes[int(level)], int(text.size()), text.data());
        std::fflush(stdout);
    }
    for (LogListener* listener : s_Listeners)
        listener->m_Callback(level, text);
}

void Log::SetTerminalLevel(LogLevel level) {
    const std::lock_guard lock(s_Lock);
    s_TerminalLevel = level;
}

LogListener::LogListener(Callback callback) : m_Callback(std::move(callback)) {
    const std::lock_guard lock(s_Lock);
    s_Listeners.push_back(this);
}

LogListener::~LogListener() {
    const std::lock_guard lock(s_Lock);
    std::erase(s_Listeners, this);
}

} // namespace engine
