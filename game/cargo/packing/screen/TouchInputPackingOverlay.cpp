/*
 * Turns the held package for a finger by handing a direction to the packing panel, which does the
 * turning, and tells whether a pixel lies over one of the active areas.
 */
#include "game/cargo/packing/screen/TouchInputPackingOverlay.h"

#include "engine/canvas/Rectangle.h"
#include "game/cargo/packing/screen/UIPackingPanelView.h"

namespace game {

DESCRIBE(TouchInputPackingOverlay) {
    BASE(Component);
    FIELD(m_PackingPanelView);
    FIELD(m_InteractiveAreas);
    OPERATION(OnClickRotateLeft);
    OPERATION(OnClickRotateRight);
    OPERATION(OnClickRotateUp);
    OPERATION(OnClickRotateDown);
}

void TouchInputPackingOverlay::Rotate(Vec2 direction) const {
    if (m_PackingPanelView)
        m_PackingPanelView->OnClickRotateSelectedPackage(direction);
}

bool TouchInputPackingOverlay::IsOverInteractiveArea(Vec2 pixel) const {
    return std::ranges::any_of(m_InteractiveAreas, [&](Ref<Rectangle> area) {
        // An area that is switched off does not claim the press.
        return area->GetObject().IsActive() && area->ContainsScreenPoint(pixel);
    });
}

} // namespace game
