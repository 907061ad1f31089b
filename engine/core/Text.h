// Small operations on UTF-8 text, and the one formatter behind all log and number patterns.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

namespace engine {

// Keeps empty pieces. The pieces point into the text.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
std::vector<std::string_view> SplitWords(std::string_view text);
std::string_view Trim(std::string_view text);
std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with);
std::string ToLower(std::string_view text); // ASCII letters only
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
inline bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

template <class Range>
std::string Join(const Range& texts, std::string_view separator) {
    std::string joined;
    for (bool first = true; const auto& text : texts) {
        joined.append(first ? "" : separator).append(text);
        first = false;
    }
    return joined;
}

// Nothing unless the whole trimmed text is a number in the invariant form.
std::optional<int64_t> ParseInteger(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);
// For a word that is cut out already: neither blanks nor a plus sign are passed over.
std::optional<float> ParseFloat(std::string_view word);

std::u32string ToCodePoints(std::string_view utf8);
void ToCodePoints(std::string_view utf8, std::u32string& codePoints); // in the memory that it has
std::string ToUtf8(std::u32string_view codePoints);

// A class's name without its namespaces.
std::string ClassName(const std::type_info& type);

// One argument of Format. Other types take part by having a free ToText; described enums do, by name.
class FormatArgument {
public:
    template <class T>
    FormatArgument(const T& value) {
        if constexpr (std::same_as<T, bool>)
            m_Value = std::string_view(value ? "true" : "false");
        else if constexpr (std::same_as<T, char>)
            m_Value = std::string_view(&value, 1);
        else if constexpr (std::integral<T>)
            m_Value = int64_t(value);
        else if constexpr (std::floating_point<T>)
            m_Value = value;
        else if constexpr (std::convertible_to<const T&, std::string_view>)
            m_Value = std::string_view(value);
        else if constexpr (requires { value.generic_string(); })
            m_Value = value.string();
        else if constexpr (requires { ToText(value); })
            m_Value = std::string(ToText(value));
        else {
            static_assert(std::is_enum_v<T>, "give this type a free ToText");
            m_Value = int64_t(value);
        }
    }
    void AppendTo(std::string& text, std::string_view style) const;

private:
    std::variant<int64_t, float, double, std::string_view, std::string> m_Value;
};

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

// Places: "{0}", "{}" for the next one, "{1:STYLE}"; "{{" and "}}" are braces. Styles: "F2" (fixed decimals),
// "D3" (digits), "X8" (hexadecimal), "0.0#" and "00" (pictures); none or "R": the shortest text that reads back equal.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments) {
    return FormatList(pattern, {FormatArgument(arguments)...});
}

} // namespace engine
