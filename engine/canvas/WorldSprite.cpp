/*
 * Repaints the sprite's mesh only when the sprite, its version or the colour differs from what was
 * last painted, then adds the mesh to the view.
 */
#include "engine/canvas/WorldSprite.h"

namespace engine {

DESCRIBE(WorldSprite) {
    BASE(WorldGraphic);
    FIELD(sprite);
    FIELD(color);
}

void WorldSprite::AddTo(ViewBuilder& view) {
    if (!sprite)
        return;
    if (sprite != m_ShownSprite || sprite->Version() != m_ShownVersion || color != m_ShownColor) {
        Repaint([this](Painter& painter, const Rect& area) {
            // At an aspect of 2, an area of 100 by 100 gives a height of 50.
            const float height = std::min(area.Size().y, area.Size().x / sprite->Aspect());
            painter.DrawSprite(*sprite, area.At(Vec2(0.5f)), height, color);
        });
        m_ShownSprite = sprite;
        m_ShownVersion = sprite->Version();
        m_ShownColor = color;
    }
    MeshRenderer::AddTo(view);
}

} // namespace engine
