// Keeps a camera within the letterbox.
#pragma once

#include "game/Game.h"

namespace game {

class FixedAspectRatioCamera : public Component {
    DESCRIBED(FixedAspectRatioCamera)

private:
    void OnEnable() override;
    void OnDisable() override;

    Ref<Camera> m_Camera; // none: that of its object
};

} // namespace game
