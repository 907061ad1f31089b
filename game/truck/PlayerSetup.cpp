/*
 * Keeps a truck's Configuration in step with its saved record. Loading reads the record through
 * PlayerDataLoader into m_PlayerData, hands its part lists to CarPartsDatabase and then applies it
 * to the truck. Changes to skills run the other way: they go into Configuration first, and
 * SaveConfiguration then joins that with the stored wallet and lists. The name and skill queries
 * read only m_PlayerData, so they don't see what another copy has stored since.
 */
#include "game/truck/PlayerSetup.h"

#include "engine/physics/MeshCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Validation.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameplaySetup.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

DESCRIBE(PlayerSetup) {
    BASE(Component);
    FIELD(m_SkipLoadFromPrefs);
    FIELD(m_GarageSetup);
    FIELD(m_PackingSetup);
    FIELD(Configuration);
    FIELD(CarBrightness);
    FIELD(m_CarBodyContainer);
    FIELD(m_StockBody);
    FIELD(m_WheelMeshFilters);
    FIELD(m_WheelColliders);
    FIELD(m_CarBodyRenderers);
    FIELD(m_AdditionalMeshRenderers);
    FIELD(m_SkillMeshes);
    FIELD(SkyboxRoot);
    FIELD(CargoCounterCollider);
    FIELD(MainCarCollider);
    FIELD(m_BaseBodyColorSettings);
    FIELD(m_PackingTrunkDitherMaterial);
    FIELD(m_PackingBodyDitherMaterial);
    STATE(m_PlayerData);
    STATE(m_AppliedBodyColorSettings);
    OPERATION(MoneyValue);
    OPERATION(ScrapValue);
    OPERATION(GainMoney);
    OPERATION(GainScrap);
    OPERATION(TryPay);
    OPERATION(TryExchangeScrap);
    OPERATION(UnlockCarPart);
    OPERATION(IsSkillApplied);
    OPERATION(HornRange);
    OPERATION(GetSkillInstance);
    OPERATION(LoadConfiguration);
    OPERATION(LoadCleanConfiguration);
    OPERATION(SaveDefaultConfiguration);
    // GetPartName is overloaded; the cast picks the version that takes a category.
    OPERATION_AS("GetPartName",
                 static_cast<std::string (PlayerSetup::*)(CarPartType) const>(&PlayerSetup::GetPartName));
}

namespace {

Ref<SkillSetting> FindSkill(std::string_view partName) {
    return CarPart::SettingOf<SkillSetting>(CarPartsDatabase::GetCarPart(partName));
}

} // namespace

void PlayerSetup::Validate(Validation& validation) {
    if (!m_CarBodyContainer)
        validation.Error("a PlayerSetup needs an m_CarBodyContainer");
}

Ref<RigidBody> PlayerSetup::RigidbodyRef() const {
    // Looked up on first use and then kept. While no body is found, each call searches again.
    if (!m_RigidbodyRef)
        m_RigidbodyRef = Get<RigidBody>();
    return m_RigidbodyRef;
}

void PlayerSetup::Init(std::string_view source) {
    // Wheels and default meshes are gathered first, because LoadConfiguration goes straight on to
    // apply the record to the truck.
    m_WheelControllers = GetObject().FindAllInChildren<WheelController>(Search::IncludeInactive);
    m_SkillMeshes.GatherDefaultMeshes(false);
    LoadConfiguration(source);
}

void PlayerSetup::LoadConfiguration(std::string_view source) {
    // Stored before the load below, so that the load returns this configuration. On a first load
    // nothing is cached yet, so the starting wallet and empty lists are stored with it.
    if (m_SkipLoadFromPrefs)
        WriteConfiguration();
    m_PlayerData = PlayerDataLoader::LoadData();
    if (!m_PlayerData) {
        Log::Warning("[PlayerSetup] No PlayerData found in the preference store (source: {}, object: {}), writing "
                     "the default car configuration.",
                     source, Name());
        // The failed load has just emptied m_PlayerData, so this writes a StartingRecord and fills
        // the cache that ApplyLoadedConfiguration needs.
        WriteConfiguration();
    }
    ApplyLoadedConfiguration();
}

