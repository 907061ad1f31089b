// Times one piece of work again and again. The median counts, so that other programs on the machine matter little.
#pragma once

#include "engine/core/Stopwatch.h"

#include <algorithm>
#include <vector>

namespace bench {

class LapTimes {
public:
    template <class Work>
    void Time(Work&& work) {
        const engine::Stopwatch lap;
        work();
        m_Microseconds.push_back(lap.Milliseconds() * 1000);
    }

    double MedianMicroseconds() {
        std::ranges::sort(m_Microseconds);
        return m_Microseconds[m_Microseconds.size() / 2];
    }

private:
    std::vector<double> m_Microseconds;
};

} // namespace bench
