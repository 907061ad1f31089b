#include "engine/canvas/TextLayout.h"

#include "engine/canvas/Rect.h"
#include "engine/core/Unicode.h"

namespace engine {

namespace {

using Glyph = TextLayout::Glyph;
using Line = std::span<Glyph>;

constexpr float k_SpriteMargin = 0.08f;  // em
constexpr float k_DigitCell = 0.56f;     // em
constexpr float k_MarkGap = 0.05f;       // em
constexpr float k_ShortestLine = 0.6f;   // of the room, for the sake of ending with a clause
constexpr float k_ShortestPhrase = 0.3f; // of the room, rather than to end within a word
constexpr float k_ShortestLast = 0.4f;   // of the room, in a centred text
constexpr float k_ShrinkStep = 0.97f;
constexpr float k_FitTolerance = 0.01f;

bool IsDrawnLetter(const MarkedLetter& letter) {
    return !letter.sprite && !IsWhiteSpace(letter.codePoint);
}

// One letter that the font lacks sets the whole text in the fallback that has it, so that no word changes its face.
Ref<Font> LeadingFont(std::span<const MarkedLetter> letters, Ref<Font> font) {
    for (const MarkedLetter& letter : letters)
        if (IsDrawnLetter(letter) && !(font && font->Has(letter.codePoint)))
            if (const Ref<Font> fallback = Font::FallbackFor(letter.codePoint))
                return fallback;
    return font;
}

void ChooseGlyphs(std::span<const MarkedLetter> letters, Ref<Font> font, std::vector<Glyph>& glyphs) {
    const Ref<Font> leading = LeadingFont(letters, font);
    glyphs.clear();
    for (const MarkedLetter& letter : letters) {
        Glyph& glyph = glyphs.emplace_back(Glyph{letter});
        if (letter.sprite) {
            glyph.advance = TextLayout::k_SpriteHeight * letter.sprite->Aspect() + 2 * k_SpriteMargin;
            continue;
        }
        const char32_t shown = letter.codePoint == U'\u00A0' ? U' ' : letter.codePoint;
        glyph.font = leading && leading->Has(shown) ? leading
                     : font && font->Has(shown)     ? font
                                                    : Font::FallbackFor(shown);
        if (!glyph.font)
            continue;
        glyph.index = glyph.font->Find(shown);
        glyph.advance = glyph.font->Face()->Advance(glyph.index);
        if (font && glyph.font != font)
            glyph.fontScale = font->fallbackScale;
    }
}

void PutDigitsIntoCells(std::span<Glyph> glyphs) {
    for (Glyph& glyph : glyphs)
        if (glyph.codePoint >= U'0' && glyph.codePoint <= U'9')
            glyph.inset = (k_DigitCell - std::exchange(glyph.advance, k_DigitCell)) / 2;
}

float Kerning(const Glyph& left, const Glyph& right) {
    if (left.inset != 0 || right.inset != 0)
        return 0;
    return left.font && left.font == right.font ? left.font->Face()->Kerning(left.index, right.index) * left.size : 0;
}

// How far the pen moves for the glyph at this place, the kerning against the one before included.
float Step(Line line, size_t index) {
    return line[index].advance * line[index].size + (index > 0 ? Kerning(line[index - 1], line[index]) : 0.0f);
}

float Width(Line line) {
    float width = 0;
    for (size_t i = 0; i < line.size(); ++i)
        width += Step(line, i);
    return width;
}

// Chinese and Japanese are written without blanks and break between any two signs.
bool IsIdeographic(char32_t c) {
    return (c >= 0x3000 && c <= 0x9FFF) || (c >= 0xFF00 && c <= 0xFFEF);
}

bool MayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view neverFirst =
        U" \u00A0.,!?、。！？）」』：・々ー…ぁぃぅぇぉゃゅょっァィゥェォャュョッ";
    constexpr std::u32string_view neverLast = U"\u00A0（「『";
    if (before == ' ')
        return after != ' ';
    return neverFirst.find(after) == neverFirst.npos && neverLast.find(before) == neverLast.npos &&
           (before == '-' || IsIdeographic(before) || IsIdeographic(after));
}

// Such a text still reads better when its lines end where its clauses do.
bool EndsClause(char32_t c) {
    return std::u32string_view(U" 、。！？：").find(c) != std::u32string_view::npos;
}

bool IsHiragana(char32_t c) {
    return c >= 0x3041 && c <= 0x309F;
}

// A Japanese phrase ends in hiragana, and the next begins with a sign of another kind. Two of them only come before.
bool EndsPhrase(char32_t before, char32_t after) {
    return IsHiragana(before) && !IsHiragana(after) && before != U'お' && before != U'ご';
}

struct LineEnd {
    size_t length = 0;
    bool splitsWord = false;
};

LineEnd FindLineEnd(Line rest, float room) {
    float width = 0;
    size_t lastBreak = 0, lastPhrase = 0, lastClause = 0;
    for (size_t i = 0; i < rest.size(); ++i) {
        if (rest[i].codePoint == '\n')
            return {i + 1};
        if (i > 0 && MayBreakBetween(rest[i - 1].codePoint, rest[i].codePoint)) {
            lastBreak = i;
            const bool endsClause = EndsClause(rest[i - 1].codePoint);
            if (endsClause && width >= k_ShortestLine * room)
                lastClause = i;
            if (width >= k_ShortestPhrase * room &&
                (endsClause || EndsPhrase(rest[i - 1].codePoint, rest[i].codePoint)))
                lastPhrase = i;
        }
        width += Step(rest, i);
        if (i > 0 && width > room + k_FitTolerance && rest[i].codePoint != ' ') {
            if (const size_t better = lastClause > 0 ? lastClause : lastPhrase;
                better > 0 && IsIdeographic(rest[lastBreak].codePoint))
                return {better};
            return lastBreak > 0 ? LineEnd{lastBreak} : LineEnd{i, true};
        }
    }
    return {rest.size()};
}

struct Lines {
    std::vector<Line> lines;
    bool splitsWord = false;
};

void FillLines(Line rest, float room, Lines& result) {
    result.lines.clear();
    result.splitsWord = false;
    while (!rest.empty()) {
        const LineEnd end = FindLineEnd(rest, room);
        Line line = rest.first(end.length);
        while (!line.empty() && (line.back().codePoint == ' ' || line.back().codePoint == '\n'))
            line = line.first(line.size() - 1);
        result.lines.push_back(line);
        result.splitsWord |= end.splitsWord;
        rest = rest.subspan(end.length);
    }
}

// The result holds until the next call.
const Lines& BreakLines(Line text, const TextLayout::Settings& settings) {
    static Lines broken, narrower;
    float room = settings.wraps ? settings.box.x : std::numeric_limits<float>::max();
    FillLines(text, room, broken);
    if (settings.alignment != TextAlignment::Center || std::ranges::count(text, U'\n', &Glyph::codePoint) > 0)
        return broken;
    // A word alone under a centred text looks lost: the lines above hand some of theirs down.
    while (broken.lines.size() > 1 && Width(broken.lines.back()) < k_ShortestLast * room) {
        FillLines(text, room *= k_ShrinkStep, narrower);
        if (narrower.lines.size() != broken.lines.size() || narrower.splitsWord)
            break;
        std::swap(broken, narrower);
    }
    return broken;
}

// Keys that stand side by side keep their order, which is that of the keyboard.
void TurnRound(Line line) {
    const auto isSprite = [](const Glyph& glyph) { return glyph.sprite != nullptr; };
    std::ranges::reverse(line);
    for (auto first = std::ranges::find_if(line, isSprite); first != line.end();) {
        const auto word = std::find_if_not(
            first, line.end(), [&](const Glyph& glyph) { return isSprite(glyph) || IsWhiteSpace(glyph.codePoint); });
        const auto last = std::find_if(std::reverse_iterator(word), std::reverse_iterator(first), isSprite);
        std::reverse(first, last.base());
        first = std::find_if(word, line.end(), isSprite);
    }
}

// The size that the line's height follows: that of its largest glyph.
float LineSize(Line line, float textSize) {
    float size = line.empty() ? textSize : 0.0f;
    for (const Glyph& glyph : line)
        size = std::max(size, glyph.size / glyph.fontScale);
    return size;
}

Rect InkOf(const Glyph& glyph) {
    const Coverage picture = glyph.font->Face()->Draw(glyph.index, glyph.size, 0);
    const Vec2 corner = glyph.position + Vec2(picture.left, picture.bottom);
    return {corner, corner + Vec2(picture.width, picture.height)};
}

// Arabic vowel marks take no room. Each is put over or under what it follows in reading, which stands to its right.
void PlaceVowelMarks(Line line) {
    Rect taken;
    for (size_t i = line.size(); i-- > 1;) {
        const Glyph& before = line[i];
        Glyph& mark = line[i - 1];
        if (!IsArabicMark(mark.codePoint) || !mark.font || !before.font)
            continue;
        if (!IsArabicMark(before.codePoint))
            taken = InkOf(before);
        const Rect ink = InkOf(mark);
        const bool hangs = ink.Center().y < mark.position.y;
        const float gap = k_MarkGap * mark.size;
        mark.position += Vec2(taken.Center().x - ink.Center().x,
                              hangs ? std::min(taken.min.y - gap - ink.max.y, 0.0f) : taken.max.y + gap - ink.min.y);
        taken.min.y = std::min(taken.min.y, InkOf(mark).min.y);
        taken.max.y = std::max(taken.max.y, InkOf(mark).max.y);
    }
}

} // namespace

