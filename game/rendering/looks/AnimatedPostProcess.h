// Lets an animation focus and grade the picture: in every frame its values go to the post-processing volume beside it,
// for those of the two effects that the volume's profile has. That profile is shared.
#pragma once

#include "game/Game.h"

namespace engine {
class PostVolume;
}

namespace game {

class AnimatedPostProcess final : public Component {
    DESCRIBED(AnimatedPostProcess)

    void ApplySettings();
    void CopyFromPostProcess();

    float DOF_FocusDistance = 0, DOF_Aperture = 0, DOF_FocalLength = 0;
    float CG_Exposure = 0, CG_Temperature = 0, CG_Saturation = 0, CG_Contrast = 0, CG_ToneCurveGamma = 0;
    Vec4 CG_Gamma{0};

private:
    void OnLateFrame() override { ApplySettings(); } // after the animators

    bool FindProfile();

    Ref<PostVolume> m_Volume;
};

} // namespace game
