/*
 * Text helpers: cutting and trimming, number parsing, UTF-8 conversion, class names and pattern
 * formatting. FormatList finds the places in a pattern and hands each argument its style; numbers
 * go on to NumberText, which picks a notation built from Digits, Fixed and PadWithZeros. Split,
 * SplitWords and Trim return views into the caller's text, which must outlive them. Failed parsing
 * gives nullopt and doesn't throw.
 */
#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cxxabi.h>
#include <memory>

namespace engine {

namespace {

constexpr std::string_view k_Blanks = " \t\r\n\v\f";
constexpr char32_t k_Replacement = 0xfffd;

template <class T>
std::optional<T> ParseWord(std::string_view word) {
    T value{};
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word must be consumed, so "12px" gives nullopt and not 12.
    return error == std::errc() && end == word.data() + word.size() ? std::optional(value) : std::nullopt;
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    text = Trim(text);
    // from_chars accepts a minus but no plus.
    if (text.starts_with('+'))
        text.remove_prefix(1);
    return ParseWord<T>(text);
}

template <class... Args>
std::string Digits(Args... arguments) {
    // The largest double has 309 digits before its point, which leaves 89 characters for decimals
    // after the sign and the point.
    char buffer[400];
    return {buffer, std::to_chars(buffer, std::end(buffer), arguments...).ptr};
}

std::string PadWithZeros(std::string number, size_t wholeDigits) {
    const size_t first = number.starts_with('-');
    // The sign and the decimals don't count as whole digits: "-7.5" with three becomes "-007.5". A
    // number that is already long enough stays as it is.
    const size_t digits = std::min(number.find('.'), number.size()) - first;
    return number.insert(first, wholeDigits - std::min(digits, wholeDigits), '0');
}

std::string Fixed(double value, int decimals) {
    std::string text = Digits(value, std::chars_format::fixed, decimals);
    // A value that rounds to zero loses its minus: -0.004 with two decimals gives "0.00".
    return text.starts_with('-') && text.find_first_not_of("-0.") == std::string::npos ? text.substr(1) : text;
}

// "0" is a digit that is always written, "#" one that is left out when it is a trailing zero.
std::string Pictured(double value, std::string_view picture) {
    const size_t point = std::min(picture.find('.'), picture.size());
    const std::string_view decimals = picture.substr(std::min(point + 1, picture.size()));
    std::string text = Fixed(value, int(decimals.size()));
    // Removes at most as many zeros as there are "#" decimals, so zeros of the whole part stay.
    // With "00.##", 3 becomes "3.00", then "3." and "3", and is padded to "03".
    for (auto optional = std::ranges::count(decimals, '#'); optional > 0 && text.ends_with('0'); --optional)
        text.pop_back();
    if (text.ends_with('.'))
        text.pop_back();
    return PadWithZeros(text, std::ranges::count(picture.substr(0, point), '0'));
}

template <class T>
std::string NumberText(T value, std::string_view style) {
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value < 0 ? "-Infinity" : "Infinity";
    // What follows the letter, as the 3 in "D3". A picture such as "0.00" yields nothing here and
    // doesn't use it.
    const auto count = style.empty() ? std::nullopt : ParseInteger(style.substr(1));
    switch (style.empty() ? 'R' : style.front()) {
    case 'F':
        return Fixed(double(value), int(count.value_or(2)));
    case 'D':
        return PadWithZeros(Digits(int64_t(value)), count.value_or(0));
    case 'X':
        // A negative integer wraps to 64 bits, so -1 gives sixteen Fs.
        return PadWithZeros(ToUpper(Digits(uint64_t(value), 16)), count.value_or(0));
    case '0':
    case '#':
        return Pictured(double(value), style);
    }
    // Without a precision to_chars writes the fewest digits that read back as the same value.
    // Fixed notation is forced in this range, as to_chars would otherwise choose an exponent
    // wherever that is shorter. 100000 stays "100000" and not "1e+05".
    if constexpr (std::floating_point<T>)
        if (std::abs(value) >= 1e-4 && std::abs(value) < 1e15)
            return Digits(value, std::chars_format::fixed);
    return Digits(value);
}

} // namespace

std::vector<std::string_view> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> pieces;
    // An empty separator would match forever without advancing, so it leaves the text whole.
    // Neighbouring separators give empty pieces: "a,,b" has three, and an empty text has one.
    for (size_t end; !separator.empty() && (end = text.find(separator)) != std::string_view::npos;) {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.push_back(text);
    return pieces;
}

std::vector<std::string_view> SplitWords(std::string_view text) {
    std::vector<std::string_view> words;
    while (!(text = Trim(text)).empty()) {
        // Trim has put a word at the front, so the piece is never empty and each round shortens
        // the text.
        words.push_back(text.substr(0, text.find_first_of(k_Blanks)));
        text.remove_prefix(words.back().size());
    }
    return words;
}

std::string_view Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(k_Blanks);
    return first == std::string_view::npos ? "" : text.substr(first, text.find_last_not_of(k_Blanks) + 1 - first);
}

