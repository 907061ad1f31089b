/*
 * Holds what the prompts in the world share: input, focus, fading and their place on the screen.
 * Each frame the derived class's ValidatePopupMode decides on visibility through Fade and
 * SetViewVisible. The interaction button or a click ends in InteractionInput, which enables the
 * menu input and calls the views. OnFrame takes that input away again when the truck leaves or the
 * focus goes elsewhere.
 */
#include "game/ui/prompts/UIGameplayInteractionsBase.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Rectangle.h"
#include "engine/render/camera/Camera.h"
#include "game/input/InputController.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/Turn.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIGameplayInteractionsBase) {
    BASE(Component);
    FIELD(m_Content);
    FIELD(m_Opacity);
    FIELD(m_ViewsVariants);
    STATE(m_IsVisible);
    STATE(m_CurrentViewId);
    OPERATION(IsReadyForInteraction);
}

Ref<UIGameplayInteractionsBase> UIGameplayInteractionsBase::CopyOf(Ref<UIGameplayInteractionsBase> original,
                                                                   Object& followTarget,
                                                                   Delegate<void()> onPopupInteraction) {
    if (!original)
        return nullptr;
    const auto prompt = original->GetObject().Copy(&followTarget)->Get<UIGameplayInteractionsBase>();
    prompt->Initialize(&followTarget, std::move(onPopupInteraction));
    return prompt;
}

void UIGameplayInteractionsBase::Initialize(Ref<Object> followTarget, Delegate<void()> onPopupInteraction) {
    m_FollowTarget = followTarget;
    // The delegate is handed on without a move, because every variant needs it.
    for (const Ref<UIWorldSpaceViewBase>& view : m_ViewsVariants)
        view->Init(this, onPopupInteraction);
}

void UIGameplayInteractionsBase::OnCreate() {
    if (m_Opacity)
        m_Opacity->alpha = 0;
    // No variant has the id -1, so this hides them all.
    SetViewVisible(-1);
    if (InputController::InputActions()) { // the handlers end with this component
        InputController::DrivingInput().UIInteractions.performed.Subscribe(
            this, [this](InputAction&) { InteractionInput(); });
        auto& input = InputController::PopupInput();
        input.SelectNorth.performed.Subscribe(this, &UIGameplayInteractionsBase::SelectUpElement);
        input.SelectSouth.performed.Subscribe(this, &UIGameplayInteractionsBase::SelectDownElement);
        input.Accept.performed.Subscribe(this, &UIGameplayInteractionsBase::OnAccept);
        input.BackToGame.performed.Subscribe(this, &UIGameplayInteractionsBase::OnBackToGame);
    }
    // Registration comes last, since the list may answer at once with UpdateMainUIViewVisible,
    // which validates the prompt.
    UIManager::RegisterGameplayPopup(this);
}

void UIGameplayInteractionsBase::OnDestroy() {
    UIManager::UnregisterGameplayPopup(this);
}

void UIGameplayInteractionsBase::OnFrame() {
    ValidatePopupMode();
    if (m_IsInputEnabled && (!m_IsCarCollisionCorrect || !IsFocused()))
        m_IsInputEnabled = false;
}

void UIGameplayInteractionsBase::UpdateMainUIViewVisible(bool value) {
    m_IsMainViewVisible = value;
    // An inactive prompt just keeps the value for its next validation.
    if (GetObject().IsActive())
        ValidatePopupMode();
}

void UIGameplayInteractionsBase::TargetActionPerformed() {
    m_IsInputEnabled = false;
    // While this flag stands, IsReadyForInteraction refuses, and so the prompt can't be chosen for
    // focus either.
    m_TargetActionPerformed = true;
}

// One that was switched off with its owner hears of no change any more.
bool UIGameplayInteractionsBase::IsReadyForInteraction() const {
    // m_IsVisible turns true as the fade-in begins, so the prompt can be used before it is fully
    // opaque.
    return !m_TargetActionPerformed && m_IsVisible && IsEngaged() && IsActiveAndEnabled();
}

bool UIGameplayInteractionsBase::IsFocused() const {
    return UIManager::FocusedPopup() == this;
}

void UIGameplayInteractionsBase::InteractionInput() {
    if (!IsReadyForInteraction() || !Turn::IsRoadFree() || !IsFocused())
        return;
    // Enabled before the views are called, so that they already find the menu input open.
    m_IsInputEnabled = true;
    for (const Ref<UIWorldSpaceViewBase>& view : m_ViewsVariants)
        if (view)
            view->OnUIInteractionButton();
}

void UIGameplayInteractionsBase::Fade(bool targetVisible) {
    // Validation asks for the same state frame after frame; without this test the fade would start
    // anew each time.
    if (std::exchange(m_IsVisible, targetVisible) == targetVisible)
        return;
    if (m_Fade)
        m_Fade->Kill();
    if (m_Opacity) {
        // The fade starts from the full opposite value, even if the one before it was cut short.
        // It runs on unscaled time and so goes on while the game's time is frozen.
        m_Opacity->alpha = targetVisible ? 0 : 1;
        m_Fade = Tween::Start(*this, TweenClock::Unscaled).To(m_Opacity->alpha, targetVisible ? 1 : 0, FadeDuration);
    }
    if (!targetVisible)
        SetViewVisible(-1);
}

void UIGameplayInteractionsBase::SetViewVisible(int viewId) {
    m_CurrentViewId = viewId;
    // Each variant is told on every call, even if nothing has changed; the pick-up marker relies
    // on this to follow the focus.
    for (int id = 0; id < std::ssize(m_ViewsVariants); ++id)
        m_ViewsVariants[id]->SetVisible(id == viewId);
}

void UIGameplayInteractionsBase::UpdateScreenPosition() {
    const Ref<CameraZoom> rig = CameraZoom::ActiveInstance();
    // A running fade keeps the position up to date after m_IsVisible has turned false.
    if ((!m_IsVisible && !m_Fade) || !rig || !rig->mainCamera || !m_FollowTarget || !m_Content)
        return;
    const Vec2 inViewport(rig->mainCamera->WorldToViewport(m_FollowTarget->Position()));
    // The viewport's 0 to 1 is stretched to the canvas, then half the content's size is taken off.
    // With a canvas of 1920 by 1080, a content of 200 by 100 and a target at (0.5, 0.5), this
    // gives (860, 490).
    m_Content->anchoredPosition = inViewport * Canvas::Area().Size() - m_Content->Size() / 2.0f;
}

} // namespace game
