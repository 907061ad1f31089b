/*
 * Carries out what a component asks for itself by handing it on: changes of state and destruction
 * to World, timed calls to DelayedCalls, with the component as their owner.
 */
#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/DelayedCalls.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(Component) {
    FIELD_AS("enabled", m_IsEnabled);
    STATE_AS("object", m_Object);
    OPERATION(SetEnabled);
    OPERATION(IsActiveAndEnabled);
}

std::string Component::Label() const {
    return Format("{} on \"{}\"", ClassName(typeid(*this)), Name());
}

void Component::SetEnabled(bool enabled) {
    // While m_Life isn't Created only the flag changes, and setting the value it already has tells
    // World nothing.
    if (std::exchange(m_IsEnabled, enabled) != enabled && m_Life == Life::Created)
        World::Tell(*this);
}

void Component::Destroy() {
    World::Destroy(*this);
}

void Component::DestroyNow() {
    World::Destroy(*this);
    std::vector<Component*> ending{this};
    World::End(ending);
}

void Component::CallLater(float delay, Delegate<void()> call) {
    DelayedCalls::Add(*this, delay, std::nullopt, std::move(call));
}

void Component::CallRepeatedly(float firstDelay, float period, Delegate<void()> call) {
    DelayedCalls::Add(*this, firstDelay, period, std::move(call));
}

void Component::CancelDelayedCalls() {
    DelayedCalls::Cancel(*this);
}

void Component::ReportFailure(const char* what) const {
    // Throws the exception being handled once more to learn its type. So this may only be called
    // while a catch block is running, as Guarded does; elsewhere a bare throw ends the program.
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Error("{} failed in {}: {}", Label(), what, error.what());
    } catch (...) {
        Log::Error("{} failed in {}", Label(), what);
    }
}

} // namespace engine
