// The one asset that lists every scene and story record.
#pragma once

#include "game/progression/content/SceneConfig.h"

namespace game {

class ContentCollection : public Asset {
    DESCRIBED(ContentCollection)

    SceneData MenuScene;
    std::vector<SceneData> Scenes; // a scene's place here is its content index
};

} // namespace game
