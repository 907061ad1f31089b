/*
 * Implements the kinds that need no template in the header: plain values, vectors, rotations,
 * colours and matrices, each a single object handed out by Plain. Reading goes through the Take
 * overloads or the Json getters, so a misfit ends in a JsonError that knows its place. The rest
 * serves the header's templates: names of enum members, classes named by "type", and references.
 */
#include "engine/core/Kind.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/maths/Color.h"

namespace engine {

AnyRef Reading::Resolve(const Json& name, const ReferenceTarget&) {
    name.Fail("a reference can't stand here");
}

namespace kinds {

namespace {

// The overloads let Scalar and Tuple convert by the type of the target alone. The conversion comes
// before the assignment, so JSON of the wrong shape throws and leaves the value as it was.
void Take(const Json& json, bool& value) {
    value = json.AsBool();
}
void Take(const Json& json, int& value) {
    value = int(json.AsInteger());
}
void Take(const Json& json, float& value) {
    value = json.AsFloat();
}
void Take(const Json& json, double& value) {
    value = json.AsNumber();
}
void Take(const Json& json, std::string& value) {
    value = json.IsNull() ? "" : json.AsString();
}
void Take(const Json& json, Json& value) {
    value = json;
}

template <class T>
class Scalar final : public Typed<T> {
    void Read(void* value, const Json& json, Reading&) const override { Take(json, this->At(value)); }
    Json Write(const void* value) const override { return this->At(value); }
    void Copy(void* to, const void* from, const Remap&) const override { this->At(to) = this->At(from); }
};

// Named numbers: read from a list or a record, written as a record.
template <class T, class Number, auto... Parts>
class Tuple : public Typed<T> {
public:
    explicit Tuple(std::string_view letters) : m_Letters(letters) {}

    // A list needs the exact count, but a record may name just some parts: {"y": 2} sets y and
    // keeps the rest. Null keeps them all. Anything else fails in Find, which wants an object.
    void Read(void* value, const Json& json, Reading&) const override {
        if (json.IsNull())
            return;
        if (json.IsArray() && json.Items().size() != k_Count)
            json.Fail(Format("{} should have {} numbers", json.Dump(), k_Count));
        for (size_t i = 0; i < k_Count; ++i)
            if (const Json* number = json.IsArray() ? &json.Items()[i] : json.Find(m_Letters.substr(i, 1)))
                Take(*number, this->At(value).*k_Parts[i]);
    }
    Json Write(const void* value) const override {
        Json record = Json::Object();
        for (size_t i = 0; i < k_Count; ++i)
            record.Set(m_Letters.substr(i, 1), this->At(value).*k_Parts[i]);
        return record;
    }
    void Copy(void* to, const void* from, const Remap&) const override { this->At(to) = this->At(from); }
    Instance Inside(void* value) const override { return {&m_Type, value}; }

private:
    static constexpr size_t k_Count = sizeof...(Parts);
    static constexpr Number T::* k_Parts[] = {Parts...};

    TypeInfo Describe() const {
        TypeInfo type("vector");
        for (size_t i = 0; i < k_Count; ++i)
            TypeBuilder<T>(type).Field(m_Letters.substr(i, 1), k_Parts[i], true);
        return type;
    }

