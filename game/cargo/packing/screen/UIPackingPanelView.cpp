/*
 * Runs the packing screen from opening to accepting or cancelling. Input actions bound once at
 * startup lead to the order methods, which change the current card and the bed; meters are
 * refreshed after such changes, outlines and buttons in each active frame. A card's index, its
 * OrderId and its item index in the bed are the same number, so list and bed must be filled and
 * cleared together. The navigation mode decides whether a package is held, and with it whether the
 * list may be stepped through or the package moved.
 */
#include "game/cargo/packing/screen/UIPackingPanelView.h"

#include "engine/canvas/Text.h"
#include "game/audio/AudioManager.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/cargo/packing/PackingOperations.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/cargo/packing/StagedPackage.h"
#include "game/cargo/packing/screen/LoadMeterController.h"
#include "game/cargo/packing/screen/PackageDetails.h"
#include "game/cargo/packing/screen/PackingButtons.h"
#include "game/cargo/packing/screen/PackingCardList.h"
#include "game/cargo/packing/screen/StageView.h"
#include "game/cargo/packing/screen/TouchInputPackingOverlay.h"
#include "game/cargo/packing/screen/UIPackagedItem.h"
#include "game/cargo/packing/screen/WeightDistributionController.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/input/InputController.h"
#include "game/truck/parts/CargoSpaceSettings.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIPackingPanelView) {
    BASE(UIPanelViewBase);
    FIELD(m_PackingViewRoot);
    FIELD(m_List);
    FIELD(m_Details);
    FIELD(m_Buttons);
    FIELD(m_LoadMeter);
    FIELD(m_WeightDistribution);
    FIELD(m_CargoVolumeText);
    FIELD(m_Gestures);
    FIELD(m_MaxLoad);
    FIELD(m_NavigationDelay);
    FIELD(ItemSelected);
    FIELD(ItemPlaced);
    FIELD(SimulationModeStarted);
    OPERATION(IsPanelActive);
    OPERATION(IsHolding);
    OPERATION(IsPreviewing);
    OPERATION(IsCargoLoaded);
    OPERATION(CurrentCell);
    OPERATION(CurrentRotation);
    OPERATION(OnClickSelectItem);
    OPERATION(OnClickBack);
    OPERATION(OnClickDropItem);
    OPERATION(OnClickNextItem);
    OPERATION(OnClickPreviousItem);
    OPERATION(OnClickRotateSelectedPackage);
    OPERATION(OnClickStartPhysicsSimulation);
    OPERATION(OnClickEndPhysicsSimulation);
    OPERATION(OnClickExitPackingView);
    OPERATION(OnClickCancelPackingAction);
}

namespace {

constexpr float k_SoundFadeTime = 0.3f; // seconds

PackingViewManager& Session() {
    return *PackingViewManager::ActiveInstance();
}

} // namespace

void UIPackingPanelView::OnCreate() {
    // Initialize uses the packing input, so it is registered for the LateUI layer and not called
    // here.
    Core::GameInitializer::Register(Core::InitLayer::LateUI, {this, &UIPackingPanelView::Initialize});
}

void UIPackingPanelView::Initialize() {
    m_PackingViewRoot->SetActive(false);
    auto& input = InputController::PackingInput();
    // The order may be a member function or a lambda that takes the panel, since std::invoke calls
    // both alike.
    const auto bind = [this](InputAction& action, auto order) {
        action.performed.Subscribe(this, [this, order](InputAction&) { std::invoke(order, *this); });
    };
    bind(input.Submit, &UIPackingPanelView::OnClickSelectItem);
    bind(input.DropPackage, &UIPackingPanelView::OnClickDropItem);
    bind(input.LeaveView, &UIPackingPanelView::OnClickExitPackingView);
    bind(input.Abort, &UIPackingPanelView::TryCancelPacking);
    bind(input.Rotate3DLoopX, [](UIPackingPanelView& self) { self.OnClickRotateSelectedPackage({1, 0}); });
    bind(input.Rotate3DLoopY, [](UIPackingPanelView& self) { self.OnClickRotateSelectedPackage({0, 1}); });
    bind(input.TogglePhysics, [](UIPackingPanelView& self) {
        self.IsPreviewing() ? self.OnClickEndPhysicsSimulation() : self.OnClickStartPhysicsSimulation();
    });
    input.Back.performed.Subscribe(this, [this](InputAction& back) {
        // Back counts only in the frame in which it was pressed. A performed event from a button
        // that is merely still down is ignored.
        if (back.WasPressedThisFrame())
            OnClickBack();
    });
    // Both events go to the same handlers, so the push detectors are also given the vector when
    // the control is let go.
    for (const auto moved : {&InputAction::performed, &InputAction::canceled}) {
        (input.Navigate.*moved).Subscribe(this, &UIPackingPanelView::NavigateInputHandler);
        (input.Navigate3D.*moved).Subscribe(this, &UIPackingPanelView::Navigate3DInputHandler);
    }
    input.Rotate3D.performed.Subscribe(this, &UIPackingPanelView::Rotate3DInputHandler);
    // Releases the latch that Rotate3DInputHandler sets, so that the next push turns the package
    // again.
    input.Rotate3D.canceled.Subscribe(this, [this](InputAction&) { m_Rotate3DHeld = false; });
}