std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with) {
    // The text is cut before the replacement goes in, so a replacement that contains the searched
    // text isn't replaced again.
    return Join(Split(text, what), with);
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    // Only ASCII letters change; the bytes of longer UTF-8 sequences pass through.
    for (char& c : lower)
        c = c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
    return lower;
}

std::string ToUpper(std::string_view text) {
    std::string upper(text);
    for (char& c : upper)
        c = c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
    return upper;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return a.size() == b.size() && ToLower(a) == ToLower(b);
}

std::optional<int64_t> ParseInteger(std::string_view text) {
    return Parse<int64_t>(text);
}

std::optional<double> ParseNumber(std::string_view text) {
    return Parse<double>(text);
}

std::optional<float> ParseFloat(std::string_view word) {
    // Stricter than ParseNumber: blanks around the word or a leading plus give nullopt.
    return ParseWord<float>(word);
}

std::u32string ToCodePoints(std::string_view utf8) {
    std::u32string codePoints;
    ToCodePoints(utf8, codePoints);
    return codePoints;
}

void ToCodePoints(std::string_view utf8, std::u32string& codePoints) {
    codePoints.clear();
    for (size_t i = 0; i < utf8.size();) {
        const auto lead = uint8_t(utf8[i++]);
        int missing = lead >= 0xf0 ? 3 : lead >= 0xe0 ? 2 : lead >= 0xc0 ? 1 : 0;
        // The mask keeps the payload bits of the lead byte. For E2 82 AC two bytes are missing, so
        // E2 & 0x0f gives 2, and the loop below extends it to 0x20AC. A continuation byte without
        // a lead becomes the replacement character.
        char32_t point = missing ? lead & (0x3f >> missing) : lead < 0x80 ? lead : k_Replacement;
        // Stops before a byte that doesn't continue the sequence, so that byte is read as the next
        // lead and a cut-off sequence costs only itself.
        for (; missing > 0 && i < utf8.size() && (utf8[i] & 0xc0) == 0x80; --missing)
            point = point << 6 | (utf8[i++] & 0x3f);
        const bool isLetter = point < 0xd800 || (point > 0xdfff && point <= 0x10ffff); // no half of a UTF-16 pair
        codePoints += missing || !isLetter ? k_Replacement : point;
    }
}

std::string ToUtf8(std::u32string_view codePoints) {
    std::string utf8;
    for (char32_t point : codePoints) {
        int following = point >= 0x10000 ? 3 : point >= 0x800 ? 2 : point >= 0x80 ? 1 : 0;
        // The shift builds the length marker, of which the cast keeps the low byte: 0xff80 >> 2 is
        // 0x3fe0, so E0 for a three-byte sequence.
        utf8 += char(following ? 0xff80 >> following | point >> 6 * following : point);
        while (following-- > 0)
            utf8 += char(0x80 | (point >> 6 * following & 0x3f));
    }
    return utf8;
}

std::string ClassName(const std::type_info& type) {
    // __cxa_demangle allocates with malloc, hence free; it returns null on failure, and then the
    // raw name serves.
    const std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    const std::string_view name = full ? full.get() : type.name();
    // Looks for the scope only before the template arguments, so "engine::Ref<engine::Camera>"
    // becomes "Ref<engine::Camera>".
    const size_t scope = name.substr(0, name.find('<')).rfind("::");
    return std::string(scope == std::string_view::npos ? name : name.substr(scope + 2));
}

void FormatArgument::AppendTo(std::string& text, std::string_view style) const {
    std::visit(
        [&]<class T>(const T& value) {
            // The style matters for numbers only; text is appended unchanged.
            if constexpr (std::is_arithmetic_v<T>)
                text += NumberText(value, style);
            else
                text += value;
        },
        m_Value);
}

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    std::string text;
    size_t next = 0;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        // A doubled brace stands for a single one.
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += pattern[i++];
            continue;
        }
        const size_t close = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (close != std::string_view::npos) {
            const std::string_view place = pattern.substr(i + 1, close - i - 1);
            const size_t colon = std::min(place.find(':'), place.size());
            // A place without an index takes the argument after the last one used, so in "{1} {}"
            // the second place means argument 2. An index that isn't a number becomes the largest
            // size_t, fails the check below, and the brace is written as plain text.
            const size_t index = colon == 0 ? next : size_t(ParseInteger(place.substr(0, colon)).value_or(-1));
            if (index < arguments.size()) {
                arguments.begin()[index].AppendTo(text, place.substr(std::min(colon + 1, place.size())));
                next = index + 1;
                i = close;
                continue;
            }
        }
        text += c;
    }
    return text;
}

} // namespace engine
