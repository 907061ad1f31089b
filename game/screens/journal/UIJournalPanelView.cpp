#include "game/screens/journal/UIJournalPanelView.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/physics/RigidBody.h"
#include "game/audio/AudioManager.h"
#include "game/cargo/CargoCounter.h"
#include "game/foundation/TimeFreeze.h"
#include "game/input/InputController.h"
#include "game/progression/content/MissionConfig.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/journal/UIJournalViewVariants.h"
#include "game/screens/journal/UIJournal_TipLabelsController.h"
#include "game/screens/journal/missions/UIJournal_CommissionView.h"
#include "game/screens/journal/missions/UIJournal_MissionSummaryView.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/UIManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(UIJournalPanelView) {
    BASE(UIPanelViewBase);
    FIELD(m_VariantsController);
    FIELD(m_MainAnimator);
    FIELD(m_CurrencyPanel);
    FIELD(m_TipLabelsPanel);
    OPERATION(IsPaused);
    OPERATION(IsOpen);
    OPERATION(CurrentViewType);
    OPERATION(PausePerformAction);
}

STARTUP_HOOK(Registration, UIJournalPanelView::ResetSelectedCategory);

Ref<UIJournalPanelView> UIJournalPanelView::Find() {
    return UIManager::GetMenuView<UIJournalPanelView>(UIViewType::Journal);
}

void UIJournalPanelView::Init() {
    UIPanelViewBase::Init();
    auto& driving = InputController::DrivingInput();
    auto& menu = InputController::MenuInput();
    m_Input.Add(driving.Pause, this, &UIJournalPanelView::OnPausePerformed);
    m_Input.Add(driving.OpenMap, this, &UIJournalPanelView::OnOpenMapPerformed);
    m_Input.Add(menu.BackToGame, this, &UIJournalPanelView::OnBackPerformed);
    m_Input.Add(menu.CloseMap, this, &UIJournalPanelView::OnBackPerformed);
    m_Input.Add(menu.NextCategory, this, &UIJournalPanelView::OnNextCategory);
    m_Input.Add(menu.PreviousCategory, this, &UIJournalPanelView::OnPreviousCategory);
    InputController::DetectedDeviceChanged.Subscribe(
        this, [this](InputController::InputDeviceType) { m_TipLabelsPanel->RefreshVisibility(); });
}

void UIJournalPanelView::Clear() {
    m_Input.Clear();
    InputController::DetectedDeviceChanged.UnsubscribeAllOf(this);
}

void UIJournalPanelView::SetVisible(bool isVisible) {
    UIPanelViewBase::SetVisible(isVisible);
    m_Cheat.Reset();
    if (!isVisible) {
        m_TipLabelsPanel->SetVisible(false);
        m_VariantsController->SetActive(UIJournalViewType::NotDefined);
        m_VariantsController->AdjustExtendedView();
        m_CurrencyPanel->Clear();
        m_UIJournalAnimations = {}; // as the animator, which forgets its parameters with the panel
        return;
    }
    m_CurrencyPanel->Init();
    if (!m_AdditionalViewEnabled) {
        m_TipLabelsPanel->SetVisible(true);
        m_VariantsController->HideAllExtendedViews();
        if (!m_VariantsController->IsCategory(s_SelectedCategory))
            s_SelectedCategory = 0;
        m_VariantsController->SetActive(UIJournalViewType(s_SelectedCategory));
        m_VariantsController->AdjustExtendedView();
    }
    m_UIJournalAnimations.UpdateMainPanelVisible(true);
}

bool UIJournalPanelView::IsOpen() const {
    return m_IsPaused && IsVisible() && !QuorinSceneManager::IsLeavingScene;
}

bool UIJournalPanelView::TakesActions() const {
    return IsOpen() && !TutorialManager::IsGateActive();
}

UIJournalViewType UIJournalPanelView::CurrentViewType() const {
    return m_VariantsController->CurrentViewType();
}

void UIJournalPanelView::OnFrame() {
    m_UIJournalAnimations.Update(*m_MainAnimator);
    if (m_Cheat.WasButtonPressed())
        RegisterCheatTap();
}

// Opening.

