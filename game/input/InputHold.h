// What somebody does to the player's controls, for as long as he does it. All of it ends with its owner.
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

// These nest.
class InputSwitch {
public:
    InputSwitch(const InputSwitch&) = delete;
    ~InputSwitch() { Set(false); }

    void Set(bool isOn);
    bool IsOn() const { return m_IsOn; }

protected:
    using Change = void (&)();
    InputSwitch(Change begin, Change end) : m_Begin(begin), m_End(end) {}

private:
    Change m_Begin, m_End;
    bool m_IsOn = false;
};

// Nobody hears anything.
struct InputMute : InputSwitch {
    InputMute();
};

// A screen is coming or going, so nobody is asked anything.
struct InputTransition : InputSwitch {
    InputTransition();
};

} // namespace game
