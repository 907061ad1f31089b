/*
 * Shows the player's truck in the garage and carries out what is chosen there. PlayerSetup holds
 * the loadout and builds the parts; this class aims the camera at the chosen category, lays the
 * overlay material over its parts and plays the sounds. Initialization must have run before
 * AdjustView, since it builds the view setups. Previews change only what is seen until one of the
 * apply methods passes the choice on, and AdjustView puts the stored loadout back.
 */
#include "game/screens/garage/GarageManager.h"

#include "engine/animation/Animator.h"
#include "engine/render/Material.h"
#include "engine/scene/World.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/screens/garage/stage/GarageCamera.h"
#include "game/screens/garage/stage/GarageViewConfiguration.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(GarageManager) {
    BASE(Component);
    FIELD(PlayerSetup);
    FIELD(m_Camera);
    FIELD(m_DefaultGarageViewConfiguration);
    FIELD(m_GarageViewConfigurations);
    FIELD(m_SkillsGarageViewConfigurations);
    FIELD(m_CarBodyAnimator);
    FIELD(m_SettleLiftHeight);
    FIELD(m_SettleCompression);
    FIELD(m_SettleDropDuration);
    FIELD(m_SettleFrequencyScale);
    FIELD(m_SettleDampingScale);
    FIELD(m_OverlayMaterial);
    FIELD(m_CarPartsToRemoveInstances);
    FIELD(m_OnGarageClosed);
    STATE(m_CarShowFinished);
    OPERATION(ShownCategory);
    OPERATION(UnlockPart);
    OPERATION(OnCarShowAnimationFinished);
    OPERATION(SettleCar);
}

namespace {

// Of two views for the same thing the first counts.
template <class Key>
std::map<Key, Ref<GarageViewConfiguration>> LookupOf(const std::vector<Ref<GarageViewConfiguration>>& views,
                                                     Key GarageViewConfiguration::* key, std::string_view keyName) {
    std::map<Key, Ref<GarageViewConfiguration>> lookup;
    // Entries are used without a check, so the list must have no empty ones. A second view for a
    // key is logged and left out, and the first stays.
    for (const Ref<GarageViewConfiguration>& view : views)
        if (!lookup.try_emplace((*view).*key, view).second)
            Log::Warning("{} {} has already been added.", keyName, (*view).*key);
    return lookup;
}

} // namespace

// Inactive objects are searched too, so the garage can be found before its OnCreate has run. The
// result may still be null, which InvokeGarageClosed checks for.
Ref<GarageManager> GarageManager::Instance() {
    if (!m_Instance)
        m_Instance = World::FindFirst<GarageManager>(Search::IncludeInactive);
    return m_Instance;
}

void GarageManager::InvokeGarageClosed() {
    if (const Ref<GarageManager> garage = Instance()) {
        garage->GarageClosed.Raise();
        garage->m_OnGarageClosed.Raise();
    }
}

void GarageManager::OnCreate() {
    m_Instance = this;
    // Only registered here; the work waits until the initializer reaches the Garage layer.
    Core::GameInitializer::Register(Core::InitLayer::Garage, {this, &GarageManager::Initialization});
}

void GarageManager::Initialization() {
    BuildViewSetups();
    for (const Ref<Object>& unwanted : m_CarPartsToRemoveInstances)
        if (unwanted)
            unwanted->Destroy();
    PlayerSetup->Init("Garage");
    // Subscribed after Init, so an update raised while PlayerSetup is being set up does not arrive
    // here.
    PlayerSetup->OnConfigurationUpdated.Subscribe(this, &GarageManager::OnConfigurationUpdated);
}

void GarageManager::BuildViewSetups() {
    const auto views = LookupOf(m_GarageViewConfigurations, &GarageViewConfiguration::Category, "Category");
    // Runs up to and including Skills, so each of these categories has a setup, with the default
    // view where no view of its own is listed.
    for (int index = 0; index <= int(CarPartType::Skills); ++index) {
        const auto category = CarPartType(index);
        m_GarageViewSetups[category] = BaseGarageViewSetup::For(category);
        m_GarageViewSetups[category]->Init(views.contains(category) ? *views.at(category)
                                                                    : *m_DefaultGarageViewConfiguration);
    }
    SkillsGarageViewConfigurationsLookup =
        LookupOf(m_SkillsGarageViewConfigurations, &GarageViewConfiguration::SkillType, "Skill Type");
}

Ref<RigidBody> GarageManager::CarRigidbody() const {
    return PlayerSetup ? PlayerSetup->RigidbodyRef() : nullptr;
}

