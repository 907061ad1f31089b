// The mode in which no package breaks and none has to arrive. Each save slot has its own switch.
#pragma once

#include "game/foundation/CurrentRun.h"

namespace game {

class StoryMode {
    DESCRIBED(StoryMode)

    static constexpr std::string_view EnabledValue = "1", DisabledValue = "0";

    static bool IsEnabled() { return CurrentRun::IsStoryMode; }
    static void Set(bool isEnabled);
    // After the slot or what it holds has changed.
    static void ReloadFromPrefs() { UpdateCached(ReadFromPrefs()); }

    static void ResetStatics() { CurrentRun::IsStoryMode = ReadFromPrefs(); }

private:
    static bool ReadFromPrefs();
    static void UpdateCached(bool isEnabled);
};

} // namespace game
