// UIMainMenuPanelView: what the title waits for before it shows, most of it once in the life of a device.
#include "engine/scene/World.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/input/InputController.h"
#include "game/performance/GpuBenchmark.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/title/UIMainMenuPanelView.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/ui/UIManager.h"
#include "game/ui/layers/LetterboxFrame.h"
#include "game/ui/layers/UIBrightnessSetupControl.h"

namespace game {

// NeedsBrightnessSetup answers no until this has run, because m_BrightnessSetup is found here. The
// search includes inactive objects, so a screen that is still hidden is found too.
void UIMainMenuPanelView::InitFirstStart() {
    Core::GpuBenchmark::RequestFirstRun();
    UIJournalPanelView::ResetSelectedCategory();
    m_BrightnessSetup = World::FindFirst<UIBrightnessSetupControl>(Search::IncludeInactive);
    if (m_BrightnessSetup)
        m_BrightnessSetup->Init();
    // Has to come after the lookup and Init above, since the answer depends on both. Without a
    // brightness screen the music is not held.
    AudioManager::HoldMusicAutoPlay = NeedsBrightnessSetup();
}

Routine UIMainMenuPanelView::BeforeFirstShow() {
    // Unscaled time lets the deadline pass even if game time stands still. The loop ends at
    // whichever comes first, the end of the sync or the deadline.
    const float deadline = Clock::UnscaledTime() + CloudSaveSync::GetStartupWaitSeconds();
    while (CloudSaveSync::IsInitialSyncPending() && Clock::UnscaledTime() < deadline)
        co_await NextFrame{};
    CloudSaveSync::ApplyPendingCloudSave();

    // Warm-up ends before the benchmark starts, so the two do not compete for the GPU while it is
    // measured.
    co_await While{Core::ShaderWarmupController::IsWarmingUp};
    if (Core::GpuBenchmark::IsPending())
        co_await RunFirstBenchmark();
    if (NeedsBrightnessSetup())
        co_await ShowBrightnessSetup();
}

Routine UIMainMenuPanelView::RunFirstBenchmark() {
    const Vec2i size = LetterboxFrame::GetViewPixelSize();
    co_await Core::GpuBenchmark::Run(size.x, size.y, {});
    // A run without a result leaves the settings as they are.
    if (Core::GpuBenchmark::HasResult())
        Core::GameSetup::ApplyGpuBenchmarkResult(Core::GpuBenchmark::Result());
}

Routine UIMainMenuPanelView::ShowBrightnessSetup() {
    const auto isClosed = std::make_shared<bool>(false); // the screen may keep the callback longer than this runs
    InputController::SetCurrentInput(InputType::Menu);
    m_BrightnessSetup->Show([isClosed] { *isClosed = true; });
    // The flag is down only while the player is busy with the brightness screen. It goes up again
    // afterwards, as the title itself is still to come.
    UIManager::SetFirstPanelComing(false);
    while (!*isClosed)
        co_await NextFrame{};
    UIManager::SetFirstPanelComing(true);
}

bool UIMainMenuPanelView::NeedsBrightnessSetup() const {
    return m_BrightnessSetup && m_BrightnessSetup->ShouldShow();
}

} // namespace game
