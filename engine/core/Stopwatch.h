// The machine's own time, for reports of how long something took. Game logic uses Clock.
#pragma once

#include <chrono>

namespace engine {

class Stopwatch {
public:
    double Seconds() const { return std::chrono::duration<double>(std::chrono::steady_clock::now() - m_Start).count(); }
    double Milliseconds() const { return Seconds() * 1000; }

private:
    std::chrono::steady_clock::time_point m_Start = std::chrono::steady_clock::now();
};

} // namespace engine
