/*
 * Draws point layers and markers into a square texture and hands that to a canvas image.
 * RenderToImage clears the texture, turns each point into a pixel relative to the given center,
 * and writes through Plot, which overwrites what is there. Layers therefore go first and markers
 * last, so that the crosses stay visible. GetCenter and GetLayerColor keep no state and give a
 * caller values to pass in.
 */
#include "game/screens/map/EditorMapImage.h"

#include "engine/canvas/Image.h"
#include "engine/maths/Bounds.h"

namespace game {

DESCRIBE(EditorMapImage) {
    BASE(Component);
    FIELD(Image);
}

void EditorMapImage::RenderToImage(Vec2 center, std::span<const PointLayer> layers, std::span<const Marker> markers) {
    constexpr int k_CrossArm = 3;
    if (!Image)
        return;
    m_Texture.Reset(TextureSize, TextureSize, TextureFormat::Rgba);
    for (int index = 0; index < TextureSize * TextureSize; ++index)
        Plot({index % TextureSize, index / TextureSize}, k_Black.WithAlpha(0.2f));

    // As on the map, the world's second axis runs to the right and its first one down.
    const auto pixelOf = [center](Vec2 point) -> std::optional<Vec2i> {
        const Vec2 share = (point - center) / RangeInMeters;
        // Half the range is still inside: a share of 0.5 lands on pixel 511 or 0, the outermost
        // ones.
        if (std::max(std::abs(share.x), std::abs(share.y)) > 0.5f)
            return std::nullopt;
        // A point 250 m beyond the center on both axes has the shares (0.25, 0.25) and lands on
        // column 383, row 128.
        return Vec2i(RoundToInt((0.5f + share.y) * (TextureSize - 1)),
                     RoundToInt((0.5f - share.x) * (TextureSize - 1)));
    };
    for (const PointLayer& layer : layers)
        for (const Vec2& point : layer.points)
            if (const std::optional<Vec2i> pixel = pixelOf(point))
                Plot(*pixel, layer.color);
    for (const Marker& marker : markers) {
        const std::optional<Vec2i> pixel = pixelOf(marker.point);
        // The point itself may lie at the edge, where Plot drops the part of the cross that sticks
        // out.
        for (int step = -k_CrossArm; pixel && step <= k_CrossArm; ++step) {
            Plot(*pixel + Vec2i(step, 0), marker.color);
            Plot(*pixel + Vec2i(0, step), marker.color);
        }
    }
    Image->texture = &m_Texture;
}

void EditorMapImage::Plot(Vec2i pixel, Color color) {
    // The offset below is only valid within the texture: pixel (2, 1) starts at byte 4 * (512 + 2)
    // = 2056.
    if (pixel != glm::clamp(pixel, 0, TextureSize - 1))
        return;
    uint8_t* byte = &m_Texture.EditPixels()[4 * (pixel.y * TextureSize + pixel.x)];
    for (const float channel : {color.r, color.g, color.b, color.a})
        *byte++ = uint8_t(RoundToInt(Clamp01(channel) * 255));
}

// The middle of the box around the points, not their average, so a dense cluster doesn't pull it:
// 0, 0 and 10 give 5.
Vec2 EditorMapImage::GetCenter(std::span<const Vec2> points) {
    Bounds box;
    for (const Vec2& point : points)
        box.Include(Vec3(point, 0));
    return box.Center();
}

Color EditorMapImage::GetLayerColor(int layer) {
    constexpr Color k_Colors[] = {{1, 1, 1},       {0.4f, 0.7f, 1}, {1, 0.922f, 0.016f},
                                  {0.7f, 0.4f, 1}, {1, 0.6f, 0.2f}, {0.4f, 1, 0.4f},
                                  {1, 0.4f, 0.7f}, {0.4f, 1, 1},    {1, 0.3f, 0.3f}};
    // An index outside 0 to 8 takes the fourth color.
    return k_Colors[layer >= 0 && layer < int(std::size(k_Colors)) ? layer : 3];
}

} // namespace game
