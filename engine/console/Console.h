// The commands that a developer can type and a drive file can give. Any source file may add one:
//
//     CONSOLE_COMMAND("AddCash", "AMOUNT [REASON]", "Puts coins into the wallet.") {
//         Wallet::Add(line.Integer(0));
//     }
#pragma once

#include "engine/console/CommandLine.h"
#include "engine/core/StartupHook.h"

#include <filesystem>
#include <optional>

namespace engine {

struct Command {
    std::string_view name;
    // One word for each argument: "[WORD]" may be left out, "WORD..." may be many. Checked before it runs, so
    // commands may share a name and differ in their number of arguments.
    std::string_view arguments;
    std::string_view help;
    void (*run)(CommandLine& line);
    std::string_view sourceFile; // whose name is that of its group in the help
};

class Console {
public:
    // For `CONSOLE_COMMAND`.
    static bool Register(const Command& command);
    // By name.
    static std::vector<Command> Commands();
    // Commands with their arguments and help texts: all, in groups, or those of drive files, which are in lower case.
    static std::string Help();
    static std::string DriveHelp();
    // The command that a line names, whatever its case. Throws when there is none for these arguments.
    static Command Find(const CommandLine& line);

    // Runs a line; only between frames. A failure, now or in a later frame, is logged as an error that begins with
    // `origin`.
    static void Run(std::string_view text, std::string origin = {});
    static void Run(CommandLine line, std::string origin);
    // Whether a command that holds (`CommandLine::HoldUntil`) is not over yet.
    static bool IsBusy();
    // Of commands, in this process.
    static int FailureCount();

    // Where a command is to write a picture or a sound of that name; the folder exists. None while such output is
    // switched off, as it is for the test suite: the command then does nothing.
    static std::optional<std::filesystem::path> OutputFile(std::string_view name);
    // Relative names start from here; none switches the output off.
    static void SetOutputFolder(std::optional<std::filesystem::path> folder);

    // Goes on with the commands that last.
    static void Update();
    static void Stop();
};

} // namespace engine

#define CONSOLE_COMMAND_AT(number, name, arguments, help)                                                              \
    static void ENGINE_PASTE(RunCommand, number)(::engine::CommandLine&);                                              \
    [[maybe_unused]] static const bool ENGINE_PASTE(k_CommandRegistered, number) =                                     \
        ::engine::Console::Register({name, arguments, help, ENGINE_PASTE(RunCommand, number), __FILE__});              \
    static void ENGINE_PASTE(RunCommand, number)([[maybe_unused]] ::engine::CommandLine & line)

// Begins the body of a command, which reads its arguments from `line`.
#define CONSOLE_COMMAND(name, arguments, help) CONSOLE_COMMAND_AT(__COUNTER__, name, arguments, help)