void UIJournalPanelView::OnPausePerformed() {
    // Between two windows of a point's chain the driving controls are live for a moment.
    if (m_IsPaused || QuorinSceneManager::IsLeavingScene || UIManager::IsBlurHeld() ||
        OnScenePOI::IsFastTravelInProgress)
        return;
    m_AdditionalViewEnabled = false;
    OnPauseStarted();
}

void UIJournalPanelView::OnOpenMapPerformed() {
    if (QuorinSceneManager::IsLeavingScene)
        return;
    if (!m_IsPaused) {
        s_SelectedCategory = int(UIJournalViewType::Map);
        OnPausePerformed();
    } else if (!m_AdditionalViewEnabled) {
        ShowView(int(UIJournalViewType::Map));
    }
}

void UIJournalPanelView::ShowCommission(Ref<MissionConfig> missionConfig, Delegate<void(bool)> onComplete) {
    const auto offer =
        m_VariantsController->GetViewByType(UIJournalViewType::Commission).As<UIJournal_CommissionView>();
    if (offer)
        offer->SetPOIMission(missionConfig);
    ShowAdditionalView(UIJournalViewType::Commission);
    if (offer)
        offer->Init(missionConfig, std::move(onComplete), true);
}

void UIJournalPanelView::ShowMissionDetails(Ref<MissionConfig> missionConfig, Delegate<void()> onResultAccepted,
                                            Delegate<void()> onMissionReplayed) {
    const auto summary =
        m_VariantsController->GetViewByType(UIJournalViewType::MissionSummary).As<UIJournal_MissionSummaryView>();
    if (summary)
        summary->SetCompletedMission(missionConfig);
    ShowAdditionalView(UIJournalViewType::MissionSummary);
    if (summary)
        summary->Init(missionConfig, std::move(onResultAccepted), std::move(onMissionReplayed), true);
    RecordAddCurrency(UIJournal_CurrencyPanel::CurrencyType::Coins, missionConfig->MissionReward);
}

void UIJournalPanelView::ShowAdditionalView(UIJournalViewType viewType) {
    m_AdditionalViewEnabled = true;
    OnPauseStarted();
    m_VariantsController->HideAllExtendedViews();
    m_VariantsController->SetActive(viewType);
    m_VariantsController->AdjustExtendedView();
    m_UIJournalAnimations.UpdateMainPanelVisible(true);
}

void UIJournalPanelView::OnPauseStarted() {
    m_IsPaused = true;
    InputController::BeginInputTransition();
    CargoCounter::SetPlayersCargoEnabled(false);
    Core::TimeFreeze::Hold(this);
    Ref<Tween> blur;
    UIManager::AnimateToBlur(blur, {this, &UIJournalPanelView::OnPauseShown});
    if (blur)
        blur->OnKill(InputController::EndInputTransition);
    else
        InputController::EndInputTransition();
}

void UIJournalPanelView::OnPauseShown() {
    const auto garage = UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView);
    if (!garage || !(garage->IsVisible() || garage->IsTransitionInProgress())) {
        UIManager::SwitchCanvas(UIViewType::Journal);
        AudioManager::GamePaused(true);
        return;
    }
    const auto offer = m_VariantsController->CurrentView().As<UIJournal_CommissionView>();
    m_IsPaused = m_AdditionalViewEnabled = false;
    Core::TimeFreeze::Release(this);
    CargoCounter::SetPlayersCargoEnabled(true);
    SetVisible(false);
    if (Ref<Tween> fade; !garage->IsTransitionInProgress())
        UIManager::AnimateAwayFromBlur(fade, nullptr);
    if (offer)
        offer->Report(false); // or the point would wait for an answer for ever
}

// Closing.

void UIJournalPanelView::OnBackPerformed() {
    if (!m_AdditionalViewEnabled)
        BackToGame();
}

void UIJournalPanelView::PausePerformAction() {
    if (!TutorialManager::IsGateActive())
        OnBackPerformed();
}

void UIJournalPanelView::HideExtendedView(Delegate<void()> onComplete) {
    BackToGame({this, [this, onComplete] {
                    m_AdditionalViewEnabled = false;
                    SetVisible(false);
                    if (onComplete)
                        onComplete();
                }});
}

