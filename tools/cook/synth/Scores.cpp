#include "tools/cook/synth/Scores.h"

#include "engine/core/Files.h"
#include "engine/core/Text.h"
#include "tools/cook/synth/Players.h"

#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>

namespace engine::synth {

namespace {

// A folder for the files that go from one program to the next.
class Workbench {
public:
    Workbench() {
        std::string name = std::filesystem::temp_directory_path() / "score-XXXXXX";
        if (!mkdtemp(name.data()))
            throw std::runtime_error("there is no folder to work in");
        m_Folder = name;
    }
    Workbench(const Workbench&) = delete;
    ~Workbench() {
        std::error_code ignored;
        std::filesystem::remove_all(m_Folder, ignored);
    }

    Path File(std::string_view name) const { return m_Folder / name; }

    // The program's first complaint; empty if it has none. It works inside the folder, for it prints its files' paths,
    // and a home may be named "terrorbyte". The log is in memory, for it may tell of a full disk.
    std::string Run(std::vector<std::string> command) const {
        const int log = memfd_create("log", MFD_CLOEXEC);
        const bool hasWorked = Spawn(command, log);
        const std::string output = ReadFile(Format("/proc/self/fd/{}", log)).value_or("");
        ::close(log);
        for (const std::string_view line : Split(output, "\n"))
            if (const std::string lower = ToLower(line); Contains(lower, "warning") || Contains(lower, "error"))
                return std::string(line);
        return hasWorked ? "" : Format("{} is missing or has failed. {}", command.front(), output);
    }

private:
    bool Spawn(std::vector<std::string>& command, int log) const {
        std::vector<char*> arguments;
        for (std::string& word : command)
            arguments.push_back(word.data());
        arguments.push_back(nullptr);

        posix_spawn_file_actions_t files;
        posix_spawn_file_actions_init(&files);
        posix_spawn_file_actions_addchdir_np(&files, m_Folder.c_str());
        posix_spawn_file_actions_adddup2(&files, log, STDOUT_FILENO);
        posix_spawn_file_actions_adddup2(&files, log, STDERR_FILENO);
        pid_t process = 0;
        const int error = posix_spawnp(&process, arguments.front(), &files, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&files);
        int status = 0;
        return error == 0 && waitpid(process, &status, 0) == process && status == 0;
    }

    Path m_Folder;
};

// "Warning in line-char 17-24 : Bar 1 has ..." becomes "title.abc, line 17: Bar 1 has ...".
void Refuse(const Path& score, std::string_view complaint) {
    if (complaint.empty())
        return;
    const auto placed = Split(complaint, "line-char ");
    if (placed.size() == 1)
        throw std::runtime_error(Format("{}: {}", score, complaint));
    throw std::runtime_error(
        Format("{}, line {}: {}", score, Split(placed[1], "-").front(), Split(placed[1], " : ").back()));
}

// The first track holds the tempo, and each voice has the one after its number.
std::string TracksOf(const std::string& voices) {
    std::string tracks = "1";
    for (const float voice : ToNumbers(voices, ','))
        tracks += Format(",{}", voice + 1);
    return tracks;
}

} // namespace

Signal PlayScore(const Block& block, const Tape& tape) {
    const Path score = std::filesystem::absolute(tape.folder / (block.Text("file") + ".abc"));
    const Workbench bench;
    const std::string all = "all.mid", sound = "sound.raw", part = block.Has("voices") ? "part.mid" : all;

    Refuse(score, bench.Run({"abc2midi", score, Format("{}", block.Number("tune")), "-o", all}));
    if (part != all)
        Refuse(score, bench.Run({"midicopy", "-trks", TracksOf(block.Text("voices")), all, part}));
    WriteFile(bench.File(part), Humanise(ReadFile(bench.File(part)).value()));
    // It looks for a sound device even to write a file, and would warn of a machine without one.
    Refuse(score, bench.Run({"env", "SDL_AUDIODRIVER=dummy", "fluidsynth", "-niq", "-C0", "-r",
                             Format("{}", k_SampleRate), "-o", "synth.dynamic-sample-loading=1", "-T", "raw", "-O",
                             "float", "-F", sound, SOUND_FONT, part}));

    const std::string stereo = ReadFile(bench.File(sound)).value_or("");
    Signal signal = tape.Silence();
    float frame[2];
    for (size_t i = 0; i < std::min(signal.size(), stereo.size() / sizeof frame); ++i) {
        std::memcpy(frame, &stereo[i * sizeof frame], sizeof frame);
        signal[i] = frame[0] + frame[1];
    }
    return signal;
}

} // namespace engine::synth
