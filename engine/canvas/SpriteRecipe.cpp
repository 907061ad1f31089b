/*
 * Parses a small language of strokes and rasterises it into a coverage picture. Parsing refuses
 * malformed strokes, so drawing can index their numbers unchecked. Shapes are painted through a
 * signed distance at the middle of each pixel, lettering by copying glyphs from a font face, and
 * both end in the same blending of one pixel. Strokes are painted in the order of the text, on
 * which cuts depend. Their y counts down from the top of the sheet, while rows of the picture
 * count up from the bottom.
 */
#include "engine/canvas/SpriteRecipe.h"

#include "engine/canvas/Font.h"
#include "engine/core/Text.h"
#include "engine/core/Unicode.h"
#include "engine/input/KeyLetters.h"
#include "engine/maths/Maths.h"

#include <sstream>

namespace engine {

namespace {

using Stroke = SpriteRecipe::Stroke;

// Taken off the distance, it grows a polygon outwards by this many units and so rounds its
// corners.
constexpr float k_PolygonRounding = 2.0f;

// Signs on keys, in em.
constexpr float k_SmallSign = 0.5f;
constexpr float k_SmallSignGrowth = 1.4f;
constexpr float k_LargestSign = 1.1f;
constexpr float k_DeepestLetter = 0.2f;
constexpr float k_NearMiddle = 0.2f;

Vec2 PointAt(const Stroke& stroke, size_t index) {
    return {stroke.numbers[2 * index], stroke.numbers[2 * index + 1]};
}

float DistanceToSegment(Vec2 point, Vec2 from, Vec2 to) {
    const Vec2 along = to - from;
    // The lower bound keeps a segment without length from dividing by zero; the distance is then
    // that to its start.
    const float share = glm::dot(point - from, along) / std::max(glm::dot(along, along), 1e-6f);
    return glm::distance(point, from + along * std::clamp(share, 0.0f, 1.0f));
}

float DistanceToLine(const Stroke& line, Vec2 point) {
    float distance = std::numeric_limits<float>::max();
    for (size_t i = 1; i < line.numbers.size() / 2; ++i)
        distance = std::min(distance, DistanceToSegment(point, PointAt(line, i - 1), PointAt(line, i)));
    return distance;
}

// Counts the edges that a ray to the right of the point crosses; an odd number means inside. The
// sign is what lets the caller treat it like the other filled shapes.
float DistanceToPolygon(const Stroke& polygon, Vec2 point) {
    const size_t count = polygon.numbers.size() / 2;
    float distance = std::numeric_limits<float>::max();
    bool inside = false;
    for (size_t i = 0; i < count; ++i) {
        const Vec2 from = PointAt(polygon, i);
        const Vec2 to = PointAt(polygon, (i + 1) % count);
        distance = std::min(distance, DistanceToSegment(point, from, to));
        // Comparing both ends in the same way counts a corner shared by two edges once, and rules
        // out level edges, for which the division would be by zero.
        if ((from.y > point.y) != (to.y > point.y) &&
            point.x < from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y))
            inside = !inside;
    }
    return inside ? -distance : distance;
}

float DistanceToArc(const Stroke& arc, Vec2 point) {
    const Vec2 offset = point - PointAt(arc, 0);
    const float radius = arc.numbers[2];
    const float from = glm::radians(arc.numbers[3]);
    const float to = glm::radians(arc.numbers[4]);
    // The angle is measured onward from the start, so an arc may pass 360 degrees if its end is
    // the larger number: from 270 to 450, a point at 0 gives 90, which is within 180. As y points
    // down, angles run clockwise on the picture.
    if (glm::mod(std::atan2(offset.y, offset.x) - from, glm::radians(360.0f)) <= to - from)
        return std::abs(glm::length(offset) - radius);
    const auto toEnd = [&](float angle) {
        return glm::distance(offset, radius * Vec2(std::cos(angle), std::sin(angle)));
    };
    // Beside the arc the nearer end counts, which gives the line round ends.
    return std::min(toEnd(from), toEnd(to));
}

float DistanceToBox(const Stroke& box, Vec2 point) {
    const Vec2 half = PointAt(box, 1) * 0.5f;
    const Vec2 offset = point - PointAt(box, 0) - half;
    // Clockwise from the upper left, as y points down. With eight numbers each corner has its own
    // radius, with five they share one.
    const size_t corner = offset.y < 0 ? (offset.x < 0 ? 0 : 1) : (offset.x < 0 ? 3 : 2);
    const float radius = box.numbers[box.numbers.size() == 8 ? 4 + corner : 4];
    const Vec2 beyond = glm::abs(offset) - half + radius;
    // The box is shrunk by the radius and the distance to that reduced by it again. The first term
    // measures outside the shrunk box, the second is negative within it.
    return glm::length(glm::max(beyond, 0.0f)) + std::min(std::max(beyond.x, beyond.y), 0.0f) - radius;
}

// Negative inside the stroke.
float SignedDistance(const Stroke& stroke, Vec2 point) {
    const float halfWidth = stroke.lineWidth / 2;
    switch (stroke.kind) {
    case 'p':
        return DistanceToPolygon(stroke, point) - k_PolygonRounding;
    case 'l':
        return DistanceToLine(stroke, point) - halfWidth;
    case 'c':
        return glm::distance(point, PointAt(stroke, 0)) - stroke.numbers[2];
    case 'o':
        return std::abs(glm::distance(point, PointAt(stroke, 0)) - stroke.numbers[2]) - halfWidth;
    case 'a':
        return DistanceToArc(stroke, point) - halfWidth;
    default:
        return DistanceToBox(stroke, point);
    }
}

bool IsLettering(const std::string& word) {
    return word == "t" || word == "n";
}

// Unknown and empty words fail here, so a blank stroke between two semicolons is an error.
bool IsComplete(const std::string& word, size_t numbers) {
    if (word == "p" || word == "l")
        return numbers >= 4 && numbers % 2 == 0;
    if (word == "c" || word == "o" || IsLettering(word))
        return numbers == 3;
    if (word == "a" || word == "b")
        return numbers == 5 || (word == "b" && numbers == 8);
    return (word == "w" || word == "k" || word == "e" || word == "size") && numbers == 1;
}

// x and y count from the picture's lower left corner.
void Paint(Coverage& picture, int x, int y, float covered, const Stroke& stroke) {
    if (covered <= 0 || x < 0 || y < 0 || x >= picture.width || y >= picture.height)
        return;
    uint8_t& pixel = picture.pixels[y * picture.width + x];
    // Opacity is the value to blend towards, not a share to add: a stroke of 0.5 over a full pixel
    // lowers it to 128.
    const float target = stroke.cuts ? 0.0f : 255.0f * stroke.opacity;
    pixel = static_cast<uint8_t>(std::lround(std::lerp(static_cast<float>(pixel), target, std::min(covered, 1.0f))));
}

void PaintShape(Coverage& picture, Vec2 pixelsPerUnit, const Stroke& stroke) {
    // In units, and at least one pixel wide, so that hard outlines are smoothed too. Coverage
    // falls from 1 to 0 across it, with a half on the outline itself.
    const float edge = std::max(stroke.edge, 1 / pixelsPerUnit.y);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            const Vec2 point = Vec2(x + 0.5f, picture.height - y - 0.5f) / pixelsPerUnit;
            const float inside = 0.5f - SignedDistance(stroke, point) / edge;
            Paint(picture, x, y, stroke.edge > 0 ? SmoothStep(inside) : inside, stroke);
        }
}

