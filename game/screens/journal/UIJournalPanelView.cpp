/*
 * Runs the journal as a screen that pauses the drive. It has two modes: categories that the player
 * pages through, and additional views, a commission or a mission summary, which the back button
 * can't leave; m_AdditionalViewEnabled tells them apart. Both open through OnPauseStarted and
 * close through BackToGame, with m_Turn deciding when that may happen. The variants controller
 * holds the views, while the animations decide when the right page may change.
 */
#include "game/screens/journal/UIJournalPanelView.h"

#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "game/audio/AudioManager.h"
#include "game/cargo/CargoCounter.h"
#include "game/input/InputController.h"
#include "game/progression/content/MissionConfig.h"
#include "game/screens/journal/UIJournalViewVariants.h"
#include "game/screens/journal/UIJournal_TipLabelsController.h"
#include "game/screens/journal/missions/UIJournal_CommissionView.h"
#include "game/screens/journal/missions/UIJournal_MissionSummaryView.h"
#include "game/session/QuorinSceneManager.h"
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

namespace {

// For what comes by itself: after a talk or a summary the display would flash up before it. Comes before the view
// gets its job, for one that is hidden forgets it.
void HideCurrentPanel() {
    UIManager::SwitchCanvas(UIViewType::None, true);
}

} // namespace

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

// Undoes what Init subscribed, so that neither input nor a change of device calls this view
// afterwards.
void UIJournalPanelView::Clear() {
    m_Input.Clear();
    InputController::DetectedDeviceChanged.UnsubscribeAllOf(this);
}

void UIJournalPanelView::SetVisible(bool isVisible) {
    UIPanelViewBase::SetVisible(isVisible);
    // Taps from an earlier showing don't count towards the next one.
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
    // An additional view is chosen by ShowAdditionalView, so the selected category must not be put
    // in its place here.
    if (!m_AdditionalViewEnabled) {
        m_TipLabelsPanel->SetVisible(true);
        m_VariantsController->HideAllExtendedViews();
        if (!m_VariantsController->IsCategory(s_SelectedCategory))
            s_SelectedCategory = 0;
        m_VariantsController->SetActive(UIJournalViewType(int(s_SelectedCategory)));
        m_VariantsController->AdjustExtendedView();
    }
    m_UIJournalAnimations.UpdateMainPanelVisible(true);
}

// m_IsPaused falls as soon as closing begins, so this is already false while the pages are still
// moving out.
bool UIJournalPanelView::IsOpen() const {
    return m_IsPaused && IsVisible() && !QuorinSceneManager::IsLeavingScene;
}

bool UIJournalPanelView::TakesActions() const {
    return m_Turn.MayAct() && !TutorialManager::IsGateActive();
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
    if (!Turn::MayPause())
        return;
    // Cleared only after the check: a refused pause must leave an open commission or summary
    // marked as one.
    m_AdditionalViewEnabled = false;
    OnPauseStarted();
}

void UIJournalPanelView::OnOpenMapPerformed() {
    // With the categories open, the key only pages to the map. Otherwise the map is selected
    // first, so that the panel opens on it.
    if (m_IsPaused && !m_AdditionalViewEnabled)
        return ShowView(int(UIJournalViewType::Map));
    if (Turn::MayPause())
        s_SelectedCategory = int(UIJournalViewType::Map);
    OnPausePerformed();
}

void UIJournalPanelView::ShowCommission(Ref<MissionConfig> missionConfig, Delegate<void(bool)> onComplete) {
    // If the turn has to wait, it is handed this same call with its arguments, and nothing else
    // happens now.
    if (Turn::MustWait({this, [=, this] { ShowCommission(missionConfig, onComplete); }}))
        return;
    HideCurrentPanel();
    const auto offer =
        m_VariantsController->GetViewByType(UIJournalViewType::Commission).As<UIJournal_CommissionView>();
    if (offer)
        offer->SetPOIMission(missionConfig);
    // The view has its mission before it is made active, and gets the callback only once it is.
    // ShowMissionDetails keeps the same order.
    ShowAdditionalView(UIJournalViewType::Commission);
    if (offer)
        offer->Init(missionConfig, std::move(onComplete), true);
}

void UIJournalPanelView::ShowMissionDetails(Ref<MissionConfig> missionConfig, Delegate<void()> onResultAccepted,
                                            Delegate<void()> onMissionReplayed) {
    if (Turn::MustWait({this, [=, this] { ShowMissionDetails(missionConfig, onResultAccepted, onMissionReplayed); }}))
        return;
    HideCurrentPanel();
    const auto summary =
        m_VariantsController->GetViewByType(UIJournalViewType::MissionSummary).As<UIJournal_MissionSummaryView>();
    if (summary)
        summary->SetCompletedMission(missionConfig);
    ShowAdditionalView(UIJournalViewType::MissionSummary);
    if (summary)
        summary->Init(missionConfig, std::move(onResultAccepted), std::move(onMissionReplayed), true);
    // The coins are only recorded here; their animation is played when the right page reports that
    // it is visible. The mission must not be null.
    RecordAddCurrency(UIJournal_CurrencyPanel::CurrencyType::Coins, missionConfig->MissionReward);
}

void UIJournalPanelView::ShowAdditionalView(UIJournalViewType viewType) {
    // The flag must be set before the turn opens, since SetVisible and onOpen both read it. Set
    // later, the panel would come up with the selected category and its tips.
    m_AdditionalViewEnabled = true;
    OnPauseStarted();
    m_VariantsController->HideAllExtendedViews();
    m_VariantsController->SetActive(viewType);
    m_VariantsController->AdjustExtendedView();
    m_UIJournalAnimations.UpdateMainPanelVisible(true);
}

