// A weak handle to an entity. It reads as none once the entity is gone; using it then throws.
#pragma once

#include "engine/core/Entity.h"

#include <concepts>
#include <cstddef>
#include <functional>
#include <typeinfo>

namespace engine {

[[noreturn]] void ThrowAbsent(const std::type_info& pointerType);

class AnyRef {
public:
    AnyRef() = default;
    explicit AnyRef(const Entity* entity) : m_Id(entity ? entity->Identity() : EntityId{}) {}

    Entity* GetEntity() const { return Entity::Find(m_Id); }
    EntityId Identity() const { return m_Id; }

    explicit operator bool() const { return GetEntity() != nullptr; }
    bool operator==(std::nullptr_t) const { return GetEntity() == nullptr; }

    // These compare identity, which outlives the entity, so that maps keep working.
    bool operator==(const AnyRef& other) const { return m_Id == other.m_Id; }
    auto operator<=>(const AnyRef& other) const { return m_Id <=> other.m_Id; }
    bool operator==(const Entity* entity) const { return entity ? m_Id == entity->Identity() : *this == nullptr; }

private:
    EntityId m_Id;
};

// T is an entity class or an interface that one implements. It needs to be complete only where the Ref is used.
template <class T>
class Ref : public AnyRef {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : AnyRef(dynamic_cast<const Entity*>(target)) {}

    template <class U>
        requires(!std::same_as<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : AnyRef(other) {}

    // Null when absent. Don't keep the pointer beyond the current call.
    T* Get() const {
        if constexpr (std::derived_from<T, Entity>)
            return static_cast<T*>(GetEntity());
        else
            return dynamic_cast<T*>(GetEntity());
    }

    T* operator->() const {
        T* target = Get();
        if (!target) [[unlikely]]
            ThrowAbsent(typeid(T*));
        return target;
    }
    T& operator*() const { return *operator->(); }

    // None unless the entity is a U.
    template <class U>
    Ref<U> As() const {
        return dynamic_cast<U*>(GetEntity());
    }
};

} // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const {
        return size_t(ref.Identity().generation) << 32 | ref.Identity().index;
    }
};
