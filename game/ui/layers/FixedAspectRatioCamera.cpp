/*
 * Registers its camera with the letterbox while enabled. The camera is resolved once and kept, so
 * OnDisable takes out the same one.
 */
#include "game/ui/layers/FixedAspectRatioCamera.h"

#include "engine/render/camera/Camera.h"
#include "game/ui/layers/LetterboxFrame.h"

namespace game {

DESCRIBE(FixedAspectRatioCamera) {
    BASE(Component);
    FIELD(m_Camera);
}

void FixedAspectRatioCamera::OnEnable() {
    if (!m_Camera)
        m_Camera = Get<Camera>();
    LetterboxFrame::Register(m_Camera);
}

void FixedAspectRatioCamera::OnDisable() {
    LetterboxFrame::Unregister(m_Camera);
}

} // namespace game
