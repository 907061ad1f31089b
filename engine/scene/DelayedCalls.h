// Calls and destructions that fall due after some game time. Game code goes through Component and Object.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class DelayedCalls {
public:
    static void Add(Component& owner, float delay, std::optional<float> period, Delegate<void()> call);
    static void AddDestruction(Object& object, float delay);
    static void Cancel(const Component& owner);

    static void RunDue();
    static void Clear();
};

} // namespace engine
