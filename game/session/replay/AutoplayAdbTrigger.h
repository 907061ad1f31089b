// What a phone's system property would do to the shipped sessions. No platform here has such properties.
#pragma once

#include "game/session/replay/AutoplayBundle.h"
#include "game/session/replay/SessionPlayer.h"

namespace game::Autoplay {

class AutoplayAdbTrigger {
public:
    static constexpr std::string_view Property = "debug.dunmoray.autoplay";

    static void OnAdbValue(std::string_view name, int value) {
        if (name == Property)
            value > 0 ? AutoplayBundle::PlayBundled(value) : SessionPlayer::Stop();
    }
};

} // namespace game::Autoplay
