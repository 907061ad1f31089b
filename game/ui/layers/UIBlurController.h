// The blurred view behind full-screen panels. Once it is fully blurred the follow camera is switched off, and the last
// picture stands in for it at no cost.
#pragma once

#include "engine/animation/Tween.h"
#include "game/Game.h"

namespace engine {
class Image;
} // namespace engine

namespace game {

class BlurSource;

class UIBlurController : public Component {
    DESCRIBED(UIBlurController)

    // The transition is stored in the caller's `sequence`. One that a newer has overtaken only calls its callback.
    void AnimateToBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished);
    // While the blur is held, it stays until the last hold ends; the callback doesn't wait for that.
    void AnimateAwayFromBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished);
    void HideBlurImage();

    void BeginHold() { ++m_HoldCount; }
    void EndHold();
    bool IsHeld() const { return m_HoldCount > 0; }

    float CurrentStrength() const;
    bool IsFullyBlurred() const { return Near(CurrentStrength(), m_BlurValue); }
    bool IsCameraFrozen() const;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnApplicationFocus(bool focused) override;
    void OnApplicationPause(bool paused) override { OnApplicationFocus(!paused); }

    Ref<Tween> Transition(float target, void (UIBlurController::*onArrived)(), Delegate<void()> onFinished);
    Ref<Tween> EmptyTransition(Delegate<void()> onFinished);
    void WakeCamera();
    void SwitchOff();
    void ScheduleFreeze();
    Routine Freeze();
    void RefreshFrozenPicture();
    void OnCameraRendered(Camera& camera);

    Ref<Image> BlurImage;
    float m_BlurValue = 64;        // the strength that counts as fully blurred
    float m_TransitionTime = 0.2f; // seconds, for the whole range

    Ref<BlurSource> m_Source;
    int m_TransitionId = 0;
    int m_HoldCount = 0;
    bool m_ReleasePending = false;
    RoutineHandle m_FreezeRoutine;
    Vec2i m_FrozenScreenSize{0};
    bool m_RenderedSinceFreezeRequest = false;
};

} // namespace game