void TextLayout::Set(std::string_view text, Ref<Font> font, const Settings& settings) {
    static std::vector<MarkedLetter> marked;
    static std::vector<Glyph> letters;
    ReadMarkup(text, marked);
    ChooseGlyphs(marked, font, letters);
    if (settings.evenDigits)
        PutDigitsIntoCells(letters);
    Fit(letters, settings);
    Place(letters, settings);
}

void TextLayout::Fit(std::span<Glyph> letters, const Settings& settings) {
    const float smallest = std::max(settings.smallestSize, 1.0f);
    for (m_Size = settings.size;; m_Size = std::max(m_Size * k_ShrinkStep, smallest)) {
        for (Glyph& glyph : letters)
            glyph.size = (glyph.fixedSize > 0 ? glyph.fixedSize : m_Size * glyph.relativeSize) * glyph.fontScale;
        const Lines& broken = BreakLines(letters, settings);
        m_Extent = Vec2(0.0f);
        for (const Line line : broken.lines) {
            m_Extent.x = std::max(m_Extent.x, Width(line));
            m_Extent.y += LineSize(line, m_Size) * settings.lineHeight;
        }
        const bool fits = !broken.splitsWord && m_Extent.x <= settings.box.x + k_FitTolerance &&
                          m_Extent.y <= settings.box.y + k_FitTolerance;
        if (fits || m_Size <= smallest)
            return;
    }
}

void TextLayout::Place(std::span<Glyph> letters, const Settings& settings) {
    m_Glyphs.clear();
    m_LineCount = 0;
    // The alignments count from 0 to 2: the halves of the free room that lie before the text.
    const float shareLeft = static_cast<float>(settings.alignment) / 2;
    const float shareAbove = static_cast<float>(settings.verticalAlignment) / 2;
    float top = settings.box.y - (settings.box.y - m_Extent.y) * shareAbove;
    for (const Line line : BreakLines(letters, settings).lines) {
        if (settings.rightToLeft)
            TurnRound(line);
        const float size = LineSize(line, m_Size);
        const float baseline = top - size * (settings.lineHeight / 2 + FontFace::k_HalfCapitalHeight);
        float pen = (settings.box.x - Width(line)) * shareLeft;
        for (size_t i = 0; i < line.size(); ++i) {
            pen += Step(line, i);
            line[i].position = {pen - line[i].advance * line[i].size, baseline};
        }
        PlaceVowelMarks(line);
        m_Glyphs.insert(m_Glyphs.end(), line.begin(), line.end());
        top -= size * settings.lineHeight;
        ++m_LineCount;
    }
}

} // namespace engine
