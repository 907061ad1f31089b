#include "engine/content/recipes/RecipeLine.h"

#include "engine/core/Files.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <sstream>

namespace engine {

std::vector<RecipeLine> RecipeLine::Split(std::string_view text, const std::string& fileName) {
    std::vector<RecipeLine> lines;
    std::istringstream input{std::string(text)};
    int number = 0;
    for (std::string raw; std::getline(input, raw);) {
        ++number;
        std::istringstream content(raw.substr(0, raw.find("//")));
        std::vector<std::string> words{std::istream_iterator<std::string>(content), {}};
        if (words.empty())
            continue;
        if (words.front() != "|" || lines.empty())
            lines.emplace_back().m_Place = fileName + ":" + std::to_string(number);
        std::ranges::move(words, std::back_inserter(lines.back().m_Words));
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

std::vector<RecipeLine> RecipeLine::Rows() const {
    std::vector<RecipeLine> rows;
    for (size_t i = 1; i < m_Words.size(); ++i) {
        if (rows.empty() || m_Words[i] == "|")
            rows.emplace_back().m_Place = m_Place;
        if (m_Words[i] != "|")
            rows.back().m_Words.push_back(m_Words[i]);
    }
    return rows;
}

float RecipeLine::ToNumber(std::string_view word) const {
    float value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    if (error != std::errc() || end != word.data() + word.size() || !std::isfinite(value))
        Fail("\"" + std::string(word) + "\" is no number");
    return value;
}

std::vector<float> RecipeLine::ToNumbers(std::string_view commaList) const {
    std::vector<float> numbers;
    for (size_t start = 0; start <= commaList.size();) {
        const size_t end = std::min(commaList.find(',', start), commaList.size());
        numbers.push_back(ToNumber(commaList.substr(start, end - start)));
        start = end + 1;
    }
    return numbers;
}

void RecipeLine::Fail(const std::string& message) const {
    throw RecipeError(m_Place + ": " + message);
}

} // namespace engine
