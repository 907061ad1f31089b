// The log: three levels, written to the terminal and to whoever listens. Safe to call from any thread.
#pragma once

#include "engine/core/Text.h"

#include <functional>

namespace engine {

enum class LogLevel { Info, Warning, Error };

class Log {
public:
    // A pattern as Format takes it; without arguments the text is written as it stands.
    template <class... Args>
    static void Info(std::string_view pattern, const Args&... arguments) {
        Write(LogLevel::Info, Line(pattern, arguments...));
    }
    template <class... Args>
    static void Warning(std::string_view pattern, const Args&... arguments) {
        Write(LogLevel::Warning, Line(pattern, arguments...));
    }
    template <class... Args>
    static void Error(std::string_view pattern, const Args&... arguments) {
        Write(LogLevel::Error, Line(pattern, arguments...));
    }
    static void Write(LogLevel level, std::string_view text);

    // Lines below this level reach the listeners only.
    static void SetTerminalLevel(LogLevel level);

private:
    template <class... Args>
    static std::string Line(std::string_view pattern, const Args&... arguments) {
        return sizeof...(Args) == 0 ? std::string(pattern) : Format(pattern, arguments...);
    }
};

// Hears every line while it lives, on the thread that logs it, one line at a time.
class LogListener {
public:
    using Callback = std::function<void(LogLevel, std::string_view)>;
    explicit LogListener(Callback callback);
    LogListener(const LogListener&) = delete;
    ~LogListener();

private:
    friend class Log;
    Callback m_Callback;
};

} // namespace engine
