// PlayerSetup: fitting the parts that the record names, and showing their models.
#include "engine/physics/SphereCollider.h"
#include "engine/render/MeshRenderer.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/loadout/CargoAreaMarker.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

namespace {

// What lies under the bonnet or the floor is seen in the garage only.
bool SkipInstantiateInGameplay(CarPartType category) {
    using enum CarPartType;
    // CargoSpace is listed too, but ApplyCargoSpace overrides this by forcing its model.
    return std::ranges::count(std::array{Engine, Steering, Suspension, Brakes, CargoSpace}, category) > 0;
}

void ClearInstance(Ref<Object>& instance) {
    if (instance)
        instance->Destroy();
    instance = nullptr;
}

} // namespace

// Rebuilds the truck from the names in m_PlayerData: old models go, then parts, horn and skills
// are fitted, then paint and dither. It also puts back whatever a preview changed in Configuration
// for the parts and skill slots. Without player data nothing is touched, not even the old models.
void PlayerSetup::ApplyConfiguration(LayerOverride overrideLayer, const MaterialMapping& matToSourceMat) {
    if (!m_PlayerData)
        return;
    ClearAllInstantiatedParts();
    // Uncovers the body before new parts and paint arrive; ApplyPackingBodyDither below remembers
    // the materials afresh and covers them again.
    SetPackingBodyFull();

    for (const CarPartType category : k_SinglePartCategories)
        if (category != CarPartType::BodyColor)
            ApplyConfigurationCarPart(category, GetPartName(category), overrideLayer, {}, false);
    // The horn has to come before the skills: a skill that grants HornModded removes the horn's
    // model in ApplyCarPart, and in the other order both would be shown.
    ApplyHorn(m_PlayerData->Skills.Horn, overrideLayer);
    for (const SkillSlot slot : k_SkillSlots)
        ApplyConfigurationSkill(slot, GetPartName(slot), overrideLayer);
    // Reads the skills from Configuration, so it must follow the loop that sets them.
    RefreshSkillMeshes(overrideLayer, nullptr, std::nullopt);

    // The paint comes last, to cover all that was added.
    ApplyConfigurationCarPart(CarPartType::BodyColor, m_PlayerData->BodyColor, overrideLayer, matToSourceMat, false);
    // The dither remembers the materials it covers, so it has to wait until the paint is on.
    ApplyPackingTrunkDither();
    ApplyPackingBodyDither();
    OnConfigurationUpdated.Raise(Configuration);
}

void PlayerSetup::ClearAllInstantiatedParts() {
    // Walks over a copy of the list, since destroying a model may change the container's own
    // children.
    for (const Ref<Object>& model : std::vector(m_CarBodyContainer->Children())) {
        // Marked first, so that RecolorAddedElementsToCurrentBrighness passes over a bed that is
        // on its way out.
        if (const Ref<CargoAreaMarker> marker = model->Get<CargoAreaMarker>())
            marker->IsMarkedForDestruction = true;
        model->Destroy();
    }
    // The models are gone with the container's children, so the references are just dropped here.
    m_CurrentInstances.clear();
    m_CurrentSkillInstances.clear();
    m_HornInstance = m_SkillPreviewInstance = m_PackingBodyWireframeInstance = nullptr;
}

// Fits one part into Configuration and onto the truck. An unknown name, or a part of another
// category, counts as no part: the setting becomes null and a model fitted earlier is removed.
// Skills don't come this way but through ApplyConfigurationSkill.
void PlayerSetup::ApplyConfigurationCarPart(CarPartType category, std::string_view partName,
                                            LayerOverride overrideLayer, const MaterialMapping& matToSourceMat,
                                            bool isPreview) {
    const CarPart* part = CarPartsDatabase::GetCarPart(partName);
    if (part && part->Category() != category)
        part = nullptr;
    Configuration.SetPart(category, part ? part->Setting() : nullptr);

    switch (category) {
    case CarPartType::Engine:
    case CarPartType::Steering:
    case CarPartType::Suspension:
    case CarPartType::Brakes:
        ApplyCarPart(part, overrideLayer, m_CurrentInstances[category], false);
        break;
    case CarPartType::CarBody:
        ApplyCarPart(part, overrideLayer, m_CurrentInstances[category], false);
        // The stock body stands in whenever no body model was made, be it for want of a part or of
        // its asset.
        if (m_StockBody)
            m_StockBody->SetActive(!PartInstance(category));
        break;
    case CarPartType::Wheels:
        // Without tire settings the wheels keep the meshes and sizes they have.
        if (Configuration.Tires)
            ReplaceTireMeshes(*Configuration.Tires);
        break;
    case CarPartType::BodyColor:
        ApplyCarColor(Configuration.BodyColor, matToSourceMat, true);
        break;
    case CarPartType::CargoSpace:
        ApplyCargoSpace(part, overrideLayer, isPreview);
        break;
    default:
        break;
    }
}

