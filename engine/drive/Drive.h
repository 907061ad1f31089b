// Plays a drive file: starts the game, gives each command when its time has come, and tells whether all went well.
#pragma once

#include "engine/core/Log.h"
#include "engine/drive/DriveFile.h"
#include "engine/platform/Options.h"

#include <mutex>

namespace engine {

class Drive {
public:
    // One at a time.
    explicit Drive(DriveFile file);
    Drive(const Drive&) = delete;
    ~Drive();

    // The exit code. Headless it ends with the last line; in a window the player takes over there.
    int Play(const Options& options);

    // Whether a line is still to come: nobody is there whom the game could wait for.
    static bool IsPlaying();

    // For the commands `again` and `quit`.
    static void StartAgain(std::span<const std::string> options);
    static void Quit();

private:
    // False once the drive is over.
    bool PlayOneStart();
    void RunDueLines();
    bool IsAtEnd() const;
    void Hear(LogLevel level, std::string_view text);
    bool HasFailed();

    DriveFile m_File;
    std::vector<std::string> m_Allowed;

    Options m_Options; // of the next start
    Path m_FirstDataFolder;
    size_t m_Next = 0;
    double m_PreviousEnd = 0.0; // when the line before was over, in seconds since the start
    bool m_WasBusy = false;
    bool m_StartsAgain = false;
    bool m_IsJudging = true;
    bool m_HasFailed = false;
    int m_FailuresBefore;

    std::mutex m_ErrorLock;
    std::optional<std::string> m_UnexpectedError;
    LogListener m_Listener;
};

} // namespace engine
