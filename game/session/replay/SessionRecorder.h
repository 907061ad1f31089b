// The recorder of play runs. Not built yet: there is none, so nothing listens.
#pragma once

#include <string>

namespace game::Autoplay {

class SessionRecorder {
public:
    static void NotifySceneOpening(const std::string& targetSceneName) {}
};

} // namespace game::Autoplay
