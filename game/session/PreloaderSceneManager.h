// The first scene: lets bundles be served from memory, then loads the title.
#pragma once

#include "game/Game.h"

namespace game {

class PreloaderSceneManager : public Component {
    DESCRIBED(PreloaderSceneManager)

    void OnFirstFrame() override { StartRoutine(Preload()); }

private:
    Routine Preload();

    std::string m_SceneAddress = "Menu";
};

} // namespace game
