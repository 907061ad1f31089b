/*
 * Replaces the default bundle provider with one that serves from RAM and then loads the first real
 * scene; the catalogue must be initialized before its provider list is touched, and the load must
 * come last to be served by the new list.
 */
#include "game/session/PreloaderSceneManager.h"

#include "engine/content/bundles/Catalogue.h"
#include "game/foundation/bundles/RAMBundleProvider.h"
#include "game/performance/PlatformPerformance.h"
#include "game/session/QuorinSceneManager.h"

namespace game {

DESCRIBE(PreloaderSceneManager) {
    BASE(Component);
    FIELD(m_SceneAddress);
}

Routine PreloaderSceneManager::Preload() {
    PlatformPerformance::BeginFastLoad();
    co_await Catalogue::Initialize();

    Log::Info("QUORINFEN: Starting preloader.");
    auto& providers = Catalogue::Providers();
    for (const auto& provider : providers)
        Log::Info("Provider in list: {0}", provider->ProviderId());
    // Matched by id, so providers under other ids stay in the list, ahead of the one appended
    // below.
    std::erase_if(providers, [](const auto& provider) {
        const bool isDefault = provider->ProviderId() == BundleProvider::k_DefaultId;
        if (isDefault)
            Log::Info("QUORINFEN: Removing default bundle provider");
        return isDefault;
    });
    providers.push_back(std::make_shared<RAMBundleProvider>());

    QuorinSceneManager::LoadSceneByName(m_SceneAddress);
}

} // namespace game
