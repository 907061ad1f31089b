/*
 * Plays the timed lines of a drive file against the running game and turns the outcome into an
 * exit code. Play makes one application per start; each frame is followed by the lines that are
 * due, and `again` asks for another start that goes on at the next line. Failures come from the
 * console's count, from errors the log listener hears, from the application's exit code and from
 * quitting too early. The console commands reach the drive through one static pointer.
 */
#include "engine/drive/Drive.h"

#include "engine/Application.h"
#include "engine/console/Console.h"
#include "engine/core/Clock.h"
#include "engine/platform/FileNames.h"
#include "engine/platform/Folders.h"

namespace engine {
namespace {

Drive* s_Playing = nullptr;

std::vector<std::string> AllowedTexts(const DriveFile& file) {
    std::vector<std::string> texts;
    for (const DriveLine& line : file.lines)
        if (EqualsIgnoringCase(line.command.Name(), "allow"))
            texts.push_back(line.command.Joined(0));
    return texts;
}

} // namespace

// Read before the game starts, for its start may already log errors.
CONSOLE_COMMAND("allow", "TEXT...", "Errors in the log that contain the text fail no part of this drive.") {}

CONSOLE_COMMAND("again", "[OPTIONS...]",
                "Quits and starts anew in this process, with the same data. Times begin at 0 again; the options stay. "
                "Its folders lie within the first start's data folder.") {
    Drive::StartAgain(line.From(0));
}

CONSOLE_COMMAND("quit", "", "Ends the game.") {
    Drive::Quit();
}

// The listener is the last member, so the lock and the text that Hear uses exist before it and
// outlive it.
Drive::Drive(DriveFile file)
    : m_File(std::move(file)), m_Allowed(AllowedTexts(m_File)), m_FailuresBefore(Console::FailureCount()),
      m_Listener([this](LogLevel level, std::string_view text) { Hear(level, text); }) {
    s_Playing = this;
}

Drive::~Drive() {
    s_Playing = nullptr;
}

int Drive::Play(const Options& options) {
    m_Options = options;
    // The file's frame length only fills in for one that the options lack.
    if (!m_Options.headlessFrameLength)
        m_Options.headlessFrameLength = m_File.frameLength;
    while (PlayOneStart()) {
    }
    return HasFailed() ? 1 : 0;
}

bool Drive::IsPlaying() {
    return s_Playing && !s_Playing->IsAtEnd();
}

void Drive::StartAgain(std::span<const std::string> options) {
    if (!s_Playing)
        throw CommandError("Only a drive can start the game again");
    std::vector<const char*> arguments;
    for (const std::string& word : options)
        arguments.push_back(word.c_str());
    // Parsed by itself too, so the loop below looks at the folders this command names, not at
    // those left from an earlier `again`.
    const Options given = Options::Parse(arguments);
    Options& next = s_Playing->m_Options;
    next.Amend(arguments);
    // A drive file may come from anybody, and knows no folders of the machine that plays it.
    for (const auto folder : {&Options::dataFolder, &Options::cloudFolder, &Options::inputMappingFolder}) {
        const Path& name = given.*folder;
        if (name.empty())
            continue;
        // The added name leaves something to judge after normalising: "." becomes "file", while
        // ".." becomes "../file".
        if (!StaysInside((name / "file").lexically_normal()))
            throw CommandError(Format("\"{}\" lies outside the first start's data folder", name.native()));
        // Based on the first start's folder, not the current one, so repeated restarts don't nest.
        next.*folder = s_Playing->m_FirstDataFolder / name;
    }
    s_Playing->m_StartsAgain = true;
    Application::Quit();
}

void Drive::Quit() {
    // Skips the remaining lines, so that PlayOneStart doesn't take this for a game that quit too
    // early.
    if (s_Playing)
        s_Playing->m_Next = s_Playing->m_File.lines.size();
    Application::Quit();
}

bool Drive::PlayOneStart() {
    // A copy, because `again` changes m_Options while this start is still running.
    const Options options = m_Options;
    m_PreviousEnd = 0.0;
    m_StartsAgain = false;
    Application application(options);
    if (m_FirstDataFolder.empty())
        m_FirstDataFolder = Folders::SavedData();
    while (!HasFailed() && !Application::IsQuitting() && !(IsAtEnd() && options.headless)) {
        // Set before the frame, so errors in the frame that finishes the last line still count,
        // and later ones, when the player has taken over, don't.
        m_IsJudging = !IsAtEnd();
        application.Frame();
        RunDueLines();
    }
    if (!HasFailed() && !m_StartsAgain && !IsAtEnd()) {
        m_HasFailed = true;
        // A busy line has already been counted in m_Next. With three lines given and the third
        // still busy, this names index 2; otherwise it names index 3, the line still waiting.
        Log::Error("{}: The game quit before this line was over", m_File.lines[m_Next - Console::IsBusy()].origin);
    }
    m_HasFailed |= Application::ExitCode() != 0;
    return m_StartsAgain && !m_HasFailed;
}

void Drive::RunDueLines() {
    const double now = Clock::ExactUnscaledTime();
    // While a command is busy its end moves along with each frame, and settles in the first frame
    // that finds it done.
    if (std::exchange(m_WasBusy, Console::IsBusy()))
        m_PreviousEnd = now;
    while (m_Next < m_File.lines.size() && !m_WasBusy && !Application::IsQuitting() && !HasFailed()) {
        const DriveLine& line = m_File.lines[m_Next];
        // After a line that ended at 2.0, "+0.5" comes at 2.5; a plain "2.5" ignores that end.
        if (!Clock::HasCome(line.seconds + (line.followsPrevious ? m_PreviousEnd : 0.0), now))
            return;
        // Advanced before the command runs: `quit` sets m_Next to the end itself, and a later step
        // would carry it past the end, where IsAtEnd is never true.
        ++m_Next;
        Console::Run(line.command, line.origin);
        m_PreviousEnd = now;
        m_WasBusy = Console::IsBusy();
    }
}

bool Drive::IsAtEnd() const {
    return m_Next == m_File.lines.size() && !Console::IsBusy();
}

void Drive::Hear(LogLevel level, std::string_view text) {
    if (level != LogLevel::Error || std::ranges::any_of(m_Allowed, [&](auto& part) { return Contains(text, part); }))
        return;
    // Only the first unexpected error is kept. m_Allowed needs no lock, as it doesn't change after
    // construction.
    const std::lock_guard lock(m_ErrorLock);
    if (!m_UnexpectedError)
        m_UnexpectedError = text;
}

bool Drive::HasFailed() {
    if (m_HasFailed || !m_IsJudging)
        return m_HasFailed;
    if (Console::FailureCount() > m_FailuresBefore) // it has named its line already
        return m_HasFailed = true;

    // The text is copied and the lock released before logging, since Log::Error can lead back into
    // Hear, which takes the same lock.
    std::unique_lock lock(m_ErrorLock);
    const std::optional<std::string> error = m_UnexpectedError;
    lock.unlock();
    if (error)
        Log::Error("{}: No \"allow\" expects the error that followed: {}",
                   m_Next > 0 ? m_File.lines[m_Next - 1].origin : "The start", *error);
    return m_HasFailed = error.has_value();
}

} // namespace engine
