/*
 * Draws the Text on the same object into the world, repainting only after a new layout or colour.
 */
#include "engine/canvas/WorldText.h"

#include "engine/canvas/Text.h"

namespace engine {

DESCRIBE(WorldText) {
    BASE(WorldGraphic);
}

void WorldText::AddTo(ViewBuilder& view) {
    const Ref<Text> text = Get<Text>();
    if (!text || !text->IsEnabled())
        return;
    // Must come before the comparison, since it is what raises the version after a change.
    text->Layout(size * unitsPerMetre);
    if (text->LayoutVersion() != m_ShownVersion || text->color != m_ShownColor) {
        Repaint([&](Painter& painter, const Rect& area) { text->Paint(painter, area); });
        m_ShownVersion = text->LayoutVersion();
        m_ShownColor = text->color;
    }
    MeshRenderer::AddTo(view);
}

} // namespace engine