void PlayerSetup::LoadCleanConfiguration() {
    m_SkillMeshes.GatherDefaultMeshes(true);
    // Coins and scrap go back to their starting counts, but bought and unlocked parts are carried
    // over. Only the cache is replaced; a later SaveConfiguration takes the wallet from the store
    // again.
    PlayerData clean = StartingRecord();
    if (m_PlayerData) {
        clean.ReadyParts = m_PlayerData->ReadyParts;
        clean.UnlockedCarParts = m_PlayerData->UnlockedCarParts;
    }
    m_PlayerData = std::move(clean);
    ApplyLoadedConfiguration();
}

void PlayerSetup::ApplyLoadedConfiguration() {
    if (!m_PlayerData)
        return;
    // The catalogue learns what is owned and unlocked before the parts are checked and applied.
    CarPartsDatabase::SetBoughtParts(m_PlayerData->ReadyParts);
    CarPartsDatabase::UnlockParts(m_PlayerData->UnlockedCarParts);
    ReportUnknownParts();
    // If no setting is found for the stored name, Configuration keeps the lights that it has.
    if (const Ref<SkillSetting> lights = FindSkill(m_PlayerData->Skills.Lights))
        Configuration.ApplyLights(lights);
    ApplyConfiguration();
    GeneralMediator::UpdatePlayerSetup(this);
}

// Only warns and changes nothing. It needs a cached record, since the horn and lights are read
// from m_PlayerData directly.
void PlayerSetup::ReportUnknownParts() const {
    const auto check = [](const std::string& name, CarPartType category) {
        const CarPart* part = CarPartsDatabase::GetCarPart(name);
        // An empty name means that nothing is fitted and passes silently. A known part under the
        // wrong category is reported just like an unknown one.
        if (!name.empty() && (!part || part->Category() != category))
            Log::Warning("[PlayerSetup] The stored part '{}' is not in the catalogue under {}; it is not fitted.", name,
                         category);
    };
    for (const CarPartType category : k_SinglePartCategories)
        check(GetPartName(category), category);
    for (const SkillSlot slot : k_SkillSlots)
        check(GetPartName(slot), CarPartType::Skills);
    check(m_PlayerData->Skills.Horn, CarPartType::Skills);
    check(m_PlayerData->Skills.Lights, CarPartType::Skills);

    if (std::ranges::all_of(k_SinglePartCategories, [this](auto category) { return GetPartName(category).empty(); }))
        Log::Warning("[PlayerSetup] The stored PlayerData names no part; the truck stays bare.");
}

PlayerData PlayerSetup::StartingRecord() const {
    using Core::GameplaySetup;
    return {Configuration, GameplaySetup::CurrencyStartingCoins(), GameplaySetup::CurrencyStartingScrap(), {}, {}};
}

// Parts and paint come from Configuration, the rest from the record passed in. The caller thereby
// decides whether the stored or the cached wallet survives.
PlayerData PlayerSetup::RecordKeeping(const PlayerData& walletAndLists) const {
    return {Configuration, walletAndLists.Currency_Coins, walletAndLists.Currency_Scrap, walletAndLists.ReadyParts,
            walletAndLists.UnlockedCarParts};
}

// Takes the wallet and lists from the store and not from the cache, so that coins which another
// copy has earned or spent meanwhile are not undone. With an empty store it falls back to
// WriteConfiguration.
void PlayerSetup::SaveConfiguration() {
    const std::optional<PlayerData> stored = PlayerDataLoader::LoadData();
    if (!stored)
        return WriteConfiguration();
    if (!m_PlayerData) {
        Log::Error("[PlayerSetup] SaveConfiguration called before PlayerData was loaded on '{}', keeping the stored "
                   "save instead of overwriting it with defaults.",
                   Name());
        // Configuration is not stored by this call, but the cache is now filled, so the next call
        // saves it.
        m_PlayerData = stored;
        return;
    }
    m_PlayerData = RecordKeeping(*stored);
    PersistPlayerData();
}

