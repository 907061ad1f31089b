// The processor time that has gone by since it was made, in milliseconds.
#pragma once

#include <ctime>

namespace bench {

class ProcessorTime {
public:
    double OfThread() const { return Read(CLOCK_THREAD_CPUTIME_ID) - m_Thread; }
    double OfProcess() const { return Read(CLOCK_PROCESS_CPUTIME_ID) - m_Process; }

private:
    static double Read(clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    }

    double m_Thread = Read(CLOCK_THREAD_CPUTIME_ID), m_Process = Read(CLOCK_PROCESS_CPUTIME_ID);
};

} // namespace bench
