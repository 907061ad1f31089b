// The sound of the tablet's animation.
#pragma once

#include "game/Game.h"

namespace game {

class UITabletAnimationAudio : public Component {
    DESCRIBED(UITabletAnimationAudio)

    void PlayAudio();
};

} // namespace game
