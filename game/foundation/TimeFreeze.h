// Game time stands still while any owner holds a freeze. Nothing else writes the time scale.
#pragma once

#include "engine/scene/Scenes.h"
#include "game/Game.h"

#include <set>

namespace game::Core {

class TimeFreeze {
    DESCRIBED(TimeFreeze)

    static void Hold(const void* owner);
    static void Release(const void* owner);
    static void Clear();
    static bool IsFrozen() { return !s_Holders.empty(); }

    static void ResetStatics();

private:
    static void Apply();
    static void OnSceneLoaded(const std::string& name, SceneLoadMode mode);

    static inline PerRun<std::set<const void*>> s_Holders;
};

// A freeze that ends with its owner.
class FrozenTime {
public:
    FrozenTime() = default;
    FrozenTime(const FrozenTime&) = delete;
    ~FrozenTime() { Set(false); }

    void Set(bool isFrozen) { isFrozen ? TimeFreeze::Hold(this) : TimeFreeze::Release(this); }
};

} // namespace game::Core
