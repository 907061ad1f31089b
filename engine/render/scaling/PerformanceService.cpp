/*
 * Creates the one service object and, each frame, passes the provider's wish on to the scalers as
 * a step of 1, -1 or 0. Nothing is stepped until Start has found a provider.
 */
#include "engine/render/scaling/PerformanceService.h"

#include "engine/core/Clock.h"
#include "engine/render/scaling/ScriptedProvider.h"

namespace engine {

DESCRIBE(PerformanceSettings) {
    BASE(Asset);
    FIELD(initializeOnStart);
    FIELD(secondsBetweenSteps);
}

DESCRIBE(PerformanceService) {
    BASE(Component);
    OPERATION(IsActive);
}

void PerformanceService::Initialize() {
    if (s_Instance || !Settings || !Settings->initializeOnStart)
        return;
    const Ref<Object> object = Object::Create("PerformanceService");
    object->KeepAcrossScenes();
    s_Instance = object->Add<PerformanceService>();
    s_Instance->m_Provider = ScriptedProvider::Open();
}

void PerformanceService::Deinitialize() {
    if (s_Instance)
        s_Instance->GetObject().DestroyNow();
}

void PerformanceService::OnFrame() {
    // Start sets this only with a provider, so the pointer can be used below.
    if (!m_IsActive)
        return;
    int levels = 0;
    if (const PerformanceAction action = m_Provider->Action();
        action != PerformanceAction::Stale && Clock::UnscaledTime() >= m_NextStep) {
        // Wishes that come before this time has passed are skipped, not saved up.
        m_NextStep = Clock::UnscaledTime() + Settings->secondsBetweenSteps;
        levels = action == PerformanceAction::Decrease ? 1 : -1;
    }
    // Scalers are called with 0 levels too, as that is how a changed override reaches them.
    for (const Ref<PerformanceScaler>& scaler : m_Scalers)
        if (scaler && scaler->IsEnabled())
            scaler->Step(levels);
}

} // namespace engine
