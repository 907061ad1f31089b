/*
 * Fills a square texture with alpha values when it loads, by evaluating the chosen pattern at each
 * pixel. Clouds get a larger square and take their shape from Billows, a noise that tiles.
 */
#include "engine/render/PatternTexture.h"

#include "engine/maths/Noise.h"

namespace engine {

DESCRIBE(PatternTexture) {
    BASE(Texture);
    FIELD(pattern);
    FIELD(softness);
    FIELD(lobes);
    FIELD(lobeDepth);
}

float Billows(const Vec2& place, int heaps) {
    float sum = 0;
    for (int octave = 0; octave < 3; ++octave) {
        // Each octave doubles the cells and halves the weight. The weights 1, 1/2 and 1/4 add up
        // to 1.75, so dividing by 3.5 brings corner values of -1 to 1 into a range of 0 to 1.
        const int cells = std::max(heaps, 1) << octave;
        const Vec2 at = glm::fract(place) * float(cells), t = glm::smoothstep(0.0f, 1.0f, glm::fract(at));
        const auto corner = [&](int x, int y) {
            // The remainder wraps the last cell round to the first, which makes the tile seamless:
            // with 4 cells, the neighbour of 3 is 0.
            return SignedDice((int(at.x) + x) % cells, (int(at.y) + y) % cells, 7 + octave);
        };
        sum += Lerp(Lerp(corner(0, 0), corner(1, 0), t.x), Lerp(corner(0, 1), corner(1, 1), t.x), t.y) /
               float(1 << octave);
    }
    return 0.5f + sum / 3.5f;
}

void PatternTexture::OnLoaded() {
    const int side = pattern == Pattern::Clouds ? 256 : 64;
    Reset(side, side, TextureFormat::Alpha);
    const std::span<std::uint8_t> pixels = EditPixels();
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x)
            pixels[y * side + x] =
                std::uint8_t(RoundToInt(255 * Clamp01(AlphaAt(Vec2(x, y) * (2.0f / float(side - 1)) - 1.0f))));
}

// The point runs from -1 to 1 on both axes.
float PatternTexture::AlphaAt(const Vec2& point) const {
    // The fade starts at radius 1 and is complete at 1 - softness, so 0.5 fills the inner half.
    // The lower limit prevents a division by zero.
    const auto edge = [this](float radius) { return SmoothStep((1 - radius) / std::max(softness, 0.01f)); };
    const auto lobe = [this](float angle) { return 1 - lobeDepth * (0.5f + 0.5f * std::cos(float(lobes) * angle)); };
    switch (pattern) {
    case Pattern::Disc:
        return edge(Length(point) / lobe(std::atan2(point.y, point.x)));
    case Pattern::Glare:
        return edge(Length(point) * 3) + 0.6f * Square(Clamp01(1 - Length(point)));
    case Pattern::Track:
        return edge(std::abs(point.x)) * lobe(k_Pi * point.y);
    case Pattern::Clouds:
        // Halving the point makes the texture span exactly one period of the noise.
        return SmoothStep(0.5f + (Billows(point / 2.0f, lobes) - lobeDepth) / std::max(softness, 0.01f));
    }
    return 0;
}

} // namespace engine
