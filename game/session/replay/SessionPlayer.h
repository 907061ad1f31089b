// The replayer of play runs. There is none yet, so nothing is ever replayed.
#pragma once

#include <string>

namespace game::Autoplay {

class SessionPlayer {
public:
    static bool IsPlaying() { return false; }
    static void NotifySceneOpening(const std::string& sceneName) {}
};

} // namespace game::Autoplay
