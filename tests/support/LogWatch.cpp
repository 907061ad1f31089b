/*
 * Collects each logged line under a lock and gives lines out by removing them, so the errors still
 * there at destruction become test failures.
 */
#include "tests/support/LogWatch.h"

#include <gtest/gtest.h>

namespace test {

LogWatch::LogWatch()
    : m_Listener([this](engine::LogLevel level, std::string_view text) {
          const std::lock_guard lock(m_Lock);
          m_Lines.push_back({level, std::string(text)});
      }) {}

LogWatch::~LogWatch() {
    for (const std::string& error : TakeErrors())
        ADD_FAILURE() << "unexpected error in the log: " << error;
}

int LogWatch::Take(std::string_view text) {
    const std::lock_guard lock(m_Lock);
    return int(std::erase_if(m_Lines, [text](const Line& line) { return engine::Contains(line.text, text); }));
}

std::vector<std::string> LogWatch::TakeErrors() {
    const std::lock_guard lock(m_Lock);
    std::vector<std::string> errors;
    // Each error is copied out before it is erased, so a second call returns only what was logged
    // since.
    std::erase_if(m_Lines, [&](const Line& line) {
        if (line.level == engine::LogLevel::Error)
            errors.push_back(line.text);
        return line.level == engine::LogLevel::Error;
    });
    return errors;
}

} // namespace test
