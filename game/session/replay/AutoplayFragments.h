// What a fragment's file name tells, such as "002_ColdWater_MISSION_02-001.sav", and the save that it starts from.
#pragma once

#include "engine/core/Files.h"
#include "game/session/replay/format/FragmentHeader.h"

namespace game::Autoplay {

class AutoplayFragments {
public:
    static constexpr const char* k_Extension = ".sav";

    static std::string FileName(int number, std::string_view sceneName, std::string_view missionId);
    static int GetNumber(const Path& path); // the largest there is for a name without one
    static std::string ResolveSceneName(const Path& fragmentPath);
    static std::vector<Path> InPlayOrder(const Path& sessionDir);

    static void RestoreState(const FragmentHeader& header);
};

} // namespace game::Autoplay
