// A piece of behaviour on an object. The engine calls it inside a guard: a callback that throws harms nobody else.
#pragma once

#include "engine/core/Delegate.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

namespace engine {

class Camera;
class Collider;
class Validation;
struct Collision;

class Component : public Entity {
    DESCRIBED(Component)

    Component() = default;
    Component(const Component&) = delete;

    Object& GetObject() const { return *m_Object; } // not in the constructor
    const std::string& Name() const { return m_Object->Name(); }
    std::string Label() const; // class and object, for messages
    const SourcePlace& Source() const { return m_Source; }

    bool IsEnabled() const { return m_IsEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return m_IsEnabled && !m_IsDestroyed && m_Object->IsActive(); }

    // This component alone; as with objects.
    void Destroy();
    void DestroyNow();
    bool IsDestroyed() const { return m_IsDestroyed || m_Object->IsDestroyed(); }

    template <class T>
    Ref<T> Get() const {
        return m_Object->Get<T>();
    }

    // Runs to its first wait at once. Ends when the component is destroyed or its object deactivated.
    RoutineHandle StartRoutine(Routine routine) { return Routines::Start(*this, std::move(routine)); }
    void StopAllRoutines() { Routines::StopAll(*this); }

    // In game seconds. Neither disabling nor deactivating ends them.
    void CallLater(float delay, Delegate<void()> call);
    void CallRepeatedly(float firstDelay, float period, Delegate<void()> call);
    void CancelDelayedCalls();

    // Logs what the call throws, with this component's label, and then returns false.
    template <class Call>
    bool Guarded(const char* what, Call&& call) {
        try {
            call();
            return true;
        } catch (...) {
            ReportFailure(what);
            return false;
        }
    }

    // Per class; lower goes first in every callback that comes to many at once.
    virtual int ExecutionOrder() const { return 0; }

    virtual void OnCreate() {} // when the object is first active
    virtual void OnEnable() {}
    virtual void OnFirstFrame() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // only after OnCreate

    // These also reach a disabled component.
    virtual void OnTriggerEnter(Collider& other) {}
    virtual void OnTriggerStay(Collider& other) {}
    virtual void OnTriggerExit(Collider& other) {}
    virtual void OnCollisionEnter(const Collision& collision) {}
    virtual void OnCollisionStay(const Collision& collision) {}
    virtual void OnCollisionExit(const Collision& collision) {}
    virtual void OnBeforeCameraRenders(Camera& camera) {} // the camera on this object
    virtual void OnBecameVisible() {}
    virtual void OnBecameInvisible() {}
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationFocus(bool focused) {}
    virtual void OnApplicationQuit() {}

    // Run by the content check, on a scene that never wakes.
    virtual void Validate(Validation& validation) {}

protected:
    // After this, OnObjectChanged tells of poses written and parents changed at or above the object, and of its layer.
    void WatchObject() { m_IsWatching = m_Object->m_IsWatched = true; }
    virtual void OnObjectChanged(ObjectChange change, Object& origin) {}

private:
    friend class Object;
    friend class ObjectReader;
    friend class Routines;
    friend class RoutineState;
    friend class StageList;
    friend class World;

    enum StageBit : uint8_t { k_FirstFrame = 1, k_Frame = 2, k_LateFrame = 4, k_PhysicsStep = 8 };
    enum class Life : uint8_t { New, Creating, Created, Ended };

    // Override these freely. They are private because being called here is how a component that doesn't override
    // one leaves that stage's list.
    virtual void OnFrame() { m_UnusedStages |= k_Frame; }
    virtual void OnLateFrame() { m_UnusedStages |= k_LateFrame; }
    virtual void OnPhysicsStep() { m_UnusedStages |= k_PhysicsStep; }

    bool CanHostRoutines() const { return !m_IsDestroyed && m_Object->IsActive(); }
    void ReportFailure(const char* what) const; // of the exception being handled

    Object* m_Object = nullptr;
    std::vector<Ref<RoutineState>> m_Routines;
    SourcePlace m_Source;
    Life m_Life = Life::New;
    bool m_IsEnabled = true;
    bool m_WasToldEnabled = false;
    bool m_IsDestroyed = false;
    bool m_IsWatching = false;
    uint8_t m_ListedStages = 0;
    uint8_t m_UnusedStages = 0;
};

template <class Callback>
void Object::Notify(const char* what, Callback&& callback) {
    for (size_t i = 0, count = m_Components.size(); i < count; ++i) {
        Component& component = *m_Components[i];
        if (component.m_Life == Component::Life::Created && !component.IsDestroyed())
            component.Guarded(what, [&] { callback(component); });
    }
}

} // namespace engine
