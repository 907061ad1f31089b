// An event whose listeners can also be authored. In files:
//
//   "onEntered": [{"target": "Gate/Lamp:Light", "call": "SetEnabled", "with": true}]
//
// Without ":Class" the target is the object's first component that has the operation, or the object itself. Without
// "with", an operation that takes a parameter gets the event's own argument. Authored listeners are called first.
#pragma once

#include "engine/core/Event.h"
#include "engine/core/TypeInfo.h"

namespace engine {

class WiredCalls {
public:
    bool HasWiredCalls() const { return !m_Calls.empty(); }

    void ReadJson(const Json& json, Reading& reading);
    Json WriteJson() const;
    void CopyFrom(const WiredCalls& original, const Remap& remap);

protected:
    void CallAll(const Json& argument) const;

private:
    struct Call {
        AnyRef target;
        const OperationInfo* operation = nullptr;
        std::optional<Json> constant;
    };
    static Call ReadCall(const Json& json, Reading& reading);

    std::vector<Call> m_Calls;
};

// With no argument or one: a number, a truth value, a text, an enum, a Ref, or an entity by pointer or reference.
template <class... Args>
class WiredEvent : public WiredCalls, public Event<Args...> {
public:
    void Raise(Args... args) const {
        if (HasWiredCalls())
            CallAll(Argument(args...));
        Event<Args...>::Raise(args...);
    }

private:
    static Json Argument() { return {}; }
    template <class T>
    static Json Argument(const T& value) {
        if constexpr (std::is_base_of_v<AnyRef, T> || std::is_pointer_v<T>)
            return AnyRef(value);
        else if constexpr (std::is_base_of_v<Entity, T>)
            return AnyRef(&value);
        else
            return ToJson(value);
    }
};

} // namespace engine
