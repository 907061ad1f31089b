// The current scene and the change to another. Loading is a request, carried out at the end of the frame.
#pragma once

#include "engine/core/AsyncOperation.h"
#include "engine/core/Event.h"
#include "engine/scene/Object.h"

namespace engine {

enum class SceneLoadMode { Single, Additive };

class Scenes {
public:
    // Opens and parses the scene, so that a load can't fail after the old scene is gone. Logs one error if not.
    static bool CanLoad(const std::string& name);
    // The last request of a frame wins. One that can't be loaded logs an error and is over at once.
    static AsyncOperation Load(const std::string& name);

    static const std::string& CurrentName();
    static std::vector<std::string> AllNames();
    // True from the scene's notice until its tear-down begins; always for kept objects.
    static bool IsSceneLoaded(Object& object);

    // After all of a scene's components have been created, before their first frames.
    static inline Event<const std::string&, SceneLoadMode> Loaded;

    // For tests: a scene from a text. It goes before one of the same name in the catalogue.
    static void AddScene(const std::string& name, std::string text);

    // For the application.
    static bool IsRequested();
    static void CarryOutRequest();
    static void Stop();
};

} // namespace engine
