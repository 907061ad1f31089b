// The mode in which no goal can be failed. Each save slot has its own switch.
#pragma once

#include "game/Game.h"

namespace game {

class StoryMode {
    DESCRIBED(StoryMode)

    static constexpr std::string_view EnabledValue = "1", DisabledValue = "0";

    static bool IsEnabled() { return s_IsEnabled; }
    static void Set(bool isEnabled);
    // After the slot or what it holds has changed.
    static void ReloadFromPrefs() { UpdateCached(ReadFromPrefs()); }

    static void ResetStatics() { s_IsEnabled = ReadFromPrefs(); }

private:
    static bool ReadFromPrefs();
    static void UpdateCached(bool isEnabled);

    static inline bool s_IsEnabled = false;
};

} // namespace game
