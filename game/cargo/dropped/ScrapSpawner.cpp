/*
 * Runs a scrap pile from its discovery to its removal. The truck's trigger wakes it through
 * ValidateCollisionWithCar, and OnFrame then reveals it, creates the prompt and keeps that up to
 * date. Accepting the prompt leads to SpawnScrap, at once or after a choice, and the packing
 * session answers with OnPackingClosed or OnPackingCancelled. Until it is revealed, the pile
 * sleeps whenever the truck isn't touching it.
 */
#include "game/cargo/dropped/ScrapSpawner.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"
#include "game/cargo/PackageData.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/foundation/settings/GameplaySetup.h"
#include "game/progression/ContentManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/skills/signals/DetectorEmitter.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/prompts/UIPickupDroppedPackage.h"

namespace game {

DESCRIBE(ScrapSpawner) {
    BASE(PotentialStoredId);
    FIELD(m_ScrapId);
    FIELD(m_MaxAllowedVehicleVelocityToPickupPackage);
    FIELD(m_RequireDetectorToReveal);
    OPERATION(IsRevealed);
}

void ScrapSpawner::Validate(Validation& validation) {
    ValidateStoredId(validation);
    const Ref<SceneConfig> config = Assets::Load<SceneConfig>(validation.sceneName);
    const auto isThis = [this](const ScrapPile& it) { return it.StoredId == StoredId && it.PackageId == m_ScrapId; };
    // Only a pile that stores its state needs an entry in the configuration, and both its stored
    // id and its scrap id must match.
    if (StoreState && !(config && std::ranges::any_of(config->ScrapPiles, isThis)))
        validation.Error("the scene's configuration has no ScrapPile {} of {}", StoredId, m_ScrapId);
}

bool ScrapSpawner::IsScrapMachineUnlocked() {
    const auto progression = ContentManager::ProgressionLogic();
    const auto mission =
        progression ? progression->GetMission(Core::GameplaySetup::ScrapMachineUnlockMissionId()) : nullptr;
    return mission && mission->WasEverCompleted();
}

void ScrapSpawner::OnFirstFrame() {
    if (IsUsedUp())
        return GetObject().Destroy();
    SleepIfUnnoticed();
}

// Triggers still reach it.
void ScrapSpawner::SleepIfUnnoticed() {
    // A revealed pile stays awake even when the truck has left, since its prompt must go on
    // following the camera and the truck's speed.
    if (!m_Prompt.isTouched && !m_AlreadyRevealed)
        SetEnabled(false);
}

void ScrapSpawner::ValidateCollisionWithCar(bool isCollidingWithCar) {
    m_Prompt.isTouched = isCollidingWithCar;
    if (isCollidingWithCar)
        SetEnabled(true);
}

void ScrapSpawner::OnFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // The absolute value makes reversing count like driving forward. Without a truck the pile is
    // never slow enough.
    m_Prompt.isSlowEnough = truck && std::abs(truck->VehicleSpeedms) < m_MaxAllowedVehicleVelocityToPickupPackage;
    // Once set, this stays set, so a pile that needs the detector remains revealed after the
    // receiver is gone.
    m_AlreadyRevealed |= m_Prompt.isTouched && (!m_RequireDetectorToReveal || DetectorEmitter::s_CurrentReceiver);
    // Visibility is only looked up after the reveal. It starts as false, so no prompt can be
    // created for a pile that hasn't been found.
    if (m_AlreadyRevealed)
        m_Prompt.LookFor(GetObject());
    if (m_Prompt.isVisible && !m_Prompt.popup)
        m_Prompt.popup = UIPickupDroppedPackage::Create(GetObject(), {this, &ScrapSpawner::OnPopupInteraction},
                                                        UIPickupDroppedPackage::Thing::Scrap);
    m_Prompt.Refresh();
    SleepIfUnnoticed();
}

void ScrapSpawner::OnPopupInteraction() {
    m_Prompt.popup->TargetActionPerformed();
    if (IsScrapMachineUnlocked())
        return SpawnScrap();
    PopupManager::ShowChoice("INFO_POPUP_SCRAP_MACHINE_LOCKED",
                             {{"POPUP_SCRAP_TAKE", PopupButtonSlot::Y}, {"POPUP_SCRAP_LEAVE", PopupButtonSlot::B}},
                             {this, &ScrapSpawner::OnScrapMachineLockedChoiceSelected});
}

void ScrapSpawner::OnScrapMachineLockedChoiceSelected(int choice) {
    // Choice 0 is the first button in the list, the one for taking. Any other result makes the
    // prompt usable again.
    if (choice == 0)
        SpawnScrap();
    else
        m_Prompt.popup->ResetPopup();
}

// The session forgets both handlers when it ends.
void ScrapSpawner::SpawnScrap() {
    PackingViewManager& packing = *PackingViewManager::ActiveInstance();
    packing.RegisterPackagesToPackingView({m_ScrapId}, std::string(PackageData::ScrapSource), true);
    packing.OnPackingClosing.Subscribe(this, &ScrapSpawner::OnPackingClosed);
    packing.OnPackingCancelled.Subscribe(this, &ScrapSpawner::OnPackingCancelled);
    packing.ShowPackingView(false);
}

void ScrapSpawner::OnPackingClosed() {
    // The state is stored before the object goes, because OnFirstFrame relies on it to remove a
    // pile that was taken earlier.
    StoreUsedUp();
    GetObject().Destroy();
}

void ScrapSpawner::OnPackingCancelled() {
    if (m_Prompt.popup)
        m_Prompt.popup->ResetPopup();
}

} // namespace game
