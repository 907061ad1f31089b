// A truck's loadout: it keeps the saved record and the wallet, and builds the truck that the record describes.
//
// The truck on the road, the garage's copy and the packing view's copy each have one. The stored record is the one
// truth between them: every change reads it anew, changes it and writes it back at once.
// The sources are PlayerSetup.cpp (the record) and, in loadout/, PlayerSetupWallet, -Models and -Paint.
#pragma once

#include "engine/physics/RigidBody.h"
#include "game/truck/loadout/CarSettingsSetup.h"
#include "game/truck/loadout/MaterialCover.h"
#include "game/truck/loadout/PlayerData.h"
#include "game/truck/loadout/SkillMeshes.h"

namespace engine {
class MeshCollider;
class SphereCollider;
} // namespace engine

namespace game {

class CargoAreaMarker;
class CarPart;
class CarPreset;
class WheelController;

class PlayerSetup final : public Component {
    DESCRIBED(PlayerSetup)

    using Renderers = std::vector<Ref<Drawable>>;
    using LayerOverride = std::optional<Layer>; // the layer that new models move to
    // Gives the material that one of the garage's highlights stands for.
    using MaterialMapping = Delegate<Ref<Material>(Ref<Material>)>;

    static constexpr int k_CoinsPerScrap = 35;
    static constexpr Freeze FreezeAllBesidesPositionY = Freeze::PositionX | Freeze::PositionZ | Freeze::Rotation;

    // The record. Storing changes nothing on the truck until it is loaded again.
    void Init(std::string_view source);
    void LoadConfiguration(std::string_view source = "Editor");
    void LoadCleanConfiguration(); // the current configuration with a starting wallet; stores nothing
    void ApplyLoadedConfiguration();
    void SaveConfiguration();  // with the stored wallet and lists
    void WriteConfiguration(); // with the cached ones
    void SaveDefaultConfiguration();
    void PersistPlayerData() const;
    PlayerData MutateStoredData(const std::function<void(PlayerData&)>& mutation);
    std::optional<PlayerData> ReadStoredOrCachedData() const;

    // Of the cached record; empty and false without one.
    std::string GetPartName(CarPartType category) const;
    std::string GetPartName(SkillSlot skillSlot) const;
    bool ContainsPart(const CarPart* carPart) const;
    bool IsSkillApplied(std::string_view skillPartName) const;
    Ref<CarPreset> CustomCarPreset() const { return nullptr; }

    // These change the configuration and save it.
    void ApplySkill(SkillSlot skillSlot, std::string_view skillPartName);
    void ApplyHorn(std::string_view skillPartName);
    void ApplyDefaultLights(std::string_view skillPartName);
    void UninstallSkill(const CarPart* carPart);

    // The wallet. A gain that is negative or doesn't fit changes nothing.
    int MoneyValue() const { return m_PlayerData ? m_PlayerData->Currency_Coins : 0; }
    int ScrapValue() const { return m_PlayerData ? m_PlayerData->Currency_Scrap : 0; }
    void GainMoney(int value);
    void GainScrap(int value);
    bool CanPay(int coins, int scrap) const;
    bool TryPay(int coins, int scrap);
    bool CanExchangeScrap(int scrapDelta) const; // above 0 buys scrap, below sells it
    bool TryExchangeScrap(int scrapDelta);
    static void Pay(PlayerData& playerData, int coins, int scrap);
    void NotifyPaid(const PlayerData& playerData, int coins, int scrap) const;

    bool TryBuyCarPart(const CarPart& carPart); // also one that is owned already
    // False if it was unlocked before. A skill that is owned by that alone may be fitted at once.
    bool UnlockCarPart(const std::string& carPartName, bool notifyUnlocked);

    // The models. The first rebuilds all of them from the cached record; the second shows a part without storing it.
    void ApplyConfiguration(LayerOverride overrideLayer = {}, const MaterialMapping& matToSourceMat = {});
    void PreviewConfiguration(CarPartType category, std::string_view partName, LayerOverride overrideLayer = {},
                              std::optional<SkillSlot> skillSlotToHide = {}, const MaterialMapping& matToSource = {});
    const std::map<CarPartType, Ref<Object>>& CurrentInstances() const { return m_CurrentInstances; }
    const std::map<SkillSlot, Ref<Object>>& CurrentSkillInstances() const { return m_CurrentSkillInstances; }
    Ref<Object> GetSkillInstance(SkillSlot skillSlot) const;
    Ref<Object> HornInstance() const { return m_HornInstance; }
    float HornRange() const { return m_HornRange; } // m
    Ref<CargoAreaMarker> CargoArea() const { return m_CargoAreaMarker; }
    Ref<RigidBody> RigidbodyRef() const;

