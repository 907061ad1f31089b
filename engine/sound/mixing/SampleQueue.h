// Passes samples from one thread to another. Neither ever waits: what finds no room is lost.
#pragma once

#include <atomic>
#include <span>
#include <vector>

namespace engine {

class SampleQueue {
public:
    explicit SampleQueue(size_t capacity) : m_Ring(capacity) {}

    void Push(std::span<const float> samples) {
        size_t next = m_Pushed;
        if (next - m_Popped + samples.size() > m_Ring.size())
            return;
        for (const float sample : samples)
            m_Ring[next++ % m_Ring.size()] = sample;
        m_Pushed = next;
    }

    void PopAllInto(std::vector<float>& samples) {
        const size_t end = m_Pushed;
        for (size_t next = m_Popped; next < end; ++next)
            samples.push_back(m_Ring[next % m_Ring.size()]);
        m_Popped = end;
    }

private:
    std::vector<float> m_Ring;
    std::atomic<size_t> m_Pushed = 0, m_Popped = 0;
};

} // namespace engine
