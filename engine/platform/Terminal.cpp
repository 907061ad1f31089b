#include "engine/platform/Terminal.h"

#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace engine {

void Terminal::Outlive() {
    // The next files would get the numbers of closed streams, and then the log's lines.
    for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        if (::fcntl(stream, F_GETFD) < 0)
            ::open("/dev/null", O_RDWR);

    std::signal(SIGPIPE, [](int) {}); // the write fails; whom the game starts gets the signal as ever
    // With a window, SIGTERM quits as by the menu. Under nohup the game goes on.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
}

} // namespace engine
