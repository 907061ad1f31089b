// Times one piece of work again and again. The median counts, so that other programs on the machine matter little.
#pragma once

#include <algorithm>
#include <chrono>
#include <vector>

namespace bench {

class Stopwatch {
public:
    template <class Work>
    void Time(Work&& work) {
        const auto start = std::chrono::steady_clock::now();
        work();
        m_Laps.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
    }

    double MedianMicroseconds() {
        std::ranges::sort(m_Laps);
        return m_Laps[m_Laps.size() / 2];
    }

private:
    std::vector<double> m_Laps;
};

} // namespace bench
