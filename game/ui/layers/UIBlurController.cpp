/*
 * Blurs the main camera's view by tweening the strength of its BlurSource and showing that
 * source's image, then turns the camera off once a frame at full strength has been drawn. The way
 * in ends in ScheduleFreeze and Freeze, the way out in SwitchOff. Both raise m_TransitionId, by
 * which a running tween learns that a newer one has overtaken it. While the camera is off, a
 * change of screen size, brightness, quality or focus wakes it for one fresh picture and freezes
 * it again.
 */
#include "game/ui/layers/UIBlurController.h"

#include "engine/canvas/Image.h"
#include "engine/platform/Screen.h"
#include "engine/render/camera/Camera.h"
#include "game/foundation/GeneralMediator.h"
#include "game/truck/camera/BlurSource.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(UIBlurController) {
    BASE(Component);
    FIELD(BlurImage);
    FIELD(m_BlurValue);
    FIELD(m_TransitionTime);
    OPERATION(IsHeld);
    OPERATION(CurrentStrength);
    OPERATION(IsFullyBlurred);
    OPERATION(IsCameraFrozen);
}

namespace {

Vec2i ScreenSize() {
    return {Screen::Width(), Screen::Height()};
}

} // namespace

void UIBlurController::AnimateToBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished) {
    ++m_TransitionId;
    m_ReleasePending = false;
    GetObject().SetActive(true);
    BlurImage->SetEnabled(true);
    // With the picture already frozen at full strength there is nothing to animate, and waking the
    // camera would only cost a redraw. The empty tween still delivers the callback.
    if (IsFullyBlurred() && IsCameraFrozen())
        sequence = EmptyTransition(std::move(onTransitionFinished));
    else
        sequence = Transition(m_BlurValue, &UIBlurController::ScheduleFreeze, std::move(onTransitionFinished));
}

void UIBlurController::AnimateAwayFromBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished) {
    ++m_TransitionId;
    BlurImage->SetEnabled(true);
    // A release asked for during a hold is only remembered. EndHold carries it out later, unless a
    // new AnimateToBlur has cleared the flag by then.
    m_ReleasePending = IsHeld();
    if (IsHeld())
        sequence = EmptyTransition(std::move(onTransitionFinished));
    else
        sequence = Transition(0, &UIBlurController::SwitchOff, std::move(onTransitionFinished));
}

void UIBlurController::HideBlurImage() {
    BlurImage->SetEnabled(false);
}

void UIBlurController::EndHold() {
    if (!IsHeld())
        return Log::Error("EndHold called without a matching BeginHold");
    // The count drops before the call, so AnimateAwayFromBlur no longer sees a hold and runs the
    // real transition.
    if (Ref<Tween> release; --m_HoldCount == 0 && m_ReleasePending)
        AnimateAwayFromBlur(release, nullptr);
}

float UIBlurController::CurrentStrength() const {
    return m_Source ? m_Source->strength.value_or(0) : 0;
}

bool UIBlurController::IsCameraFrozen() const {
    // The last term asks whether a strength is set at all, so 0 counts too. After SwitchOff has
    // reset it, a camera hidden for other reasons isn't mistaken for a frozen blur.
    return CameraZoom::ActiveInstance() && !CameraZoom::IsCameraVisible() && m_Source && m_Source->strength;
}

void UIBlurController::OnEnable() {
    Camera::AnyRendered.Subscribe(this, &UIBlurController::OnCameraRendered);
    GeneralMediator::BrightnessChanged.Subscribe(this, [this](float) { RefreshFrozenPicture(); });
    GeneralMediator::QualityLevelChanged.Subscribe(this, [this](int) { RefreshFrozenPicture(); });
}

void UIBlurController::OnDisable() {
    Camera::AnyRendered.UnsubscribeAllOf(this);
    GeneralMediator::BrightnessChanged.UnsubscribeAllOf(this);
    GeneralMediator::QualityLevelChanged.UnsubscribeAllOf(this);
    m_FreezeRoutine.Stop();
}

void UIBlurController::OnFrame() {
    // The stored size stays old until Freeze ends, but the mismatch doesn't restart the routine in
    // every frame: RefreshFrozenPicture returns once the camera is visible.
    if (ScreenSize() != m_FrozenScreenSize)
        RefreshFrozenPicture();
}

void UIBlurController::OnApplicationFocus(bool focused) {
    if (focused)
        RefreshFrozenPicture();
}

Ref<Tween> UIBlurController::Transition(float target, void (UIBlurController::*onArrived)(),
                                        Delegate<void()> onFinished) {
    WakeCamera();
    // Read after WakeCamera, which may have switched to another source.
    const float start = CurrentStrength();
    const int id = m_TransitionId;
    const auto setStrength = [=, this](float share) {
        if (m_Source && id == m_TransitionId)
            m_Source->strength = Lerp(start, target, share);
    };
    setStrength(0);
    // The time shrinks with the distance left: from 32 to 64 is half of the range, so 0.1 of the
    // 0.2 seconds.
    return Tween::Start(*this, TweenClock::Unscaled)
        .Drive(setStrength, m_TransitionTime * Clamp01(std::abs(target - start) / m_BlurValue))
        .OnComplete([=, this] {
            // The state is settled before the caller hears of it. An overtaken tween must not
            // freeze or switch off what the newer one is animating.
            if (id == m_TransitionId)
                (this->*onArrived)();
            if (onFinished)
                onFinished();
        });
}

Ref<Tween> UIBlurController::EmptyTransition(Delegate<void()> onFinished) {
    return Tween::Start(*this, TweenClock::Unscaled).OnComplete([onFinished] {
        if (onFinished)
            onFinished();
    });
}

void UIBlurController::WakeCamera() {
    m_FreezeRoutine.Stop();
    CameraZoom::TurnCameraVisible(true);
    const Ref<Camera> camera = CameraZoom::MainCameraForEffects();
    m_Source = camera ? camera->Get<BlurSource>() : nullptr;
    if (m_Source)
        m_Source->SetEnabled(true);
    // Without a source the image is made transparent, or it would cover the view with an
    // untextured rectangle.
    BlurImage->texture = m_Source ? m_Source->Image() : nullptr;
    BlurImage->color.a = m_Source ? 1 : 0;
}

void UIBlurController::SwitchOff() {
    HideBlurImage();
    if (m_Source) {
        m_Source->strength.reset();
        m_Source->SetEnabled(false);
    }
    GetObject().SetActive(false);
}

void UIBlurController::ScheduleFreeze() {
    m_FreezeRoutine.Stop();
    if (IsActiveAndEnabled())
        m_FreezeRoutine = StartRoutine(Freeze());
}

// The picture is kept only once it has really been drawn at its full strength.
Routine UIBlurController::Freeze() {
    // Cleared before the first wait, so that only a drawing after this request counts. The loop
    // also ends if something else hides the camera, for then no drawing would come.
    m_RenderedSinceFreezeRequest = false;
    do
        co_await EndOfFrame{};
    while (CameraZoom::IsCameraVisible() && !m_RenderedSinceFreezeRequest);
    m_FrozenScreenSize = ScreenSize();
    CameraZoom::TurnCameraVisible(false);
}

void UIBlurController::RefreshFrozenPicture() {
    if (!IsCameraFrozen())
        return;
    CameraZoom::TurnCameraVisible(true);
    ScheduleFreeze();
}

void UIBlurController::OnCameraRendered(Camera& camera) {
    // Gathered with |=, for another camera that renders later in the frame must not clear the
    // flag.
    m_RenderedSinceFreezeRequest |= CameraZoom::MainCameraForEffects() == &camera;
}

} // namespace game
