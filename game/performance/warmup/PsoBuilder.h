// Turns entries of the catalogue into pipeline states, for the graphics interfaces that have such.
#pragma once

#include "engine/render/warmup/PipelineStates.h"
#include "game/performance/warmup/ShaderWarmupVariants.h"
#include "game/performance/warmup/WarmupTargets.h"

namespace game::Core {

class PsoBuilder {
public:
    static constexpr std::string_view UnnamedPassPrefix = "<Unnamed Pass ";
    static constexpr int NoForcedCull = -1;

    struct Added {
        int variants = 0, states = 0, skipped = 0;
    };
    // Is asked for each variant's key, and says whether it is to be added.
    using KeyFilter = std::function<bool(const std::string& key)>;

    static bool PsoApi();
    static std::unique_ptr<PipelineStates> NewCollection();

    PsoBuilder(const ShaderWarmupVariants& catalogue, WarmupTargets& targets)
        : m_Catalogue(catalogue), m_Targets(targets) {}

    Added AddPsoVariants(PipelineStates& collection, const Shader& shader,
                         const ShaderWarmupVariants::EntryList& entries, const KeyFilter& takes = {}) const;
    // -1 if the shader has no such pass.
    static int ResolvePassIndex(const Shader& shader, const VariantEntry& entry);

private:
    static bool IsUnnamed(std::string_view passName) {
        return passName.empty() || passName.starts_with(UnnamedPassPrefix);
    }
    static std::vector<WarmupTarget> PsoTargetsFor(VariantKind kind);
    GraphicsState BuildState(const ShaderPass& pass, const VertexLayout& layout, const RenderStateDef& def,
                             WarmupTarget target, VariantKind kind) const;

    const ShaderWarmupVariants& m_Catalogue;
    WarmupTargets& m_Targets;
};

} // namespace game::Core
