/*
 * Runs the driving display and turns the player's choices after a failed run into a restart, a
 * reload or an exit. Init subscribes to truck and skill events, which drive the skill buttons, and
 * Clear ends those subscriptions. While a truck is active, OnFrame refreshes the goals and the
 * touch controls. The pop-ups report the index of the chosen option, so the order of the options
 * and the code that reads the index must change together. The flags that hide the display or the
 * skills are static and outlive a panel.
 */
#include "game/screens/hud/UIGameplayPanelView.h"

#include "engine/canvas/OpacityGroup.h"
#include "engine/core/StartupHook.h"
#include "engine/sound/SoundMixer.h"
#include "game/foundation/GameplayMediator.h"
#include "game/foundation/GeneralMediator.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/screens/hud/UIGameplayTouchLayout.h"
#include "game/screens/hud/UIGameplay_NotificationButton.h"
#include "game/screens/hud/UIKillzoneController.h"
#include "game/screens/hud/UISkillButtonController.h"
#include "game/screens/hud/meters/UIGameplayGoalStatus.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIGameplayPanelView) {
    BASE(UIPanelViewBase);
    FIELD(m_GoalStatusPanelMobile);
    FIELD(m_FastTravelGoalPanelMobile);
    FIELD(m_Killzone);
    FIELD(m_KilledByCargo);
    FIELD(m_KilledByDepth);
    FIELD(m_SkillButtons);
    FIELD(m_NotificationLabel);
    FIELD(m_NotificationButton);
    FIELD(m_GameplayInputOverlay);
    FIELD(m_TouchLayout);
    FIELD(MainMixer);
    STATE(m_NotificationText);
    OPERATION(ShowKillzoneUI);
    OPERATION(ShowMissionTimeoutPopup);
    OPERATION(ShowMissionBossPopup);
    OPERATION(SetHudHidden);
    OPERATION(SetSkillsHidden);
}

namespace {

using enum PopupButtonSlot;

// The flag is static and Init applies it to a new panel, so it is cleared at startup or a hidden
// display would carry over.
void ShowDisplayAgain() {
    UIGameplayPanelView::DebugHudHidden = false;
}

const char* GetKillReasonTextId(KillReason reason) {
    switch (reason) {
    case KillReason::CriticalCargoLost:
        return "KILL_POPUP_CARGO";
    case KillReason::TooDeep:
        return "KILL_POPUP_DROWNED";
    case KillReason::Fall:
        return "KILL_POPUP_FALL";
    case KillReason::Zombietruck:
        return "KILL_POPUP_ZOMBIETRUCK";
    case KillReason::DeadlyFog:
        return "KILL_POPUP_ZIDER";
    default:
        return "KILL_POPUP_GENERIC";
    }
}

bool CanRestart() {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    return logic && logic->HasActiveMissionOrFastTravelRun();
}

// Needs a progression logic to exist, as it is dereferenced unchecked.
void RestartOrAbort(bool restarts) {
    ProgressionLogic& logic = *ContentManager::ProgressionLogic();
    restarts ? logic.RestartActiveMission() : logic.AbortActiveMissionAndReturn();
}

Ref<SkillSetting> SkillIn(SkillSlot slot) {
    const Ref<PlayerSetup> setup = PlayerCar::ActiveSetup();
    return setup ? setup->Configuration.GetSkill(slot) : nullptr;
}

} // namespace

STARTUP_HOOK(Registration, ShowDisplayAgain);

void UIGameplayPanelView::Init() {
    // Init can run again without a Clear in between; the flag keeps the handlers from being
    // subscribed twice, while the steps below are repeated.
    if (!std::exchange(IsRegistered, true)) {
        GeneralMediator::PlayerSetupChanged.Subscribe(this, [this](Ref<PlayerSetup>) { UpdateSkillButtons(); });
        GameplayMediator::SkillUsed.Subscribe(this, &UIGameplayPanelView::OnSkillUsed);
        GameplayMediator::SkillEffectFinished.Subscribe(this, &UIGameplayPanelView::OnSkillEffectFinished);
        GameplayMediator::SkillRestored.Subscribe(this, &UIGameplayPanelView::OnSkillRestored);
    }
    for (const Ref<UIGameplayGoalStatus>& panel : {m_GoalStatusPanelMobile, m_FastTravelGoalPanelMobile})
        if (panel)
            panel->GetObject().SetActive(false);
    UpdateNotification({}, false);
    // A new panel has its own opacity group, so the kept flag has to be applied to it here.
    SetHudHidden(DebugHudHidden);
    UIPanelViewBase::Init();
}

