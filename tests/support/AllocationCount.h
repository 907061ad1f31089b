// Counts this thread's calls of operator new since it was made.
#pragma once

#include <cstddef>

namespace test {

class AllocationCount {
public:
    size_t Get() const { return Total() - m_AtStart; }

private:
    static size_t Total();
    size_t m_AtStart = Total();
};

} // namespace test