// Shows a category from its stored state. The loadout comes back first, which drops any preview,
// and the highlight follows, as it has to find the renderers that are then on the truck.
void GarageManager::AdjustView(CarPartType category, SkillType skillType) {
    m_ShownCategory = category;
    ShowStoredLoadout();
    RefreshOverrideMaterials(category);
    if (m_PreviousCategory != CarPartType::None)
        m_GarageViewSetups.at(m_PreviousCategory)->SnapOut();
    if (!m_GarageViewSetups.contains(category))
        return;

    BaseGarageViewSetup& setup = *m_GarageViewSetups.at(category);
    if (category != CarPartType::Skills) {
        setup.SnapIn();
        m_Camera->SnapToFocus(setup);
        m_PreviousCategory = category;
    } else if (skillType != SkillType::None && SkillsGarageViewConfigurationsLookup.contains(skillType)) {
        // All skills share one setup, so it takes on the view of the chosen skill before the
        // camera reads it. A skill without a view leaves the camera where it is.
        setup.Init(*SkillsGarageViewConfigurationsLookup.at(skillType));
        m_Camera->SnapToFocus(setup);
    }
}

void GarageManager::ShowStoredLoadout() {
    PlayerSetup->ApplyConfiguration(PackingLayerId, {this, &GarageManager::GetSourceMaterial});
}

// Has to run after each change of parts, since new parts bring renderers and animators that have
// not been treated yet.
void GarageManager::RefreshOverrideMaterials(CarPartType currentCategory) {
    // Done before the check for the overlay, so the animators are switched over even when no
    // material is set.
    UseUnscaledTime(PlayerSetup->GetObject());
    if (!m_OverlayMaterial)
        return Log::Error("Overlay material is not defined! Please fill the reference in: {}", Name());
    PlayerSetup::Renderers others;
    // Fills others with the renderers that do not belong to the category. If nothing is
    // highlighted and 12 are in others, the swap highlights all 12 and leaves others empty.
    PlayerSetup::Renderers highlighted = PlayerSetup->GetHighlightedRenderers(currentCategory, others);
    // A paint and the truck's own body are all of it. Gadgets without a model of their own stand out as they are.
    if (highlighted.empty() && currentCategory != CarPartType::Skills)
        highlighted.swap(others);
    m_Highlight.Apply(highlighted, others, m_OverlayMaterial);
}

void GarageManager::UseUnscaledTime(Object& root) {
    // Inactive animators are included, so a part that is switched on later runs on unscaled time
    // too.
    for (const Ref<Animator>& animator : root.FindAllInChildren<Animator>(Search::IncludeInactive))
        animator->usesUnscaledTime = true;
}

void GarageManager::PreviewCarPart(CarPartType category, const std::string& partName) {
    // The empty argument means that no skill slot is hidden; PreviewSkill passes one on if it was
    // given.
    PlayerSetup->PreviewConfiguration(category, partName, PackingLayerId, {},
                                      {this, &GarageManager::GetSourceMaterial});
    RefreshOverrideMaterials(category);
    // Only new wheels make the truck settle, and they must be in place first.
    if (category == CarPartType::Wheels)
        SettleCar(true);
}

void GarageManager::PreviewSkill(const std::string& partName, std::optional<SkillSlot> skillSlotToHide) {
    PlayerSetup->PreviewConfiguration(CarPartType::Skills, partName, PackingLayerId, skillSlotToHide,
                                      {this, &GarageManager::GetSourceMaterial});
    RefreshOverrideMaterials(CarPartType::Skills);
}

// Stores the configuration that PlayerSetup holds at this moment; the overload below installs a
// single skill in a slot instead.
void GarageManager::ApplyConfiguration() {
    PlayerSetup->SaveConfiguration();
}

void GarageManager::ApplyConfiguration(SkillSlot skillSlot, const std::string& skillPartName) {
    AudioManager::Play(&GameAudioSettings::UIGarage_InsertMod);
    PlayerSetup->ApplySkill(skillSlot, skillPartName);
    // Redraws the truck with the skill in its slot, which also ends a preview. The highlight is
    // renewed at the end for the same reason.
    ShowStoredLoadout();
    // A name that the parts database does not know is not reported as an installed skill.
    if (AchievementManager::ActiveInstance() && CarPartsDatabase::GetCarPart(skillPartName))
        AchievementManager::ActiveInstance()->ReportSkillInstalledManually();
    RefreshOverrideMaterials(CarPartType::Skills);
}

// Neither the loadout nor the highlight is refreshed from here, unlike after a skill is put in a
// slot.
void GarageManager::ApplyHorn(const std::string& skillPartName) {
    AudioManager::Play(&GameAudioSettings::UIGarage_InsertMod);
    PlayerSetup->ApplyHorn(skillPartName);
}

void GarageManager::ApplyDefaultLights(const std::string& skillPartName) {
    AudioManager::Play(&GameAudioSettings::UIGarage_InsertMod);
    PlayerSetup->ApplyDefaultLights(skillPartName);
}

void GarageManager::UninstallSkill(const CarPart* carPart) {
    AudioManager::Play(&GameAudioSettings::UIGarage_RemoveMod);
    PlayerSetup->UninstallSkill(carPart);
}

void GarageManager::UnlockPart(const std::string& partName) {
    PlayerSetup->UnlockCarPart(partName, true);
    // Raised after the unlock, so listeners that ask PlayerSetup find the change already made.
    CarPartUnlocked.Raise(partName);
}

} // namespace game
