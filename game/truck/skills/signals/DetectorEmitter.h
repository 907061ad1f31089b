// A hidden thing that the metal detector finds: the nearer, the faster it beeps.
#pragma once

#include "game/Game.h"

namespace game {

class DetectorEmissionType;
class DetectorSkill;

class DetectorEmitter final : public Component {
    DESCRIBED(DetectorEmitter)

    void OnDisable() override { Unregister(); }
    void Validate(Validation& validation) override;

    float CloseRange = 1, FarRange = 10; // m
    Ref<DetectorEmissionType> EmissionType;

    float proximity = 0;                                // 0 at the close range, 1 at the far one
    static inline Ref<DetectorSkill> s_CurrentReceiver; // none while no detector is fitted

private:
    void OnFrame() override;
    void Unregister();

    float m_TimeSinceLastBeep = 1000;
    bool m_RegisteredProximity = false;
};

} // namespace game
