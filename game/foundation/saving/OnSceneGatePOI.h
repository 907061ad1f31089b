// A gate to another scene. There are none yet, so nobody travels.
#pragma once

#include "game/progression/content/SceneConfig.h"

namespace game {

class OnSceneGatePOI {
public:
    static void TeleportToOtherScenePOI(Ref<SceneConfig> targetScene, const std::string& targetPoiId,
                                        bool treatAsSceneGate, bool keepFastTravelRun) {}
};

} // namespace game
