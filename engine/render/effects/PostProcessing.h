// The passes over the finished screen of the cameras. Each is added only if it changes something.
#pragma once

#include "engine/core/Ref.h"
#include "engine/maths/Maths.h"

namespace engine {

class PictureBuilder;
class RenderTexture;
class Texture;
struct PostEffects;

class PostProcessing {
public:
    // Of the screen, between the clip planes of a camera with perspective.
    struct Depth {
        Ref<Texture> texture;
        float near = 0, far = 0;
    };

    static bool ReadsDepth(const PostEffects& effects);
    // No destination is the output. It may be the source, if that has several samples.
    static void AddTo(PictureBuilder& picture, const PostEffects& effects, const RenderTexture& source,
                      const Depth& depth, const RenderTexture* destination);
    // By a bell curve of that deviation in the source's pixels. Nothing outside the viewport, which is given as a
    // camera's, shines into it. The result is given the size that this calls for.
    static void Blur(PictureBuilder& picture, const RenderTexture& source, const Vec4& viewport, RenderTexture& result,
                     float deviation);
};

} // namespace engine
