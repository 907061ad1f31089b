// On low quality levels, takes the shadows from meshes inside its box, and lets a few simple ones cast in their place.
#pragma once

#include "engine/render/Drawable.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
} // namespace engine

namespace game {

enum class ShadowCutRule {
    InsideVolume,          // all, but of those that only cast shadows just the covered ones
    CoveredByReplacements, // those that lie in the replacements' shadow
    ReplacedBySheet,       // all that can neither move nor break
};
DESCRIBE_ENUM(ShadowCutRule, InsideVolume, CoveredByReplacements, ReplacedBySheet)

enum class ShadowPreviewMode { ByQuality, ForceCut, ForceOriginal };
DESCRIBE_ENUM(ShadowPreviewMode, ByQuality, ForceCut, ForceOriginal)

class ShadowCutVolume final : public Component {
    DESCRIBED(ShadowCutVolume)

    ShadowPreviewMode Preview() const { return m_Preview; }
    void SetPreview(ShadowPreviewMode mode);
    void Refresh();
    void Apply(bool cut);
    // For authoring: lists the casters now, for good, and gives their number. The command "source" writes them out.
    int Bake();

    bool Applied() const { return m_Applied; }
    bool Baked() const { return m_Baked; }
    int CasterCount() const { return int(m_Casters.size()); }
    int ShadowOnlyCasterCount() const { return int(std::ranges::count(m_Modes, ShadowCasting::ShadowsOnly)); }

    void OnEnable() override;
    void OnDisable() override;

    Vec3 Size{100};
    ShadowCutRule Rule = ShadowCutRule::InsideVolume;
    float CoverageTolerance = 0.5f; // metres by which a caster may stick out from under the replacements
    int MaxQualityLevel = 1;
    Ref<Object> SearchRoot; // none: the root of its own tree
    std::vector<Ref<Object>> KeepRoots;
    std::vector<Ref<MeshRenderer>> Replacements; // each covers as a cube of 1 m would in its place

private:
    void OnQualityLevelChanged(int) { Refresh(); }
    void CollectCasters();
    bool Affects(MeshRenderer& renderer, const Vec3& sunDirection) const;
    bool IsCovered(const Bounds& bounds, const Vec3& sunDirection) const;

    std::vector<Ref<MeshRenderer>> m_Casters;
    std::vector<ShadowCasting> m_Modes; // as they were when listed
    bool m_Baked = false;

    ShadowPreviewMode m_Preview = ShadowPreviewMode::ByQuality;
    bool m_Collected = false, m_Applied = false;
};

} // namespace game