void UIGameplayPanelView::Clear() {
    // Lets the next Init subscribe again.
    IsRegistered = false;
    GeneralMediator::PlayerSetupChanged.UnsubscribeAllOf(this);
    GameplayMediator::SkillUsed.UnsubscribeAllOf(this);
    GameplayMediator::SkillEffectFinished.UnsubscribeAllOf(this);
    GameplayMediator::SkillRestored.UnsubscribeAllOf(this);
}

void UIGameplayPanelView::SetVisible(bool isVisible) {
    UIPanelViewBase::SetVisible(isVisible);
    if (isVisible)
        RefreshGoals(); // or those of a job that has ended would show for a frame
    UpdateTouchControls();
}

void UIGameplayPanelView::OnFrame() {
    if (!PlayerCar::ActiveInstance())
        return;
    RefreshGoals();
    UpdateTouchControls();
}

void UIGameplayPanelView::RefreshGoals() {
    m_GoalStatusPanelMobile->RefreshVisibility();
    if (m_FastTravelGoalPanelMobile)
        m_FastTravelGoalPanelMobile->RefreshFastTravel();
}

void UIGameplayPanelView::UpdateTouchControls() {
    // After HideParts the update below would switch the touch speed meter on again.
    if (m_ArePartsHidden)
        return;
    const bool isCovered = PopupManager::HidesGameplayTouchHud();
    InputController::UpdateTouchOverlayVisibility(m_GameplayInputOverlay, IsVisible() && !isCovered);
    if (m_TouchLayout)
        m_TouchLayout->UpdateTouchLayout(InputController::UseTouchLayout(), isCovered);
}

void UIGameplayPanelView::ShowKillScreen(KillReason reason) {
    if (reason == KillReason::TooDeep && m_KilledByDepth)
        m_KilledByDepth->SetActive(true);
    if (reason == KillReason::CriticalCargoLost && m_KilledByCargo)
        m_KilledByCargo->SetActive(true);
    // Kept until the answer comes, because it decides what index 1 means: with a mission the
    // options are checkpoint, restart and exit, without one they are checkpoint and exit.
    m_KillChoiceHasMissionRestart = CanRestart();
    std::vector<PopupChoice> options{{PopupLabels::LoadCheckpoint, A}};
    if (m_KillChoiceHasMissionRestart)
        options.push_back({PopupLabels::RestartMission, Y});
    options.push_back({"KILL_POPUP_EXIT", B});
    PopupManager::ShowChoice(GetKillReasonTextId(reason), std::move(options),
                             {this, &UIGameplayPanelView::OnKillChoiceSelected}, {}, 1, true);
}

void UIGameplayPanelView::OnKillChoiceSelected(int index) {
    const bool restarts = index == 1 && m_KillChoiceHasMissionRestart;
    // The mission is checked again, as it may have ended while the pop-up was open. In that case a
    // chosen restart falls back to the checkpoint. Index 1 without a restart option, or index 2
    // with one, goes to the main menu.
    if (restarts && CanRestart())
        ContentManager::ProgressionLogic()->RestartActiveMission();
    else if (restarts || index == 0)
        ShowKillzoneUI("");
    else
        QuorinSceneManager::LeaveScene(&QuorinSceneManager::OpenMainMenu, UIManager::KillscreenTransitionTime);
}

void UIGameplayPanelView::ShowKillzoneUI(const std::string& sceneName) {
    if (!m_Killzone)
        return;
    // An empty name stands for a reload of the current scene, and such a reload is what gets
    // reported as a checkpoint restart.
    const bool reloads = sceneName.empty();
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance(); achievements && reloads)
        achievements->ReportCheckpointRestart();
    // The scene's name is copied into the lambda, so it does not depend on the caller's string or
    // on which scene is current when the lambda runs. The saved progress is read back before the
    // scene opens, so that the scene starts from it.
    const auto open = [reloads, scene = reloads ? QuorinSceneManager::CurrentScene() : sceneName] {
        if (reloads)
            ContentManager::ReloadProgressionFromPrefs();
        QuorinSceneManager::OpenScene(scene);
    };
    QuorinSceneManager::LeaveScene(open, UIManager::KillscreenTransitionTime);
}

