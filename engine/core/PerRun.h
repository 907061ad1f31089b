// A static that begins anew with each run of the game, for tests start it many times in one process.
//
//   static inline PerRun<bool> IsUsingRam = false;
//   static inline PerRun<std::vector<Ref<Camera>>> s_Cameras;
//
// It is used like the value itself. Only where a type would be deduced from it, name that: std::exchange<bool>(...).
// A lone Ref needs none of this, for it reads as none once its target is gone.
#pragma once

#include <type_traits>

namespace engine {

class RunStatic {
public:
    RunStatic(const RunStatic&) = delete;
    RunStatic& operator=(const RunStatic&) = delete;

    static void ResetAll() { Reset(nullptr); }
    // Those that are declared as PerRun<..., Owner>, at any other time.
    template <class Owner>
    static void ResetAllOf() {
        Reset(&k_Mark<Owner>);
    }

protected:
    RunStatic(const char* owner, void (*reset)(RunStatic&));

    template <class Owner>
    static constexpr char k_Mark = 0;

private:
    static void Reset(const char* owner);

    const char* m_Owner;
    void (*m_Reset)(RunStatic&);
    RunStatic* m_Next;
};

// A number, a truth value, an enum or a pointer as a class.
template <class T>
class PlainValue {
public:
    PlainValue(T value = {}) : m_Value(value) {}
    T& operator=(T value) { return m_Value = value; }
    operator T&() { return m_Value; }
    operator const T&() const { return m_Value; }

private:
    T m_Value;
};

template <class T, class Owner = void>
class PerRun final : public std::conditional_t<std::is_class_v<T>, T, PlainValue<T>>, RunStatic {
    using Value = std::conditional_t<std::is_class_v<T>, T, PlainValue<T>>;

public:
    PerRun() : RunStatic(&k_Mark<Owner>, [](RunStatic& it) { static_cast<PerRun&>(it).Value::operator=(T()); }) {}
    // Only for a T that can be copied.
    PerRun(T first) : Value(first), RunStatic(&k_Mark<Owner>, &BeginAsAtFirst), m_First(first) {}
    using Value::operator=;
    PerRun& operator=(const PerRun& other) {
        Value::operator=(static_cast<const Value&>(other));
        return *this;
    }

private:
    static void BeginAsAtFirst(RunStatic& it) {
        PerRun& self = static_cast<PerRun&>(it);
        self.Value::operator=(self.m_First);
    }

    T m_First{};
};

} // namespace engine
