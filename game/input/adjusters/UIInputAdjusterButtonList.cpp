/*
 * Swaps a list between two sets of measures when the device changes. Creation collects the rows,
 * their labels and the authored width once, and each change then writes a whole set over them.
 * What returns after touch is therefore the default set, not the authored values, except for the
 * width. Children added after creation are not followed.
 */
#include "game/input/adjusters/UIInputAdjusterButtonList.h"

#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/VerticalLayout.h"

namespace game {

DESCRIBE(UIInputAdjusterButtonList::Measures) {
    FIELD(fontSize);
    FIELD(rowMinHeight);
    FIELD(rowHeight);
    FIELD(spacing);
    FIELD(paddingLeft);
    FIELD(paddingTop);
    FIELD(paddingBottom);
    FIELD(width);
}

DESCRIBE(UIInputAdjusterButtonList) {
    BASE(UIInputAdjusterBase);
    FIELD(m_Default);
    FIELD(m_Touch);
    FIELD(m_TouchBackgrounds);
    FIELD(m_DefaultBackground);
}

void UIInputAdjusterButtonList::OnCreate() {
    UIInputAdjusterBase::OnCreate();
    // Read before Apply can write to it; later it may already be the touch width.
    if (const Ref<Rectangle> rectangle = Get<Rectangle>())
        m_AuthoredWidth = rectangle->sizeDelta.x;
    for (const Ref<Object>& child : GetObject().Children()) {
        const Ref<LayoutElement> row = child->Get<LayoutElement>();
        // A child without a LayoutElement gets one, since Apply sets the row heights through it.
        m_Rows.push_back(row ? row : child->Add<LayoutElement>());
        std::ranges::copy(child->FindAllInChildren<Text>(Search::IncludeInactive), std::back_inserter(m_Labels));
    }
}

void UIInputAdjusterButtonList::OnDetectedDeviceChanged(InputDeviceType) {
    // The device passed in plays no part; the layout is asked for separately.
    const bool isTouch = DeviceDetection::UseTouchLayout();
    Apply(isTouch ? m_Touch : m_Default);
    if (m_DefaultBackground)
        m_DefaultBackground->SetEnabled(!isTouch);
    SetAllActive(m_TouchBackgrounds, isTouch);
}

void UIInputAdjusterButtonList::Apply(const Measures& measures) {
    if (const Ref<VerticalLayout> layout = Get<VerticalLayout>()) {
        layout->spacing = measures.spacing;
        layout->padding.left = measures.paddingLeft;
        layout->padding.top = measures.paddingTop;
        layout->padding.bottom = measures.paddingBottom;
    }
    for (const Ref<LayoutElement>& row : m_Rows) {
        if (!row)
            continue;
        row->minHeight = measures.rowMinHeight;
        row->preferredHeight = measures.rowHeight;
    }
    for (const Ref<Text>& label : m_Labels)
        if (label)
            label->fontSize = label->maxFontSize = measures.fontSize;
    // A width of -1 brings back the authored one, while 470 is taken as it is.
    if (const Ref<Rectangle> rectangle = Get<Rectangle>())
        rectangle->sizeDelta.x = measures.width > 0 ? measures.width : m_AuthoredWidth;
}

} // namespace game
