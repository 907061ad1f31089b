// What somebody does to the player's controls, for as long as he does it. Both end with their owner.
#pragma once

#include "game/input/InputType.h"

namespace game {

// Of those who hold the controls the last has them, whoever ends first. None keeps everybody else from them, but leaves
// them to whoever has something to ask. Contexts that are only set come back when nobody holds them any more.
class InputHold {
public:
    InputHold() = default;
    InputHold(const InputHold&) = delete;
    ~InputHold() { GiveBack(); }

    void Take(InputType type);
    void GiveBack();
};

// Nobody hears anything. These nest.
class InputMute {
public:
    InputMute() = default;
    InputMute(const InputMute&) = delete;
    ~InputMute() { Set(false); }

    void Set(bool isMuted);
    bool IsMuted() const { return m_IsMuted; }

private:
    bool m_IsMuted = false;
};

} // namespace game
