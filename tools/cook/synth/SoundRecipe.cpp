/*
 * Parses the text of sound recipes line by line into clips, each with its stages in the order
 * written. ParseLine looks at the first word: a clip opens a recipe, while a beat or a layer joins
 * the latest one, so neither may come before a clip. Tracks and numbers inside the blocks stay
 * text until someone asks for them. The helpers throw without a place, and ParseSoundRecipes adds
 * the line to errors that arise while parsing.
 */
#include "tools/cook/synth/SoundRecipe.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine::synth {
namespace {

constexpr float k_LongestClipSeconds = 600;

// The first word is the kind, a word with '=' is a setting and the rest are arguments: "ring
// 800:10:-6 dry=0.5" has one of each. If a key comes twice, the first value stays.
Block ParseBlock(std::string_view text) {
    Block block;
    for (const std::string_view word : Pieces(text, ' ')) {
        const size_t equals = word.find('=');
        if (block.kind.empty())
            block.kind = word;
        else if (equals == std::string_view::npos)
            block.arguments.emplace_back(word);
        else
            block.settings.emplace(word.substr(0, equals), word.substr(equals + 1));
    }
    return block;
}

SoundRecipe ParseHeading(const Block& heading, int line) {
    SoundRecipe recipe;
    recipe.name = heading.Argument(0);
    recipe.line = line;
    recipe.loops = heading.Has("loop");
    // A looping clip gives its length with loop=, any other with len=.
    recipe.seconds = heading.Number(recipe.loops ? "loop" : "len");
    recipe.loudness = heading.Number("lufs");
    if (recipe.seconds < 0.01f || recipe.seconds > k_LongestClipSeconds)
        throw std::runtime_error("a clip lasts from 0.01 to 600 seconds");
    return recipe;
}

// "+ DB SOURCE | BLOCK | BLOCK"
Stage ParseLayer(std::string_view text) {
    Stage layer;
    for (const std::string_view block : Pieces(text, '|'))
        layer.blocks.push_back(ParseBlock(block));

    // Parsed like any block, the source has '+' for its kind and the level and real kind as
    // arguments: "+ -6 noise" becomes a noise at -6 dB. Its settings stay, and the kind must be
    // read before the arguments are cleared.
    Block& source = layer.blocks.front();
    layer.decibels = ToNumber(source.Argument(0));
    source.kind = source.Argument(1);
    source.arguments.clear();
    return layer;
}

void ParseLine(std::string_view text, int line, std::vector<SoundRecipe>& recipes) {
    const Block first = ParseBlock(text);
    // A blank line, or one with nothing but a comment.
    if (first.kind.empty())
        return;
    if (first.kind == "clip")
        recipes.push_back(ParseHeading(first, line));
    else if (recipes.empty())
        throw std::runtime_error("a recipe begins with 'clip'");
    else if (first.kind == "beat")
        recipes.back().stages.push_back({.blocks = {first}});
    else if (first.kind == "+")
        recipes.back().stages.push_back(ParseLayer(text));
    else
        throw std::runtime_error("a line begins with 'clip', 'beat' or '+', not with '" + first.kind + "'");
}

} // namespace

Track::Track(std::string_view text) {
    for (const std::string_view point : Pieces(text, ',')) {
        const std::vector<float> numbers = ToNumbers(point, ':');
        if (numbers.empty() || numbers.size() > 2)
            throw std::runtime_error("'" + std::string(point) + "' is neither a value nor time:value");
        // A value without a time stands at 0, so "440" alone is a constant.
        m_Points.push_back({numbers.size() == 2 ? numbers.front() : 0.0f, numbers.back()});
    }
    // Points may share a time, which makes a jump. At relies on there being at least one point.
    if (m_Points.empty() || !std::ranges::is_sorted(m_Points, {}, &Point::seconds))
        throw std::runtime_error("'" + std::string(text) + "' is no list of values in the order of time");
}

float Track::At(float seconds) const {
    // The first point after the moment. Before the first point and after the last their values
    // hold; between them "0:100,2:200" gives 125 at 0.5 s. At a jump the later point counts, and
    // the division below can't be by 0, as next lies strictly after the moment.
    const auto next = std::ranges::upper_bound(m_Points, seconds, {}, &Point::seconds);
    if (next == m_Points.begin())
        return next->value;
    const Point& last = *(next - 1);
    if (next == m_Points.end())
        return last.value;
    return std::lerp(last.value, next->value, (seconds - last.seconds) / (next->seconds - last.seconds));
}

const std::string& Block::Argument(size_t index) const {
    if (index >= arguments.size())
        throw std::runtime_error("'" + kind + "' lacks an argument");
    return arguments[index];
}

const std::string& Block::Text(const std::string& key) const {
    if (!Has(key))
        throw std::runtime_error("'" + kind + "' lacks " + key + "=");
    return settings.at(key);
}

float Block::Number(const std::string& key) const {
    return ToNumber(Text(key));
}

float Block::Number(const std::string& key, float fallback) const {
    return Has(key) ? Number(key) : fallback;
}

std::vector<SoundRecipe> ParseSoundRecipes(std::string_view text) {
    std::vector<SoundRecipe> recipes;
    int number = 0;
    for (const std::string_view line : Split(text, "\n")) {
        ++number;
        try {
            // Without a '#', find gives npos and the whole line stays.
            ParseLine(line.substr(0, line.find('#')), number, recipes);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
        }
    }
    return recipes;
}

float ToNumber(std::string_view text) {
    const std::optional<float> value = ParseFloat(text);
    // Infinity and NaN are refused too, so range checks further on can rely on plain comparisons.
    if (!value || !std::isfinite(*value))
        throw std::runtime_error("'" + std::string(text) + "' is no number");
    return *value;
}

std::vector<float> ToNumbers(std::string_view text, char separator) {
    std::vector<float> numbers;
    for (const std::string_view piece : Pieces(text, separator))
        numbers.push_back(ToNumber(piece));
    return numbers;
}

// Empty pieces vanish, so repeated spaces do no harm and "1,,2" has two numbers. The pieces point
// into the text, which must outlive them.
std::vector<std::string_view> Pieces(std::string_view text, char separator) {
    std::vector<std::string_view> pieces = Split(text, {&separator, 1});
    std::erase(pieces, "");
    return pieces;
}

} // namespace engine::synth
