/*
 * Owns the tweens and hands them their time. TickFrame serves the game and unscaled clocks,
 * TickPhysicsStep the third. Tweens that end are only marked, and TickFrame alone erases them
 * after its walk, so a tween can end itself or others from a callback without being freed under
 * it.
 */
#include "engine/animation/Tweens.h"

#include "engine/core/Clock.h"
#include "engine/scene/World.h"

namespace engine {

namespace {
// Callbacks append to the list at any time, so it is walked by index; entries leave it once a frame.
std::vector<std::unique_ptr<Tween>> s_Tweens;
} // namespace

// The list holds pointers, so the returned reference stays valid when the list grows.
Tween& Tweens::Add(std::unique_ptr<Tween> tween) {
    return *s_Tweens.emplace_back(std::move(tween));
}

// Nothing is erased here, as one of these tweens may be running the callback that called this.
void Tweens::Clear() {
    for (const auto& tween : s_Tweens)
        tween->Discard();
}

void Tweens::Reserve(int count) {
    s_Tweens.reserve(size_t(count));
}

std::vector<Ref<Component>> Tweens::Owners() {
    std::vector<Ref<Component>> owners;
    for (const auto& tween : s_Tweens)
        if (tween && !tween->m_IsOver && tween->m_Owner)
            owners.push_back(tween->m_Owner);
    return owners;
}

int Tweens::RunningCount() {
    return int(std::ranges::count_if(s_Tweens, [](const auto& tween) { return !tween->m_IsOver; }));
}

void Tweens::TickFrame() {
    Tick(false);
    std::erase_if(s_Tweens, [](const auto& tween) { return tween->m_IsOver; });
}

void Tweens::TickPhysicsStep() {
    Tick(true);
}

void Tweens::Tick(bool isPhysicsStep) {
    // The count is fixed first, so tweens begun by callbacks wait for a later tick.
    for (size_t i = 0, count = s_Tweens.size(); i < count; ++i) {
        Tween& tween = *s_Tweens[i];
        if (tween.m_IsOver || (tween.m_Clock == TweenClock::PhysicsStep) != isPhysicsStep)
            continue;
        const float seconds = tween.m_Clock == TweenClock::Unscaled ? Clock::UnscaledFrameTime() : Clock::FrameTime();
        // The owner is looked at before the time, so tweens without one end even while time stands
        // still.
        if (!tween.m_Owner)
            tween.Discard(); // begun by an owner that was already on its way out
        else if (tween.m_Owner->IsDestroyed())
            tween.Kill();
        else if (seconds > 0)
            tween.Advance(seconds);
    }
}

// Runs while the owner is ending but still there, so OnKill can still be called on its behalf.
void Tweens::KillAllOf(Component& owner) {
    for (size_t i = 0, count = s_Tweens.size(); i < count; ++i)
        if (s_Tweens[i]->m_Owner == &owner)
            s_Tweens[i]->Kill();
}

void Tweens::Start() {
    World::ComponentEnding.Subscribe(KillAllOf);
}

void Tweens::Stop() {
    World::ComponentEnding.Unsubscribe(KillAllOf);
    // Assigning an empty list also gives back the room that Reserve made, which clearing would
    // keep.
    s_Tweens = decltype(s_Tweens)();
}

} // namespace engine
