// The driving display, and the screens that end a run: the kill screen and the choices after a failed mission.
#pragma once

#include "game/foundation/kinds/KillReason.h"
#include "game/foundation/kinds/SkillType.h"
#include "game/ui/UIPanelViewBase.h"

namespace engine {
class OpacityGroup;
class SoundMixer;
} // namespace engine

namespace game {

class UIGameplay_NotificationButton;
class UIGameplayGoalStatus;
class UIGameplayTouchLayout;
class UIKillzoneController;
class UISkillButtonController;

class UIGameplayPanelView final : public UIPanelViewBase {
    DESCRIBED(UIGameplayPanelView)

    static inline PerRun<bool> DebugHudHidden = false;

    UIViewType ViewType() const override { return UIViewType::Gameplay; }
    void Init() override;
    void Clear() override;
    void SetVisible(bool isVisible) override;

    // Every way out of the kill screen leaves the scene.
    void ShowKillScreen(KillReason reason);
    // Leaves for that scene; without a name, goes back to the last save.
    void ShowKillzoneUI(const std::string& sceneName);
    void ShowMissionTimeoutPopup() { ShowMissionFailedPopup("MENU_POPUP_MISSION_TIMEOUT"); }
    void ShowMissionDistancePopup() { ShowMissionFailedPopup("MENU_POPUP_MISSION_DISTANCE"); }
    void ShowMissionCargoDestroyedPopup() { ShowMissionFailedPopup("MENU_POPUP_MISSION_CARGO_DESTROYED"); }
    void ShowMissionDamageLimitPopup() { ShowMissionFailedPopup("MENU_POPUP_MISSION_DAMAGE_LIMIT"); }
    void ShowMissionRepackPopup() { ShowMissionFailedPopup("MENU_POPUP_MISSION_REPACK"); }
    void ShowMissionSkillPopup() { ShowMissionFailedPopup("MENU_POPUP_MISSION_SKILL"); }
    void ShowMissionBossPopup();

    // The line of the prompt that has the focus; an empty text hides it.
    void UpdateNotification(std::string_view text, bool hideIcon);

    // For the rest of the scene. The panel itself stays, for what is put on it later.
    void HideParts();

    // Both outlast the scene.
    void SetHudHidden(bool hidden);
    void SetSkillsHidden(bool hidden);

    Ref<UIGameplayGoalStatus> GoalStatusPanel() const { return m_GoalStatusPanelMobile; }
    Ref<UIGameplayGoalStatus> FastTravelGoalPanel() const { return m_FastTravelGoalPanelMobile; }

    Ref<SoundMixer> MainMixer;

private:
    void OnFrame() override;

    void ShowMissionFailedPopup(std::string textId);
    void OnKillChoiceSelected(int index);
    void RefreshGoals();
    void UpdateTouchControls();
    void UpdateSkillButtons();
    void OnSkillUsed(SkillSlot slot, bool used);
    void OnSkillEffectFinished(SkillSlot slot);
    void OnSkillRestored(SkillSlot slot);

    Ref<UIGameplayGoalStatus> m_GoalStatusPanelMobile, m_FastTravelGoalPanelMobile; // they serve every screen
    Ref<UIKillzoneController> m_Killzone;
    Ref<Object> m_KilledByCargo, m_KilledByDepth;
    std::array<Ref<UISkillButtonController>, 3> m_SkillButtons; // by slot
    Ref<Object> m_NotificationLabel;
    Ref<UIGameplay_NotificationButton> m_NotificationButton;
    Ref<Object> m_GameplayInputOverlay;
    Ref<UIGameplayTouchLayout> m_TouchLayout;

    Ref<OpacityGroup> m_HudCanvasGroup;
    std::string m_NotificationText;
    bool m_NotificationHideIcon = false;
    bool m_ArePartsHidden = false;
    bool IsRegistered = false;
    bool m_KillChoiceHasMissionRestart = false;
};

} // namespace game
