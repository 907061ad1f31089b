/*
 * Parses by cutting pieces off the front of a view: the helpers shorten the text they are given,
 * so their order of calls is the grammar. A failure inside brackets comes back as false, and
 * ParseNotation turns it into an exception that quotes the whole text.
 */
#include "engine/input/Notation.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

// Cuts off the text up to the first of the given characters, which stays.
std::string_view TakeUntil(std::string_view& text, std::string_view ends) {
    // If none of them occurs, the whole rest is taken.
    const std::string_view taken = text.substr(0, text.find_first_of(ends));
    text.remove_prefix(taken.size());
    return taken;
}

bool Skip(std::string_view& text, char character) {
    if (!text.starts_with(character))
        return false;
    text.remove_prefix(1);
    return true;
}

bool ReadParameters(std::string_view& text, NotationTerm& term) {
    // Brackets must hold at least one pair, so "Name()" is refused.
    do {
        const std::string_view key = TakeUntil(text, "=");
        if (!Skip(text, '='))
            return false;
        const std::optional<float> value = ParseFloat(TakeUntil(text, ",)"));
        if (!value)
            return false;
        term.parameters.emplace_back(key, *value);
    } while (Skip(text, ','));
    return Skip(text, ')');
}

} // namespace

float NotationTerm::Parameter(std::string_view key, float fallback) const {
    // Of two parameters with the same key the first counts.
    for (const auto& [parameterKey, value] : parameters)
        if (parameterKey == key)
            return value;
    return fallback;
}

std::vector<NotationTerm> ParseNotation(std::string_view text) {
    std::vector<NotationTerm> terms;
    // An empty text gives no terms, and a comma at the very end adds none.
    for (std::string_view rest = text; !rest.empty(); Skip(rest, ',')) {
        NotationTerm& term = terms.emplace_back();
        term.name = TakeUntil(rest, "(,");
        if (Skip(rest, '(') && !ReadParameters(rest, term))
            throw std::invalid_argument("\"" + std::string(text) + "\" is not of the form Name(key=number,...)");
    }
    return terms;
}

} // namespace engine
