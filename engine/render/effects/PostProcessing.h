// The passes over the finished screen of the cameras. Each is added only if it changes something.
#pragma once

namespace engine {

class PictureBuilder;
class RenderTexture;
struct PostEffects;

class PostProcessing {
public:
    // No destination is the output. It may be the source, if that has several samples.
    static void AddTo(PictureBuilder& picture, const PostEffects& effects, const RenderTexture& source,
                      const RenderTexture* destination);
    // By a bell curve of that deviation in the source's pixels. The result is given the size that this calls for.
    static void Blur(PictureBuilder& picture, const RenderTexture& source, RenderTexture& result, float deviation);
};

} // namespace engine
