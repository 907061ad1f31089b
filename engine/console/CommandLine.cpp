/*
 * Splits a line into words and hands them to a command as text, numbers or truths. The typed
 * readers all fetch their word through Text, so a missing argument fails in one place, by an
 * exception.
 */
#include "engine/console/CommandLine.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

// From  say "a # b" c # note  come the three words  say,  a # b  and  c.
std::vector<std::string> CommandLine::Split(std::string_view text) {
    std::vector<std::string> words;
    bool inWord = false;
    bool inQuotes = false;
    for (const char character : text) {
        if (!inQuotes && character == '#')
            break;
        if (!inQuotes && (character == ' ' || character == '\t' || character == '\r')) {
            inWord = false;
            continue;
        }
        // A quotation mark begins a word too, so an empty pair gives an empty word. Within a word
        // it only joins: a"b c"d is one word.
        if (!inWord)
            words.emplace_back();
        inWord = true;
        if (character == '"')
            inQuotes = !inQuotes;
        else
            words.back() += character;
    }
    if (inQuotes)
        throw CommandError("A quotation mark is not closed");
    return words;
}

const std::string& CommandLine::Text(size_t index) const {
    if (index >= Count())
        throw CommandError("\"" + Name() + "\" lacks an argument");
    // The name is word 0, so argument 0 is word 1.
    return m_Words[index + 1];
}

float CommandLine::Number(size_t index) const {
    // Checked after the conversion, so a number too large for a float is refused and not taken as
    // infinite.
    if (const auto number = ParseNumber(Text(index)); number && std::isfinite(float(*number)))
        return float(*number);
    throw CommandError("\"" + Text(index) + "\" is not a number");
}

bool CommandLine::Truth(size_t index) const {
    const std::string word = ToLower(Text(index));
    if (word != "1" && word != "true" && word != "0" && word != "false")
        throw CommandError(Format("\"{}\" should be 1 or 0", Text(index)));
    return word == "1" || word == "true";
}

int CommandLine::Integer(size_t index) const {
    if (const auto number = ParseInteger(Text(index)); number && std::in_range<int>(*number))
        return int(*number);
    throw CommandError("\"" + Text(index) + "\" is not a whole number");
}

std::span<const std::string> CommandLine::From(size_t index) const {
    // An index past the end gives an empty span, not a failure.
    return std::span(m_Words).subspan(std::min(index, Count()) + 1);
}

std::string CommandLine::Joined(size_t first, size_t end) const {
    std::string joined;
    // Held to the count, so missing arguments shorten the text and do not fail.
    for (size_t index = first; index < std::min(end, Count()); ++index)
        joined += (index > first ? " " : "") + Text(index);
    return joined;
}

} // namespace engine
