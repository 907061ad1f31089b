/*
 * Cuts recipe text into lines of words and reads numbers out of them. Split makes the lines; From
 * and Rows make smaller ones that keep the same place, so a complaint about one cell of a table
 * still points to the text.
 */
#include "tools/cook/models/RecipeLine.h"

#include "engine/core/Files.h"
#include "engine/core/Text.h"

#include <cmath>

namespace engine {

std::vector<RecipeLine> RecipeLine::Split(std::string_view text, const std::string& fileName) {
    std::vector<RecipeLine> lines;
    int number = 0;
    for (const std::string_view raw : engine::Split(text, "\n")) {
        // Counts empty lines too, so that places match the file.
        ++number;
        const std::vector<std::string_view> words = SplitWords(raw.substr(0, raw.find("//")));
        if (words.empty())
            continue;
        // A continued line keeps the place of its first one. The "|" stays among the words,
        // because Rows divides by it: "path 1 2" and "| 3 4" give the rows "1 2" and "3 4".
        if (words.front() != "|" || lines.empty())
            lines.emplace_back().m_Place = fileName + ":" + std::to_string(number);
        lines.back().m_Words.insert(lines.back().m_Words.end(), words.begin(), words.end());
    }
    return lines;
}

std::vector<RecipeLine> RecipeLine::ReadFile(const std::filesystem::path& path) {
    const std::optional<std::string> text = engine::ReadFile(path);
    if (!text)
        throw RecipeError(path.string() + ": can't be read");
    return Split(*text, path.string());
}

const std::string& RecipeLine::Word(size_t index) const {
    if (index >= m_Words.size())
        Fail("something is missing after \"" + (m_Words.empty() ? "|" : m_Words.back()) + "\"");
    return m_Words[index];
}

RecipeLine RecipeLine::From(size_t index) const {
    RecipeLine rest = *this;
    // An index past the end leaves an empty line.
    rest.m_Words.erase(rest.m_Words.begin(), rest.m_Words.begin() + std::min(index, Size()));
    return rest;
}

std::vector<RecipeLine> RecipeLine::Rows() const {
    std::vector<RecipeLine> rows;
    for (size_t i = 1; i < m_Words.size(); ++i) {
        // A "|" right after the keyword opens the first row, not a second.
        if (rows.empty() || m_Words[i] == "|")
            rows.emplace_back().m_Place = m_Place;
        if (m_Words[i] != "|")
            rows.back().m_Words.push_back(m_Words[i]);
    }
    return rows;
}

float RecipeLine::ToNumber(std::string_view word) const {
    const std::optional<float> value = ParseFloat(word);
    // NaN has to stop here: it would slip through a later check such as size <= 0.
    if (!value || !std::isfinite(*value))
        Fail("\"" + std::string(word) + "\" is no number");
    return *value;
}

std::vector<float> RecipeLine::ToNumbers(std::string_view commaList) const {
    std::vector<float> numbers;
    for (const std::string_view word : engine::Split(commaList, ","))
        numbers.push_back(ToNumber(word));
    return numbers;
}

void RecipeLine::Fail(const std::string& message) const {
    throw RecipeError(m_Place + ": " + message);
}

} // namespace engine
