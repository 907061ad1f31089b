/*
 * Changes scenes in two steps, so that the old one stays until the new one has been parsed.
 * CanLoad parses into the prepared slot, Load moves that to the requested slot, and
 * CarryOutRequest makes it current, waking its objects before it completes the operation and
 * raises Loaded.
 */
#include "engine/scene/Scenes.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/World.h"

#include <map>

namespace engine {

namespace {

struct State {
    std::unique_ptr<SceneFile> current, prepared, requested;
    AsyncOperation request;
    std::string currentName;
    bool isLoaded = false;
    std::map<std::string, std::string> addedScenes;
} s_State;

} // namespace

bool Scenes::CanLoad(const std::string& name) {
    if (s_State.prepared && s_State.prepared->Name() == name)
        return true;
    try {
        const auto added = s_State.addedScenes.find(name);
        s_State.prepared = added == s_State.addedScenes.end() ? std::make_unique<SceneFile>(name)
                                                              : std::make_unique<SceneFile>(name, added->second);
        return true;
    } catch (const std::exception& error) {
        Log::Error("Scene \"{}\" can't be loaded: {}", name, error.what());
        return false;
    }
}

AsyncOperation Scenes::Load(const std::string& name) {
    if (!CanLoad(name))
        return {};
    // A second request before the change replaces the scene but shares the operation, so both
    // callers see it complete with the last scene.
    if (!s_State.requested)
        s_State.request = AsyncOperation::Begin();
    s_State.requested = std::move(s_State.prepared);
    return s_State.request;
}

bool Scenes::IsRequested() {
    return s_State.requested != nullptr;
}

void Scenes::CarryOutRequest() {
    if (!s_State.requested)
        return;
    // Both are taken out first, because waking components may call Load again; that makes a new
    // request with its own operation for the next time.
    auto next = std::move(s_State.requested);
    AsyncOperation request = s_State.request;

    s_State.isLoaded = false;
    // The old objects go before the assignment below, which destroys the old SceneFile and thereby
    // unmounts its assets.
    World::TearDownScene();
    s_State.current = std::move(next);
    s_State.currentName = s_State.current->Name();
    World::WakeChildrenAsRoots(*s_State.current->Build());

    s_State.isLoaded = true;
    request.Complete();
    try {
        Loaded.Raise(s_State.currentName, SceneLoadMode::Single);
    } catch (const std::exception& error) {
        Log::Error("A handler failed after scene \"{}\" had loaded: {}", s_State.currentName, error.what());
    }
}

const std::string& Scenes::CurrentName() {
    return s_State.currentName;
}

std::vector<std::string> Scenes::AllNames() {
    return Catalogue::SceneNames();
}

bool Scenes::IsSceneLoaded(Object& object) {
    return s_State.isLoaded || World::IsKept(object);
}

void Scenes::AddScene(const std::string& name, std::string text) {
    s_State.addedScenes[name] = std::move(text);
    // The prepared scene may be an earlier one of this name, which CanLoad would otherwise return
    // as ready.
    s_State.prepared.reset();
}

void Scenes::Stop() {
    s_State.isLoaded = false;
    World::TearDownAll();
    s_State = {};
    Loaded.Clear();
}

} // namespace engine
