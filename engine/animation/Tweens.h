// Keeps and ticks all running tweens.
#pragma once

#include "engine/animation/Tween.h"

#include <memory>

namespace engine {

class Tweens {
public:
    // Ends all tweens without calling anything. Safe from inside a tween's callback.
    static void Clear();
    // Makes room for so many, so that the list needn't grow during play.
    static void Reserve(int count);
    static int RunningCount();
    static std::vector<Ref<Component>> Owners(); // one for each running tween

    // For the application.
    static void TickFrame();
    static void TickPhysicsStep();
    static void Start();
    static void Stop();

private:
    friend class Tween;
    static Tween& Add(std::unique_ptr<Tween> tween);
    static void Tick(bool isPhysicsStep);
    static void KillAllOf(Component& owner);
};

} // namespace engine