void UIJournalPanelView::BackToGame(Delegate<void()> onComplete) {
    if (!m_IsPaused || QuorinSceneManager::IsLeavingScene)
        return;
    m_UIJournalAnimations.UpdateMainPanelVisible(false);
    OnPauseEnded(std::move(onComplete));
    m_IsPaused = false;
}

// One input transition lasts from here to the end of the blur, whichever of the two tweens is cut short.
void UIJournalPanelView::OnPauseEnded(Delegate<void()> onComplete) {
    InputController::BeginInputTransition();
    const auto isHandedOff = std::make_shared<bool>(false);
    Tween::Start(*this, TweenClock::Unscaled)
        .Wait(UIJournalAnimations::AnimationTime)
        .Call([this, isHandedOff, onComplete] {
            *isHandedOff = true;
            FadeBlurAndResume(onComplete);
        })
        .OnKill([isHandedOff] {
            if (!*isHandedOff)
                InputController::EndInputTransition();
        });
}

void UIJournalPanelView::FadeBlurAndResume(Delegate<void()> onComplete) {
    Ref<Tween> fade;
    UIManager::AnimateAwayFromBlur(fade, nullptr);
    if (!fade)
        fade = Tween::Start(*this, TweenClock::Unscaled);
    fade->OnKill(InputController::EndInputTransition).At(fade->Duration()).Call([journal = Ref(this), onComplete] {
        journal->Resume();
        if (onComplete)
            onComplete();
    });
}

void UIJournalPanelView::Resume() {
    ResetPauseState();
    if (const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle())
        vehicle->powertrain->engine.FlyingStart();
    UIManager::SwitchCanvas(UIViewType::Gameplay);
    AudioManager::GamePaused(false);
}

void UIJournalPanelView::ResetPauseState() {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->CarRigidbody->SetKinematic(false);
    Core::TimeFreeze::Release(this);
    CargoCounter::SetPlayersCargoEnabled(true);
}

// Paging.

void UIJournalPanelView::StepCategory(int direction) {
    if (!IsVisible() || m_AdditionalViewEnabled || m_VariantsController->CurrentViewBlocksCategoryChange())
        return;
    const int count = m_VariantsController->Count();
    for (int step = 0; step < count; ++step) {
        s_SelectedCategory = (s_SelectedCategory + direction + count) % count;
        if (m_VariantsController->IsCategory(s_SelectedCategory))
            break;
    }
    ShowSelectedCategory();
}

void UIJournalPanelView::ShowView(int viewId) {
    if (m_VariantsController->CurrentViewBlocksCategoryChange())
        return;
    s_SelectedCategory = viewId;
    ShowSelectedCategory();
}

// The right page changes only when it has left the screen.
void UIJournalPanelView::ShowSelectedCategory() {
    m_VariantsController->SetActive(UIJournalViewType(s_SelectedCategory));
    m_UIJournalAnimations.RecordVariantToSet({m_VariantsController.Get(), &UIJournalViewVariants::AdjustExtendedView});
}

void UIJournalPanelView::RefreshCurrentExtendedView() {
    m_UIJournalAnimations.RecordVariantToSet(
        {m_VariantsController.Get(), &UIJournalViewVariants::ShowExtendedViewAnew});
    m_UIJournalAnimations.RefreshExtendedView();
}

void UIJournalPanelView::UpdateView(Ref<UIJournalViewBase> view) {
    m_UIJournalAnimations.UpdateView(view);
    if (view)
        m_TipLabelsPanel->UpdateView(view->ViewType());
}

void UIJournalPanelView::SetSettingsTipsVisible(bool isVisible) {
    if (isVisible)
        m_TipLabelsPanel->ShowSettingsTips();
    else
        m_TipLabelsPanel->UpdateView(UIJournalViewType::System);
}

void UIJournalPanelView::RecordIsExtendedViewVisible(bool isVisible) {
    m_VariantsController->RecordIsExtendedViewVisible(isVisible);
    if (isVisible)
        m_CurrencyPanel->PlayPendingAnimations();
}

void UIJournalPanelView::RecordAddCurrency(UIJournal_CurrencyPanel::CurrencyType type, int amount) {
    m_CurrencyPanel->AddCurrency(type, amount);
}

} // namespace game
