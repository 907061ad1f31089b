// The packing screen. The player goes through the cards, takes a card's package onto the bed, moves and turns it, puts
// it down or leaves it behind, tries the load in a shake test, and accepts or cancels.
//
// The sources are UIPackingPanelView.cpp (opening, the list and the end) and UIPackingPanelHolding.cpp.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/audio/GameAudioSettings.h"
#include "game/cargo/packing/PackingBed.h"
#include "game/cargo/packing/PackingPreview.h"
#include "game/cargo/packing/screen/PackingGestures.h"
#include "game/input/PushDetector.h"
#include "game/ui/UIPanelViewBase.h"

namespace engine {
class InputAction;
class Text;
} // namespace engine

namespace game {

class LoadMeterController;
class PackageDetails;
class PackingButtons;
class PackingCardList;
class UIPackagedItem;
class WeightDistributionController;

class UIPackingPanelView final : public UIPanelViewBase {
    DESCRIBED(UIPackingPanelView)
    enum class NavigationMode { ItemSelection, SelectedItemPlacement };

    UIViewType ViewType() const override { return UIViewType::PackingView; }
    void Clear() override {}

    // For the session's manager, while the stage stands.
    void ShowRealPackingViewUI();
    void HideRealPackingViewUI();

    bool IsPanelActive() const { return m_IsPanelActive; }
    bool IsHolding() const { return m_NavigationMode == NavigationMode::SelectedItemPlacement; }
    bool IsPreviewing() const { return m_Preview.IsRunning(); }
    bool IsPlacing() const { return IsHolding() && !IsPreviewing(); }
    bool IsCargoLoaded() const; // nothing is held, and every card is placed or marked to be left behind
    bool HasAnyPackagePlaced() const;
    Ref<PackingCardList> List() const { return m_List; }
    Vec3i CurrentCell() const;
    Vec3i CurrentRotation() const;

    // What buttons, keys and gestures ask for. During a shake test the first three only end it.
    void OnClickSelectItem(); // takes, or puts down
    void OnClickBack();       // back to the list
    void OnClickDropItem();   // marks or unmarks
    void OnClickNextItem() { StepThroughCards(1); }
    void OnClickPreviousItem() { StepThroughCards(-1); }
    void MoveSelectedPackage(Vec2 input);
    void TryPlaceSelectedAtXZ(Vec2i column);
    void OnClickRotateSelectedPackage(Vec2 inputVector);
    void OnClickStartPhysicsSimulation();
    void OnClickEndPhysicsSimulation();
    void OnClickExitPackingView();
    void OnClickCancelPackingAction() { TryCancelPacking(); }

    static Vec2 ConsumePendingTouchSwipe() { return PackingGestures::ConsumePendingTouchSwipe(); }

    void OnCreate() override;

    WiredEvent<> ItemSelected, ItemPlaced, SimulationModeStarted;

private:
    void Initialize();
    void OnFrame() override;
    void RefreshOutlinesAndButtons() const;
    void RefreshMeters() const;

    void GenerateUI();
    void SetSelectedItem(int id) const;
    Routine NoteWhatIsDown();
    void NavigateInputHandler(InputAction& action);
    void StepThroughCards(int step);
    void MouseButtonSelected(int id);
    bool MayStepBy(const InputAction& action) const;

    void CommitPacking();
    void TryCancelPacking();
    void OnCancelPackingChoiceSelected(int choice);

    // In UIPackingPanelHolding.cpp.
    bool TakesOrder();
    void ItemSelectedInScroll();
    void PutDown();
    void ItemCancelledFrom3D();
    bool InstantiatePackageForItem(UIPackagedItem& card, const std::optional<CargoController::Placement>& preferred);
    void SetMode(NavigationMode mode);
    void OnHeldPackageMoved();
    void Navigate3DInputHandler(InputAction& action);
    void Rotate3DInputHandler(InputAction& action);
    void ValidateCargoLoadForTutorial() const;
    void PlayAtPackage(GameAudioSettings::Slot sound) const;

    Ref<Object> m_PackingViewRoot;
    Ref<PackingCardList> m_List;
    Ref<PackageDetails> m_Details;
    Ref<PackingButtons> m_Buttons;
    Ref<LoadMeterController> m_LoadMeter;
    Ref<WeightDistributionController> m_WeightDistribution;
    Ref<Text> m_CargoVolumeText;
    PackingGestures m_Gestures;
    int m_MaxLoad = 700;            // kg, the load meter's full scale
    float m_NavigationDelay = 0.2f; // real seconds between two steps by stick

    PackingBed m_Bed; // its packages are in the order of the cards
    PackingPreview m_Preview;
    NavigationMode m_NavigationMode = NavigationMode::ItemSelection; // the held package is the current card's
    float m_LastNavigationTimeUsed = -k_Infinity;
    // As far for both: the list's action has a dead zone.
    PushDetector m_ListPushes{0.28f, 0.1f}, m_GridPushes;
    bool m_IsPanelActive = false, m_Rotate3DHeld = false;
    bool m_IsHiding = false; // accepted or cancelled
};

} // namespace game
