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

namespace {

constexpr std::array k_SkillsWithPlaces{SkillType::Ram,         SkillType::Detector,  SkillType::UVLights,
                                        SkillType::StickyTires, SkillType::DizzyBoss, SkillType::SlowerBoss,
                                        SkillType::RatioBoss};

int GetSkillMeshPriority(SkillType skillType) {
    switch (skillType) {
    case SkillType::UVLights:
        return 10;
    case SkillType::Detector:
        return 20;
    case SkillType::StickyTires:
        return 30;
    case SkillType::Ram:
        return 40;
    case SkillType::DizzyBoss:
        return 50;
    case SkillType::SlowerBoss:
        return 60;
    case SkillType::RatioBoss:
        return 70;
    default:
        return 0;
    }
}

} // namespace

const SkillMeshes::MeshFilters* SkillMeshes::GetMeshFiltersToReplace(SkillType skillType) const {
    switch (skillType) {
    case SkillType::Ram:
        return &m_RamMeshFilters;
    case SkillType::Detector:
        return &m_DetectorMeshFilters;
    case SkillType::UVLights:
        return &m_LightsMeshFilters;
    case SkillType::StickyTires:
        return &m_StickyTiresMeshFilters;
    case SkillType::DizzyBoss:
        return &m_DizzyBossMeshFilters;
    case SkillType::SlowerBoss:
        return &m_SlowerBossMeshFilters;
    case SkillType::RatioBoss:
        return &m_RatioBossMeshFilters;
    default:
        return nullptr;
    }
}

SkillMeshes::MeshFilters SkillMeshes::AllMeshFilters() const {
    MeshFilters all;
    for (const SkillType type : k_SkillsWithPlaces)
        std::ranges::copy(*GetMeshFiltersToReplace(type), std::back_inserter(all));
    return all;
}

void SkillMeshes::GatherDefaultMeshes(bool forceRegather) {
    if (!forceRegather && !m_DefaultMeshes.empty())
        return;
    m_DefaultMeshes.clear();
    for (const SkillType type : k_SkillsWithPlaces)
        GatherDefaultMeshesForSingleSkill(type);
}

void SkillMeshes::GatherDefaultMeshesForSingleSkill(SkillType skillType) {
    std::vector<Ref<Mesh>>& meshes = m_DefaultMeshes[skillType];
    for (const Ref<MeshRenderer>& filter : *GetMeshFiltersToReplace(skillType))
        meshes.push_back(filter ? filter->mesh : nullptr);
}

void SkillMeshes::ClearSkillMeshes() {
    for (const SkillType type : k_SkillsWithPlaces)
        ClearMeshesSingleSkill(type);
}

void SkillMeshes::ClearMeshesSingleSkill(SkillType skillType) {
    const auto found = m_DefaultMeshes.find(skillType);
    if (found == m_DefaultMeshes.end())
        return Log::Warning("m_DefaultMeshes don't contains type defined: {}", skillType);
    ApplyMeshes(found->second, *GetMeshFiltersToReplace(skillType), std::nullopt);
}

void SkillMeshes::Show(std::vector<Ref<SkillSetting>> skills, std::optional<Layer> overrideLayer) {
    ClearSkillMeshes();
    std::erase_if(skills, [](const Ref<SkillSetting>& skill) { return !skill || !skill->IsMeshBasedSkill(); });
    std::ranges::stable_sort(skills, {}, [](const auto& skill) { return GetSkillMeshPriority(skill->GrantedSkill); });
    for (const Ref<SkillSetting>& skill : skills)
        if (const MeshFilters* filters = GetMeshFiltersToReplace(skill->GrantedSkill))
            ApplyMeshes(skill->Meshes, *filters, overrideLayer);
}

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
