/*
 * Turns the text of a drive file into a flat list of timed commands. Parse splits each line into
 * words and handles `include` and `frame-rate` itself; the rest goes to ParseLine, which checks
 * time and command at once. Included files are read recursively and their lines put in at that
 * place. Errors are exceptions that gather the file and line on their way out.
 */
#include "engine/drive/DriveFile.h"

#include "engine/console/Console.h"
#include "engine/core/Files.h"
#include "engine/core/Text.h"

#include <cmath>
#include <sstream>

namespace engine {
namespace {

constexpr int k_DeepestInclusion = 16;

// Needs at least one word.
DriveLine ParseLine(std::vector<std::string> words, const std::string& place) {
    if (words[0] == "allow") // holds for the whole drive, so it needs no time
        words.insert(words.begin(), "+0");
    // "+0.5 press Horn" and "+ 0.5 press Horn" mean the same: a lone plus is dropped as a word, a
    // joined one is cut off.
    const bool followsPrevious = words[0].starts_with('+');
    if (words[0] == "+")
        words.erase(words.begin());
    else if (followsPrevious)
        words[0].erase(0, 1);

    // A line of just "+" has no words left here.
    const std::optional<double> seconds = words.empty() ? std::nullopt : ParseNumber(words[0]);
    if (!seconds || !std::isfinite(*seconds) || *seconds < 0.0 || words.size() < 2)
        throw CommandError("A line is SECONDS or +SECONDS, then a command");
    CommandLine command({words.begin() + 1, words.end()});
    // Called only for its exception, so that an unknown command is reported while reading and not
    // in the middle of the drive.
    Console::Find(command);
    // Put together before the command is moved away, for example "boot.txt:12: press Horn".
    std::string origin = place + ": " + command.Name() + (command.Count() > 0 ? " " : "") + command.Joined(0);
    return {*seconds, followsPrevious, std::move(command), std::move(origin)};
}

double ParseFrameLength(const std::string& frameRate) {
    const double number = ParseNumber(frameRate).value_or(0.0);
    // Written as a negation so that NaN is refused too; text that is no number has become 0. A
    // rate of 50 gives 0.02 seconds.
    if (!(number > 0.0))
        throw CommandError("A frame rate is a number above 0");
    return 1.0 / number;
}

DriveFile ReadIncluded(const std::filesystem::path& path) {
    static int s_Depth = 0;
    // Counts the inclusions open at this moment: sixteen may be nested, the next one throws. A
    // circle is noticed only by this depth.
    if (s_Depth == k_DeepestInclusion)
        throw CommandError("Drive files include each other in a circle");
    ++s_Depth;
    // Lowers the depth on every way out, exceptions included; otherwise a failed read would count
    // against later ones.
    const std::unique_ptr<int, void (*)(int*)> leave(&s_Depth, [](int* depth) { --*depth; });
    DriveFile included = DriveFile::Read(path);
    // Without this, the included file's closing `quit` would end the including drive as well.
    if (!included.lines.empty() && EqualsIgnoringCase(included.lines.back().command.Name(), "quit"))
        included.lines.pop_back();
    return included;
}

} // namespace

DriveFile DriveFile::Read(const std::filesystem::path& path) {
    const std::optional<std::string> text = ReadFile(path);
    if (!text)
        throw CommandError("The drive file \"" + path.string() + "\" cannot be read");
    // The file's own folder goes along, so its includes are found relative to it, not to the
    // working directory.
    return Parse(*text, path.filename().string(), path.parent_path());
}

DriveFile DriveFile::Parse(std::string_view text, const std::string& name, const std::filesystem::path& folder) {
    DriveFile drive;
    std::istringstream stream{std::string(text)};
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        const std::string place = name + ":" + std::to_string(number);
        try {
            std::vector<std::string> words = CommandLine::Split(line);
            // Only the lines are taken over, so an included file's frame rate is dropped. An
            // `include` with more or fewer words falls through to ParseLine, which refuses it for
            // lack of a time.
            if (words.size() == 2 && words[0] == "include")
                std::ranges::move(ReadIncluded(folder / words[1]).lines, std::back_inserter(drive.lines));
            else if (words.size() == 2 && words[0] == "frame-rate")
                drive.frameLength = ParseFrameLength(words[1]);
            else if (!words.empty())
                drive.lines.push_back(ParseLine(std::move(words), place));
        } catch (const CommandError& error) {
            // Each level of inclusion puts its own place in front, so the message leads from the
            // outermost file to the faulty line.
            throw CommandError(place + ": " + line + ": " + error.what());
        }
    }
    return drive;
}

std::string_view DriveFile::Help() {
    return R"(  Each line is a time and a command: "2.5 press Horn" in seconds since the game (last) started, or
  "+0.5 press Horn" in seconds after the line before has ended. "#" begins a comment; double quotes keep blanks.
  A line that fails ends the run with exit code 1, and so does an error in the log that no "allow" expects.
  "include FILE", without a time, plays that file (counted from this one) there, all but the "quit" at its end.
  "frame-rate N", without a time, has it played at N frames a second when it is headless, unless --frame-rate says
  otherwise. That of an included file doesn't count.
  ACTION  Throttle, or MenuInput/Accept where several maps have that name
  VALUE   Type.member of the first such component or of a static, Object:Type.member, or prefs.KEY. Members
          chain, places in lists stand in brackets, an operation without arguments counts as a member:
          TruckBody:VehicleController.powertrain.wheels[0].name
  OBJECT  the name of an active object, or a path that begins with one: Title/Settings
  OP      == != < <= > >=
)";
}

} // namespace engine
