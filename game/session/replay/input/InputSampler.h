// Makes input frames of what the player does. It also notes presses as they happen: a short one may lie between two
// frames, and the one that closes a screen has changed the live map by the time that its frame is taken.
#pragma once

#include "engine/input/InputAction.h"
#include "game/session/replay/format/ReplayFrame.h"

namespace game::Autoplay {

class InputSampler final : public Entity {
public:
    InputSampler(); // listens to the actions of the present scene
    InputFrame TakeFrame();

private:
    struct Button {
        Ref<InputAction> action;
        InputMapId map;
        uint16_t mask;
    };

    std::vector<Button> m_Buttons;
    InputMapId m_EdgeMap = InputMapId::None; // of the first press since the last frame
    uint16_t m_EdgeBits = 0;
};

} // namespace game::Autoplay
