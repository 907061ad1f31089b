// The stamp on a mission's summary.
#pragma once

#include "game/Game.h"

namespace game {

class StampAudioController : public Component {
    DESCRIBED(StampAudioController)

    void PlayStampFailure();
    void PlayStampSuccess();
};

} // namespace game
