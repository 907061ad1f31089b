// Lets an animation grade the picture: its values go to the post-processing volume beside it in every frame, if the
// volume's profile grades colours. That profile is shared.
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

    float CG_Exposure = 0, CG_Temperature = 0, CG_Saturation = 0, CG_Contrast = 0;

private:
    void OnLateFrame() override { ApplySettings(); } // after the animators

    bool FindGradingVolume();

    Ref<PostVolume> m_Volume;
};

} // namespace game
