/*
 * Turns a text with tags into a flat list of letters, each carrying the style in force where it
 * stands. The reader keeps that style in a pen: a style tag changes the pen, and every letter,
 * line break or sprite added is a copy of it. A tag that can't be applied is read as ordinary
 * letters.
 */
#include "engine/canvas/TextMarkup.h"

#include "engine/core/Text.h"
#include "engine/scene/Assets.h"

namespace engine {

namespace {

class MarkupReader {
public:
    explicit MarkupReader(std::vector<MarkedLetter>& letters) : m_Letters(letters) {}

    void Read(std::u32string_view text) {
        while (!text.empty()) {
            const size_t end = text.front() == '<' ? text.find('>') : text.npos;
            if (end != text.npos && ApplyTag(ToUtf8(text.substr(1, end - 1)))) {
                text.remove_prefix(end + 1);
            } else {
                // Only the bracket is taken as a letter, and reading goes on right behind it. So
                // "<<br>" shows one "<" and then breaks the line.
                Add(text.front());
                text.remove_prefix(1);
            }
        }
    }

private:
    MarkedLetter& Add(char32_t codePoint) {
        m_Pen.codePoint = codePoint;
        return m_Letters.emplace_back(m_Pen);
    }

    bool ApplyTag(std::string_view tag) {
        // Without a "=", find gives npos, which wraps round to 0 here, and the value is the whole
        // tag.
        const std::string_view value = tag.substr(tag.find('=') + 1);
        if (tag == "br") {
            Add('\n');
        } else if (tag.starts_with("sprite=")) {
            const Ref<Sprite> sprite = Assets::Load<Sprite>(std::string(value));
            if (!sprite)
                return false;
            // The sprite goes to the added copy and not to the pen, or all later letters would
            // carry it too.
            Add(MarkedLetter::k_Sprite).sprite = sprite;
        } else if (tag.starts_with("size=")) {
            return ApplySize(value);
        } else if (tag == "/size") {
            // Sizes don't nest: this returns to the text's own size, not to that of an outer tag.
            return ApplySize("100%");
        } else if (tag.starts_with("color=") && Color::FromHex(value)) {
            m_Pen.color = Color::FromHex(value);
        } else if (tag == "/color") {
            m_Pen.color.reset();
        } else if (tag.starts_with("alpha=#") && tag.size() == 9) {
            // Two digits are read as the alpha of a white: "#80" becomes "ffffff80", about 0.5.
            const std::optional<Color> color = Color::FromHex(Format("ffffff{}", value.substr(1)));
            m_Pen.alpha = color ? color->a : m_Pen.alpha;
            return color.has_value();
        } else {
            return false;
        }
        return true;
    }

    bool ApplySize(std::string_view value) {
        const bool isShare = value.ends_with('%');
        const float size = float(ParseNumber(value.substr(0, value.size() - isShare)).value_or(0));
        if (!(size > 0 && std::isfinite(size)))
            return false;
        // Each form resets the other: "80%" gives a relative size of 0.8 and a fixed size of 0,
        // "48" gives 1 and 48.
        m_Pen.relativeSize = isShare ? size / 100 : 1;
        m_Pen.fixedSize = isShare ? 0 : size;
        return true;
    }

    MarkedLetter m_Pen;
    std::vector<MarkedLetter>& m_Letters;
};

} // namespace

void ReadMarkup(std::string_view text, std::vector<MarkedLetter>& letters) {
    static std::u32string codePoints;
    ToCodePoints(text, codePoints);
    letters.clear();
    MarkupReader(letters).Read(codePoints);
}

} // namespace engine
