// A trigger volume that an enemy carries. While the truck is in one, camera zones use their framing for enemies.
#pragma once

#include "engine/scene/Scenes.h"
#include "game/Game.h"

namespace game {

class EnemyCameraRange final : public Component {
    DESCRIBED(EnemyCameraRange)

    static void OnStartup();
    static bool EnemyInRange();

    void OnTriggerEnter(Collider& other) override { OnTriggerStay(other); }
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnDisable() override;

private:
    static void OnSceneLoaded(const std::string& name, SceneLoadMode mode);

    static inline PerRun<std::vector<Ref<EnemyCameraRange>>> s_EnemiesInRange;
};

} // namespace game