// Replaces the model held in instance, which is one of the slots kept by PlayerSetup. The old
// model goes in any case, so passing null for carPart just empties the slot. The slot also stays
// empty if the part has no asset or is hidden outside the garage.
void PlayerSetup::ApplyCarPart(const CarPart* carPart, LayerOverride overrideLayer, Ref<Object>& instance,
                               bool forceInstantiate) {
    ClearInstance(instance);
    if (!carPart)
        return;
    // The modded horn takes the place of the plain one, even if its own model is not shown.
    const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(carPart);
    if (skill && skill->GrantedSkill == SkillType::HornModded)
        ClearInstance(m_HornInstance);

    const bool isHidden = SkipInstantiateInGameplay(carPart->Category()) && !m_GarageSetup && !forceInstantiate;
    if (!carPart->GetAsset() || isHidden)
        return;
    instance = carPart->GetAsset()->Copy(m_CarBodyContainer);
    if (overrideLayer)
        for (const Ref<MeshRenderer>& renderer : instance->FindAllInChildren<MeshRenderer>(Search::IncludeInactive))
            renderer->GetObject().SetLayer(*overrideLayer);
}

// Mesh, collider and wheel controller are changed together, so that what is seen and what rolls
// keep the same size.
void PlayerSetup::ReplaceTireMeshes(const TireSettings& tires) {
    for (const Ref<MeshRenderer>& filter : m_WheelMeshFilters)
        if (filter)
            filter->mesh = tires.GetMesh();
    for (const Ref<SphereCollider>& collider : m_WheelColliders) {
        if (collider) {
            collider->SetRadius(tires.ColliderRadius());
            collider->SetCenter(tires.ColliderCenter());
        }
    }
    for (const Ref<WheelController>& wheel : m_WheelControllers) {
        if (wheel) {
            wheel->SetRadius(tires.WheelControllerRadius());
            wheel->visualPositionOffset = tires.VisualOffset();
        }
    }
}

void PlayerSetup::ApplyCargoSpace(const CarPart* carPart, LayerOverride overrideLayer, bool isPreview) {
    Ref<Object>& bed = m_CurrentInstances[CarPartType::CargoSpace];
    // Has to happen before ApplyCarPart destroys the old bed, while the marker can still be
    // reached.
    if (m_CargoAreaMarker)
        m_CargoAreaMarker->IsMarkedForDestruction = true;
    // Forced, because the bed is needed outside the garage as well, though its category is on the
    // hidden list.
    ApplyCarPart(carPart, overrideLayer, bed, true);
    m_CargoAreaMarker = bed ? bed->Get<CargoAreaMarker>() : nullptr;
    ApplyPackingBodyWireframe(Configuration.CargoSpace, isPreview);
}

// Shown while packing, and in the garage during a preview. Call it after the bed has been made,
// since the wireframe copies the bed's pose and scale.
void PlayerSetup::ApplyPackingBodyWireframe(Ref<CargoSpaceSettings> cargoSettings, bool isPreview) {
    ClearInstance(m_PackingBodyWireframeInstance);
    const bool isShown = m_PackingSetup || (m_GarageSetup && isPreview);
    if (!cargoSettings || !cargoSettings->PackingBodyWireframe || !isShown)
        return;
    m_PackingBodyWireframeInstance = cargoSettings->PackingBodyWireframe->Copy(m_CarBodyContainer);
    if (const Ref<Object> bed = PartInstance(CarPartType::CargoSpace)) {
        m_PackingBodyWireframeInstance->SetLocalPose(bed->LocalPosition(), bed->LocalRotation());
        m_PackingBodyWireframeInstance->SetLocalScale(bed->LocalScale());
    }
}

