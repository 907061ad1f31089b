/*
 * Forwards holds, keyed by the InputHold's own address, and paired begin and end calls to
 * InputController.
 */
#include "game/input/InputHold.h"

#include "game/input/InputController.h"

namespace game {

void InputHold::Take(InputType type) {
    InputController::Hold(this, type);
}

void InputHold::GiveBack() {
    InputController::Release(this);
}

void InputSwitch::Set(bool isOn) {
    // Setting the same state twice calls nothing, so begins and ends stay paired however often Set
    // runs.
    if (std::exchange(m_IsOn, isOn) != isOn)
        isOn ? m_Begin() : m_End();
}

InputMute::InputMute() : InputSwitch(InputController::MuteCurrent, InputController::UnmuteCurrent) {}

InputTransition::InputTransition()
    : InputSwitch(InputController::BeginInputTransition, InputController::EndInputTransition) {}

} // namespace game
