/*
 * OnEnable remembers the parameter's value before it writes its own, and OnDisable puts that one
 * back.
 */
#include "game/audio/AudioMixerControl.h"

namespace game {

DESCRIBE(AudioMixerControl) {
    BASE(Component);
    FIELD(m_Mixer);
    FIELD(m_ExposedParam);
    FIELD(DesiredParamValue);
}

void AudioMixerControl::OnEnable() {
    if (!m_Mixer || m_ExposedParam.empty())
        return;
    // A parameter that has no value counts as 0, and is therefore left at 0 afterwards.
    m_InitialParamValue = m_Mixer->Parameter(m_ExposedParam).value_or(0);
    m_Mixer->SetParameter(m_ExposedParam, DesiredParamValue);
}

void AudioMixerControl::OnDisable() {
    if (m_Mixer && m_InitialParamValue)
        m_Mixer->SetParameter(m_ExposedParam, *m_InitialParamValue);
}

} // namespace game
