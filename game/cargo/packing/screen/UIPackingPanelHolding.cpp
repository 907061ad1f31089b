// UIPackingPanelView: taking a package, moving and turning it, and letting go of it.
#include "engine/input/InputAction.h"
#include "game/audio/AudioManager.h"
#include "game/audio/impacts/DestructionAudioController.h"
#include "game/cargo/packing/StagedPackage.h"
#include "game/cargo/packing/screen/PackingCardList.h"
#include "game/cargo/packing/screen/StageView.h"
#include "game/cargo/packing/screen/UIPackagedItem.h"
#include "game/cargo/packing/screen/UIPackingPanelView.h"
#include "game/input/InputController.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

namespace {

// Both axes where they are equally strong.
Vec2i GetStrongerAxisVec(Vec2 input) {
    const Vec2 strength = glm::abs(input);
    // {0.9, 0.3} gives {1, 0}, and {-0.5, 0.5} gives {-1, 1}. Zero input would give {-1, -1}, so
    // it has to be filtered out before the call.
    return {strength.y > strength.x ? 0 : input.x > 0 ? 1 : -1, strength.y < strength.x ? 0 : input.y > 0 ? 1 : -1};
}

} // namespace

Vec3i UIPackingPanelView::CurrentCell() const {
    return m_Bed.Item(m_List->CurrentIndex()).InstantiatedCargoPos;
}

Vec3i UIPackingPanelView::CurrentRotation() const {
    return m_Bed.Item(m_List->CurrentIndex()).InstantiatedCargoRotation;
}

// An order during a shake test only ends that.
bool UIPackingPanelView::TakesOrder() {
    if (IsPreviewing()) {
        OnClickEndPhysicsSimulation();
        return false;
    }
    // After true, the caller may use the current card without checking it.
    return m_IsPanelActive && m_List->Current();
}

void UIPackingPanelView::OnClickSelectItem() {
    if (TakesOrder())
        IsHolding() ? PutDown() : ItemSelectedInScroll();
}

void UIPackingPanelView::OnClickBack() {
    if (TakesOrder())
        ItemCancelledFrom3D();
}

void UIPackingPanelView::OnClickDropItem() {
    // A held package cannot be marked. It has to be put down or taken back first.
    if (!TakesOrder() || IsHolding())
        return;
    UIPackagedItem& card = *m_List->Current();
    if (card.MarkedForDrop) {
        card.SetState(false);
    } else {
        // Comes before the mark is set, because for a package on the bed it calls SetState, which
        // would clear the mark again.
        ItemCancelledFrom3D();
        card.SetMarkedForDrop();
    }
    card.SetAnimationState(true);
}

void UIPackingPanelView::ItemSelectedInScroll() {
    UIPackagedItem& card = *m_List->Current();
    // Clears the mark as well as the placed flag, so a card marked to be left behind can be taken
    // straight onto the bed.
    card.SetState(false);
    if (!card.IsOnGrid()) {
        // Where no place is found the mode stays as it was, so nothing counts as held.
        if (!InstantiatePackageForItem(card, std::nullopt))
            return card.SetAnimationState(false);
        m_Bed.FixYForAllPackages();
        card.Staged->DropIn();
        RefreshMeters();
    }
    card.SetAnimationState(true, true);
    SetMode(NavigationMode::SelectedItemPlacement);
    PlayAtPackage(&GameAudioSettings::UIPacking_DropInSpace);
    ItemSelected.Raise();
}

bool UIPackingPanelView::InstantiatePackageForItem(UIPackagedItem& card,
                                                   const std::optional<CargoController::Placement>& preferred) {
    // OrderId serves as the bed's item index. GenerateUI adds to the list and the bed in step,
    // which keeps the two equal.
    const Ref<Object> model = m_Bed.Place(card.OrderId, preferred);
    if (model)
        card.Staged = StagedPackage::Dress(*model);
    else
        Log::Info("No place found to spawn the new package!");
    return bool(model);
}

