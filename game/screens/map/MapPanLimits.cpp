/*
 * Each frame, limits the sum of the holder's and the map's positions, and remembers the map, scale
 * and position to tell dragging from zooming.
 */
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
    Rectangle &holder = *Get<Rectangle>(), &whole = *map->Get<Rectangle>();
    const Ref<Rectangle> sheet = map->SheetRect();
    const float scale = map->GetObject().LocalScale().x;
    const Vec2 centred = sheet ? -sheet->anchoredPosition * scale : Vec2(0);
    const Vec2 overhang = ((sheet ? *sheet : whole).Size() * scale - holder.ParentPlace().area.Size()) / 2.0f;
    // A map smaller than the view has a negative overhang; with no margin the play is 0 and it
    // stays centred.
    const Vec2 play = glm::max(overhang + m_Margin, 0.0f);
    const auto limited = [&](Vec2 position) { return glm::clamp(position, centred - play, centred + play); };

    // Once it is moved, the place in the middle is the one that is seen there.
    const bool isMoved = map == m_LastMap && scale == m_LastScale && holder.anchoredPosition != m_LastPosition;
    // With a map of 1000 in a view of 800, a drag to 150 ends at 100. Zooming out to 0.9 leaves
    // the holder there and shifts the map by -50; zooming back in undoes the shift.
    if (isMoved)
        holder.anchoredPosition = limited(holder.anchoredPosition + whole.anchoredPosition);
    whole.anchoredPosition = limited(holder.anchoredPosition) - holder.anchoredPosition;
    std::tie(m_LastMap, m_LastScale, m_LastPosition) = std::tuple(map, scale, holder.anchoredPosition);
}

} // namespace game
