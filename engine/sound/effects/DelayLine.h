// Remembers the latest samples of a signal.
#pragma once

#include <bit>
#include <cstddef>
#include <vector>

namespace engine {

class DelayLine {
public:
    explicit DelayLine(size_t longestDelay) : m_Samples(std::bit_ceil(longestDelay + 1)) {}

    // 1 is the sample written last.
    float Read(size_t delay) const { return m_Samples[(m_Written - delay) & (m_Samples.size() - 1)]; }
    void Write(float sample) { m_Samples[m_Written++ & (m_Samples.size() - 1)] = sample; }

private:
    std::vector<float> m_Samples;
    size_t m_Written = 0;
};

} // namespace engine
