// Compares a trace of pipeline states with what the catalogue generates, so that the catalogue can be completed.
#pragma once

#include "engine/render/warmup/PipelineStates.h"
#include "game/performance/warmup/ShaderWarmupVariants.h"

namespace game::Core {

class WarmupTargets;

class PsoTraceDiff {
public:
    PsoTraceDiff(const PipelineStates& trace, const ShaderWarmupVariants& catalogue, WarmupTargets& targets);

    std::string Summary() const;
    const std::string& Details() const { return m_Details; } // empty if nothing is missing

    // The groups of fields in which the two differ.
    static std::vector<std::string_view> Differences(const GraphicsState& a, const GraphicsState& b);
    static std::string Describe(const GraphicsState& state);

private:
    void Compare(const PipelineVariant& traced, const Shader& shader, bool isListed);
    void Compare(const GraphicsState& traced, const std::vector<GraphicsState>& generated, const std::string& label);
    std::vector<std::string> KeywordsThatCount(const PipelineVariant& traced) const;

    const PipelineStates& m_Trace;
    std::unique_ptr<PipelineStates> m_Generated;
    int m_Unlisted = 0, m_MissingVariants = 0, m_MissingStates = 0, m_MatchedStates = 0, m_NeverTraced = 0;
    std::string m_Details;
};

} // namespace game::Core