void PlayerSetup::WriteConfiguration() {
    // Without a cached record the wallet starts anew. The store is not read here, so whatever it
    // holds is replaced.
    m_PlayerData = m_PlayerData ? RecordKeeping(*m_PlayerData) : StartingRecord();
    PersistPlayerData();
}

void PlayerSetup::SaveDefaultConfiguration() {
    // Starts from an empty configuration, so a category without a default part stays empty. The
    // cached wallet and lists are kept, and the models are not rebuilt.
    Configuration = {};
    for (const CarPartType category : k_SinglePartCategories)
        if (const CarPart* part = CarPartsDatabase::GetDefaultCarPart(category))
            Configuration.SetPart(category, part->Setting());
    WriteConfiguration();
}

void PlayerSetup::PersistPlayerData() const {
    PlayerDataLoader::SaveData(m_PlayerData);
}

// The mutation gets a copy of the newest record: the stored one, else the cached one, else a
// starting one. Its result goes to the cache before PersistPlayerData, which writes whatever is
// cached. Configuration is not touched, so a part changed only here is overwritten by the next
// SaveConfiguration.
PlayerData PlayerSetup::MutateStoredData(const std::function<void(PlayerData&)>& mutation) {
    PlayerData data = ReadStoredOrCachedData().value_or(StartingRecord());
    mutation(data);
    m_PlayerData = data;
    PersistPlayerData();
    return data;
}

std::optional<PlayerData> PlayerSetup::ReadStoredOrCachedData() const {
    const std::optional<PlayerData> stored = PlayerDataLoader::LoadData();
    return stored ? stored : m_PlayerData;
}

std::string PlayerSetup::GetPartName(CarPartType category) const {
    return m_PlayerData ? m_PlayerData->GetPartName(category) : std::string();
}

std::string PlayerSetup::GetPartName(SkillSlot skillSlot) const {
    return m_PlayerData ? m_PlayerData->Skills.GetSkillName(skillSlot) : std::string();
}

bool PlayerSetup::ContainsPart(const CarPart* carPart) const {
    if (!carPart || !carPart->Setting())
        return false;
    // Skills are looked for in the skill slots; other categories hold one part each, so comparing
    // the name is enough.
    if (carPart->Category() == CarPartType::Skills)
        return IsSkillApplied(carPart->Name());
    return carPart->Name() == GetPartName(carPart->Category());
}

bool PlayerSetup::IsSkillApplied(std::string_view skillPartName) const {
    return m_PlayerData && m_PlayerData->Skills.IsInSlot(skillPartName);
}

// The configuration must change before the save, since the saved record is built from it. The
// models stay as they are until the configuration is applied.
void PlayerSetup::ApplySkill(SkillSlot skillSlot, std::string_view skillPartName) {
    Configuration.ApplySkill(skillSlot, FindSkill(skillPartName));
    SaveConfiguration();
}

void PlayerSetup::ApplyHorn(std::string_view skillPartName) {
    Configuration.ApplyHorn(FindSkill(skillPartName));
    SaveConfiguration();
}

void PlayerSetup::ApplyDefaultLights(std::string_view skillPartName) {
    Configuration.ApplyLights(FindSkill(skillPartName));
    SaveConfiguration();
}

void PlayerSetup::UninstallSkill(const CarPart* carPart) {
    if (!carPart)
        return;
    // Clears each slot that holds this part's setting. The horn and the lights are kept outside
    // these slots and stay fitted.
    for (const SkillSlot slot : k_SkillSlots)
        if (Configuration.GetSkill(slot) == carPart->Setting())
            Configuration.SkillsSetup.SetSkill(slot, nullptr);
    SaveConfiguration();
}

} // namespace game
