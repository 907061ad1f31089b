/*
 * Drives the opacity of a full cover and moves the sound's volume along with it. Init covers the
 * scene and starts Reveal, which waits for the shader warm-up and the GPU benchmark and then fades
 * out. FadeIn goes to black, shows the texts and calls back at the end of that frame. The fades
 * share one sequence, so a new one replaces the old, except while the cover hides a scene that is
 * being left.
 */
#include "game/ui/layers/UIFadeController.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/OpacityGroup.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/localisation/TranslatedText.h"
#include "game/performance/GpuBenchmark.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "game/ui/Turn.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIFadeController) {
    BASE(Component);
    FIELD(m_FadeCanvasGroup);
    FIELD(m_LoadingText);
    FIELD(m_ZoneText);
    OPERATION(IsOpaque);
    OPERATION(SetPendingZoneName);
}

namespace {

// Of a fade to clear: the player is back in control while the cover is still mostly dark.
constexpr float k_InputResumesAt = 0.3f;

// Accepts a label that isn't assigned, and then does nothing.
void Show(Ref<TranslatedText> label, bool isShown) {
    if (label)
        label->GetObject().SetActive(isShown);
}

} // namespace

void UIFadeController::Init() {
    InputController::IsFadeInProgress = true;
    SetFadeAlpha(1);
    GetObject().SetActive(true);
    m_Reveal = StartRoutine(Reveal());
}

Routine UIFadeController::Reveal() {
    using Warmup = Core::ShaderWarmupController;
    co_await EndOfFrame{};
    // The suffix counts the shaders, such as " 12/40", and is empty while only the benchmark is
    // pending.
    while (Warmup::IsWarmingUp() || Core::GpuBenchmark::IsPending()) {
        Show(m_LoadingText, true);
        m_LoadingText->ExtraSuffix =
            Warmup::IsWarmingUp() ? Format(" {0}/{1}", Warmup::WarmedCount(), Warmup::TotalCount()) : "";
        co_await NextFrame{};
    }
    // FadeIn shows the same label later, and would otherwise repeat the last count.
    m_LoadingText->ExtraSuffix.clear();
    FadeOut(UIManager::SceneTransitionTime, 0, nullptr);
}

void UIFadeController::FadeIn(float transitionTime, Delegate<void()> onFadeComplete) {
    if (IsCoveringLeaving())
        return;
    m_Reveal.Stop(); // it would replace this fade, and the scene would never be left
    // Locks the cover only if the scene is being left now. After any other fade to black, a later
    // fade may take over.
    m_CoversLeaving = Turn::IsLeavingScene;
    m_FadeCanvasGroup->blocksPointer = true;
    AudioManager::FadeOutMusic(transitionTime);
    InputController::IsFadeInProgress = true;
    // A cover that is there already must not let the world flash through.
    const float covered = GetObject().IsActiveSelf() ? m_FadeCanvasGroup->alpha : 0;
    GetObject().SetActive(true);
    SetFadeAlpha(covered);
    // The texts wait for full black, and the callback for the end of the frame, so that its work
    // doesn't hold up the picture with the texts.
    const auto onBlack = [this, onFadeComplete] {
        Show(m_LoadingText, true);
        ShowPendingZoneName();
        StartRoutine(CallAtEndOfFrame(onFadeComplete));
    };
    Tween& fade = RestartFade();
    fade.To(m_FadeCanvasGroup->alpha, 1, transitionTime).Call(onBlack);
    // From what is heard now: a kill has silenced all, and a cover that is there already some.
    const float heard = AudioManager::TransitionVolume();
    // Scales what was heard at the start, so the volume can't jump up: from 0.5 it is at 0.25
    // halfway through.
    fade.OnUpdate([&fade, heard] { AudioManager::UpdateTransitionVolumes(heard * (1 - fade.Progress())); });
    fade.OnComplete(AudioManager::ClearMusicObject);
}

void UIFadeController::FadeOut(float transitionTime, float fadeDelay, Delegate<void()> onFadeComplete) {
    if (IsCoveringLeaving())
        return;
    m_CoversLeaving = false;
    AudioManager::RestoreMusicObject(transitionTime);
    SetFadeAlpha(1);
    Show(m_LoadingText, false);
    Show(m_ZoneText, false);
    const auto onClear = [this, onFadeComplete] {
        GetObject().SetActive(false); // first, for the callback may begin the next fade
        if (onFadeComplete)
            onFadeComplete();
    };
    Tween& fade = RestartFade();
    fade.Wait(fadeDelay).To(m_FadeCanvasGroup->alpha, 0, transitionTime).Call(onClear);
    // Placed at a time of its own within the sequence. With a delay of 0.5 s and a transition of 1
    // s, input returns at 0.8 s, though the cover is gone only at 1.5 s.
    fade.At(fadeDelay + k_InputResumesAt * transitionTime).Call([this] {
        InputController::IsFadeInProgress = m_FadeCanvasGroup->blocksPointer = false;
    });
    fade.OnUpdate([&fade] { AudioManager::UpdateTransitionVolumes(fade.Progress()); });
}

bool UIFadeController::IsCoveringLeaving() const {
    // Needs both, so the lock opens by itself once the scene is no longer being left, even though
    // m_CoversLeaving is still set.
    return m_CoversLeaving && Turn::IsLeavingScene;
}

Tween& UIFadeController::RestartFade() {
    // The old fade's remaining calls, its callback among them, are dropped with it. That is why
    // FadeIn and FadeOut test IsCoveringLeaving before they come here.
    if (m_FadeSequence)
        m_FadeSequence->Kill();
    m_FadeSequence = Tween::Start(*this, TweenClock::Unscaled);
    return *m_FadeSequence;
}

Routine UIFadeController::CallAtEndOfFrame(Delegate<void()> callback) {
    co_await EndOfFrame{};
    if (callback)
        callback();
}

bool UIFadeController::IsOpaque() const {
    return GetObject().IsActiveSelf() && m_FadeCanvasGroup->alpha >= 1;
}

void UIFadeController::SetFadeAlpha(float alpha) {
    m_FadeCanvasGroup->alpha = alpha;
}

void UIFadeController::ShowPendingZoneName() {
    if (!m_ZoneText || s_PendingZoneName.empty())
        return;
    Show(m_ZoneText, true);
    // Taking the name out makes it show once; the next black screen has none unless a new one is
    // set. The explicit type lets the exchange work on the string inside the PerRun wrapper.
    m_ZoneText->UpdateKeys(std::exchange<std::string>(s_PendingZoneName, {}));
}

} // namespace game