void UIPackingPanelView::ShowRealPackingViewUI() {
    m_PackingViewRoot->SetActive(true);
    m_IsHiding = false;
    m_Gestures.m_PackingViewArea->Show(Session().PackingCamera, *Session().CargoController->CurrentCargoSpace());
    GenerateUI();
    // Has to follow GenerateUI, which sets m_IsPanelActive: the routine's loop would end at once
    // without it.
    StartRoutine(NoteWhatIsDown());
    RefreshOutlinesAndButtons();
    AudioManager::Play(&GameAudioSettings::UIPacking_Open);
    AudioManager::MuteCarSounds();
    AudioManager::UISceneTransition(false, k_SoundFadeTime);
}

void UIPackingPanelView::GenerateUI() {
    std::optional<int> firstNew;
    for (const auto& [identity, record] : PackingOperations::GatherNewAndAllPackages()) {
        const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(identity.ID());
        if (!kind) {
            Log::Info("The package {} is not present in the database. Skipping.", identity.ID());
            continue;
        }
        // Counted from the list and not from the loop, so a skipped package leaves no gap between
        // cards and bed items.
        const int index = int(m_List->Cards().size());
        UIPackagedItem& card = m_List->AddCard();
        // The bed needs its item before InstantiatePackageForItem asks for a place by the card's
        // index.
        m_Bed.Add(kind);
        card.SetPackageInfo(kind, index, identity);
        card.CurrentHp = GeneralCargoController::CargoData()->GetPackageHealth(identity);
        card.MouseSelected.Subscribe(this, &UIPackingPanelView::MouseButtonSelected);

        // A package with a record goes back onto the bed, with its recorded placement preferred,
        // and counts as placed. Without a record, or where no place is found, its card stays open.
        // If cards 0 and 1 are placed and 2 and 3 are open, firstNew is 2.
        if (record && InstantiatePackageForItem(card, PackingOperations::PlacementOf(record.get()))) {
            card.SetState(true);
            card.SetAnimationState(true);
        } else if (!firstNew) {
            firstNew = index;
        }
    }
    Session().RegisteredPackages.clear(); // from here on the cards are the session's packages
    m_Bed.PerformPackageFalling();        // what one of them stood on may have gone since
    // With no open card the first one is selected. An empty list has no current card, which
    // SetSelectedItem allows for.
    SetSelectedItem(firstNew.value_or(0));
    // Gives the meter its full scale. RefreshMeters passes on only the load.
    m_LoadMeter->SetLoadText(m_Bed.Load(), m_MaxLoad);
    RefreshMeters();
    // Set last: until then OnFrame and the orders that check it do nothing, so they do not meet a
    // half-filled list.
    m_IsPanelActive = true;
}

void UIPackingPanelView::HideRealPackingViewUI() {
    // The preview was started with the bed's items, so it is stopped before the bed is cleared.
    m_Preview.Stop();
    // Without this, a package still held on cancelling would leave the screen in placement mode at
    // its next opening.
    SetMode(NavigationMode::ItemSelection);
    m_PackingViewRoot->SetActive(false);
    m_List->Clear();
    m_Bed.Clear();
    // Also ends the NoteWhatIsDown routine.
    m_IsPanelActive = false;
    AudioManager::UnmuteCarSounds();
    AudioManager::Play(&GameAudioSettings::UIPacking_Close);
    AudioManager::UISceneTransition(true, k_SoundFadeTime);
}

