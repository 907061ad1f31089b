#include "game/rendering/sky/SkyTexture.h"

#include "engine/render/PatternTexture.h"

namespace game {

DESCRIBE(SkyTexture) {
    BASE(Texture);
    FIELD(Horizon);
    FIELD(Zenith);
    FIELD(Cloudiness);
}

void SkyTexture::OnLoaded() {
    constexpr int k_Width = 128, k_Height = 32, k_Heaps = 7;
    Reset(k_Width, k_Height, TextureFormat::Rgba);
    sampling.wrapU = TextureWrap::Repeat;
    auto byte = EditPixels().begin();
    for (int y = 0; y < k_Height; ++y)
        for (int x = 0; x < k_Width; ++x) {
            const Vec2 uv = Vec2(x, y) / Vec2(k_Width, k_Height - 1);
            const Color color = Lerp(Horizon, Zenith, SmoothStep(uv.y));
            const float cloud = SmoothStep(0.5f + (Cloudiness - Billows(uv, k_Heaps)) * 7);
            for (const float channel : {color.r, color.g, color.b, cloud})
                *byte++ = uint8_t(RoundToInt(255 * Clamp01(channel)));
        }
}

} // namespace game