void UIPackingPanelView::PutDown() {
    UIPackagedItem& card = *m_List->Current();
    card.SetState(true);
    card.SetAnimationState(true);
    PlayAtPackage(&GameAudioSettings::UIPacking_CargoRattle);
    // Has to come before the tutorial check below, since IsCargoLoaded is false as long as a
    // package is held.
    SetMode(NavigationMode::ItemSelection);
    InputController::RenewCurrent(); // or a double press would take it up again
    ItemPlaced.Raise();
    ValidateCargoLoadForTutorial();
}

void UIPackingPanelView::ValidateCargoLoadForTutorial() const {
    if (!IsCargoLoaded())
        return;
    TutorialManager::UnlockTutorial("TUTORIAL_PACKING_READY");
    Log::Warning("PACKING READY");
}

void UIPackingPanelView::ItemCancelledFrom3D() {
    UIPackagedItem& card = *m_List->Current();
    // A card with nothing on the bed ends here, without a sound and with its mark kept.
    if (!card.IsOnGrid())
        return;
    AudioManager::Play(&GameAudioSettings::UIPacking_CargoBack);
    // Ends the hold if the package was in hand. One that was already put down is taken off in the
    // same way.
    SetMode(NavigationMode::ItemSelection);
    m_Bed.Remove(card.OrderId);
    card.SetState(false);
    card.SetAnimationState(true);
    RefreshMeters();
}

void UIPackingPanelView::SetMode(NavigationMode mode) {
    // Set first, because IsHolding on the next line reads it.
    m_NavigationMode = mode;
    m_List->SetInteractable(!IsHolding());
    m_Gestures.ForgetClick();
}

void UIPackingPanelView::Navigate3DInputHandler(InputAction& action) {
    // The push is taken before the other checks, so the detector also sees input that moves
    // nothing.
    const Vec2i push = m_GridPushes.Take(action.Vector());
    if (push != Vec2i(0) && MayStepBy(action))
        MoveSelectedPackage(push);
}

void UIPackingPanelView::MoveSelectedPackage(Vec2 input) {
    if (!IsPlacing())
        return;
    const Vec2i direction = GetStrongerAxisVec(input);
    // A move the bed refuses makes no sound and does not restart the stick's delay.
    if (m_Bed.Move(m_List->CurrentIndex(), direction))
        OnHeldPackageMoved();
}

void UIPackingPanelView::TryPlaceSelectedAtXZ(Vec2i column) {
    if (m_Bed.MoveOnto(m_List->CurrentIndex(), column))
        OnHeldPackageMoved();
}

void UIPackingPanelView::OnHeldPackageMoved() {
    // MayStepBy measures from this time. Steps through the list write it too, so both share one
    // delay.
    m_LastNavigationTimeUsed = Clock::UnscaledTime();
    PlayAtPackage(&GameAudioSettings::UIPacking_PackageMoved);
    RefreshMeters();
}

void UIPackingPanelView::Rotate3DInputHandler(InputAction& action) {
    // The flag lets one turn through per push. It stays set until the action's canceled event
    // clears it.
    if (!std::exchange(m_Rotate3DHeld, true))
        OnClickRotateSelectedPackage(action.Vector());
}

void UIPackingPanelView::OnClickRotateSelectedPackage(Vec2 inputVector) {
    constexpr float k_TurnVolume = 0.5f;
    if (!IsPlacing() || inputVector == Vec2(0))
        return;
    m_Bed.Turn(m_List->CurrentIndex(), GetStrongerAxisVec(inputVector));
    // Staged can be used here because IsPlacing has shown that the current card's package is held.
    // A package without the audio controller turns silently.
    const Object& package = m_List->Current()->Staged->GetObject();
    if (const auto sounds = package.FindInChildren<DestructionAudioController>())
        m_Gestures.m_PackingViewArea->PlayAudioCargoManipulation(sounds->ImpactSounds, k_TurnVolume,
                                                                 package.Position());
    RefreshMeters();
}

void UIPackingPanelView::PlayAtPackage(GameAudioSettings::Slot sound) const {
    // The current card must have its package on the bed, as the sound is placed there. Callers
    // therefore play it before the package is removed or after it is staged.
    if (const Ref<AudioManager> audio = AudioManager::Instance())
        m_Gestures.m_PackingViewArea->PlayAudioCargoManipulation((*audio->Settings).*sound, 1,
                                                                 m_List->Current()->Staged->GetObject().Position());
}

} // namespace game
