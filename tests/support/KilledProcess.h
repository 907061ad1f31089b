// Other processes that really run, and are really killed.
#pragma once

#include <chrono>
#include <csignal>
#include <functional>
#include <stdexcept>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <utility>

namespace test {

// Works until it is killed. The work gets a function to say "ready" with, which the constructor waits for.
class KilledProcess {
public:
    explicit KilledProcess(const std::function<void(std::function<void()>)>& work) {
        int ends[2];
        m_Child = ::pipe(ends) == 0 ? ::fork() : -1;
        if (m_Child < 0)
            throw std::runtime_error("can't start a child process");
        if (m_Child == 0) {
            ::alarm(60); // in case the parent is gone
            try {
                work([&] { (void)!::write(ends[1], "!", 1); });
            } catch (...) {
            }
            ::_exit(1);
        }
        ::close(ends[1]);
        char ready = 0;
        (void)!::read(ends[0], &ready, 1);
        ::close(ends[0]);
    }
    KilledProcess(const KilledProcess&) = delete;
    ~KilledProcess() { End(); }

    void Kill() {
        if (const int status = End(); !WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL)
            throw std::runtime_error("the child process ended before it was killed");
    }

private:
    int End() {
        int status = 0;
        if (const pid_t child = std::exchange(m_Child, 0)) {
            ::kill(child, SIGKILL);
            ::waitpid(child, &status, 0);
        }
        return status;
    }

    pid_t m_Child;
};

inline void RunAndKill(std::chrono::microseconds delay, const std::function<void(std::function<void()>)>& work) {
    KilledProcess process(work);
    std::this_thread::sleep_for(delay);
    process.Kill();
}

} // namespace test
