// A text in a rectangle. TextMarkup.h lists its tags. It is set anew only when it is drawn or measured after a change.
#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/canvas/TextLayout.h"

namespace engine {

class Text : public Graphic {
    DESCRIBED(Text)

    void Paint(Painter& painter, const Rect& area) override;
    const TextLayout& Layout(Vec2 box);
    // Changes whenever Layout has set the text anew.
    int LayoutVersion() const { return m_LayoutVersion; }

    std::string text;
    Ref<Font> font;
    float fontSize = 40;
    // With `autoSize` the text takes the largest size between these two at which it fits.
    bool autoSize = false;
    float minFontSize = 30;
    float maxFontSize = 40;
    float lineHeight = 1.3f; // em
    TextAlignment alignment = TextAlignment::Left;
    VerticalAlignment verticalAlignment = VerticalAlignment::Middle;
    bool wraps = true;
    bool rightToLeft = false; // only reverses the glyphs of each line

private:
    // What the layout was made from.
    std::string m_SetText;
    Ref<Font> m_SetFont;
    TextLayout::Settings m_SetSettings;
    std::vector<Ref<Font>> m_SetFallbacks;

    TextLayout m_Layout;
    int m_LayoutVersion = 0;
};

} // namespace engine
