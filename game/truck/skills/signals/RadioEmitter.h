// A hidden sender that the radio picks up: the nearer, the more often.
#pragma once

#include "game/Game.h"

namespace game {

class RadioEmissionType;
class RadioSkill;

class RadioEmitter final : public Component {
    DESCRIBED(RadioEmitter)

    void Validate(Validation& validation) override;

    float CloseRange = 1, FarRange = 10; // m
    Ref<RadioEmissionType> EmissionType;

    static inline Ref<RadioSkill> s_CurrentReceiver; // none while no radio is fitted

private:
    void OnFrame() override;

    float m_TimeSinceLastRadioBeep = 1000;
};

} // namespace game
