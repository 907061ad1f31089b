// Each class says once what is authored and what can be called; files, records, wired events and the console read it.
//
//   class Wheel : public Component { DESCRIBED(Wheel) ... };                                 // header
//   DESCRIBE(Wheel) { BASE(Component); FIELD(radius); STATE(grounded); OPERATION(Play); }    // source
//   DESCRIBE_ENUM(Side, Left, Right)                       // header, at namespace scope, after the enum
//
// Private and static members work alike. A class without a FIELD of its own still needs both macros to be named in
// files or to be copied. See Kind.h for the types that members, parameters and results may have.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/StartupHook.h"
#include "engine/core/TypeInfo.h"

#include <tuple>

namespace engine {

template <class T>
class TypeBuilder {
public:
    explicit TypeBuilder(TypeInfo& type) : m_Type(type) {}

    static TypeInfo Build(std::string_view name) {
        TypeInfo type(name);
        if constexpr (std::derived_from<T, Described> && std::is_default_constructible_v<T>)
            type.m_Create = []() -> Described* { return new T(); };
        TypeBuilder builder(type);
        T::Describe(builder);
        return type;
    }

    template <class B>
    void Base() {
        m_Type.Inherit(B::StaticType(), OffsetOf(static_cast<B*>(Sample())));
    }

    template <class V, class Owner>
    void Field(std::string_view name, V Owner::* member, bool isAuthored) {
        m_Type.Add(FieldInfo{name, &KindOf<std::remove_const_t<V>>(), isAuthored, OffsetOf(&(Sample()->*member))});
    }
    template <class V>
    void Field(std::string_view name, V* variable, bool) {
        using Plain = std::remove_const_t<V>;
        m_Type.Add(FieldInfo{name, &KindOf<Plain>(), false, 0, const_cast<Plain*>(variable)});
    }
    template <class V, class Owner>
    void Field(std::string_view name, PerRun<V, Owner>* variable, bool isAuthored) {
        Field(name, &static_cast<V&>(*variable), isAuthored);
    }

    template <auto Function>
    void Operation(std::string_view name) {
        AddOperation<Function>(name, ParametersOf(Function));
    }

private:
    // Only addresses are taken of it, so no instance needs to be there.
    static T* Sample() {
        alignas(T) static char storage[sizeof(T)];
        return reinterpret_cast<T*>(storage);
    }
    static ptrdiff_t OffsetOf(const void* part) {
        return static_cast<const char*>(part) - reinterpret_cast<const char*>(Sample());
    }

    template <class... A>
    struct Parameters {};
    template <class R, class... A>
    static Parameters<A...> ParametersOf(R (*)(A...)) {
        return {};
    }
    template <class R, class Owner, class... A>
    static Parameters<A...> ParametersOf(R (Owner::*)(A...)) {
        return {};
    }
    template <class R, class Owner, class... A>
    static Parameters<A...> ParametersOf(R (Owner::*)(A...) const) {
        return {};
    }

    // Entities travel as a Ref, whether the parameter is a Ref, a pointer or a reference; views as a string.
    template <class A, class Bare = std::remove_cv_t<std::remove_pointer_t<std::remove_cvref_t<A>>>>
    using Held = std::conditional_t<std::is_base_of_v<Entity, Bare>, Ref<Bare>,
                                    std::conditional_t<std::same_as<Bare, std::string_view>, std::string, Bare>>;

    template <class A>
    static decltype(auto) Pass(Held<A>& held) {
        if constexpr (std::is_pointer_v<A>)
            return held.Get();
        else if constexpr (std::is_base_of_v<Entity, std::remove_cvref_t<A>>)
            return *held;
        else
            return static_cast<Held<A>&>(held);
    }

    template <class Call>
    static Place Result(const Call& call) {
        using R = decltype(call());
        using Bare = std::remove_cvref_t<R>;
        if constexpr (std::is_void_v<R>) {
            call();
            return {};
        } else if constexpr (std::is_lvalue_reference_v<R> && !std::same_as<Bare, std::string_view>) {
            return {&KindOf<Bare>(), const_cast<Bare*>(&call())};
        } else {
            using Kept = std::conditional_t<std::convertible_to<Bare, std::string_view>, std::string, Bare>;
            auto kept = std::make_shared<Kept>(call());
            return {&KindOf<Kept>(), kept.get(), kept};
        }
    }