void UIPackingPanelView::OnFrame() {
    if (!m_IsPanelActive)
        return;
    m_Preview.Step();
    m_Gestures.Update(*this);
    RefreshOutlinesAndButtons();
}

void UIPackingPanelView::RefreshOutlinesAndButtons() const {
    const auto& cards = m_List->Cards();
    const Ref<UIPackagedItem> current = m_List->Current();
    // Once the load is accepted or the session cancelled, m_IsHiding takes the outline off the
    // current package too.
    for (const Ref<UIPackagedItem>& card : cards)
        if (card->IsOnGrid())
            card->Staged->SetOutlined(card == current && !m_IsHiding);
    // isResolved is also true for an empty list, and a held package counts as resolved because it
    // is on the grid. IsCargoLoaded adds the check that nothing is held.
    m_Buttons->Show({.isPreviewing = IsPreviewing(),
                     .isHolding = IsHolding(),
                     .isCurrentOnGrid = current && current->IsOnGrid(),
                     .isResolved = std::ranges::all_of(cards, &UIPackagedItem::IsResolvedForPacking)});
    InputController::UpdateTouchOverlayVisibility(&m_Gestures.m_TouchInput->GetObject(), true);
}

void UIPackingPanelView::RefreshMeters() const {
    m_LoadMeter->SetLoadTextAnimated(m_Bed.Load());
    m_WeightDistribution->SetWeights(m_Bed.ColumnWeights(), PackingViewManager::CargoSpace().x);
    m_CargoVolumeText->text =
        Format("{}/{}", m_Bed.GetPackingTakenBaseSlots(), Session().CargoController->TotalSlots());
}

void UIPackingPanelView::SetSelectedItem(int id) const {
    // StepThroughCards may pass an index beyond either end, so the details are read from the
    // list's current card and not by id.
    m_List->SetSelectedItem(id);
    if (const Ref<UIPackagedItem> card = m_List->Current())
        m_Details->Show(*card->PackageInfo, card->CurrentHp);
}

// A stick may bounce. Keys are pressed as often as it is meant.
bool UIPackingPanelView::MayStepBy(const InputAction& action) const {
    const Control& source = *action.ActiveControl().control;
    // Only a gamepad's vector control has to wait. With a delay of 0.2, a push 0.15 seconds after
    // the last step is refused. The start value of minus infinity lets the first one through.
    return source.kind != DeviceKind::Gamepad || source.shape != ControlShape::Vector ||
           Clock::UnscaledTime() - m_LastNavigationTimeUsed >= m_NavigationDelay;
}

// What is down when the controls come, or come back from a bubble, was meant for something else.
Routine UIPackingPanelView::NoteWhatIsDown() {
    // The results of both calls are dropped: they only show the detectors what is down at the end
    // of each frame.
    for (const auto& input = InputController::PackingInput(); m_IsPanelActive; co_await EndOfFrame{}) {
        m_ListPushes.Take(input.Navigate.Vector());
        m_GridPushes.Take(input.Navigate3D.Vector());
    }
}

void UIPackingPanelView::NavigateInputHandler(InputAction& action) {
    const int up = m_ListPushes.Take(action.Vector()).y;
    if (up != 0 && !IsPreviewing() && MayStepBy(action))
        StepThroughCards(-up);
}

void UIPackingPanelView::StepThroughCards(int step) {
    if (!m_IsPanelActive || IsHolding())
        return;
    SetSelectedItem(m_List->CurrentIndex() + step);
    m_LastNavigationTimeUsed = Clock::UnscaledTime();
    AudioManager::Play(&GameAudioSettings::UIPacking_Selected);
}

