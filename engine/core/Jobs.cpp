#include "engine/core/Jobs.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace engine {
namespace {

constexpr int k_MostWorkers = 2; // the loops are short, and a software rasteriser wants the cores

struct Loop {
    void TakePart() {
        for (int first; (first = next.fetch_add(batch)) < count;)
            for (int index = first; index < std::min(first + batch, count); ++index)
                call(body, index);
    }

    int count, batch;
    const void* body;
    void (*call)(const void*, int);
    std::atomic<int> next = 0;
};

// Nobody waits for a worker to wake: one that comes late finds the loop gone.
class Crew {
public:
    Crew() {
        for (int i = 0; i < std::min(k_MostWorkers, int(std::thread::hardware_concurrency()) - 1); ++i)
            std::thread([this] { Work(); }).detach();
    }

    void Run(Loop& loop) {
        std::unique_lock lock(m_Mutex);
        m_Loop = &loop;
        lock.unlock();
        m_Offered.notify_all();
        loop.TakePart();
        lock.lock();
        m_Loop = nullptr;
        m_Left.wait(lock, [this] { return m_Helping == 0; });
    }

private:
    [[noreturn]] void Work() {
        for (std::unique_lock lock(m_Mutex);;) {
            m_Offered.wait(lock, [this] { return m_Loop && m_Loop->next < m_Loop->count; });
            Loop& loop = *m_Loop;
            ++m_Helping;
            lock.unlock();
            loop.TakePart();
            lock.lock();
            --m_Helping;
            m_Left.notify_one();
        }
    }

    std::mutex m_Mutex;
    std::condition_variable m_Offered, m_Left;
    Loop* m_Loop = nullptr;
    int m_Helping = 0;
};

} // namespace

void Jobs::Run(int count, int batch, const void* body, void (*call)(const void*, int)) {
    static Crew* const s_Crew = new Crew; // never ended: its threads sleep until the process is gone
    Loop loop{count, std::max(batch, 1), body, call};
    s_Crew->Run(loop);
}

} // namespace engine
