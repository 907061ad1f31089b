/*
 * Finds the command that a line names, runs it and keeps what it has left to do as tasks for later
 * frames. Everything that may throw runs inside Attempt, which logs and counts the failure and
 * drops the work. A command leaves its callbacks in the line; Run takes them out afterwards, calls
 * each at once and keeps it only if there is more to do. Update then calls the kept ones again,
 * frame by frame.
 */
#include "engine/console/Console.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/FileNames.h"

#include <algorithm>
#include <map>

namespace engine {
namespace {

// What a command has left to do in later frames.
struct Task {
    std::string command;
    // Put before the message when the task fails, which may be many frames after the line was run.
    std::string origin;
    // True for one that the console counts as busy with; giving the command again does not end it.
    bool holds;
    // Returns true as long as it wants to be called again.
    std::function<bool()> goesOn;
};

std::vector<Task> s_Tasks;
int s_FailureCount = 0;
std::optional<std::filesystem::path> s_OutputFolder;
std::filesystem::path s_OutputSubfolder;

std::vector<Command>& Registry() {
    // Made at the first call, so commands can register while globals are still being built, in
    // whatever order.
    static std::vector<Command> commands;
    return commands;
}

std::string UsageOf(const Command& command) {
    return std::string(command.name) + (command.arguments.empty() ? "" : " ") + std::string(command.arguments);
}

std::string HelpOf(const Command& command) {
    return Format("  {}\n      {}\n", UsageOf(command), command.help);
}

bool IsForDrives(const Command& command) {
    // A name without capitals marks a command for drives, which Help lists apart from the groups.
    return ToLower(command.name) == command.name;
}

bool Accepts(const Command& command, size_t count) {
    const std::vector<std::string> words = CommandLine::Split(command.arguments);
    // Words in brackets may be left out: "A B [C]" takes 2 or 3 arguments, and "..." anywhere
    // lifts the upper limit.
    const size_t needed = std::ranges::count_if(words, [](const std::string& word) { return !word.starts_with('['); });
    return count >= needed && (count <= words.size() || command.arguments.find("...") != std::string_view::npos);
}

// What `work` returns; false when it fails.
bool Attempt(const std::string& origin, const std::function<bool()>& work) {
    try {
        return work();
    } catch (const std::exception& error) {
        ++s_FailureCount;
        Log::Error(origin + (origin.empty() ? "" : ": ") + error.what());
        return false;
    }
}

// A task that has finished or failed returns false here and is not kept.
void Continue(Task task) {
    if (Attempt(task.origin, task.goesOn))
        s_Tasks.push_back(std::move(task));
}

} // namespace

bool Console::Register(const Command& command) {
    Registry().push_back(command);
    return true;
}

std::vector<Command> Console::Commands() {
    std::vector<Command> commands = Registry();
    std::ranges::sort(commands, {}, UsageOf);
    return commands;
}

std::string Console::Help() {
    std::map<std::string, std::string> groups;
    for (const Command& command : Commands())
        if (!IsForDrives(command))
            groups[ReplaceAll(std::filesystem::path(command.sourceFile).stem().native(), "Commands", "")] +=
                HelpOf(command);
    std::string help = "Drive files:\n" + DriveHelp();
    for (const auto& [name, commands] : groups)
        help += Format("\n{}:\n{}", name, commands);
    return help;
}

std::string Console::DriveHelp() {
    std::string help;
    for (const Command& command : Commands())
        if (IsForDrives(command))
            help += HelpOf(command);
    return help;
}

Command Console::Find(const CommandLine& line) {
    // A name may be registered several times with different arguments. The first that accepts the
    // count is taken; if none does, the message names the usage of each.
    std::string usages;
    for (const Command& command : Registry()) {
        if (!EqualsIgnoringCase(command.name, line.Name()))
            continue;
        if (Accepts(command, line.Count()))
            return command;
        usages += (usages.empty() ? "Write: " : ", or: ") + UsageOf(command);
    }
    throw CommandError(usages.empty() ? "There is no command \"" + line.Name() + "\"" : usages);
}

void Console::Run(std::string_view text, std::string origin) {
    Attempt(origin, [&] {
        // The inner Run catches its own failures, so one is not counted twice; the outer Attempt
        // is there for a line that cannot be split. An empty line or a comment does nothing.
        if (std::vector<std::string> words = CommandLine::Split(text); !words.empty())
            Run(CommandLine(std::move(words)), origin);
        return true;
    });
}

void Console::Run(CommandLine line, std::string origin) {
    Attempt(origin, [&] {
        const Command command = Find(line);
        const std::string name(command.name);
        // Comes after Find, so a line with wrong arguments leaves the running task alone, and
        // before the command runs, so the new task replaces the old.
        std::erase_if(s_Tasks, [&](const Task& task) { return !task.holds && task.command == name; });
        command.run(line);
        if (line.m_GoesOn)
            Continue({name, origin, false, std::move(line.m_GoesOn)});
        if (line.m_IsDone)
            Continue({name, origin, true, [isDone = std::move(line.m_IsDone)] { return !isDone(); }});
        return true;
    });
}

bool Console::IsBusy() {
    return std::ranges::any_of(s_Tasks, &Task::holds);
}

int Console::FailureCount() {
    return s_FailureCount;
}

std::optional<std::filesystem::path> Console::OutputFile(std::string_view name) {
    // Normalized first, so that "a/../../b" is judged as the "../b" that it means.
    const std::filesystem::path inside = (s_OutputSubfolder / name).lexically_normal();
    if (!StaysInside(inside)) // a drive file may come from anybody
        throw CommandError(Format("\"{}\" lies outside the output folder", inside.native()));
    // Comes after the check, so a bad name fails even where no output is wanted.
    if (!s_OutputFolder)
        return std::nullopt;
    const std::filesystem::path file = std::filesystem::absolute(*s_OutputFolder / inside);
    std::filesystem::create_directories(file.parent_path());
    return file;
}

void Console::SetOutputFolder(std::optional<std::filesystem::path> folder) {
    s_OutputFolder = std::move(folder);
    // The subfolder was chosen within the old folder, so it does not carry over.
    s_OutputSubfolder.clear();
}

CONSOLE_COMMAND("folder", "[NAME]", "Further pictures and sounds go to that folder within the output folder.") {
    // Without a name it is empty again, which is the output folder itself. The name is judged only
    // when a file is asked for.
    s_OutputSubfolder = line.Joined(0);
}

// The tasks are moved out before they are called, and those that go on are put back into s_Tasks.
// One that is added meanwhile lands there too, and has its next turn in the next update.
void Console::Update() {
    // A task may run commands, which change the list; both lists keep their memory.
    static std::vector<Task> running;
    running.swap(s_Tasks);
    for (Task& task : running)
        Continue(std::move(task));
    running.clear();
}

void Console::Stop() {
    s_Tasks.clear();
}

CONSOLE_COMMAND("help", "", "Lists the commands.") {
    Log::Info(Console::Help());
}

} // namespace engine
