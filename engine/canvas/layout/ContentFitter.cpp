/*
 * Measures the layout group, or else the text, clamps the result to the limits and writes it to
 * the rectangle on the fitted axes only.
 */
#include "engine/canvas/layout/ContentFitter.h"

#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/layout/LayoutGroup.h"

namespace engine {

DESCRIBE(ContentFitter) {
    BASE(Layout);
    FIELD(fitsWidth);
    FIELD(fitsHeight);
    FIELD(minSize);
    FIELD(maxSize);
}

bool ContentFitter::Refresh(bool isForced) {
    const Ref<Rectangle> rectangle = Get<Rectangle>();
    const Ref<LayoutGroup> group = Get<LayoutGroup>();
    const Ref<Text> text = group ? nullptr : Get<Text>();
    if (!group && !text)
        return false;

    Vec2 size(0);
    if (fitsWidth)
        size.x = Clamp(group ? group->ContentWidth() : text->PreferredWidth(), minSize.x, maxSize.x);
    // The height of a text depends on its width, so it is asked for the width just chosen or, if
    // that isn't fitted, the present one.
    if (fitsHeight)
        size.y = Clamp(group ? group->ContentHeight() : text->PreferredHeight(fitsWidth ? size.x : rectangle->Size().x),
                       minSize.y, maxSize.y);
    // Compared with its last wish, not with the rectangle, so it doesn't fight a parent's layout
    // that gave another size.
    if (std::exchange(m_FittedTo, size) == size && !isForced)
        return false;
    if (fitsWidth)
        rectangle->SetWidth(size.x);
    if (fitsHeight)
        rectangle->SetHeight(size.y);
    return true;
}

} // namespace engine
