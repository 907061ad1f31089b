/*
 * Turns text and the present time into parts of file names, judges whether a relative name leads
 * out of a folder, and lists the files or folders directly inside one. The two time functions
 * share a helper that takes the converter, and the two listings share one that takes the type of
 * entry.
 */
#include "engine/platform/FileNames.h"

#include <algorithm>
#include <cstring>
#include <ctime>

namespace engine {

namespace {

std::string TimeText(const char* pattern, tm* (*convert)(const time_t*, tm*)) {
    const time_t now = std::time(nullptr);
    tm parts{};
    char text[64];
    // The count is 0 if the text doesn't fit the 64 bytes, which gives an empty string.
    return {text, std::strftime(text, sizeof text, pattern, convert(&now, &parts))};
}

std::vector<Path> EntriesIn(const Path& folder, std::filesystem::file_type type) {
    std::vector<Path> paths;
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(folder, missing))
        if (entry.status(missing).type() == type)
            paths.push_back(entry.path());
    std::ranges::sort(paths);
    return paths;
}

} // namespace

std::string CleanedFileName(std::string_view text) {
    std::string cleaned(text);
    // The letter is unsigned, or the bytes of UTF-8 above 127 would be negative and count as
    // control letters.
    const auto isRefused = [](unsigned char letter) { return letter < ' ' || std::strchr(R"(/\:*?"<>|)", letter); };
    std::ranges::replace_if(cleaned, isRefused, '_');
    return cleaned;
}

std::string LocalTimeText(const char* pattern) {
    return TimeText(pattern, localtime_r);
}

std::string UtcTimeText(const char* pattern) {
    return TimeText(pattern, gmtime_r);
}

bool StaysInside(const Path& name) {
    const auto leadsNowhereDown = [](const Path& step) { return step.empty() || step == "." || step == ".."; };
    // A step up is refused even where it would cancel out, as in "a/../b", and so is "a/", whose
    // last step is empty.
    return !name.empty() && name.is_relative() && name.native().find('\0') == std::string::npos &&
           std::none_of(name.begin(), name.end(), leadsNowhereDown);
}

std::vector<Path> FilesIn(const Path& folder, std::string_view extension) {
    std::vector<Path> files = EntriesIn(folder, std::filesystem::file_type::regular);
    std::erase_if(files, [&](const Path& file) { return file.extension() != extension; });
    return files;
}

std::vector<Path> FoldersIn(const Path& folder) {
    return EntriesIn(folder, std::filesystem::file_type::directory);
}

} // namespace engine
