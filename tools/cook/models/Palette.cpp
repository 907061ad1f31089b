/*
 * Keeps paints by name and turns the words of recipes into paints; setting a name again replaces
 * its paint.
 */
#include "tools/cook/models/Palette.h"

#include "engine/maths/Color.h"

namespace engine {

namespace {

// Must stand in the order of ColorSlot, as Set casts the index to it.
constexpr std::array<std::string_view, size_t(ColorSlot::Count)> k_SlotNames{"",     "body", "roof", "trim", "glass",
                                                                             "dark", "lamp", "tail", "glow"};

} // namespace

void Palette::Read(const RecipeLine& line) {
    // Pairs are stored one by one, so a value may name a colour set earlier in the same line. A
    // name without a value fails in Word.
    for (size_t i = 1; i < line.Size(); i += 2)
        Set(line.Word(i), Resolve(line.Word(i + 1), line));
}

void Palette::Set(const std::string& name, Paint paint) {
    if (const auto slot = std::ranges::find(k_SlotNames, name); slot != k_SlotNames.end())
        paint.slot = static_cast<ColorSlot>(slot - k_SlotNames.begin());
    m_Paints[name] = paint;
}

Paint Palette::Resolve(std::string_view text, const RecipeLine& line) const {
    // With wall at shade 0.8, "wall*0.5" gives shade 0.4 and keeps wall's colour and slot.
    if (const size_t star = text.find('*'); star != std::string_view::npos)
        return Resolve(text.substr(0, star), line).Shaded(line.ToNumber(text.substr(star + 1)));
    if (const auto named = m_Paints.find(text); named != m_Paints.end())
        return named->second;
    if (const std::optional<Color> color = Color::FromHex(text))
        return {color->Linear()};
    line.Fail("there is no colour \"" + std::string(text) + "\"");
}

} // namespace engine