void UIJournalPanelView::OnPauseStarted() {
    m_IsPaused = true;
    CargoCounter::SetPlayersCargoEnabled(false);
    // Only an additional view has to be decided; the categories can simply be closed.
    const auto onOpen = [this] {
        if (m_AdditionalViewEnabled)
            m_Turn.MustBeDecided(UIJournalAnimations::AnimationTime);
        AudioManager::GamePaused(true);
    };
    m_Turn.Open(UIViewType::Journal, {this, onOpen});
}

// Closing.

void UIJournalPanelView::OnBackPerformed() {
    // An additional view ignores this and leaves through HideExtendedView, which takes the
    // caller's callback.
    if (!m_AdditionalViewEnabled)
        BackToGame();
}

void UIJournalPanelView::PausePerformAction() {
    if (!TutorialManager::IsGateActive())
        OnBackPerformed();
}

// Does nothing, and drops the callback, while actions aren't taken. Otherwise Resume runs first,
// then the flag and the panel are put away, and the caller's callback comes last, so one that
// opens another view finds this one closed.
void UIJournalPanelView::HideExtendedView(Delegate<void()> onComplete) {
    if (!TakesActions())
        return;
    BackToGame({this, [this, onComplete] {
                    m_AdditionalViewEnabled = false;
                    SetVisible(false);
                    if (onComplete)
                        onComplete();
                }});
}

void UIJournalPanelView::BackToGame(Delegate<void()> onComplete) {
    if (!m_Turn.MayAct())
        return;
    m_IsPaused = false;
    // The pages start to leave now, but the game resumes only when the turn has closed, which is
    // given the time of one transition.
    m_UIJournalAnimations.UpdateMainPanelVisible(false);
    const auto onClosed = [this, onComplete] {
        Resume();
        if (onComplete)
            onComplete();
    };
    m_Turn.Close({this, onClosed}, UIJournalAnimations::AnimationTime);
}

// The counterpart of OnPauseStarted, run once the journal has closed. The engine gets its flying
// start only after the truck's body has been freed.
void UIJournalPanelView::Resume() {
    ResetPauseState();
    if (const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle())
        vehicle->powertrain->engine.FlyingStart();
    AudioManager::GamePaused(false);
}

// Covers the truck's body, the turn and the player's cargo; the engine and the sound are left to
// Resume. The cargo is enabled again even without an active truck.
void UIJournalPanelView::ResetPauseState() {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->CarRigidbody->SetKinematic(false);
    m_Turn.GiveBack();
    CargoCounter::SetPlayersCargoEnabled(true);
}

// Paging.

void UIJournalPanelView::StepCategory(int direction) {
    if (!IsVisible() || m_AdditionalViewEnabled || m_VariantsController->CurrentViewBlocksCategoryChange())
        return;
    const int count = m_VariantsController->Count();
    for (int step = 0; step < count; ++step) {
        // Adding the count keeps the remainder from going negative: with 5 views, one step back
        // from 0 gives 4. Views that aren't categories are passed over, so if 4 and 3 are none, it
        // stops at 2. The loop ends after one round even if it finds no category.
        s_SelectedCategory = (s_SelectedCategory + direction + count) % count;
        if (m_VariantsController->IsCategory(s_SelectedCategory))
            break;
    }
    ShowSelectedCategory();
}

void UIJournalPanelView::ShowView(int viewId) {
    if (m_VariantsController->CurrentViewBlocksCategoryChange())
        return;
    // A category is the number of its view type, so the id can be stored as it is. It isn't
    // checked for being a category here; SetVisible does that when the panel is next shown.
    s_SelectedCategory = viewId;
    ShowSelectedCategory();
}

// The right page changes only when it has left the screen.
void UIJournalPanelView::ShowSelectedCategory() {
    // The view changes at once, while the adjustment of its right page is stored for the
    // animations to run. Paging on before then replaces the stored call, so only the last one
    // runs.
    m_VariantsController->SetActive(UIJournalViewType(int(s_SelectedCategory)));
    m_UIJournalAnimations.RecordVariantToSet({m_VariantsController.Get(), &UIJournalViewVariants::AdjustExtendedView});
}

void UIJournalPanelView::RefreshCurrentExtendedView() {
    m_UIJournalAnimations.RecordVariantToSet(
        {m_VariantsController.Get(), &UIJournalViewVariants::ShowExtendedViewAnew});
    // With the current view forgotten, the desired one counts as new, and the next free step runs
    // the stored refresh. The page is not taken out first, unlike in a change of view.
    m_UIJournalAnimations.RefreshExtendedView();
}

void UIJournalPanelView::UpdateView(Ref<UIJournalViewBase> view) {
    m_UIJournalAnimations.UpdateView(view);
    // Without a view, the tips stay as they are.
    if (view)
        m_TipLabelsPanel->UpdateView(view->ViewType());
}

void UIJournalPanelView::SetSettingsTipsVisible(bool isVisible) {
    if (isVisible)
        m_TipLabelsPanel->ShowSettingsTips();
    else
        m_TipLabelsPanel->UpdateView(UIJournalViewType::System);
}

// Currency recorded while the right page was away is animated only now, when the page is there.
void UIJournalPanelView::RecordIsExtendedViewVisible(bool isVisible) {
    m_VariantsController->RecordIsExtendedViewVisible(isVisible);
    if (isVisible)
        m_CurrencyPanel->PlayPendingAnimations();
}

void UIJournalPanelView::RecordAddCurrency(UIJournal_CurrencyPanel::CurrencyType type, int amount) {
    m_CurrencyPanel->AddCurrency(type, amount);
}

} // namespace game
