// Keeps a reverb zone as far beside its parent as the listener is beside the truck, so that the listener is in it when
// the truck is at the parent. It also sends the more to the echo, the nearer the truck is.
#pragma once

#include "game/Game.h"

namespace engine {
class SoundReverbZone;
}

namespace game {

class EchoSettings;

class ReverbZonePositioner : public Component {
    DESCRIBED(ReverbZonePositioner)

    void ActivateEcho();
    void DisableEcho();

    void OnCreate() override;
    void OnDestroy() override;

    Ref<EchoSettings> echoSetting;                           // none: reverb only
    float forwardsPosition = 5.6f, backwardsPosition = 0.7f; // as the listener's

private:
    void OnLateFrame() override;

    Ref<SoundReverbZone> audioReverbZone;
    float initPostionZ = 0;
    bool m_HasActivatedEcho = false;
};

} // namespace game
