// Real kills: a child process does the work and is killed a while after it has said that it is ready.
#pragma once

#include <chrono>
#include <csignal>
#include <functional>
#include <stdexcept>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace test {

// The work gets a function to say "ready" with, and should then go on until it is killed.
inline void RunAndKill(std::chrono::microseconds delay, const std::function<void(std::function<void()>)>& work) {
    int ends[2];
    const pid_t child = ::pipe(ends) == 0 ? ::fork() : -1;
    if (child < 0)
        throw std::runtime_error("can't start a child process");
    if (child == 0) {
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
    std::this_thread::sleep_for(delay);
    ::kill(child, SIGKILL);
    int status = 0;
    ::waitpid(child, &status, 0);
    if (!ready || !WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL)
        throw std::runtime_error("the child process ended before it was killed");
}

} // namespace test
