/*
 * Brings up the performance service in a startup hook that runs before the first scene. Bootstrap
 * finds the settings, initializes the service, checks its provider, makes sure that there is a
 * resolution scaler, and only then starts the service and logs its state. A failed step ends it
 * with a warning, while an Android build on a PC turns the service off on purpose.
 */
#include "game/performance/scaling/PerformanceServiceBootstrap.h"

#include "engine/render/scaling/PerformanceService.h"
#include "engine/render/scaling/ResolutionScaler.h"
#include "engine/scene/Assets.h"
#include "game/Game.h"
#include "game/foundation/startup/BuildMode.h"

namespace game {

STARTUP_HOOK(BeforeFirstScene, PerformanceServiceBootstrap::Bootstrap);

namespace {

constexpr int k_RequiredScalers = 1;

bool FindSettings() {
    // Settings that are already in place win over the loaded assets, of which the first is taken.
    if (PerformanceService::Settings)
        return true;
    const auto loaded = Assets::LoadAll<PerformanceSettings>();
    if (loaded.empty())
        return false;
    PerformanceService::Settings = loaded.front();
    Log::Info("PerformanceServiceBootstrap: settings taken from the preloaded assets");
    return true;
}

void LogState(const PerformanceService& service) {
    std::string text =
        Format("PerformanceServiceBootstrap: active {0}, scalers {1}/{2}:", service.IsActive() ? "True" : "False",
               service.Scalers().size(), k_RequiredScalers);
    for (const Ref<PerformanceScaler>& scaler : service.Scalers())
        text += Format(" {0} (enabled {1}, levels {2}, bounds {3:0.###}-{4:0.###})", scaler->Type()->Name(),
                       scaler->IsEnabled() ? "True" : "False", scaler->maxLevel, scaler->minBound, scaler->maxBound);
    // Disabled scalers count as well; the line above shows which ones are enabled.
    const bool isSound = service.IsActive() && service.Scalers().size() >= k_RequiredScalers;
    Log::Write(isSound ? LogLevel::Info : LogLevel::Warning, text);
}

} // namespace

void PerformanceServiceBootstrap::Bootstrap() {
    if (BuildMode::IsAndroidOnPC()) {
        // FindSettings hasn't run on this path, so there may be no settings to change.
        if (PerformanceService::Settings)
            PerformanceService::Settings->initializeOnStart = false;
        PerformanceService::Deinitialize();
        return Log::Info("PerformanceServiceBootstrap: off, Android build running on a PC");
    }
    if (!FindSettings())
        return Log::Warning("PerformanceServiceBootstrap: off, no performance-service settings in the build");
    PerformanceService::Initialize();
    const Ref<PerformanceService> service = PerformanceService::Instance();
    if (!service)
        return Log::Warning("PerformanceServiceBootstrap: off, the manager was not created");
    // By now an instance exists, so unlike the two exits before it this one has to take the
    // service down again.
    if (!service->Provider()) {
        PerformanceService::Deinitialize();
        return Log::Warning("PerformanceServiceBootstrap: off, the provider did not initialize");
    }
    // Added before Start, so that the service starts with it; a scaler that is already there is
    // kept and not doubled.
    if (!service->Get<ResolutionScaler>())
        service->AddScaler<ResolutionScaler>();
    service->Start();
    LogState(*service);
}

} // namespace game
