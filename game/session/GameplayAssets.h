// The holder of a valley's world save points. Its object is also the parent of effects that are spawned in the world.
#pragma once

#include "game/Game.h"

namespace game {

class GameplayAssets final : public Component {
    DESCRIBED(GameplayAssets)

    static Ref<GameplayAssets> ActiveInstance() { return s_ActiveInstance; }

    // Puts the truck at the stored save point, if that is one of this scene's. Once a scene; a trigger is wired to it.
    void TryLoadingSave();

    void OnCreate() override { s_ActiveInstance = this; }

    Ref<Object> SavepointsRoot;
    int LoadedSaveIndex = -1;

private:
    static inline Ref<GameplayAssets> s_ActiveInstance;
    bool m_TriedLoadingSave = false;
};

} // namespace game
