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
    int LayoutVersion() const { return m_Shown.version; }
    // The font size at which it is shown in its rectangle now.
    float ReachedSize();

    // What it needs at its largest size, margins included: without wrapping, or wrapped to the width given.
    float PreferredWidth();
    float PreferredWidthOf(const std::string& otherText);
    float PreferredHeight(float width);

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
    bool evenDigits = false;  // for numbers that count
    Sides margins;

private:
    // A layout, and what it was made from.
    struct Setting {
        const TextLayout& For(const std::string& text, Ref<Font> font, const TextLayout::Settings& settings);

        std::string text;
        Ref<Font> font;
        TextLayout::Settings settings;
        std::vector<Ref<Font>> fallbacks;
        TextLayout layout;
        int version = 0;
    };

    TextLayout::Settings SettingsFor(Vec2 box) const;
    Vec2 Measure(Setting& setting, const std::string& measured, float width);

    Setting m_Shown, m_Unwrapped, m_Wrapped;
};

} // namespace engine