void UIPackingPanelView::MouseButtonSelected(int id) {
    if (!TakesOrder())
        return;
    // Kept because PutDown changes the mode, and the choice below depends on how things stood at
    // the click.
    const bool wasHolding = IsHolding();
    if (wasHolding) {
        PutDown();
        if (id == m_List->CurrentIndex())
            return;
    }
    SetSelectedItem(id);
    // With card 2 held, a click on card 5 puts 2 down and takes 5, even if 5 already stands on the
    // bed. With nothing held, a click on a placed card brings its package back, and one on an open
    // card takes it. A click on the held card has only put it down above.
    if (!wasHolding && m_List->Current()->IsOnGrid())
        ItemCancelledFrom3D();
    else
        ItemSelectedInScroll();
}

void UIPackingPanelView::OnClickStartPhysicsSimulation() {
    if (!m_IsPanelActive || IsPreviewing())
        return;
    AudioManager::Play(&GameAudioSettings::UIPacking_CargoRattle);
    for (const Ref<UIPackagedItem>& card : m_List->Cards())
        if (card->IsOnGrid())
            card->Staged->Settle();
    m_Preview.Start(m_Bed.Items());
    SimulationModeStarted.Raise();
}

void UIPackingPanelView::OnClickEndPhysicsSimulation() {
    // Lets OnCancelPackingChoiceSelected call this without asking first, and no cancel sound is
    // heard when no test is running.
    if (!IsPreviewing())
        return;
    m_Preview.Stop();
    AudioManager::Play(&GameAudioSettings::UICancelButton);
}

bool UIPackingPanelView::IsCargoLoaded() const {
    return !IsHolding() && std::ranges::all_of(m_List->Cards(), &UIPackagedItem::IsResolvedForPacking);
}

bool UIPackingPanelView::HasAnyPackagePlaced() const {
    return std::ranges::any_of(m_List->Cards(), &UIPackagedItem::IsOnGrid);
}

void UIPackingPanelView::OnClickExitPackingView() {
    if (!Session().TakesActions())
        return;
    // In a mission session that has cards, at least one package must be on the bed. Marking all of
    // them would resolve every card, but still leads to the popup and not to the commit.
    const bool lacksMissionCargo = Session().IsMissionCargoSession() && m_List->Current() && !HasAnyPackagePlaced();
    // While a package is held or a test runs, the order is ignored without a popup, unless mission
    // cargo is lacking.
    if (!lacksMissionCargo && (IsHolding() || IsPreviewing()))
        return;
    // Cards that are neither placed nor marked lead to the same popup.
    if (!lacksMissionCargo && IsCargoLoaded())
        return CommitPacking();
    PopupManager::ShowConfirm("INFO_POPUP_PACKING_EMPTY");
}

void UIPackingPanelView::CommitPacking() {
    m_IsHiding = true;
    PackageList newContent, abandoned;
    for (const Ref<UIPackagedItem>& card : m_List->Cards()) {
        // IsCargoLoaded was true before this call, so a card that is not on the grid is one marked
        // to be left behind. Its package keeps the health read when the card was made.
        if (card->IsOnGrid())
            PackingOperations::PrepareItemForRealCarUsage(newContent, m_Bed.Item(card->OrderId), card->Identity);
        else
            abandoned.emplace_back(std::make_shared<PackageData>(PackageData::Identifying(card->Identity)))->Health =
                card->CurrentHp;
    }
    DroppedPackagesController::SpawnAbandonedPackagesAtCar(abandoned, Session().DroppedCargoZone);
    GeneralCargoController::ApplyCargoFromPacking(newContent);
    // Comes last, because closing the screen clears the cards and the bed that both lists are
    // built from.
    Session().HidePackingView();
}

void UIPackingPanelView::TryCancelPacking() {
    if (Session().TakesActions())
        PopupManager::ShowChoice("MENU_POPUP_PACKING_CANCEL",
                                 {{"MENU_POPUP_ABORT", PopupButtonSlot::Y}, {"MENU_POPUP_BACK", PopupButtonSlot::B}},
                                 {this, &UIPackingPanelView::OnCancelPackingChoiceSelected});
}

void UIPackingPanelView::OnCancelPackingChoiceSelected(int choice) {
    // Choice 0 is the abort entry, the first one given to ShowChoice. With any other answer
    // packing goes on as before.
    if (choice != 0)
        return;
    OnClickEndPhysicsSimulation();
    m_IsHiding = true;
    // Unlike CommitPacking, this path neither applies new cargo nor spawns abandoned packages
    // before it hands over to the session.
    Session().CancelPackingView();
}

} // namespace game
