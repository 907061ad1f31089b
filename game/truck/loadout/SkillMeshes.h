// The places on a truck whose meshes are replaced while a mesh-based skill is fitted.
#pragma once

#include "game/truck/parts/SkillSetting.h"

#include <map>

namespace engine {
class MeshRenderer;
}

namespace game {

class SkillMeshes {
    DESCRIBED(SkillMeshes)

    using MeshFilters = std::vector<Ref<MeshRenderer>>;

    // Remembers what the places show without a skill.
    void GatherDefaultMeshes(bool forceRegather);
    void ClearSkillMeshes();
    // Where two skills share a place, the one of higher priority is shown.
    void Show(std::vector<Ref<SkillSetting>> skills, std::optional<Layer> overrideLayer);

    const MeshFilters* GetMeshFiltersToReplace(SkillType skillType) const; // null for a skill without places
    MeshFilters AllMeshFilters() const;                                    // in the order of SkillType

private:
    struct Place {
        SkillType type;
        MeshFilters SkillMeshes::* filters;
    };
    static std::span<const Place> Places();

    void GatherDefaultMeshesForSingleSkill(SkillType skillType);
    void ClearMeshesSingleSkill(SkillType skillType);
    static void ApplyMeshes(std::span<const Ref<Mesh>> meshes, const MeshFilters& meshFilters,
                            std::optional<Layer> overrideLayer);

    MeshFilters m_LightsMeshFilters, m_RamMeshFilters, m_DetectorMeshFilters, m_StickyTiresMeshFilters;
    MeshFilters m_DizzyBossMeshFilters, m_SlowerBossMeshFilters, m_RatioBossMeshFilters;

    std::map<SkillType, std::vector<Ref<Mesh>>> m_DefaultMeshes;
};

} // namespace game
