// Loads all content without waking it and lets every asset and component validate itself. Faults are logged as errors.
#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Validation.h"

namespace engine {

class ContentCheck {
public:
    // Every asset, template and scene. Returns the number of errors. No scene may be loaded.
    static int Run();
    // One tree, taken as the scene of that name.
    static void CheckTree(Object& root, const std::string& sceneName = {}, const SourcePlace& place = {});

    // Raised for each scene, for rules about what a scene lacks. Subscribe in a start-up hook.
    static inline Event<Validation&> SceneChecked;
};

} // namespace engine
