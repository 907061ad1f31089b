// For authors: plots points of a scene, a kilometre of it, to trace a map from.
#pragma once

#include "engine/maths/Color.h"
#include "engine/render/Texture.h"
#include "game/Game.h"

namespace engine {
class Image;
} // namespace engine

namespace game {

class EditorMapImage final : public Component {
    DESCRIBED(EditorMapImage)

    static constexpr int TextureSize = 512;
    static constexpr float RangeInMeters = 1000;

    struct PointLayer {
        std::vector<Vec2> points;
        Color color;
    };
    struct Marker {
        Vec2 point;
        Color color;
    };

    // A pixel for each point of a layer, and a cross for each marker.
    void RenderToImage(Vec2 center, std::span<const PointLayer> layers, std::span<const Marker> markers);
    static Vec2 GetCenter(std::span<const Vec2> points);
    static Color GetLayerColor(int layer);

    Ref<engine::Image> Image;

private:
    void Plot(Vec2i pixel, Color color);

    Texture m_Texture;
};

} // namespace game
