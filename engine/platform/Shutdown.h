// The end of a run, for what a static owns: nothing may outlive the game that made it.
#pragma once

#include "engine/core/Event.h"

namespace engine {

struct Shutdown {
    // All objects are gone; assets and services are still there. Subscribe in a start-up hook: each run begins anew.
    static inline Event<> SceneGone;
};

} // namespace engine
