// The replayer of play runs. Not built yet: there is none, so nothing is ever replayed.
#pragma once

#include <string>

namespace game::Autoplay {

class SessionPlayer {
public:
    static bool IsPlaying() { return false; }
    static void NotifySceneOpening(const std::string& sceneName) {}
};

} // namespace game::Autoplay
