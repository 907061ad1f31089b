// The mode in which no goal can be failed. Nothing switches it on yet.
#pragma once

namespace game {

class StoryMode {
public:
    static bool IsEnabled() { return false; }
    static void ReloadFromPrefs() {}
};

} // namespace game
