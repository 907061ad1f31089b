#include "game/screens/dialogue/UICutsceneSkipController.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "game/input/InputController.h"

namespace game {

DESCRIBE(UICutsceneSkipController) {
    BASE(Component);
}

namespace {

// Seconds.
constexpr float SkipHoldDuration = 2;
constexpr float SkipIndicatorShowDelay = 0.25f;
constexpr float DirectorEndThreshold = 0.05f;

} // namespace

void UICutsceneSkipController::Activate(Delegate<void()> onFinished, Ref<Animator> director) {
    m_OnFinished = std::move(onFinished);
    m_Director = director;
    m_HoldTimer = 0;
    m_SkipActive = true;
    InputController::DialogueInput().Enable();
}

void UICutsceneSkipController::Deactivate() {
    m_SkipActive = false;
    m_HoldTimer = 0;
    SetProgress(0);
    InputController::DialogueInput().Disable();
}

void UICutsceneSkipController::OnFrame() {
    if (!m_SkipActive)
        return;
    if (m_Director && m_Director->StateSeconds() >= m_Director->StateLength() - DirectorEndThreshold)
        return Finish();
    const bool isHeld = InputController::DialogueInput().AgreeInDialogHeld.IsInProgress();
    m_HoldTimer = isHeld ? m_HoldTimer + Clock::UnscaledFrameTime() : 0;
    SetProgress(InverseLerp(SkipIndicatorShowDelay, SkipHoldDuration, m_HoldTimer));
    if (m_HoldTimer >= SkipHoldDuration)
        Finish();
}

void UICutsceneSkipController::SetProgress(float progress) const {
    Image& image = *Get<Image>();
    image.fillAmount = progress;
    image.SetEnabled(progress > 0);
}

void UICutsceneSkipController::Finish() const {
    if (const Delegate<void()> onFinished = m_OnFinished)
        onFinished();
}

} // namespace game
