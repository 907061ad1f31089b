// Keeps what is logged while it lives. An error that no test has taken fails the test in the end.
#pragma once

#include "engine/core/Log.h"

#include <mutex>

namespace test {

class LogWatch {
public:
    LogWatch();
    ~LogWatch();

    // Removes the lines of any level that contain the text, and returns how many there were.
    int Take(std::string_view text);
    std::vector<std::string> TakeErrors();

private:
    struct Line {
        engine::LogLevel level;
        std::string text;
    };
    std::mutex m_Lock;
    std::vector<Line> m_Lines;
    engine::LogListener m_Listener;
};

} // namespace test
