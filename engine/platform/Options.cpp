/*
 * Reads the command line with one table, which also gives the help text. Amend looks an argument
 * up by name, fetches the value if the entry asks for one, and lets the entry's function put it
 * into the options. Arguments are taken from left to right, so the last of two that set the same
 * field wins. What is wrong is thrown as a sentence, and the options before it have been set by
 * then.
 */
#include "engine/platform/Options.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

using Text = const std::string&;

// An empty argument marks a switch without a value. Its function gets the switch's own name as the
// value and ignores it.
struct Option {
    std::string_view name, argument, help;
    void (*take)(Options& options, Text value);
};

// Text that is no number becomes 0 and is refused as well. The test is turned round so that it
// catches NaN too, and callers may divide by the result.
double PositiveNumber(Text value) {
    const double number = ParseNumber(value).value_or(0);
    if (!(number > 0))
        throw std::runtime_error(Format("\"{}\" should be a number above 0", value));
    return number;
}

Profile ProfileNamed(Text value) {
    for (const EnumMember& member : EnumMembers(Profile()))
        if (EqualsIgnoringCase(member.name, value))
            return Profile(member.value);
    throw std::runtime_error(Format("there is no profile \"{}\"", value));
}

// An empty path would quietly be the user's own folder, or no file at all.
Path GivenPath(Text value) {
    if (value.empty())
        throw std::runtime_error("a path is empty; leave the option out for the usual one");
    return value;
}

void TakeSize(Options& options, Text value) {
    constexpr double k_LongestSide = 8192;
    const size_t cross = value.find('x');
    if (cross == std::string::npos)
        throw std::runtime_error(Format("\"{}\" should be a size such as 1280x720", value));
    // The limit comes before the conversion, since a double beyond the range of int has no defined
    // result: "100000x720" gives 8192 by 720.
    options.screenWidth = int(std::min(PositiveNumber(value.substr(0, cross)), k_LongestSide));
    options.screenHeight = int(std::min(PositiveNumber(value.substr(cross + 1)), k_LongestSide));
    // A size that was asked for is not to be fitted to the desktop.
    options.fitsDesktop = false;
}

const Option k_Options[] = {
    {"--headless", "", "no window and no sound device, as fast as the machine allows",
     [](Options& it, Text) { it.headless = true; }},
    {"--drive", "FILE", "do what the drive file says; the exit code tells whether all of it worked",
     [](Options& it, Text value) { it.driveFile = GivenPath(value); }},
    {"--output", "FOLDER", "where commands write pictures and sounds (build/dev/output)",
     [](Options& it, Text value) { it.outputFolder = value; }},
    {"--frame-rate", "N", "frames in a headless second (the drive file's, or 60)",
     [](Options& it, Text value) { it.headlessFrameLength = 1 / PositiveNumber(value); }},
    {"--size", "WxH", "of the window and of pictures, in pixels (1280x720, or what the desktop has room for)",
     TakeSize},
    {"--data", "FOLDER", "keep saves and settings there",
     [](Options& it, Text value) { it.dataFolder = GivenPath(value); }},
    {"--cloud", "FOLDER", "let that folder stand in for the platform's cloud saves and achievements",
     [](Options& it, Text value) { it.cloudFolder = value; }},
    {"--input-mapping", "FOLDER", "with the pc profile, write there what its overlay of the keys is told",
     [](Options& it, Text value) { it.inputMappingFolder = value; }},
    {"--profile", "NAME", "behave as on a desktop (the default), phone or pc",
     [](Options& it, Text value) { it.profile = ProfileNamed(value); }},
    {"--language", "CODE", "take this as the system's language", [](Options& it, Text value) { it.language = value; }},
    {"--scene", "NAME", "start there, not in the preloader", [](Options& it, Text value) { it.firstScene = value; }},
    {"--seed", "N", "of all randomness", [](Options& it, Text value) { it.seed = uint64_t(PositiveNumber(value)); }},
    {"--verbose", "", "show the whole log here; a player's terminal shows warnings and errors",
     [](Options& it, Text) { it.verbose = true; }},
    {"--check-content", "", "check all scenes, templates and assets, then quit",
     [](Options& it, Text) {
         // The check runs without a window and without a first scene. A "--scene" further on in
         // the command line would set one again.
         it.checkContent = it.headless = true;
         it.firstScene.clear();
     }},
    {"--help", "", "this text", [](Options& it, Text) { it.help = true; }},
};

} // namespace

Options Options::Parse(std::span<const char* const> arguments) {
    Options options;
    options.Amend(arguments);
    return options;
}

void Options::Amend(std::span<const char* const> arguments) {
    for (size_t i = 0; i < arguments.size(); ++i) {
        const auto option = std::ranges::find(k_Options, arguments[i], &Option::name);
        if (option == std::end(k_Options))
            throw std::runtime_error(Format("there is no option {}; --help lists them", arguments[i]));
        // The index moves on to the value only if the option takes one, and a value missing at the
        // end of the line is caught before it is read.
        if (!option->argument.empty() && ++i == arguments.size())
            throw std::runtime_error(Format("{} needs a {}", option->name, option->argument));
        option->take(*this, arguments[i]);
    }
}

std::string Options::Help() {
    std::string text = "Options:\n";
    for (const Option& option : k_Options) {
        std::string usage = Format("  {} {}", option.name, option.argument);
        // Pads to 24 letters, but by at least one space: "  --size WxH" has 12 letters and gets 12
        // spaces, while "  --input-mapping FOLDER" has 24 and gets one.
        usage.resize(std::max<size_t>(usage.size() + 1, 24), ' ');
        text += Format("{}{}\n", usage, option.help);
    }
    return text;
}

} // namespace engine
