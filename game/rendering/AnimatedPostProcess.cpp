/*
 * Copies four colour grading values between this component's fields and a post-processing volume,
 * in either direction. Both ways first look for a volume whose profile has colour grading, and do
 * nothing without one.
 */
#include "game/rendering/AnimatedPostProcess.h"

#include "engine/render/lighting/PostVolume.h"

namespace game {

DESCRIBE(AnimatedPostProcess) {
    BASE(Component);
    FIELD(CG_Exposure);
    FIELD(CG_Temperature);
    FIELD(CG_Saturation);
    FIELD(CG_Contrast);
    OPERATION(ApplySettings);
    OPERATION(CopyFromPostProcess);
}

void AnimatedPostProcess::ApplySettings() {
    if (!FindGradingVolume())
        return;
    m_Volume->postExposure = CG_Exposure;
    ColorGrading& grading = *m_Volume->profile->colorGrading;
    grading.temperature = CG_Temperature;
    grading.saturation = CG_Saturation;
    grading.contrast = CG_Contrast;
}

void AnimatedPostProcess::CopyFromPostProcess() {
    if (!FindGradingVolume())
        return;
    CG_Exposure = m_Volume->postExposure;
    const ColorGrading& grading = *m_Volume->profile->colorGrading;
    // A setting that holds no value is read as 0.
    CG_Temperature = grading.temperature.value_or(0);
    CG_Saturation = grading.saturation.value_or(0);
    CG_Contrast = grading.contrast.value_or(0);
}

bool AnimatedPostProcess::FindGradingVolume() {
    // The volume is kept once found, while its profile is checked at each call.
    if (!m_Volume)
        m_Volume = Get<PostVolume>();
    return m_Volume && m_Volume->profile && m_Volume->profile->colorGrading;
}

} // namespace game
