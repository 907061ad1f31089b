// A kind knows how to read, write, copy and look into one C++ type of value. Descriptions are built on kinds.
//
// There are kinds for: bool, integers, float, double, string; Vec2/3/4, Vec2i/3i, Mat4, Color; Quat (in files also
// three Euler angles); enums; Ref; vector, array, optional, OrderedMap with text keys; described classes, by value
// or behind a unique_ptr (in files {"type": "Class", ...}); and any class with these two members:
//     void ReadJson(const Json&, Reading&);    Json WriteJson() const;
#pragma once

#include "engine/core/Json.h"
#include "engine/core/OrderedMap.h"

#include <array>
#include <glm/fwd.hpp>
#include <memory>
#include <optional>

namespace engine {

class Kind;
struct Color;

// A value of some kind, somewhere.
struct Place {
    const Kind* kind = nullptr; // null: no value
    void* address = nullptr;
    std::shared_ptr<void> keepAlive; // holds the result of an operation

    Json Write() const;
};

// What a reference may point at.
struct ReferenceTarget {
    bool (*accepts)(Entity*);
    const std::type_info& type;
    bool isAsset;
};

// The surroundings in which values are read. The base reads saved records: no references, unknown keys ignored.
class Reading {
public:
    virtual ~Reading() = default;
    virtual AnyRef Resolve(const Json& name, const ReferenceTarget& target);
    virtual void OnUnknownKey(const Json& member, const TypeInfo& type) {}
    // Called with a member that can't be read. The base throws, which ends the reading.
    virtual void OnError(const JsonError& error) { throw error; }
};

// Where references point after a copy. The base leaves them as they are.
class Remap {
public:
    virtual ~Remap() = default;
    virtual AnyRef operator()(AnyRef original) const { return original; }
};

class Kind {
public:
    virtual void Read(void* value, const Json& json, Reading& reading) const = 0;
    virtual Json Write(const void* value) const = 0;
    virtual void Copy(void* to, const void* from, const Remap& remap) const = 0;

