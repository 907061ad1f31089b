// Answers every question about the machine, according to one profile.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

enum class Profile {
    Desktop, // not mobile
    Phone,   // mobile, touch
    Pc,      // the mobile build on a PC
};
DESCRIBE_ENUM(Profile, Desktop, Phone, Pc)

struct MachineReport {
    std::string deviceModel, operatingSystem, processorName;
    int processorCount = 0, processorMegahertz = 0, memoryMegabytes = 0;
};

class Platform {
public:
    static Profile GetProfile();
    static bool IsMobile() { return GetProfile() != Profile::Desktop; }
    static bool IsX86() { return GetProfile() != Profile::Phone; } // the profile's answer, on any processor
    static MachineReport Machine();
    static std::string_view Version();
    static std::string BuildId(); // differs from one build of the program to the next
    // As the system names it, without the encoding: "de_DE", "ja"; "en" if it names none.
    static const std::string& SystemLanguage();
    static std::string Environment(const char* variable); // empty if it isn't set

    // For the application. An empty language is the system's.
    static void Start(Profile profile, const std::string& language);
};

} // namespace engine
