/*
 * Trigger callbacks put a range on a shared list and take it off, and EnemyInRange tells whether
 * one is left.
 */
#include "game/truck/camera/EnemyCameraRange.h"

#include "engine/core/Lists.h"
#include "game/foundation/CollisionDetector.h"

namespace game {

DESCRIBE(EnemyCameraRange) {
    BASE(Component);
    OPERATION(EnemyInRange);
}

STARTUP_HOOK(BeforeFirstScene, EnemyCameraRange::OnStartup);

void EnemyCameraRange::OnStartup() {
    // Unsubscribing first keeps the handler single if this hook runs again.
    Scenes::Loaded.Unsubscribe(&OnSceneLoaded);
    Scenes::Loaded.Subscribe(&OnSceneLoaded);
}

bool EnemyCameraRange::EnemyInRange() {
    // References whose range is gone must be dropped first, or they would keep the answer true.
    std::erase_if(s_EnemiesInRange, [](const auto& range) { return !range; });
    return !s_EnemiesInRange.empty();
}

void EnemyCameraRange::OnTriggerStay(Collider& other) {
    // Checked on stay too, so that a range enabled round a collider already inside is still
    // listed.
    if (IsActiveAndEnabled() && CollisionDetector::IsMainCollider(other))
        AddOnce(s_EnemiesInRange, this);
}

void EnemyCameraRange::OnTriggerExit(Collider& other) {
    if (CollisionDetector::IsMainCollider(other))
        std::erase(s_EnemiesInRange, Ref(this));
}

void EnemyCameraRange::OnDisable() {
    std::erase(s_EnemiesInRange, Ref(this));
}

void EnemyCameraRange::OnSceneLoaded(const std::string&, SceneLoadMode) {
    s_EnemiesInRange.clear();
}

} // namespace game
