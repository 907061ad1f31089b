// The mode in which no goal can be failed. Not built yet: nothing switches it on.
#pragma once

namespace game {

class StoryMode {
public:
    static bool IsEnabled() { return false; }
    static void ReloadFromPrefs() {}
};

} // namespace game