    std::string_view m_Letters;
    // Declared after m_Letters, which Describe reads: members are initialised in the order of
    // their declaration.
    TypeInfo m_Type = Describe();
};

class Rotation final : public Tuple<Quat, float, &Quat::x, &Quat::y, &Quat::z, &Quat::w> {
public:
    Rotation() : Tuple("xyzw") {}
    void Read(void* value, const Json& json, Reading& reading) const override {
        // Three numbers in a list are Euler angles, read through the kind of Vec3. Four, or a
        // record, are the parts x, y, z and w themselves.
        if (!json.IsArray() || json.Items().size() != 3)
            return Tuple::Read(value, json, reading);
        Vec3 degrees;
        FromJson(json, degrees, reading);
        At(value) = FromEuler(degrees);
    }
};

class Colour final : public Tuple<Color, float, &Color::r, &Color::g, &Color::b, &Color::a> {
public:
    Colour() : Tuple("rgba") {}
    void Read(void* value, const Json& json, Reading& reading) const override {
        if (!json.IsString())
            return Tuple::Read(value, json, reading);
        const auto color = Color::FromHex(json.AsString());
        if (!color)
            json.Fail(json.Dump() + " should be a colour of six or eight hexadecimal digits");
        At(value) = *color;
    }
};

// Sixteen numbers, column after column.
class Matrix final : public Typed<Mat4> {
    void Read(void* value, const Json& json, Reading&) const override {
        // Items throws for anything but a list, so here, unlike in a Tuple, null is an error.
        if (json.Items().size() != 16)
            json.Fail("a matrix has 16 numbers");
        // Counted from 0, number 6 goes to column 1, row 2: 6 / 4 is 1 and 6 % 4 is 2.
        for (int i = 0; i < 16; ++i)
            At(value)[i / 4][i % 4] = json.Items()[i].AsFloat();
    }
    Json Write(const void* value) const override {
        Json list = Json::Array();
        for (int i = 0; i < 16; ++i)
            list.Add(At(value)[i / 4][i % 4]);
        return list;
    }
    void Copy(void* to, const void* from, const Remap&) const override { At(to) = At(from); }
};

// One object for each K and its argument types, built on the first call. The arguments of later
// calls are ignored, so a K must come with the same letters everywhere.
template <class K, class... Args>
const Kind& TheOne(Args... arguments) {
    static const K kind{arguments...};
    return kind;
}

} // namespace

// clang-format off
const Kind& Plain(bool*) { return TheOne<Scalar<bool>>(); }
const Kind& Plain(float*) { return TheOne<Scalar<float>>(); }
const Kind& Plain(double*) { return TheOne<Scalar<double>>(); }
const Kind& Plain(std::string*) { return TheOne<Scalar<std::string>>(); }
const Kind& Plain(Json*) { return TheOne<Scalar<Json>>(); }
const Kind& Plain(Vec2*) { return TheOne<Tuple<Vec2, float, &Vec2::x, &Vec2::y>>("xy"); }
const Kind& Plain(Vec3*) { return TheOne<Tuple<Vec3, float, &Vec3::x, &Vec3::y, &Vec3::z>>("xyz"); }
const Kind& Plain(Vec4*) { return TheOne<Tuple<Vec4, float, &Vec4::x, &Vec4::y, &Vec4::z, &Vec4::w>>("xyzw"); }
const Kind& Plain(Vec2i*) { return TheOne<Tuple<Vec2i, int, &Vec2i::x, &Vec2i::y>>("xy"); }
const Kind& Plain(Vec3i*) { return TheOne<Tuple<Vec3i, int, &Vec3i::x, &Vec3i::y, &Vec3i::z>>("xyz"); }
const Kind& Plain(Quat*) { return TheOne<Rotation>(); }
const Kind& Plain(Mat4*) { return TheOne<Matrix>(); }
const Kind& Plain(Color*) { return TheOne<Colour>(); }
// clang-format on

int64_t ReadEnum(std::span<const EnumMember> members, const Json& json) {
    // Flags are joined by their bits: names worth 1 and 4 give 5, and an empty list gives 0. A
    // number is taken as it is, whether or not a member has it.
    if (json.IsArray()) {
        int64_t bits = 0;
        for (const Json& flag : json.Items())
            bits |= ReadEnum(members, flag);
        return bits;
    }
    if (!json.IsString())
        return json.AsInteger();
    for (const EnumMember& member : members)
        if (member.name == json.AsString())
            return member.value;
    std::vector<std::string_view> names;
    for (const EnumMember& member : members)
        names.push_back(member.name);
    json.Fail(Format("{} should be one of: {}", json.Dump(), Join(names, ", ")));
}

// Needs a member with exactly that value: flags joined to 5 have no name if the members are 1 and
// 4. Where members share a value, the first one gives the name.
std::string_view EnumName(std::span<const EnumMember> members, int64_t value) {
    const auto found = std::ranges::find(members, value, &EnumMember::value);
    return found == members.end() ? "" : found->name;
}

// A missing key gives null and leaves the choice to the caller; a name without a class throws,
// with the place of the name.
const TypeInfo* NamedType(const Json& json) {
    const Json* name = json.Find("type");
    const TypeInfo* type = name ? TypeInfo::Find(name->AsString()) : nullptr;
    if (name && !type)
        name->Fail("there is no class " + name->Dump());
    return type;
}

std::unique_ptr<Described> Create(const TypeInfo& type) {
    return type.Create();
}

Json WriteWithType(Instance instance) {
    Json record = WriteFields(instance);
    record.Set("type", instance.type->Name());
    return record;
}

void Reference::Read(void* value, const Json& json, Reading& reading) const {
    // Only a ready reference is checked against the target here. For a name, Resolve is given the
    // target, and its answer is stored unchecked. An empty reference fits any target.
    if (json.IsNull())
        At(value) = {};
    else if (!json.IsReference())
        At(value) = reading.Resolve(json, m_Target);
    else if (const AnyRef given = json.AsReference(); !given || m_Target.accepts(given.GetEntity()))
        At(value) = given;
    else
        json.Fail("the reference should be a " + ClassName(m_Target.type));
}

} // namespace kinds

} // namespace engine
