// Holds one parameter of a mixer at a value while it is enabled.
#pragma once

#include "engine/sound/SoundMixer.h"
#include "game/Game.h"

namespace game {

class AudioMixerControl : public Component {
    DESCRIBED(AudioMixerControl)

    void OnEnable() override;
    void OnDisable() override;

    float DesiredParamValue = -15;

private:
    Ref<SoundMixer> m_Mixer;
    std::string m_ExposedParam = "MasterVolume";

    std::optional<float> m_InitialParamValue;
};

} // namespace game
