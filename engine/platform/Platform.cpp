/*
 * Describes the machine from Linux's own files and calls, along with the profile and language that
 * Start has stored. Until Start has run, the profile is Desktop and the language is empty, so it
 * has to come before the questions. Start looks in the environment for a language only when it is
 * given none.
 */
#include "engine/platform/Platform.h"

#include "engine/core/Files.h"
#include "engine/core/Text.h"

#include <filesystem>
#include <sys/utsname.h>
#include <thread>
#include <unistd.h>

namespace engine {

namespace {

Profile s_Profile = Profile::Desktop;
std::string s_Language;

// The first variable that names a language wins. "de_DE.UTF-8" gives "de_DE", and "C.UTF-8" is cut
// to "C" and so becomes "en".
std::string LanguageOfEnvironment() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const std::string locale = Platform::Environment(variable);
        const std::string language = locale.substr(0, locale.find_first_of(".@"));
        if (!language.empty())
            return language == "C" || language == "POSIX" ? "en" : language;
    }
    return "en";
}

// Of the first line "key : value".
std::string ValueOf(std::string_view text, std::string_view key) {
    for (std::string_view line : Split(text, "\n"))
        if (line.starts_with(key))
            return std::string(Trim(line.substr(line.find(':') + 1)));
    return {};
}

} // namespace

Profile Platform::GetProfile() {
    return s_Profile;
}

MachineReport Platform::Machine() {
    const bool isPhone = s_Profile == Profile::Phone;
    const std::string processor = ReadFile("/proc/cpuinfo").value_or("");
    const std::string model(Trim(ReadFile("/sys/devices/virtual/dmi/id/product_name").value_or("PC")));
    utsname system{};
    ::uname(&system);
    // The phone profile replaces just the model and the processor's name; the rest is the real
    // machine's. The shift turns bytes into megabytes: 4194304 pages of 4096 bytes give 16384.
    return {isPhone ? "Phone" : model,
            Format("{} {}", system.sysname, system.release),
            isPhone ? "ARM64" : ValueOf(processor, "model name"),
            int(std::thread::hardware_concurrency()),
            int(ParseNumber(ValueOf(processor, "cpu MHz")).value_or(0)),
            int(::sysconf(_SC_PHYS_PAGES) * ::sysconf(_SC_PAGESIZE) >> 20)};
}

std::string Platform::BuildId() {
    std::error_code unknown;
    // The link leads to the running program, whose time of writing changes when it is built anew.
    // An error gives a fixed time, not an exception.
    return Format("{0:X16}", std::filesystem::last_write_time("/proc/self/exe", unknown).time_since_epoch().count());
}

std::string_view Platform::Version() {
    return PRODUCT_VERSION;
}

const std::string& Platform::SystemLanguage() {
    return s_Language;
}

std::string Platform::Environment(const char* variable) {
    const char* value = std::getenv(variable);
    return value ? value : "";
}

void Platform::Start(Profile profile, const std::string& language) {
    s_Profile = profile;
    s_Language = language.empty() ? LanguageOfEnvironment() : language;
}

} // namespace engine