    // The described instance that the value is or points at, if any.
    virtual Instance Inside(void* value) const { return {}; }
    // Lists only.
    virtual std::optional<size_t> Count(const void* value) const { return std::nullopt; }
    virtual Place Element(void* value, size_t index) const { return {}; }
    // References only.
    virtual const ReferenceTarget* Target() const { return nullptr; }
    // Enums only: the member's name; empty if it has none.
    virtual std::string_view NameOf(const void* value) const { return {}; }

protected:
    ~Kind() = default;
};

inline Json Place::Write() const {
    return kind ? kind->Write(address) : Json();
}

template <class T>
const Kind& KindOf();

struct EnumMember {
    std::string_view name;
    int64_t value;
};

// The fields of described instances; see TypeInfo.
void ReadField(Instance instance, const Json& member, Reading& reading);
void ReadFields(Instance instance, const Json& json, Reading& reading);
Json WriteFields(Instance instance);
void CopyFields(Instance to, Instance from, const Remap& remap);

class Asset;

namespace kinds {

const Kind& Plain(bool*);
const Kind& Plain(float*);
const Kind& Plain(double*);
const Kind& Plain(std::string*);
const Kind& Plain(glm::vec2*);
const Kind& Plain(glm::vec3*);
const Kind& Plain(glm::vec4*);
const Kind& Plain(glm::ivec2*);
const Kind& Plain(glm::ivec3*);
const Kind& Plain(glm::quat*);
const Kind& Plain(glm::mat4*);
const Kind& Plain(Color*);
const Kind& Plain(Json*);

// A name, a number, or a list of them whose bits are joined.
int64_t ReadEnum(std::span<const EnumMember> members, const Json& json);
std::string_view EnumName(std::span<const EnumMember> members, int64_t value);
// The class that "type" names; null if the key is missing.
const TypeInfo* NamedType(const Json& json);
std::unique_ptr<Described> Create(const TypeInfo& type);
Json WriteWithType(Instance instance);

template <class T>
Instance InstanceOf(T* value) {
    if constexpr (requires { value->Reflect(); })
        return value ? value->Reflect() : Instance{};
    else if constexpr (std::is_polymorphic_v<T>)
        return InstanceOf(dynamic_cast<Described*>(value));
    else
        return {};
}

template <class T>
class Typed : public Kind {
public:
    void Copy(void* to, const void* from, const Remap&) const override {
        if constexpr (std::is_trivially_copyable_v<T>)
            At(to) = At(from);
    }

protected:
    static T& At(void* value) { return *static_cast<T*>(value); }
    static const T& At(const void* value) { return *static_cast<const T*>(value); }
};

template <class T>
class For; // no kind for this type: describe it, or leave the member out

template <std::integral T>
class For<T> final : public Typed<T> {
    void Read(void* value, const Json& json, Reading&) const override {
        const int64_t number = json.AsInteger();
        if (int64_t(T(number)) != number)
            json.Fail(json.Dump() + " is out of range");
        this->At(value) = T(number);
    }
    Json Write(const void* value) const override { return this->At(value); }
};

template <class T>
    requires std::is_enum_v<T>
class For<T> final : public Typed<T> {
    static std::span<const EnumMember> Members() {
        if constexpr (requires { EnumMembers(T{}); })
            return EnumMembers(T{});
        else
            return {};
    }
    void Read(void* value, const Json& json, Reading&) const override {
        this->At(value) = T(ReadEnum(Members(), json));
    }
    Json Write(const void* value) const override { return int64_t(this->At(value)); }
    std::string_view NameOf(const void* value) const override { return EnumName(Members(), int64_t(this->At(value))); }
};

template <class T>
concept ReadsItself = requires(T& value, const Json& json, Reading& reading) { value.ReadJson(json, reading); };

// If it holds references it also needs: void CopyFrom(const T&, const Remap&).
template <ReadsItself T>
class For<T> final : public Typed<T> {
    void Read(void* value, const Json& json, Reading& reading) const override {
        this->At(value).ReadJson(json, reading);
    }
    Json Write(const void* value) const override { return this->At(value).WriteJson(); }
    void Copy(void* to, const void* from, const Remap& remap) const override {
        if constexpr (requires { this->At(to).CopyFrom(this->At(from), remap); })
            this->At(to).CopyFrom(this->At(from), remap);
        else if constexpr (requires { T::StaticType(); })
            CopyFields(Inside(to), Inside(const_cast<void*>(from)), remap);
        else
            this->At(to) = this->At(from);
    }
    Instance Inside(void* value) const override { return InstanceOf(&this->At(value)); }
};

template <class T>
    requires(!ReadsItself<T> && requires(T& value) { value.Reflect(); })
class For<T> final : public Typed<T> {
    void Read(void* value, const Json& json, Reading& reading) const override {
        if (!json.IsNull())
            ReadFields(Inside(value), json, reading);
    }
    Json Write(const void* value) const override { return WriteFields(Inside(const_cast<void*>(value))); }
    void Copy(void* to, const void* from, const Remap& remap) const override {
        CopyFields(Inside(to), Inside(const_cast<void*>(from)), remap);
    }
    Instance Inside(void* value) const override { return this->At(value).Reflect(); }
};

class Reference final : public Typed<AnyRef> {
public:
    constexpr explicit Reference(const ReferenceTarget& target) : m_Target(target) {}
    void Read(void* value, const Json& json, Reading& reading) const override;
    Json Write(const void* value) const override { return At(value); }
    void Copy(void* to, const void* from, const Remap& remap) const override { At(to) = remap(At(from)); }
    Instance Inside(void* value) const override { return InstanceOf(At(value).GetEntity()); }
    const ReferenceTarget* Target() const override { return &m_Target; }

private:
    ReferenceTarget m_Target;
};

template <class T>
const Kind& ReferenceTo(Ref<T>*) {
    static const Reference kind({[](Entity* entity) { return dynamic_cast<T*>(entity) != nullptr; }, typeid(T),
                                 std::is_convertible_v<T*, const Asset*>});
    return kind;
}

template <class List>
class Sequence : public Typed<List> {
    using Item = typename List::value_type;
    static void Resize(List& list, size_t count, const Json& json) {
        if constexpr (requires { list.clear(); }) {
            list.clear();
            list.resize(count);
        } else if (count > list.size())
            json.Fail("this list has " + std::to_string(list.size()) + " places at most");
    }
    void Read(void* value, const Json& json, Reading& reading) const override {
        const auto items = json.IsNull() ? std::span<const Json>() : json.Items();
        Resize(this->At(value), items.size(), json);
        for (size_t i = 0; i < items.size(); ++i)
            KindOf<Item>().Read(&this->At(value)[i], items[i], reading);
    }
    Json Write(const void* value) const override {
        Json list = Json::Array();
        for (const Item& item : this->At(value))
            list.Add(KindOf<Item>().Write(&item));
        return list;
    }
    void Copy(void* to, const void* from, const Remap& remap) const override {
        Resize(this->At(to), this->At(from).size(), {});
        for (size_t i = 0; i < this->At(from).size(); ++i)
            KindOf<Item>().Copy(&this->At(to)[i], &this->At(from)[i], remap);
    }
    std::optional<size_t> Count(const void* value) const override { return this->At(value).size(); }
    Place Element(void* value, size_t index) const override { return {&KindOf<Item>(), &this->At(value)[index]}; }
};
template <class T>
class For<std::vector<T>> final : public Sequence<std::vector<T>> {};
template <class T, size_t N>
class For<std::array<T, N>> final : public Sequence<std::array<T, N>> {};

template <class T>
class For<OrderedMap<std::string, T>> final : public Typed<OrderedMap<std::string, T>> {
    void Read(void* value, const Json& json, Reading& reading) const override {
        for (const Json& member : json.Members())
            KindOf<T>().Read(&this->At(value)[member.Key()], member, reading);
    }
    Json Write(const void* value) const override {
        Json map = Json::Object();
        for (const auto& [key, item] : this->At(value))
            map.Set(key, KindOf<T>().Write(&item));
        return map;
    }
    void Copy(void* to, const void* from, const Remap& remap) const override {
        this->At(to).Clear();
        for (const auto& [key, item] : this->At(from))
            KindOf<T>().Copy(&this->At(to)[key], &item, remap);
    }
};

template <class T>
class For<std::optional<T>> final : public Typed<std::optional<T>> {
    void Read(void* value, const Json& json, Reading& reading) const override {
        auto& optional = this->At(value);
        if (json.IsNull())
            optional.reset();
        else
            KindOf<T>().Read(optional ? &*optional : &optional.emplace(), json, reading);
    }
    Json Write(const void* value) const override {
        return this->At(value) ? KindOf<T>().Write(&*this->At(value)) : Json();
    }
    void Copy(void* to, const void* from, const Remap& remap) const override {
        this->At(to).reset();
        if (this->At(from))
            KindOf<T>().Copy(&this->At(to).emplace(), &*this->At(from), remap);
    }
    Instance Inside(void* value) const override { return this->At(value) ? InstanceOf(&*this->At(value)) : Instance{}; }
};

template <class T>
class For<std::unique_ptr<T>> final : public Typed<std::unique_ptr<T>> {
    static std::unique_ptr<T> Make(const TypeInfo* type) {
        if constexpr (std::derived_from<T, Described>) {
            std::unique_ptr<Described> made = Create(type ? *type : T::StaticType());
            return std::unique_ptr<T>(dynamic_cast<T*>(made.get()) ? static_cast<T*>(made.release()) : nullptr);
        } else
            return std::make_unique<T>();
    }
    void Read(void* value, const Json& json, Reading& reading) const override {
        auto& pointer = this->At(value);
        if (json.IsNull())
            return pointer.reset();
        const TypeInfo* type = std::derived_from<T, Described> ? NamedType(json) : nullptr;
        if (!pointer || (type && type != pointer->Reflect().type))
            pointer = Make(type);
        if (!pointer)
            json.Fail("\"type\" should name a class that fits here");
        ReadFields(pointer->Reflect(), json, reading);
    }
    Json Write(const void* value) const override {
        const Instance inside = InstanceOf(this->At(value).get());
        return !inside.type ? Json() : inside.type == &T::StaticType() ? WriteFields(inside) : WriteWithType(inside);
    }
    void Copy(void* to, const void* from, const Remap& remap) const override {
        const Instance original = InstanceOf(this->At(from).get());
        auto& pointer = this->At(to);
        if (InstanceOf(pointer.get()).type != original.type)
            pointer = original.type ? Make(original.type) : nullptr;
        if (pointer)
            CopyFields(pointer->Reflect(), original, remap);
    }
    Instance Inside(void* value) const override { return InstanceOf(this->At(value).get()); }
};

// Plain and shared pointers can only be looked through: for living state and the results of operations.
template <class Pointer>
class View : public Typed<Pointer> {
    void Read(void*, const Json& json, Reading&) const override { json.Fail("this can't be written"); }
    Json Write(const void* value) const override {
        const Instance inside = Inside(const_cast<void*>(value));
        return inside.type ? WriteFields(inside) : Json();
    }
    Instance Inside(void* value) const override {
        using Pointee = std::remove_const_t<typename std::pointer_traits<Pointer>::element_type>;
        return InstanceOf(const_cast<Pointee*>(std::to_address(this->At(value))));
    }
};
template <class T>
class For<T*> final : public View<T*> {};
template <class T>
class For<std::shared_ptr<T>> final : public View<std::shared_ptr<T>> {};

} // namespace kinds

template <class T>
const Kind& KindOf() {
    if constexpr (requires(T* value) { kinds::Plain(value); })
        return kinds::Plain(static_cast<T*>(nullptr));
    else if constexpr (requires(T* value) { kinds::ReferenceTo(value); })
        return kinds::ReferenceTo(static_cast<T*>(nullptr));
    else {
        static const kinds::For<T> kind;
        return kind;
    }
}

// Any value that has a kind, to and from JSON. Reading leaves alone what the JSON doesn't name, and throws a JsonError.
template <class T>
Json ToJson(const T& value) {
    return KindOf<T>().Write(&value);
}
template <class T>
void FromJson(const Json& json, T& value, Reading& reading) {
    KindOf<T>().Read(&value, json, reading);
}

// Saved records: compact, in declaration order; unknown members are ignored, missing ones keep their defaults.
template <class T>
std::string WriteRecord(const T& record) {
    return ToJson(record).Dump();
}
// An empty text is no record; one that can't be read throws a JsonError.
template <class T>
std::optional<T> ReadRecord(std::string_view text) {
    if (text.empty())
        return std::nullopt;
    std::optional<T> record(std::in_place);
    Reading reading;
    FromJson(Json::Parse(text), *record, reading);
    return record;
}

} // namespace engine