    // The paint.
    bool ForceBrightBodyColor() const { return m_GarageSetup || m_PackingSetup; }
    void ApplyBrightnessNow();
    void RecolorAddedElementsToCurrentBrighness(const MaterialReplacement& materialReplacement);
    Renderers GetAllRenderers(bool includeWheels) const;
    // Those of that category; the others go into totalCarRenderers.
    Renderers GetHighlightedRenderers(CarPartType currentCategory, Renderers& totalCarRenderers) const;

    // The packing view's copy is see-through. "Apply" also remembers what "Full" brings back.
    bool IsPackingDithered() const;
    bool IsPackingBodyDithered() const { return m_PackingSetup && m_PackingBodyDitherMaterial; }
    void ApplyPackingTrunkDither();
    void SetPackingTrunkDither() { m_TrunkCover.Cover(m_PackingTrunkDitherMaterial); }
    void SetPackingTrunkFull() { m_TrunkCover.Uncover(); }
    void ApplyPackingBodyDither();
    void SetPackingBodyDither() { m_BodyCover.Cover(m_PackingBodyDitherMaterial); }
    void SetPackingBodyFull() { m_BodyCover.Uncover(); }

    void Validate(Validation& validation) override;

    CarSettingsSetup Configuration; // as authored, it becomes a new game's record
    SceneBrightnessLevel CarBrightness = SceneBrightnessLevel::Bright;
    Ref<Object> SkyboxRoot;
    Ref<Collider> CargoCounterCollider;
    Ref<MeshCollider> MainCarCollider;

    Event<int> MoneyValueChanged, ScrapValueChanged; // the new count
    Event<const CarSettingsSetup&> OnConfigurationUpdated;

private:
    PlayerData StartingRecord() const;
    PlayerData RecordKeeping(const PlayerData& walletAndLists) const;
    void ReportUnknownParts() const;
    SkillType TryEquipPredefinedSkill(std::string_view carPartName);
    std::optional<SkillSlot> TryAutoEquipSlotSkill(std::string_view carPartName,
                                                   const std::optional<PlayerData>& currentData);

    void ClearAllInstantiatedParts();
    void ApplyConfigurationCarPart(CarPartType category, std::string_view partName, LayerOverride overrideLayer,
                                   const MaterialMapping& matToSourceMat, bool isPreview);
    void ApplyCarPart(const CarPart* carPart, LayerOverride overrideLayer, Ref<Object>& instance,
                      bool forceInstantiate);
    void ReplaceTireMeshes(const TireSettings& tires);
    void ApplyCargoSpace(const CarPart* carPart, LayerOverride overrideLayer, bool isPreview);
    void ApplyPackingBodyWireframe(Ref<CargoSpaceSettings> cargoSettings, bool isPreview);
    void ApplyConfigurationSkill(SkillSlot skillSlot, std::string_view partName, LayerOverride overrideLayer);
    void ApplyHorn(std::string_view partName, LayerOverride overrideLayer);
    void RefreshSkillMeshes(LayerOverride overrideLayer, Ref<SkillSetting> previewSkill,
                            std::optional<SkillSlot> skillSlotToSkip);
    bool PreviewSkill(std::string_view partName, LayerOverride overrideLayer, std::optional<SkillSlot> skillSlotToHide);
    Ref<Object> PartInstance(CarPartType category) const;

    void ApplyCarColor(Ref<BodyColorSettings> color, const MaterialMapping& matToSource, bool bodyRepainted);
    MaterialReplacement ReplacementFor(Ref<BodyColorSettings> color) const;
    Renderers WheelRenderers() const;

    bool m_SkipLoadFromPrefs = false; // the authored configuration is stored over the saved one
    bool m_GarageSetup = false, m_PackingSetup = false;
    Ref<Object> m_CarBodyContainer; // holds the parts' models and nothing else
    Ref<Object> m_StockBody;        // shown while the body part has no model of its own
    std::vector<Ref<MeshRenderer>> m_WheelMeshFilters;
    std::vector<Ref<SphereCollider>> m_WheelColliders;
    Renderers m_CarBodyRenderers, m_AdditionalMeshRenderers;
    SkillMeshes m_SkillMeshes;
    Ref<BodyColorSettings> m_BaseBodyColorSettings; // the paint that models are authored in
    Ref<Material> m_PackingTrunkDitherMaterial, m_PackingBodyDitherMaterial;

    std::optional<PlayerData> m_PlayerData; // as last loaded or changed by this copy
    std::vector<Ref<WheelController>> m_WheelControllers;
    std::map<CarPartType, Ref<Object>> m_CurrentInstances;
    std::map<SkillSlot, Ref<Object>> m_CurrentSkillInstances;
    Ref<Object> m_HornInstance, m_SkillPreviewInstance, m_PackingBodyWireframeInstance;
    Ref<CargoAreaMarker> m_CargoAreaMarker;
    float m_HornRange = 10;
    Ref<BodyColorSettings> m_AppliedBodyColorSettings;
    MaterialCover m_TrunkCover, m_BodyCover;
    mutable Ref<RigidBody> m_RigidbodyRef;
};

} // namespace game
