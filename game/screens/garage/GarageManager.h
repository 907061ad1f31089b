// The garage's stage: a second copy of the truck on which parts are tried and fitted, and the camera that shows them.
// It is active only during a visit, while game time stands still. Whatever is fitted is saved at once.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/foundation/kinds/SkillType.h"
#include "game/screens/garage/stage/BaseGarageViewSetup.h"
#include "game/screens/garage/stage/GarageHighlight.h"

#include <map>

namespace engine {
class Animator;
class RigidBody;
class Tween;
} // namespace engine

namespace game {

class CamberController;
class CarPart;
class GarageCamera;
class PlayerSetup;
class VehicleController;
struct CarSettingsSetup;

class GarageManager final : public Component {
    DESCRIBED(GarageManager)

    static constexpr Layer PackingLayerId = Layer::Packing3D;

    static Ref<GarageManager> Instance(); // also while the stage is inactive
    static void InvokeGarageClosed();

    Ref<Animator> CarBodyAnimator() const { return m_CarBodyAnimator; }
    Ref<RigidBody> CarRigidbody() const;
    CarPartType ShownCategory() const { return m_ShownCategory; }

    // Takes any preview off the truck, and turns to that category; among skills, only to one with a view of its own.
    void AdjustView(CarPartType category, SkillType skillType);
    void RefreshOverrideMaterials(CarPartType currentCategory);
    Ref<Material> GetSourceMaterial(Ref<Material> material) { return m_Highlight.SourceOf(material); }

    void PreviewCarPart(CarPartType category, const std::string& partName);
    void PreviewSkill(const std::string& partName, std::optional<SkillSlot> skillSlotToHide = {});

    void ApplyConfiguration(); // with the part that is being previewed
    void ApplyConfiguration(SkillSlot skillSlot, const std::string& skillPartName);
    void ApplyHorn(const std::string& skillPartName);
    void ApplyDefaultLights(const std::string& skillPartName);
    void UninstallSkill(const CarPart* carPart);
    void UnlockPart(const std::string& partName);

    // In GarageManagerSettle.cpp. Once the car show is over, the truck drops onto its springs after every change.
    void OnCarShowAnimationFinished();
    void SettleCar(bool liftForEffect);

    Ref<game::PlayerSetup> PlayerSetup;
    Event<const std::string&> CarPartUnlocked;
    Event<> GarageClosed;
    // Set by whoever opens a visit, and used up when it closes.
    Ref<Object> RespawnPoint, DroppedCargoZone;

private:
    void OnCreate() override;
    void Initialization();
    void BuildViewSetups();
    void ShowStoredLoadout();
    void OnConfigurationUpdated(const CarSettingsSetup&) { SettleCar(false); }
    void UseUnscaledTime(Object& root);

    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;
    Routine EndCarShowAtTheLatest();
    float FindFloorHeight() const;
    void StartSettle(bool liftForEffect);
    void StepWheels();

    Ref<GarageCamera> m_Camera;
    Ref<GarageViewConfiguration> m_DefaultGarageViewConfiguration;
    std::vector<Ref<GarageViewConfiguration>> m_GarageViewConfigurations, m_SkillsGarageViewConfigurations;
    Ref<Animator> m_CarBodyAnimator;
    float m_SettleLiftHeight = 0.12f, m_SettleCompression = 0.03f; // m
    float m_SettleDropDuration = 0.18f;
    float m_SettleFrequencyScale = 2.6f, m_SettleDampingScale = 0.5f;
    Ref<Material> m_OverlayMaterial;
    std::vector<Ref<Object>> m_CarPartsToRemoveInstances;
    WiredEvent<> m_OnGarageClosed;

    static inline Ref<GarageManager> m_Instance;
    std::map<CarPartType, std::unique_ptr<BaseGarageViewSetup>> m_GarageViewSetups;
    std::map<SkillType, Ref<GarageViewConfiguration>> SkillsGarageViewConfigurationsLookup;
    CarPartType m_PreviousCategory = CarPartType::None; // whose view was snapped in last
    CarPartType m_ShownCategory = CarPartType::None;
    GarageHighlight m_Highlight;

    Ref<Tween> m_SettleTween;
    bool m_CarShowFinished = false;
    float m_FloorHeight = 0, m_HeightOffset = 0;
    std::optional<float> m_AnimatedBaseHeight; // where the car show left the truck
    std::optional<bool> m_QueuedSettleLift;
    Ref<VehicleController> m_GarageVehicle;
    std::vector<Ref<CamberController>> m_CamberControllers;
};

} // namespace game
