/*
 * Carries focus and colour values between plain fields and a post-processing profile, in either
 * direction. ApplySettings writes the fields out and CopyFromPostProcess reads them in. Both go
 * through FindProfile first and do nothing without a volume and a profile.
 */
#include "game/rendering/looks/AnimatedPostProcess.h"

#include "engine/render/lighting/PostVolume.h"

namespace game {

DESCRIBE(AnimatedPostProcess) {
    BASE(Component);
    FIELD(DOF_FocusDistance);
    FIELD(DOF_Aperture);
    FIELD(DOF_FocalLength);
    FIELD(CG_Exposure);
    FIELD(CG_Temperature);
    FIELD(CG_Saturation);
    FIELD(CG_Contrast);
    FIELD(CG_ToneCurveGamma);
    FIELD(CG_Gamma);
    OPERATION(ApplySettings);
    OPERATION(CopyFromPostProcess);
}

void AnimatedPostProcess::ApplySettings() {
    if (!FindProfile())
        return;
    PostProfile& profile = *m_Volume->profile;
    if (profile.depthOfField)
        profile.depthOfField = {DOF_FocusDistance, DOF_Aperture, DOF_FocalLength};
    if (profile.colorGrading) {
        profile.colorGrading = {CG_Temperature, CG_Saturation, CG_Contrast, CG_ToneCurveGamma, CG_Gamma};
        // Exposure is kept on the volume, not in the profile, yet it is written only where the
        // profile has colour grading.
        m_Volume->postExposure = CG_Exposure;
    }
}

void AnimatedPostProcess::CopyFromPostProcess() {
    if (!FindProfile())
        return;
    if (const auto& lens = m_Volume->profile->depthOfField) {
        // A value that the profile leaves unset is read as 0, and the next ApplySettings writes
        // that 0 back as a set value.
        DOF_FocusDistance = lens->focusDistance.value_or(0);
        DOF_Aperture = lens->aperture.value_or(0);
        DOF_FocalLength = lens->focalLength.value_or(0);
    }
    if (const auto& grading = m_Volume->profile->colorGrading) {
        CG_Exposure = m_Volume->postExposure;
        CG_Temperature = grading->temperature.value_or(0);
        CG_Saturation = grading->saturation.value_or(0);
        CG_Contrast = grading->contrast.value_or(0);
        CG_ToneCurveGamma = grading->toneCurveGamma.value_or(0);
        CG_Gamma = grading->gamma.value_or(Vec4(0));
    }
}

bool AnimatedPostProcess::FindProfile() {
    // The volume is kept once found, but its profile is tested on each call, so one given later is
    // picked up.
    if (!m_Volume)
        m_Volume = Get<PostVolume>();
    return m_Volume && m_Volume->profile;
}

} // namespace game
