/*
 * Builds, queries and prints JSON values. m_Shape tells which field holds the value; the getters
 * check it through Require, which throws with the value's source place. Arrays and objects both
 * keep their contents in m_Children, and a member carries its own key, so a lookup walks the
 * children in order. Dump recurses through DumpTo, which appends to one string.
 */
#include "engine/core/Json.h"

#include "engine/core/Text.h"

#include <cmath>
#include <set>

namespace engine {

namespace {
void DumpString(std::string& text, std::string_view value) {
    constexpr std::string_view k_Escaped = "\"\\\n\r\t", k_Letters = "\"\\nrt";
    text += '"';
    // The round trip replaces broken UTF-8, which no reader would take back.
    for (char c : ToUtf8(ToCodePoints(value))) {
        // The two lists run in parallel: a line end is at index 2 of k_Escaped, and k_Letters[2]
        // is the n that follows the backslash.
        if (const size_t escape = k_Escaped.find(c); escape != std::string_view::npos)
            text.append({'\\', k_Letters[escape]});
        else if (uint8_t(c) < 0x20)
            text += Format("\\u{:X4}", int(c));
        else
            text += c;
    }
    text += '"';
}
} // namespace

std::string ToText(const SourcePlace& place) {
    return place.file ? Format("{}:{}", place.file, place.line) : "(no file)";
}

const char* KeepFileName(std::string_view name) {
    static std::set<std::string> names;
    // A set never moves its nodes, so the pointer stays good while more names are added, and equal
    // names share one.
    return name.empty() ? nullptr : names.emplace(name).first->c_str();
}

JsonError::JsonError(const SourcePlace& place, std::string_view problem)
    : std::runtime_error(place.file ? Format("{}: {}", place, problem) : std::string(problem)) {}

Json Json::Array(std::vector<Json> items) {
    Json array;
    array.m_Shape = Shape::Array;
    array.m_Children = std::move(items);
    return array;
}

Json Json::Object() {
    Json object;
    object.m_Shape = Shape::Object;
    return object;
}

void Json::Require(Shape shape, const char* what) const {
    if (m_Shape != shape)
        Fail(Format("{} should be {}", m_Key.empty() ? Dump().substr(0, 40) : '"' + m_Key + '"', what));
}

bool Json::AsBool() const {
    // An integer 0 or 1 passes for a bool; a 2 goes on to Require, which throws.
    if (m_Shape != Shape::Integer || (m_Integer != 0 && m_Integer != 1))
        Require(Shape::Bool, "true or false");
    return m_Integer != 0;
}

int64_t Json::AsInteger() const {
    // 3.0 reads as 3, while 2.5 falls through and fails. Below 2^53 a double holds every whole
    // number exactly; NaN fails the first comparison and the infinities the second.
    if (IsNumber() && m_Shape != Shape::Integer && m_Number == std::trunc(m_Number) && std::abs(m_Number) < 0x1p53)
        return int64_t(m_Number);
    Require(Shape::Integer, "a whole number");
    return m_Integer;
}

double Json::AsNumber() const {
    if (m_Shape == Shape::Float || m_Shape == Shape::Double)
        return m_Number;
    // Only a string has anything in m_Text, so the shape needs no check.
    if (m_Text == "NaN" || m_Text == "Infinity" || m_Text == "-Infinity")
        return *ParseNumber(m_Text);
    Require(Shape::Integer, "a number");
    return double(m_Integer);
}

const std::string& Json::AsString() const {
    Require(Shape::String, "a text");
    return m_Text;
}

AnyRef Json::AsReference() const {
    Require(Shape::Reference, "a reference");
    return m_Reference;
}

std::span<const Json> Json::Items() const {
    Require(Shape::Array, "a list");
    return m_Children;
}

std::span<const Json> Json::Members() const {
    Require(Shape::Object, "a record in braces");
    return m_Children;
}

const Json* Json::Find(std::string_view key) const {
    for (const Json& member : Members())
        if (member.m_Key == key)
            return &member;
    return nullptr;
}

Json& Json::Add(Json item) {
    Require(Shape::Array, "a list");
    // The reference holds until the next item is added, when the vector may move its items.
    return m_Children.emplace_back(std::move(item));
}

Json& Json::Set(std::string_view key, Json value) {
    value.m_Key = key;
    // A known key keeps its position and takes the new value; a new one goes to the end. Find also
    // throws here if this isn't an object.
    if (const Json* member = Find(key))
        return const_cast<Json&>(*member) = std::move(value);
    return m_Children.emplace_back(std::move(value));
}

std::string Json::Dump() const {
    std::string text;
    DumpTo(text);
    return text;
}

void Json::DumpTo(std::string& text) const {
    switch (m_Shape) {
    case Shape::Null:
    case Shape::Reference:
        text += "null";
        break;
    case Shape::Bool:
        text += m_Integer ? "true" : "false";
        break;
    case Shape::Integer:
        text += std::to_string(m_Integer);
        break;
    case Shape::Float:
    case Shape::Double: {
        // JSON has no number for NaN or the infinities, so these are written in quotes, as text.
        const char* pattern = std::isfinite(m_Number) ? "{}" : "\"{}\"";
        text += m_Shape == Shape::Float ? Format(pattern, float(m_Number)) : Format(pattern, m_Number);
        break;
    }
    case Shape::String:
        DumpString(text, m_Text);
        break;
    case Shape::Array:
    case Shape::Object:
        text += IsArray() ? '[' : '{';
        for (const Json& child : m_Children) {
            if (&child != m_Children.data())
                text += ',';
            if (IsObject()) {
                DumpString(text, child.m_Key);
                text += ':';
            }
            child.DumpTo(text);
        }
        text += IsArray() ? ']' : '}';
    }
}

} // namespace engine
