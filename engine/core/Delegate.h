// A callable that knows its object and function, so that it can be found in a list again.
#pragma once

#include "engine/core/Ref.h"

#include <array>
#include <cstring>
#include <memory>

namespace engine {

template <class Signature>
class Delegate;

template <class R, class... Args>
class Delegate<R(Args...)> {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) {}

    // A member function. If the object is an entity, the delegate reads as none once that is gone.
    template <class T, class Method>
        requires std::is_member_function_pointer_v<Method>
    Delegate(T* object, Method method) : m_Object(object) {
        if constexpr (std::derived_from<T, Entity>)
            m_Owner = AnyRef(object);
        Store(method);
        m_Call = [](const Delegate& self, Args... args) -> R {
            return static_cast<R>((static_cast<T*>(self.m_Object)->*self.Stored<Method>())(args...));
        };
    }

    // A static function, or a closure. A closure equals only the copies of this delegate.
    template <class F>
        requires(!std::same_as<F, Delegate> && std::invocable<F&, Args...>)
    Delegate(F function) {
        if constexpr (std::is_pointer_v<F>) {
            Store(function);
            m_Call = [](const Delegate& self, Args... args) -> R { return static_cast<R>(self.Stored<F>()(args...)); };
        } else {
            m_Closure = std::make_shared<F>(std::move(function));
            m_Object = m_Closure.get();
            m_Call = [](const Delegate& self, Args... args) -> R {
                return static_cast<R>((*static_cast<F*>(self.m_Object))(args...));
            };
        }
    }

    // A closure that reads as none once its owner is gone.
    template <class F>
        requires(std::is_class_v<F> && std::invocable<F&, Args...>)
    Delegate(const Entity* owner, F closure) : Delegate(std::move(closure)) {
        m_Owner = AnyRef(owner);
    }

    explicit operator bool() const { return m_Call && (m_Owner.Identity().index == 0 || m_Owner); }
    R operator()(Args... args) const {
        if (!*this) [[unlikely]]
            ThrowAbsent(typeid(Delegate*));
        return m_Call(*this, args...);
    }

    bool operator==(const Delegate& other) const {
        return m_Object == other.m_Object && m_Function == other.m_Function && m_Owner == other.m_Owner;
    }
    bool BelongsTo(const Entity* owner) const { return m_Owner.Identity() == owner->Identity(); }

private:
    template <class F>
    void Store(F function) {
        static_assert(sizeof(F) <= sizeof(m_Function));
        std::memcpy(m_Function.data(), &function, sizeof(F));
    }
    template <class F>
    F Stored() const {
        F function;
        std::memcpy(&function, m_Function.data(), sizeof(F));
        return function;
    }

    R (*m_Call)(const Delegate&, Args...) = nullptr;
    void* m_Object = nullptr;
    std::array<uintptr_t, 2> m_Function{};
    AnyRef m_Owner;
    std::shared_ptr<void> m_Closure;
};

} // namespace engine
