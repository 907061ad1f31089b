// A prompt over a thing in the world: it follows the thing on the screen, and answers the interaction button while the
// truck stands there. Its owner only tells it conditions, which it weighs in its own frame.
#pragma once

#include "game/ui/prompts/UIWorldSpaceViewBase.h"

namespace engine {
class InputAction;
class OpacityGroup;
class Rectangle;
class Tween;
} // namespace engine

namespace game {

class UIGameplayInteractionsBase : public Component {
    DESCRIBED(UIGameplayInteractionsBase)

    static constexpr float FadeDuration = 0.2f; // unscaled seconds
    static inline PerRun<bool> DebugForceHidden = false;

    // For the owner.
    void Initialize(Ref<Object> followTarget, Delegate<void()> onPopupInteraction);
    void TargetActionPerformed(); // no more interaction until ResetPopup
    void ResetPopup() { m_TargetActionPerformed = false; }
    void TurnPopupInput(bool isEnabled) { m_IsInputEnabled = isEnabled; }
    void VisualValidation() { ValidatePopupMode(); }

    // For the interface root.
    void UpdateMainUIViewVisible(bool value);
    bool IsReadyForInteraction() const;
    virtual bool IsInteractionChainActive() const { return false; }
    virtual int InteractionPriority() const { return 0; }
    Ref<Object> FollowTarget() const { return m_FollowTarget; }
    void InteractionInput();

    bool IsFocused() const;

protected:
    // A copy of the template that hangs below its target and follows it.
    static Ref<UIGameplayInteractionsBase> CopyOf(Ref<UIGameplayInteractionsBase> original, Object& followTarget,
                                                  Delegate<void()> onPopupInteraction);

    virtual void ValidatePopupMode() = 0;
    virtual void SelectUpElement(InputAction&) {}
    virtual void SelectDownElement(InputAction&) {}
    virtual void OnAccept(InputAction&) { m_IsInputEnabled = false; }
    virtual void OnBackToGame(InputAction&) { m_IsInputEnabled = false; }

    bool MayShow() const { return m_IsMainViewVisible && !DebugForceHidden && m_IsVisibleByCamera; }
    bool IsEngaged() const { return m_IsCarCollisionCorrect && m_IsProperCarVelocity; }
    void Fade(bool targetVisible);
    void SetViewVisible(int viewId); // -1 hides all

    std::vector<Ref<UIWorldSpaceViewBase>> m_ViewsVariants;

    // The owner's conditions.
    bool m_IsVisibleByCamera = false;
    bool m_IsCarCollisionCorrect = false;
    bool m_IsProperCarVelocity = false;

    bool m_IsInputEnabled = false; // it has just got the interaction button
    bool m_TargetActionPerformed = false;

private:
    int ExecutionOrder() const override { return 150; } // after the owners
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override { UpdateScreenPosition(); }
    void OnDestroy() override;
    void UpdateScreenPosition();

    Ref<Rectangle> m_Content; // anchored at the canvas's lower left corner by its own
    Ref<OpacityGroup> m_Opacity;

    Ref<Object> m_FollowTarget;
    Ref<Tween> m_Fade;
    int m_CurrentViewId = -1;
    bool m_IsVisible = false;
    bool m_IsMainViewVisible = true;
};

} // namespace game
