// One line of a recipe text, split into words. It remembers where it stands, so that every complaint names the place.
#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class RecipeError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class RecipeLine {
public:
    // The lines that say something. "//" starts a comment; a line that starts with "|" continues the one before.
    static std::vector<RecipeLine> Split(std::string_view text, const std::string& fileName);
    static std::vector<RecipeLine> ReadFile(const std::filesystem::path& path);

    size_t Size() const { return m_Words.size(); }
    const std::string& Keyword() const { return Word(0); }
    const std::string& Word(size_t index) const;
    float Number(size_t index) const { return ToNumber(Word(index)); }
    float NumberOr(size_t index, float fallback) const { return index < Size() ? Number(index) : fallback; }

    // The words from that one on, as a line of their own.
    RecipeLine From(size_t index) const;
    // What follows the keyword, as the rows of a table that "|" divides.
    std::vector<RecipeLine> Rows() const;

    float ToNumber(std::string_view word) const;
    std::vector<float> ToNumbers(std::string_view commaList) const;

    [[noreturn]] void Fail(const std::string& message) const;

private:
    std::string m_Place; // "file:line"
    std::vector<std::string> m_Words;
};

} // namespace engine
