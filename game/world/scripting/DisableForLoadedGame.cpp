/*
 * Compares the loaded save index once, on the first frame: from DisableSinceSaveIndex on, the
 * object goes; without GameplayAssets it stays.
 */
#include "game/world/scripting/DisableForLoadedGame.h"

#include "game/session/GameplayAssets.h"

namespace game {

DESCRIBE(DisableForLoadedGame) {
    BASE(Component);
    FIELD(DisableSinceSaveIndex);
}

void DisableForLoadedGame::OnFirstFrame() {
    if (const auto assets = GameplayAssets::ActiveInstance();
        assets && assets->LoadedSaveIndex >= DisableSinceSaveIndex)
        GetObject().SetActive(false);
}

} // namespace game
