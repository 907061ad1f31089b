/*
 * Shows skills by swapping meshes on renderers that are already part of the truck. A table ties
 * each skill type to its list of renderers. The default meshes are gathered once, and each Show
 * puts them back before it lays the active skills' meshes over them. GatherDefaultMeshes therefore
 * has to run before the first Show, or there is nothing to go back to.
 */
#include "game/truck/loadout/SkillMeshes.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace game {

DESCRIBE(SkillMeshes) {
    FIELD(m_LightsMeshFilters);
    FIELD(m_RamMeshFilters);
    FIELD(m_DetectorMeshFilters);
    FIELD(m_StickyTiresMeshFilters);
    FIELD(m_DizzyBossMeshFilters);
    FIELD(m_SlowerBossMeshFilters);
    FIELD(m_RatioBossMeshFilters);
}

std::span<const SkillMeshes::Place> SkillMeshes::Places() {
    static constexpr Place k_Places[] = {
        {SkillType::Ram, &SkillMeshes::m_RamMeshFilters},
        {SkillType::Detector, &SkillMeshes::m_DetectorMeshFilters},
        {SkillType::UVLights, &SkillMeshes::m_LightsMeshFilters},
        {SkillType::StickyTires, &SkillMeshes::m_StickyTiresMeshFilters},
        {SkillType::DizzyBoss, &SkillMeshes::m_DizzyBossMeshFilters},
        {SkillType::SlowerBoss, &SkillMeshes::m_SlowerBossMeshFilters},
        {SkillType::RatioBoss, &SkillMeshes::m_RatioBossMeshFilters},
    };
    // Stops the build if a mesh-based skill that isn't predefined has no place in the table, or
    // more than one.
    static_assert(std::ranges::all_of(k_SkillTraits, [](const SkillTraits& skill) {
        return !skill.isMeshBased || skill.isPredefined || std::ranges::count(k_Places, skill.type, &Place::type) == 1;
    }));
    return k_Places;
}

// Null for a skill without a place. Callers that pass a type taken from Places may use the result
// unchecked.
const SkillMeshes::MeshFilters* SkillMeshes::GetMeshFiltersToReplace(SkillType skillType) const {
    const auto place = std::ranges::find(Places(), skillType, &Place::type);
    return place != Places().end() ? &(this->*place->filters) : nullptr;
}

SkillMeshes::MeshFilters SkillMeshes::AllMeshFilters() const {
    MeshFilters all;
    for (const Place& place : Places())
        std::ranges::copy(this->*place.filters, std::back_inserter(all));
    return all;
}

// Does nothing if defaults are held already, unless forced.
void SkillMeshes::GatherDefaultMeshes(bool forceRegather) {
    if (!m_DefaultMeshes.empty()) {
        if (!forceRegather)
            return;
        ClearSkillMeshes(); // or a skill that is on the truck would stay there for good
    }
    m_DefaultMeshes.clear();
    for (const Place& place : Places())
        GatherDefaultMeshesForSingleSkill(place.type);
}

void SkillMeshes::GatherDefaultMeshesForSingleSkill(SkillType skillType) {
    std::vector<Ref<Mesh>>& meshes = m_DefaultMeshes[skillType];
    // A missing renderer still adds a null, so that mesh i keeps belonging to renderer i when
    // ApplyMeshes puts the defaults back.
    for (const Ref<MeshRenderer>& filter : *GetMeshFiltersToReplace(skillType))
        meshes.push_back(filter ? filter->mesh : nullptr);
}

void SkillMeshes::ClearSkillMeshes() {
    for (const Place& place : Places())
        ClearMeshesSingleSkill(place.type);
}

void SkillMeshes::ClearMeshesSingleSkill(SkillType skillType) {
    const auto found = m_DefaultMeshes.find(skillType);
    if (found == m_DefaultMeshes.end())
        return Log::Warning("m_DefaultMeshes don't contains type defined: {}", skillType);
    ApplyMeshes(found->second, *GetMeshFiltersToReplace(skillType), std::nullopt);
}

// The given skills replace those shown before; they don't add to them.
void SkillMeshes::Show(std::vector<Ref<SkillSetting>> skills, std::optional<Layer> overrideLayer) {
    ClearSkillMeshes();
    std::erase_if(skills, [](const Ref<SkillSetting>& skill) { return !skill || !skill->IsMeshBasedSkill(); });
    // Lower priorities go first, so where two skills reach the same renderer the higher one is
    // laid on last and stays. The stable sort keeps the given order among equals.
    std::ranges::stable_sort(skills, {}, [](const auto& skill) { return TraitsOf(skill->GrantedSkill).meshPriority; });
    for (const Ref<SkillSetting>& skill : skills)
        if (const MeshFilters* filters = GetMeshFiltersToReplace(skill->GrantedSkill))
            ApplyMeshes(skill->Meshes, *filters, overrideLayer);
}

// Pairs meshes and renderers by index. Renderers beyond the last mesh are emptied: with 2 meshes
// for 3 renderers, the third shows nothing. Without a layer, the objects keep the one they have.
void SkillMeshes::ApplyMeshes(std::span<const Ref<Mesh>> meshes, const MeshFilters& meshFilters,
                              std::optional<Layer> overrideLayer) {
    for (size_t i = 0; i < meshFilters.size(); ++i) {
        if (!meshFilters[i])
            continue;
        meshFilters[i]->mesh = i < meshes.size() ? meshes[i] : nullptr;
        if (overrideLayer)
            meshFilters[i]->GetObject().SetLayer(*overrideLayer);
    }
}

} // namespace game