// Index 0 loads the checkpoint, 1 aborts the mission and 2 restarts it.
void UIGameplayPanelView::ShowMissionFailedPopup(std::string textId) {
    PopupManager::ShowChoice(
        std::move(textId),
        {{PopupLabels::LoadCheckpoint, A}, {PopupLabels::AbortMission, B}, {PopupLabels::RestartMission, Y}},
        {this, [this](int index) { index == 0 ? ShowKillzoneUI("") : RestartOrAbort(index == 2); }});
}

void UIGameplayPanelView::ShowMissionBossPopup() {
    // The order differs from the other mission pop-ups: 0 restarts, 1 goes back and changes
    // nothing, 2 aborts. It captures nothing, so it does not depend on the panel.
    const auto onChosen = [](int index) {
        if (index != 1)
            RestartOrAbort(index == 0);
    };
    PopupManager::ShowChoice("MENU_POPUP_MISSION_NOBOSS",
                             {{PopupLabels::RestartMission, A}, {PopupLabels::Back, B}, {PopupLabels::AbortMission, Y}},
                             onChosen);
}

void UIGameplayPanelView::UpdateNotification(std::string_view text, bool hideIcon) {
    // The label's own state is compared too. On the first Init the empty text and the false flag
    // already match the stored ones, yet a label that was authored active still has to be hidden.
    if (text == m_NotificationText && hideIcon == m_NotificationHideIcon &&
        m_NotificationLabel->IsActiveSelf() == !text.empty())
        return;
    m_NotificationText = text;
    m_NotificationHideIcon = hideIcon;
    m_NotificationLabel->SetActive(!text.empty());
    m_NotificationButton->Init(text, hideIcon);
}

void UIGameplayPanelView::HideParts() {
    // Nothing in this class sets the flag back, so the touch controls stay untouched for as long
    // as the panel lives.
    m_ArePartsHidden = true;
    for (const Ref<Object>& part : GetObject().Children())
        part->SetActive(false);
}

void UIGameplayPanelView::SetHudHidden(bool hidden) {
    DebugHudHidden = hidden;
    // The group is looked up once, and added if the object has none.
    if (!m_HudCanvasGroup)
        m_HudCanvasGroup = Get<OpacityGroup>() ? Get<OpacityGroup>() : GetObject().Add<OpacityGroup>();
    // Fading the group to 0 leaves the objects' active states alone, so showing the display again
    // does not bring up parts that were hidden for other reasons. The pointer has to be let
    // through as well, or the unseen display would still catch it.
    m_HudCanvasGroup->alpha = hidden ? 0 : 1;
    m_HudCanvasGroup->interactable = m_HudCanvasGroup->blocksPointer = !hidden;
}

void UIGameplayPanelView::SetSkillsHidden(bool hidden) {
    UISkillButtonController::DebugForceHidden = hidden;
    // The flag is shared by the buttons, so they are set up again after it changes.
    UpdateSkillButtons();
}

void UIGameplayPanelView::UpdateSkillButtons() {
    // Inactive buttons are included; otherwise a hidden one would keep the setup of the former
    // truck.
    for (const auto& button : GetObject().FindAllInChildren<UISkillButtonController>(Search::IncludeInactive))
        button->Init();
}

// The three skill handlers take a button from InUse to Loading to Ready. The slot serves directly
// as the index into the button array, so its value must lie between 0 and 2. A winch does not get
// the InUse trigger.
void UIGameplayPanelView::OnSkillUsed(SkillSlot slot, bool used) {
    const Ref<SkillSetting> skill = SkillIn(slot);
    if (used && UISkillButtonController::IsFired(skill) && skill->GrantedSkill != SkillType::Winch)
        m_SkillButtons[size_t(slot)]->SetAnimatorTrigger(UISkillStatus::InUse);
}

void UIGameplayPanelView::OnSkillEffectFinished(SkillSlot slot) {
    // An effect can end when the active truck has no skill in that slot, or when there is no
    // active setup; that is logged and the button is left alone.
    if (!SkillIn(slot))
        Log::Warning("Skill effect finished but skill settings are invalid.");
    else if (UISkillButtonController::IsFired(SkillIn(slot)))
        m_SkillButtons[size_t(slot)]->SetAnimatorTrigger(UISkillStatus::Loading);
}

void UIGameplayPanelView::OnSkillRestored(SkillSlot slot) {
    if (UISkillButtonController::IsFired(SkillIn(slot)))
        m_SkillButtons[size_t(slot)]->SetAnimatorTrigger(UISkillStatus::Ready);
}

} // namespace game
