#include "engine/content/bundles/Catalogue.h"

#include <algorithm>

namespace engine {

namespace {

struct State {
    Path folder;
    std::vector<std::string> sceneNames;
    std::vector<std::shared_ptr<BundleProvider>> providers;
    bool isInitialized = false;
} s_State;

ResourceLocation LocationOf(const Path& file) {
    return {file.string(), std::string(BundleProvider::k_DefaultId)};
}

std::unique_ptr<OpenedBundle> OpenDirectly(const Path& file) {
    return std::make_unique<OpenedBundle>(std::make_shared<BundleProvider>(), LocationOf(file));
}

} // namespace

OpenedBundle::OpenedBundle(std::shared_ptr<BundleProvider> provider, ResourceLocation location)
    : m_Provider(std::move(provider)), m_Request{std::move(location)} {
    m_Provider->Provide(m_Request);
    if (!m_Request.result)
        throw std::runtime_error("its provider didn't open " + m_Request.location.internalId);
}

AsyncOperation Catalogue::Initialize() {
    if (!std::exchange(s_State.isInitialized, true))
        s_State.providers.push_back(std::make_shared<BundleProvider>());
    return {};
}

std::vector<std::shared_ptr<BundleProvider>>& Catalogue::Providers() {
    return s_State.providers;
}

const std::vector<std::string>& Catalogue::SceneNames() {
    return s_State.sceneNames;
}

std::unique_ptr<OpenedBundle> Catalogue::OpenScene(const std::string& name) {
    // Names come from saves too, so only listed ones may become a path.
    if (std::ranges::count(s_State.sceneNames, name) == 0)
        throw std::runtime_error("there is no such scene");
    const Path file = SceneFolder(s_State.folder) / (name + std::string(k_Extension));
    if (!s_State.isInitialized)
        return OpenDirectly(file);
    const ResourceLocation location = LocationOf(file);
    const auto provider = std::ranges::find(s_State.providers, location.providerId, &BundleProvider::ProviderId);
    if (provider == s_State.providers.end())
        throw std::runtime_error("there is no provider " + location.providerId);
    return std::make_unique<OpenedBundle>(*provider, location);
}

std::unique_ptr<OpenedBundle> Catalogue::OpenBuiltIn() {
    return OpenDirectly(BuiltInFile(s_State.folder));
}

std::unique_ptr<OpenedBundle> Catalogue::OpenSounds() {
    return OpenDirectly(SoundsFile(s_State.folder));
}

void Catalogue::Start(const Path& folder) {
    s_State = {folder};
    for (const Path& file : FilesBelow(SceneFolder(folder)))
        if (file.extension() == k_Extension)
            s_State.sceneNames.push_back(file.stem());
}

void Catalogue::Stop() {
    s_State = {};
}

} // namespace engine