// A part that is no skill empties the slot, both its model and its entry in Configuration.
void PlayerSetup::ApplyConfigurationSkill(SkillSlot skillSlot, std::string_view partName, LayerOverride overrideLayer) {
    const CarPart* part = CarPartsDatabase::GetCarPart(partName);
    const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(part);
    ApplyCarPart(skill ? part : nullptr, overrideLayer, m_CurrentSkillInstances[skillSlot], false);
    Configuration.SkillsSetup.SetSkill(skillSlot, skill);
}

// An empty name leaves the present horn, its range and its model as they are. A name that is no
// skill does remove the model and clears the horn in Configuration, but the range stays.
void PlayerSetup::ApplyHorn(std::string_view partName, LayerOverride overrideLayer) {
    if (partName.empty())
        return;
    const CarPart* part = CarPartsDatabase::GetCarPart(partName);
    const Ref<SkillSetting> horn = CarPart::SettingOf<SkillSetting>(part);
    if (horn)
        m_HornRange = horn->HornRange;
    ApplyCarPart(horn ? part : nullptr, overrideLayer, m_HornInstance, false);
    Configuration.ApplyHorn(horn);
}

// Shows the meshes of the slotted skills plus the previewed one. With no slot to skip, each slot
// differs from the empty optional and all are taken. Empty slots add nulls, which Show drops.
void PlayerSetup::RefreshSkillMeshes(LayerOverride overrideLayer, Ref<SkillSetting> previewSkill,
                                     std::optional<SkillSlot> skillSlotToSkip) {
    std::vector<Ref<SkillSetting>> skills;
    for (const SkillSlot slot : k_SkillSlots)
        if (slot != skillSlotToSkip)
            skills.push_back(Configuration.GetSkill(slot));
    // Last in the list, so that it wins over a slotted skill of equal mesh priority.
    skills.push_back(previewSkill);
    m_SkillMeshes.Show(std::move(skills), overrideLayer);
}

// Shows a part without writing it to the player data. For categories other than Skills,
// Configuration does take the previewed part, until ApplyConfiguration fits the recorded ones
// again.
void PlayerSetup::PreviewConfiguration(CarPartType category, std::string_view partName, LayerOverride overrideLayer,
                                       std::optional<SkillSlot> skillSlotToHide, const MaterialMapping& matToSource) {
    if (category != CarPartType::Skills)
        ApplyConfigurationCarPart(category, partName, overrideLayer, matToSource, true);
    else if (!PreviewSkill(partName, overrideLayer, skillSlotToHide))
        return;
    // A new model comes in its own materials and needs the truck's colour. BodyColor has been
    // painted already by ApplyConfigurationCarPart.
    if (category != CarPartType::BodyColor)
        ApplyCarColor(Configuration.BodyColor, matToSource, false);
}

// Whether the truck is to be painted afterwards.
bool PlayerSetup::PreviewSkill(std::string_view partName, LayerOverride overrideLayer,
                               std::optional<SkillSlot> skillSlotToHide) {
    // Starts from the recorded loadout, which also clears away an earlier preview.
    ApplyConfiguration(overrideLayer);
    const CarPart* part = CarPartsDatabase::GetCarPart(partName);
    const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(part);
    if (!skill) {
        Log::Warning("Missing Skill in CarPartsDatabase: {}", partName);
        return false;
    }
    if (IsSkillApplied(partName))
        return true;
    // Predefined skills take no slot, so there is nothing to hide; of these, a horn is put on
    // directly.
    if (skill->IsPredefinedSkill()) {
        if (skill->GrantedSkill == SkillType::Horn)
            ApplyHorn(partName, overrideLayer);
        return false;
    }
    // The hidden slot loses its model here and its meshes in RefreshSkillMeshes, so the previewed
    // skill appears in its stead. Configuration keeps the slotted skill.
    if (skillSlotToHide)
        ClearInstance(m_CurrentSkillInstances[*skillSlotToHide]);
    ApplyCarPart(part, overrideLayer, m_SkillPreviewInstance, false);
    RefreshSkillMeshes(overrideLayer, skill, skillSlotToHide);
    return true;
}

// Looks up with find, so that asking for a part doesn't add an empty entry to the map.
Ref<Object> PlayerSetup::PartInstance(CarPartType category) const {
    const auto found = m_CurrentInstances.find(category);
    return found == m_CurrentInstances.end() ? nullptr : found->second;
}

Ref<Object> PlayerSetup::GetSkillInstance(SkillSlot skillSlot) const {
    const auto found = m_CurrentSkillInstances.find(skillSlot);
    return found == m_CurrentSkillInstances.end() ? nullptr : found->second;
}

} // namespace game
