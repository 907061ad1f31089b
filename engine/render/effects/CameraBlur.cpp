/*
 * Finds the blur on a camera's own object and has PostProcessing fill its image from what was
 * drawn. AddTo reads the strength unchecked, so it needs a blur that WorkingOn returned.
 */
#include "engine/render/effects/CameraBlur.h"

#include "engine/render/camera/Camera.h"
#include "engine/render/effects/PostProcessing.h"

namespace engine {

DESCRIBE(CameraBlur) {
    BASE(Component);
    FIELD(strength);
}

namespace {
constexpr float k_DeviationPerStrength = 0.25f / 1080; // in heights of the screen
}

CameraBlur* CameraBlur::WorkingOn(const Camera& camera) {
    for (CameraBlur* blur : AllEnabled())
        if (blur->strength && &blur->GetObject() == &camera.GetObject())
            return blur;
    return nullptr;
}

void CameraBlur::AddTo(PictureBuilder& picture, const Camera& camera, const RenderTexture& drawn) {
    // In pixels of the drawn texture: strength 8 at a height of 2160 gives a deviation of 4.
    PostProcessing::Blur(picture, drawn, camera.viewport, m_Image,
                         *strength * k_DeviationPerStrength * float(drawn.Height()));
}

} // namespace engine
