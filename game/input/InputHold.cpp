#include "game/input/InputHold.h"

#include "game/input/InputController.h"

namespace game {

void InputHold::Take(InputType type) {
    InputController::Hold(this, type);
}

void InputHold::GiveBack() {
    InputController::Release(this);
}

void InputMute::Set(bool isMuted) {
    if (std::exchange(m_IsMuted, isMuted) != isMuted)
        isMuted ? InputController::MuteCurrent() : InputController::UnmuteCurrent();
}

} // namespace game
