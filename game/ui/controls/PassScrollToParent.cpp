/*
 * Looks the scroll view up once, at creation, and forwards scroll events to it. Without one they
 * are dropped.
 */
#include "game/ui/controls/PassScrollToParent.h"

#include "engine/canvas/widgets/ScrollView.h"

namespace game {

DESCRIBE(PassScrollToParent) {
    BASE(Component);
}

void PassScrollToParent::OnScroll(const PointerEvent& event) {
    if (scrollRect)
        scrollRect->OnScroll(event);
}

void PassScrollToParent::OnCreate() {
    scrollRect = GetObject().FindInParents<ScrollView>();
}

} // namespace game
