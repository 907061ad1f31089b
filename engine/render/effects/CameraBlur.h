// Makes a blurred copy of what the camera on its object has drawn, for the interface to show.
#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/scene/Listed.h"

namespace engine {

class PictureBuilder;

class CameraBlur : public Listed<CameraBlur> {
    DESCRIBED(CameraBlur)

    // Of the whole screen, and the smaller the more it is blurred. It keeps the last frame that was taken.
    Ref<Texture> Image() { return &m_Image; }

    // For the renderer. Null unless one is enabled beside the camera and has a strength.
    static CameraBlur* WorkingOn(const Camera& camera);
    void AddTo(PictureBuilder& picture, const Camera& camera, const RenderTexture& drawn);

    // How far a point is spread, in pixels of a screen 1080 high. Without one nothing is taken.
    std::optional<float> strength;

private:
    RenderTexture m_Image{{.depth = TargetFormat::None}};
};

} // namespace engine