    template <auto Function, class... A>
    void AddOperation(std::string_view name, Parameters<A...>) {
        constexpr bool isStatic = std::is_pointer_v<decltype(Function)>;
        const auto invoke = [](void* instance, std::span<const Json> arguments, Reading& reading) {
            const auto call = [&](Held<A>&... held) {
                [[maybe_unused]] size_t next = 0;
                (FromJson(arguments[next++], held, reading), ...);
                return Result([&]() -> decltype(auto) {
                    if constexpr (isStatic)
                        return Function(Pass<A>(held)...);
                    else
                        return (static_cast<T*>(instance)->*Function)(Pass<A>(held)...);
                });
            };
            std::tuple<Held<A>...> held;
            return std::apply(call, held);
        };
        m_Type.Add(OperationInfo{name, {&KindOf<Held<A>>()...}, isStatic, 0, invoke});
    }

    TypeInfo& m_Type;
};

// Pairs the comma-separated names with their values.
std::vector<EnumMember> MakeEnumMembers(std::string_view names, std::span<const int64_t> values);

template <class E>
std::vector<EnumMember> MakeEnumMembers(std::string_view names, std::initializer_list<E> members) {
    std::vector<int64_t> values;
    for (E member : members)
        values.push_back(int64_t(member));
    return MakeEnumMembers(names, values);
}

// The member's name, or the number if it has none.
std::string EnumText(std::span<const EnumMember> members, int64_t value);

} // namespace engine

// Reflect overrides in entities and not in plain records, so it can't carry the keyword.
// clang-format off
#define DESCRIBED(Class)                                                                                               \
public:                                                                                                                \
    using DescribedClass = Class;                                                                                      \
    static const ::engine::TypeInfo& StaticType();                                                                     \
    static void Describe(::engine::TypeBuilder<Class>& description);                                                   \
    _Pragma("clang diagnostic push") _Pragma("clang diagnostic ignored \"-Winconsistent-missing-override\"")           \
    ::engine::Instance Reflect() { return {&StaticType(), this}; }                                                     \
    _Pragma("clang diagnostic pop")
// clang-format on

#define DESCRIBE(Class)                                                                                                \
    const ::engine::TypeInfo& Class::StaticType() {                                                                    \
        static const ::engine::TypeInfo type = ::engine::TypeBuilder<Class>::Build(#Class);                            \
        return type;                                                                                                   \
    }                                                                                                                  \
    static const ::engine::TypeRegistration ENGINE_UNIQUE_NAME(s_Type)(#Class, &Class::StaticType);                    \
    void Class::Describe(::engine::TypeBuilder<Class>& description)

#define BASE(Class) description.Base<Class>()
// Authored: files, copies and records carry it.
#define FIELD(member) FIELD_AS(#member, member)
#define FIELD_AS(name, member) description.Field(name, &DescribedClass::member, true)
// Living: only the console and drive files read it.
#define STATE(member) STATE_AS(#member, member)
#define STATE_AS(name, member) description.Field(name, &DescribedClass::member, false)
// Every parameter needs an argument; defaults don't count. Of overloads, pick one with OPERATION_AS and a static_cast.
#define OPERATION(member) OPERATION_AS(#member, &DescribedClass::member)
#define OPERATION_AS(name, ...) description.Operation<__VA_ARGS__>(name)

// Gives files the members' names, and ToText(value) and EnumMembers(value) to code.
#define DESCRIBE_ENUM(Enum, ...)                                                                                       \
    inline std::span<const ::engine::EnumMember> EnumMembers(Enum) {                                                   \
        using enum Enum;                                                                                               \
        static const auto members = ::engine::MakeEnumMembers<Enum>(#__VA_ARGS__, {__VA_ARGS__});                      \
        return members;                                                                                                \
    }                                                                                                                  \
    [[maybe_unused]] constexpr size_t CountMembers(Enum) {                                                             \
        using enum Enum;                                                                                               \
        return std::initializer_list<Enum>{__VA_ARGS__}.size();                                                        \
    }                                                                                                                  \
    [[maybe_unused]] inline std::string ToText(Enum value) {                                                           \
        return ::engine::EnumText(EnumMembers(value), int64_t(value));                                                 \
    }
