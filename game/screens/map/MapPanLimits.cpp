#include "game/screens/map/MapPanLimits.h"

#include "engine/canvas/Rectangle.h"
#include "game/screens/map/MapInstance.h"

namespace game {

DESCRIBE(MapPanLimits) {
    BASE(Component);
    FIELD(m_Margin);
}

void MapPanLimits::OnLateFrame() {
    const Ref<MapInstance> map = GetObject().FindInChildren<MapInstance>();
    if (!map)
        return;
    Rectangle& holder = *Get<Rectangle>();
    const Rectangle& artwork = map->SheetRect() ? *map->SheetRect() : *map->Get<Rectangle>();
    const float scale = map->GetObject().LocalScale().x;
    const Vec2 centred = -artwork.anchoredPosition * scale;
    const Vec2 play = glm::max((artwork.Size() * scale - holder.ParentPlace().area.Size()) / 2.0f + m_Margin, 0.0f);
    holder.anchoredPosition = glm::clamp(holder.anchoredPosition, centred - play, centred + play);
}

} // namespace game
