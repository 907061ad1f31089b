#include "engine/render/PatternTexture.h"

namespace engine {

DESCRIBE(PatternTexture) {
    BASE(Texture);
    FIELD(pattern);
    FIELD(softness);
    FIELD(lobes);
    FIELD(lobeDepth);
}

void PatternTexture::OnLoaded() {
    constexpr int k_Side = 64;
    Reset(k_Side, k_Side, TextureFormat::Alpha);
    const std::span<std::uint8_t> pixels = EditPixels();
    for (int y = 0; y < k_Side; ++y)
        for (int x = 0; x < k_Side; ++x)
            pixels[y * k_Side + x] =
                std::uint8_t(RoundToInt(255 * Clamp01(AlphaAt(Vec2(x, y) * (2.0f / (k_Side - 1)) - 1.0f))));
}

// The point runs from -1 to 1 on both axes.
float PatternTexture::AlphaAt(const Vec2& point) const {
    const auto edge = [this](float radius) { return SmoothStep((1 - radius) / std::max(softness, 0.01f)); };
    const auto lobe = [this](float angle) { return 1 - lobeDepth * (0.5f + 0.5f * std::cos(float(lobes) * angle)); };
    switch (pattern) {
    case Pattern::Disc:
        return edge(Length(point) / lobe(std::atan2(point.y, point.x)));
    case Pattern::Glare:
        return edge(Length(point) * 3) + 0.6f * Square(Clamp01(1 - Length(point)));
    case Pattern::Track:
        return edge(std::abs(point.x)) * lobe(k_Pi * point.y);
    }
    return 0;
}

} // namespace engine
