// What a class has said about itself through DESCRIBE: its fields and operations, those of its bases first.
#pragma once

#include "engine/core/Kind.h"

namespace engine {

struct FieldInfo {
    std::string_view name;
    const Kind* kind = nullptr;
    bool isAuthored = false; // files, copies and records carry it; otherwise it is living state
    ptrdiff_t offset = 0;
    void* staticAddress = nullptr;

    bool IsStatic() const { return staticAddress != nullptr; }
    Place In(void* instance) const {
        return {kind, IsStatic() ? staticAddress : static_cast<char*>(instance) + offset};
    }
};

struct OperationInfo {
    std::string_view name;
    std::vector<const Kind*> parameters;
    bool isStatic = false;
    ptrdiff_t offset = 0; // of the base class that declared it
    Place (*invoke)(void* instance, std::span<const Json> arguments, Reading& reading) = nullptr;

    // The instance is ignored by a static operation. Throws unless there is one argument for each parameter.
    Place Call(void* instance, std::span<const Json> arguments, Reading& reading) const;
};

class TypeInfo {
public:
    explicit TypeInfo(std::string_view name) : m_Name(name) {}

    // By the name given to DESCRIBE, or by its last part ("GameSetupData" for "GameSetup::GameSetupData").
    static const TypeInfo* Find(std::string_view name);
    static std::vector<const TypeInfo*> All(); // sorted by name

    std::string_view Name() const { return m_Name; }
    bool IsA(const TypeInfo& other) const;
    std::span<const FieldInfo> Fields() const { return m_Fields; }
    std::span<const OperationInfo> Operations() const { return m_Operations; }
    const FieldInfo* FindField(std::string_view name) const;
    const OperationInfo* FindOperation(std::string_view name) const;

    // Only classes that derive from Described and can be built without arguments; otherwise null.
    bool CanCreate() const { return m_Create != nullptr; }
    std::unique_ptr<Described> Create() const { return std::unique_ptr<Described>(m_Create ? m_Create() : nullptr); }

private:
    template <class T>
    friend class TypeBuilder;
    void Inherit(const TypeInfo& base, ptrdiff_t offset);
    void Add(const FieldInfo& field);
    void Add(OperationInfo operation);

    std::string_view m_Name;
    std::vector<const TypeInfo*> m_Bases;
    std::vector<FieldInfo> m_Fields;
    std::vector<OperationInfo> m_Operations;
    Described* (*m_Create)() = nullptr;
};

// Links a class into the list of all; its table is built on first use, so static initialisation has no order.
struct TypeRegistration {
    TypeRegistration(std::string_view name, const TypeInfo& (*get)());
    std::string_view name;
    const TypeInfo& (*get)();
    const TypeRegistration* next;
};

} // namespace engine
