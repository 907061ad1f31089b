// One beep a second while the vehicle backs up.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class ReverseBeepComponent : public SoundComponent {
    DESCRIBED(ReverseBeepComponent)

    ReverseBeepComponent();

    bool beepOnNegativeVelocity = true;
    bool beepOnReverseGear = true;

protected:
    void OnEnabled() override;
    void OnDisabled() override { _beepCoroutine.Stop(); }

private:
    Routine Beep();
    bool IsReversing() const;

    RoutineHandle _beepCoroutine;
};

} // namespace game
