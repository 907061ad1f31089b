/*
 * Writes a list of colours into a texture one pixel wide, with a row for each.
 */
#include "engine/render/StripTexture.h"

namespace engine {

DESCRIBE(StripTexture) {
    BASE(Texture);
    FIELD(colors);
}

void StripTexture::OnLoaded() {
    // An empty list still gets one pixel, all zero.
    Reset(1, std::max(int(colors.size()), 1), TextureFormat::Rgba);
    auto byte = EditPixels().begin();
    for (const Color& color : colors)
        for (const float channel : {color.r, color.g, color.b, color.a})
            *byte++ = std::uint8_t(RoundToInt(255 * Clamp01(channel)));
}

} // namespace engine