void PaintLettering(Coverage& picture, Vec2 pixelsPerUnit, const Stroke& stroke, const FontFace& face) {
    const std::u32string letters = ToCodePoints(stroke.text);
    const Vec2 middle = PointAt(stroke, 0) * pixelsPerUnit;
    const float pixelsPerEm = stroke.numbers[2] * pixelsPerUnit.y;
    // Rounded to a whole row, whereas the pen keeps its fraction from letter to letter.
    const int baseline = std::lround(picture.height - middle.y - FontFace::k_HalfCapitalHeight * pixelsPerEm);
    float pen = middle.x;
    // Half of each advance is taken off first, so that the whole text is centred.
    for (const char32_t letter : letters)
        pen -= face.Advance(face.Find(letter)) * pixelsPerEm / 2;
    for (const char32_t letter : letters) {
        // The glyph is drawn with the fraction of the pen and set at its whole part: 12.3 gives a
        // shift of 0.3 and column 12.
        const Coverage glyph = face.Draw(face.Find(letter), pixelsPerEm, pen - std::floor(pen));
        const int left = static_cast<int>(std::floor(pen)) + glyph.left;
        for (int y = 0; y < glyph.height; ++y)
            for (int x = 0; x < glyph.width; ++x)
                Paint(picture, left + x, baseline + glyph.bottom + y, glyph.pixels[y * glyph.width + x] / 255.0f,
                      stroke);
        pen += face.Advance(face.Find(letter)) * pixelsPerEm;
    }
}

// A sign that is small in its font is drawn larger, and one that reaches far out smaller. Minus goes to the
// middle, as does a letter that hangs low, while a comma stays below and an accent above.
void FitIntoKey(Stroke& stroke, const FontFace& face, char32_t letter) {
    // Any size would do, since the ink is divided by it to get em.
    constexpr float measured = 100;
    const Coverage ink = face.Draw(face.Find(letter), measured, 0);
    const float extent = std::max(ink.width, ink.height) / measured;
    const float bottom = ink.bottom / measured;
    // How far the middle of the ink lies below the middle of a capital; negative if above.
    const float drop = FontFace::k_HalfCapitalHeight - bottom - ink.height / measured / 2;
    const bool isSmall = extent < k_SmallSign;
    // An extent of 0.4 is enlarged by 1.4, one of 0.8 stays, and one of 1.375 shrinks to 0.8 of
    // its size.
    stroke.numbers[2] *= isSmall ? k_SmallSignGrowth : std::min(k_LargestSign / extent, 1.0f);
    // Uses the size just changed, so it must come after it: a drop of 0.1 at a size of 28 raises
    // the sign by 2.8 units.
    if (isSmall ? std::abs(drop) < k_NearMiddle : bottom < -k_DeepestLetter)
        stroke.numbers[1] -= drop * stroke.numbers[2];
}

