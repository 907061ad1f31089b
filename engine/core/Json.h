// A JSON value that remembers the file and line it was read from. It is also the currency of operations called by
// name, so besides the usual kinds it can hold a reference to an entity.
#pragma once

#include "engine/core/Ref.h"

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct SourcePlace {
    const char* file = nullptr; // from KeepFileName
    int line = 0;
};
std::string ToText(const SourcePlace& place);    // "file:line"
const char* KeepFileName(std::string_view name); // for as long as the process lives

// Says where, if that is known, and what is wrong.
class JsonError : public std::runtime_error {
public:
    JsonError(const SourcePlace& place, std::string_view problem);
};

class Json {
public:
    enum class Shape : uint8_t { Null, Bool, Integer, Float, Double, String, Array, Object, Reference };

    Json() = default;
    Json(bool value) : m_Shape(Shape::Bool), m_Integer(value) {}
    template <std::integral T>
    Json(T value) : m_Shape(Shape::Integer), m_Integer(int64_t(value)) {}
    Json(float value) : m_Shape(Shape::Float), m_Number(value) {}
    Json(double value) : m_Shape(Shape::Double), m_Number(value) {}
    Json(std::string value) : m_Shape(Shape::String), m_Text(std::move(value)) {}
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(const char* value) : Json(std::string(value)) {}
    Json(AnyRef value) : m_Shape(Shape::Reference), m_Reference(value) {}
    static Json Array(std::vector<Json> items = {});
    static Json Object();

    // Comments are allowed. Throws a JsonError.
    static Json Parse(std::string_view text, std::string_view fileName = {});
    std::string Dump() const; // compact

    Shape GetShape() const { return m_Shape; }
    bool IsNull() const { return m_Shape == Shape::Null; }
    bool IsBool() const { return m_Shape == Shape::Bool; }
    bool IsNumber() const { return m_Shape >= Shape::Integer && m_Shape <= Shape::Double; }
    bool IsString() const { return m_Shape == Shape::String; }
    bool IsArray() const { return m_Shape == Shape::Array; }
    bool IsObject() const { return m_Shape == Shape::Object; }
    bool IsReference() const { return m_Shape == Shape::Reference; }

    // These throw a JsonError when the value is of another shape.
    bool AsBool() const;
    int64_t AsInteger() const;
    double AsNumber() const; // also of "NaN", "Infinity" and "-Infinity"
    float AsFloat() const { return float(AsNumber()); }
    const std::string& AsString() const;
    AnyRef AsReference() const;
    std::span<const Json> Items() const;   // of an array
    std::span<const Json> Members() const; // of an object, in order; each knows its Key

    const std::string& Key() const { return m_Key; }
    const Json* Find(std::string_view key) const;
    Json& Add(Json item);
    Json& Set(std::string_view key, Json value);

    const SourcePlace& Source() const { return m_Source; }
    [[noreturn]] void Fail(std::string_view problem) const { throw JsonError(m_Source, problem); }

private:
    friend class JsonBuilder;
    void Require(Shape shape, const char* what) const;
    void DumpTo(std::string& text) const;

    Shape m_Shape = Shape::Null;
    int64_t m_Integer = 0;
    double m_Number = 0;
    AnyRef m_Reference;
    std::string m_Text;
    std::string m_Key;
    std::vector<Json> m_Children;
    SourcePlace m_Source;
};

} // namespace engine
