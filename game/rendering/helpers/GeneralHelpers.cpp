/*
 * Copies a texture into a new render target of another size by drawing it over one triangle.
 */
#include "game/rendering/helpers/GeneralHelpers.h"

#include "engine/render/Material.h"
#include "engine/render/Rendering.h"
#include "engine/render/ScreenTriangle.h"
#include "engine/render/effects/CommandBuffer.h"

namespace game {

std::unique_ptr<RenderTexture> GeneralHelpers::ResizeTextureByBlit(Ref<Texture> texture, int width, int height,
                                                                   TextureFilter filter) {
    auto result = std::make_unique<RenderTexture>(TargetShape{width, height, 1, k_ColorFormat, TargetFormat::None});
    result->sampling.filter = filter;

    Material copying;
    copying.shader = "Hidden/PostProcessing/Blur"; // its first pass only reads the source
    copying.properties.Set("_Source", texture);
    ScreenTriangle triangle;
    CommandBuffer buffer("Resize texture");
    buffer.SetTarget(result.get());
    buffer.ClearTarget(k_White.WithAlpha(0));
    buffer.DrawMesh(&triangle, Mat4(1), &copying);
    // Must run before the return: the buffer was given pointers to the local material and
    // triangle, which end with this call. The caller then owns the finished texture.
    Rendering::Execute(buffer);
    return result;
}

} // namespace game