// A bare stroke would be taken for the key 1.
void PaintBarsOfI(Coverage& picture, Vec2 pixelsPerUnit, Stroke stroke) {
    // Middle and size are read before the numbers are overwritten by the ends of a line.
    const Vec2 middle = PointAt(stroke, 0);
    const float em = stroke.numbers[2], halfLength = 0.16f * em;
    stroke.kind = 'l';
    stroke.lineWidth = 0.12f * em;
    // Half the line is taken off so that the bars end flush with the height of a capital.
    const float rise = FontFace::k_HalfCapitalHeight * em - stroke.lineWidth / 2;
    for (const float y : {middle.y - rise, middle.y + rise}) {
        stroke.numbers = {middle.x - halfLength, y, middle.x + halfLength, y};
        PaintShape(picture, pixelsPerUnit, stroke);
    }
}

void PaintKey(Coverage& picture, Vec2 pixelsPerUnit, Stroke stroke, Font& font) {
    const char32_t letter = KeyLetters::On(stroke.text[0]);
    const Ref<Font> able = font.Has(letter) ? &font : Font::FallbackFor(letter);
    if (!able) // then the American letter serves, for such keys show both
        return PaintLettering(picture, pixelsPerUnit, stroke, *font.Face());
    // Replaced only once a font is found, as the fallback above still draws the original text.
    stroke.text = ToUtf8({&letter, 1});
    FitIntoKey(stroke, *able->Face(), letter);
    PaintLettering(picture, pixelsPerUnit, stroke, *able->Face());
    if (letter == U'I')
        PaintBarsOfI(picture, pixelsPerUnit, stroke);
}

} // namespace

SpriteRecipe::SpriteRecipe(std::string_view text) {
    Stroke pen;
    std::istringstream strokes{std::string(text)};
    for (std::string source; std::getline(strokes, source, ';');) {
        std::istringstream words(source);
        std::string word;
        words >> word;
        // Starts from the pen as it is now, so a width, opacity or edge applies to the strokes
        // after it and not to earlier ones.
        Stroke stroke = pen;
        stroke.cuts = word.starts_with('-');
        word.erase(0, stroke.cuts ? 1 : 0);
        // Lettering stops after three numbers, so that digits can be its text: "t 5 5 10 1" draws
        // a 1.
        for (float number = 0; !(IsLettering(word) && stroke.numbers.size() == 3) && words >> number;)
            stroke.numbers.push_back(number);
        if (IsLettering(word))
            std::getline(words >> std::ws, stroke.text);
        // Words left over mean that something was not a number.
        if (!words.eof() || (IsLettering(word) && stroke.text.empty()) || !IsComplete(word, stroke.numbers.size()))
            throw std::invalid_argument("can't read the stroke \"" + TrimWhiteSpace(source) + "\"");

        stroke.kind = word.front();
        // Sprite::Version relies on this to have the picture drawn anew when the layout of keys
        // changes.
        m_NamesKeys |= stroke.kind == 'n';
        if (word == "size")
            m_SheetWidth = stroke.numbers[0];
        else if (word == "w")
            pen.lineWidth = stroke.numbers[0];
        else if (word == "k")
            pen.opacity = stroke.numbers[0];
        else if (word == "e")
            pen.edge = stroke.numbers[0];
        else
            m_Strokes.push_back(std::move(stroke));
    }
}

Coverage SpriteRecipe::Draw(int pixelHeight, Font* lettering) const {
    Coverage picture;
    picture.height = pixelHeight;
    // Even a very narrow sheet gets one column.
    picture.width = std::max(1, static_cast<int>(std::lround(pixelHeight * Aspect())));
    picture.pixels.resize(static_cast<size_t>(picture.width) * picture.height);
    // Taken from the rounded width, so that the sheet fills the picture exactly; x and y may thus
    // differ slightly in scale.
    const Vec2 pixelsPerUnit(picture.width / m_SheetWidth, picture.height / k_SheetHeight);
    // A cut clears only what strokes before it have painted.
    for (const Stroke& stroke : m_Strokes) {
        if (stroke.kind != 't' && stroke.kind != 'n')
            PaintShape(picture, pixelsPerUnit, stroke);
        else if (lettering && stroke.kind == 'n')
            PaintKey(picture, pixelsPerUnit, stroke, *lettering);
        else if (lettering)
            PaintLettering(picture, pixelsPerUnit, stroke, *lettering->Face());
    }
    return picture;
}

} // namespace engine
