#include "game/foundation/TimeFreeze.h"

namespace game::Core {

DESCRIBE(TimeFreeze) {
    OPERATION(IsFrozen);
}

STARTUP_HOOK(Registration, TimeFreeze::ResetStatics);

void TimeFreeze::Hold(const void* owner) {
    s_Holders.insert(owner);
    Apply();
}

void TimeFreeze::Release(const void* owner) {
    s_Holders.erase(owner);
    Apply();
}

void TimeFreeze::Clear() {
    s_Holders.clear();
    Apply();
}

void TimeFreeze::ResetStatics() {
    Scenes::Loaded.Unsubscribe(&OnSceneLoaded);
    Scenes::Loaded.Subscribe(&OnSceneLoaded);
    Clear();
}

void TimeFreeze::Apply() {
    Clock::SetTimeScale(IsFrozen() ? 0 : 1);
}

void TimeFreeze::OnSceneLoaded(const std::string&, SceneLoadMode mode) {
    if (mode == SceneLoadMode::Single)
        Clear();
}

} // namespace game::Core
