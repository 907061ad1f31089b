// Keeps its object on the camera's line of sight to its parent, as deep in the picture as the listener: it sounds from
// where the parent is seen, however far that is.
#pragma once

#include "game/Game.h"

namespace game {

class AudioSourcePositioner : public Component {
    DESCRIBED(AudioSourcePositioner)

    bool FixedToCenter = false; // it stands at the listener

private:
    void OnFrame() override;
};

} // namespace game
