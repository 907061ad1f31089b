// Passes the latest of a series of values from one thread to another. Neither ever waits: of three places, each
// thread owns one and swaps it for the third.
#pragma once

#include <array>
#include <atomic>

namespace engine {

template <class T>
class Handover {
public:
    // The giving thread fills the draft, which holds some older value, and gives it.
    T& Draft() { return m_Places[m_Draft]; }
    void Give() { m_Draft = m_Between.exchange(m_Draft | k_Fresh) & ~k_Fresh; }

    // For the taking thread: none unless something has been given since the last time.
    T* Take() {
        if (!(m_Between & k_Fresh))
            return nullptr;
        m_Taken = m_Between.exchange(m_Taken) & ~k_Fresh;
        return &m_Places[m_Taken];
    }

private:
    static constexpr int k_Fresh = 4;

    std::array<T, 3> m_Places;
    int m_Draft = 0, m_Taken = 1;
    std::atomic<int> m_Between = 2;
};

} // namespace engine
