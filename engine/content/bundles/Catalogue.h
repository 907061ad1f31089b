// Knows the shipped bundles: one built-in, one of samples, and one for each scene, which a list of providers opens.
#pragma once

#include "engine/content/bundles/BundleProvider.h"
#include "engine/core/AsyncOperation.h"

namespace engine {

// Holds a bundle open, and gives it back to its provider in the end.
class OpenedBundle {
public:
    OpenedBundle(std::shared_ptr<BundleProvider> provider, ResourceLocation location); // throws
    OpenedBundle(const OpenedBundle&) = delete;
    ~OpenedBundle() { m_Provider->Release(m_Request.location, *m_Request.result); }

    Bundle& Get() { return *m_Request.result->GetBundle(); }

private:
    std::shared_ptr<BundleProvider> m_Provider;
    ProvideRequest m_Request;
};

class Catalogue {
public:
    // Where the content build puts the bundles, below the folder of shipped data.
    static Path BuiltInFile(const Path& folder) { return folder / "built-in.bundle"; }
    static Path SoundsFile(const Path& folder) { return folder / "sounds.bundle"; }
    static Path SceneFolder(const Path& folder) { return folder / "scenes"; }
    static constexpr std::string_view k_Extension = ".bundle";

    // Installs the default provider. Until then, scenes are opened directly.
    static AsyncOperation Initialize();
    // A request goes to the first provider with the id that its location names.
    static std::vector<std::shared_ptr<BundleProvider>>& Providers();

    static const std::vector<std::string>& SceneNames();
    // These throw if there is no such bundle.
    static std::unique_ptr<OpenedBundle> OpenScene(const std::string& name);
    static std::unique_ptr<OpenedBundle> OpenBuiltIn();
    static std::unique_ptr<OpenedBundle> OpenSounds();

    // For the application.
    static void Start(const Path& folder);
    static void Stop();
};

} // namespace engine
