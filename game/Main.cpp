/*
 * Turns the command line into one of four runs: print the help, play a drive file, check the
 * content, or run frames until something asks to quit. The log level and the output folder are set
 * before a drive or the application starts, so both work under them. An exception that reaches
 * main is logged and ends the program with 1.
 */
#include "engine/Application.h"
#include "engine/console/Console.h"
#include "engine/drive/Drive.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Terminal.h"
#include "engine/scene/ContentCheck.h"

#include <cstdio>

using namespace engine;

int main(int argc, char** argv) try {
    Terminal::Outlive();
    Options options = Options::Parse({argv + 1, argv + argc});
    options.windowTitle = "Far Valley Haulage";
    if (options.help) {
        std::puts(
            Format("{}\nDrive files:\n{}\nTheir commands (\"help\" in the console, the key left of 1, lists all):\n{}",
                   Options::Help(), DriveFile::Help(), Console::DriveHelp())
                .c_str());
        return 0;
    }
    const bool isForDevelopers = options.verbose || options.headless || !options.driveFile.empty();
    Log::SetTerminalLevel(isForDevelopers ? LogLevel::Info : LogLevel::Warning);
    Console::SetOutputFolder(options.outputFolder.empty() ? Folders::Program() / "output" : options.outputFolder);
    if (!options.driveFile.empty())
        return Drive(DriveFile::Read(options.driveFile)).Play(options);

    Application application(options);
    if (options.checkContent) {
        const int errors = ContentCheck::Run();
        Console::Run("UnusedClasses");
        // The comparison becomes the exit code, so 3 errors and 300 both give 1.
        return errors > 0;
    }
    while (!Application::IsQuitting())
        application.Frame();
    return Application::ExitCode();
} catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
}
