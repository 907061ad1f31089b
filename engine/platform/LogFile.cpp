/*
 * Writes what is logged to a file for as long as an OpenLog exists. Open closes the last log,
 * moves the files of earlier starts up by one number and begins a new one. A std::system_error on
 * the way becomes a warning, and there is no log file then.
 */
#include "engine/platform/LogFile.h"

#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"

#include <cstdio>
#include <memory>

namespace engine {

namespace {

class OpenLog {
public:
    explicit OpenLog(const Path& path) : m_File(std::fopen(path.c_str(), "we"), &std::fclose) {
        if (!m_File)
            throw std::system_error(errno, std::generic_category(), path.string());
        std::setvbuf(m_File.get(), nullptr, _IOLBF, BUFSIZ); // a crash takes no line with it
    }

private:
    void Write(LogLevel level, std::string_view text) {
        constexpr const char* k_Prefixes[] = {"", "warning: ", "error: "};
        std::fprintf(m_File.get(), "%9.3f %s%.*s\n", m_Time.Seconds(), k_Prefixes[int(level)], int(text.size()),
                     text.data());
    }

    // The order matters: members are destroyed from last to first, so the listener goes before the
    // stopwatch and the file it writes with.
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> m_File;
    Stopwatch m_Time;
    LogListener m_Listener{[this](LogLevel level, std::string_view text) { Write(level, text); }};
};

std::unique_ptr<OpenLog> s_Log;

Path NameOf(const Path& folder, int startsAgo) {
    return folder / (startsAgo == 0 ? "Log.txt" : Format("Log.{}.txt", startsAgo));
}

} // namespace

void LogFile::Open(const Path& folder) {
    Close();
    try {
        std::filesystem::create_directories(folder);
        // Goes down from the oldest, or a newer file would overwrite one that has yet to move:
        // Log.3.txt first replaces Log.4.txt, and Log.txt becomes Log.1.txt last.
        for (int age = k_KeptStarts - 1; age > 0; --age)
            if (exists(symlink_status(NameOf(folder, age - 1)))) // a link as well, or the log would follow it
                std::filesystem::rename(NameOf(folder, age - 1), NameOf(folder, age));
        s_Log = std::make_unique<OpenLog>(NameOf(folder, 0));
    } catch (const std::system_error& error) {
        Log::Warning("There will be no log file: {}", error.what());
    }
}

void LogFile::Close() {
    s_Log.reset();
}

} // namespace engine
