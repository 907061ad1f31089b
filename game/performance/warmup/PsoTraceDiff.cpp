/*
 * Checks a recorded trace of pipeline states against the states that the catalogue would generate.
 * The constructor does all the work: it generates a collection for every shader, then looks up
 * each traced variant in it, and within a variant found there each traced state. What has no
 * counterpart is counted and written to m_Details, and Summary gives the counts. The trace is held
 * by reference, so it must live as long as Summary may be called.
 */
#include "game/performance/warmup/PsoTraceDiff.h"

#include "game/performance/warmup/PsoBuilder.h"

namespace game::Core {
namespace {

// The index comes from the trace and may lie outside the passes that the shader has now, so it is
// tested before use.
std::string PassName(const Shader& shader, int pass) {
    if (pass < 0 || pass >= std::ssize(shader.Passes()))
        return "<out of range>";
    return shader.Passes()[pass].name.empty() ? "<unnamed>" : shader.Passes()[pass].name;
}

// Sorted, so that the same set of keywords reads the same in whatever order it was traced.
std::string KeywordNames(std::vector<std::string> keywords) {
    std::ranges::sort(keywords);
    return keywords.empty() ? "<no keywords>" : Join(keywords, " ");
}

} // namespace

PsoTraceDiff::PsoTraceDiff(const PipelineStates& trace, const ShaderWarmupVariants& catalogue, WarmupTargets& targets)
    : m_Trace(trace), m_Generated(PsoBuilder::NewCollection()) {
    // All shaders are generated before the first Compare, which searches m_Generated and collects
    // keywords from all its variants.
    for (const Shader* shader : Shader::All())
        PsoBuilder(catalogue, targets).AddPsoVariants(*m_Generated, *shader, catalogue.EntriesOf(shader->Name()));
    // A traced variant whose shader can't be found isn't compared, and so is neither missing nor
    // matched, though Summary still has it among the traced.
    for (const PipelineVariant& traced : trace.Variants())
        if (const Shader* shader = Shader::Find(traced.shader))
            Compare(traced, *shader, !catalogue.EntriesOf(traced.shader).empty());
    for (const PipelineVariant& generated : m_Generated->Variants())
        m_NeverTraced += !trace.Find(generated.shader, generated.pass, generated.keywords);
}

// Missing and matched states together make up the states of all compared variants, because those
// of a missing variant count as missing too.
std::string PsoTraceDiff::Summary() const {
    return Format(
        "PSO trace diff: traced {} variants / {} states ({} variants of shaders outside the list); generated {} "
        "variants / {} "
        "states; missing variants {}, missing states {}, matched states {}, generated variants never traced {}",
        m_Trace.Variants().size(), m_Trace.StateCount(), m_Unlisted, m_Generated->Variants().size(),
        m_Generated->StateCount(), m_MissingVariants, m_MissingStates, m_MatchedStates, m_NeverTraced);
}

std::vector<std::string_view> PsoTraceDiff::Differences(const GraphicsState& a, const GraphicsState& b) {
    // Attachments are compared by number and format. Their load actions don't count, though
    // Describe prints them, so two states may match and still differ there. The depthBias group
    // covers the slope bias as well, while the offsets of the render state fall under rasterState.
    const std::pair<std::string_view, bool> groups[] = {
        {"attachments",
         !std::ranges::equal(a.attachments, b.attachments, {}, &Attachment::format, &Attachment::format)},
        {"depthAttachmentIndex", a.depthAttachmentIndex != b.depthAttachmentIndex},
        {"sampleCount", a.sampleCount != b.sampleCount},
        {"subPassIndex", a.subPassIndex != b.subPassIndex},
        {"subPasses", a.ColorOutputs() != b.ColorOutputs()},
        {"vertexAttributes", a.vertexAttributes != b.vertexAttributes},
        {"forceCullMode", a.forceCullMode != b.forceCullMode},
        {"invertProjection", a.invertProjection != b.invertProjection},
        {"negativeScale", a.negativeScale != b.negativeScale},
        {"depthBias", a.depthBias != b.depthBias || a.slopeDepthBias != b.slopeDepthBias},
        {"shadingRate", a.shadingRateIndex != b.shadingRateIndex},
        {"blendState", a.renderState.blend != b.renderState.blend},
        {"depthState", a.renderState.depth != b.renderState.depth},
        {"rasterState", a.renderState.raster != b.renderState.raster},
        {"stencilState", a.renderState.stencil != b.renderState.stencil},
        {"renderStateMask", a.renderStateMask != b.renderStateMask}};
    std::vector<std::string_view> names;
    for (const auto& [name, differs] : groups)
        if (differs)
            names.push_back(name);
    return names;
}

// What this renderer can't vary stands in the text as it always is.
std::string PsoTraceDiff::Describe(const GraphicsState& state) {
    // This binds by position, so the names must follow the order of the members of the render
    // state.
    const auto& [blend, depth, raster, stencil] = state.renderState;
    std::vector<std::string> attachments;
    for (const Attachment& attachment : state.attachments)
        attachments.push_back(Format("{}:{}/Store", attachment.format, attachment.load));
    return Format("att=[{}] depthIdx={} samples={} subpass={}/1 colors={} inputs=0 flags=None topo=Triangles vtx=[{}]",
                  Join(attachments, ","), state.depthAttachmentIndex, state.sampleCount, state.subPassIndex,
                  state.ColorOutputs(), LayoutText(state.vertexAttributes)) +
           Format(" forceCull={} invCull=0 invProj={} negScale={} bias={}/{} wire=0 eye=0 views=0 srIdx={}",
                  state.forceCullMode, int(state.invertProjection), int(state.negativeScale), state.depthBias,
                  state.slopeDepthBias, state.shadingRateIndex) +
           Format(" | blend={0}/{1},{2}/{3} {4}/{4} mask={5} a2c=0 mrt=0", blend.source, blend.destination,
                  blend.sourceAlpha, blend.destinationAlpha, blend.operation, blend.writeMask) +
           Format(" zwrite={} ztest={} cull={} offset={}/{} clip=1", int(depth.writes), depth.comparison, raster.cull,
                  raster.offsetUnits, raster.offsetFactor) +
           Format(" stencil={} ref={} rm={} wm={} {}/{}/{}/{} rsmask={}", int(stencil.enabled), stencil.reference,
                  stencil.readMask, stencil.writeMask, stencil.comparison, stencil.pass, stencil.fail,
                  stencil.depthFail, state.renderStateMask);
}

// Looks for a generated variant with the same shader, pass and relevant keywords. If there is one,
// its states are compared one by one; if not, the variant and all its states are missing. An
// unlisted shader has nothing generated, so its variants are counted in m_Unlisted and in
// m_MissingVariants.
void PsoTraceDiff::Compare(const PipelineVariant& traced, const Shader& shader, bool isListed) {
    const std::vector<std::string> keywords = KeywordsThatCount(traced);
    const std::string label = Format("{} | pass 0/{} {} | {}", traced.shader, traced.pass,
                                     PassName(shader, traced.pass), KeywordNames(keywords));
    m_Unlisted += !isListed;
    if (const PipelineVariant* generated = m_Generated->Find(traced.shader, traced.pass, keywords)) {
        for (const GraphicsState& state : traced.states)
            Compare(state, generated->states, label);
        return;
    }
    ++m_MissingVariants;
    m_MissingStates += int(traced.states.size());
    m_Details += (isListed ? "MISSING VARIANT " : "UNLISTED SHADER ") + label + "\n";
    for (const GraphicsState& state : traced.states)
        m_Details += "    " + Describe(state) + "\n";
}

void PsoTraceDiff::Compare(const GraphicsState& traced, const std::vector<GraphicsState>& generated,
                           const std::string& label) {
    // The closest state is the one with the fewest differing groups, the first of them on a tie.
    // If one differs in vertexAttributes alone and another in depthBias and rasterState, the first
    // is reported. No difference at all means a match, and an empty list gives end(), hence the
    // tests below.
    const auto closest = std::ranges::min_element(
        generated, {}, [&](const GraphicsState& it) { return Differences(it, traced).size(); });
    if (closest != generated.end() && Differences(*closest, traced).empty()) {
        ++m_MatchedStates;
        return;
    }
    ++m_MissingStates;
    m_Details += Format("MISSING STATE {}\n    traced:  {}\n", label, Describe(traced));
    if (closest != generated.end())
        m_Details +=
            Format("    closest: {}\n    differs: {} \n", Describe(*closest), Join(Differences(*closest, traced), " "));
}

// Of a pass that the catalogue knows, only those that it uses there.
std::vector<std::string> PsoTraceDiff::KeywordsThatCount(const PipelineVariant& traced) const {
    // If the catalogue generates {A} and {B} for this pass, a traced {A, B, C} is reduced to {A,
    // B}: C is dropped since no generated variant of the pass uses it. The pair still has no
    // counterpart and is reported as missing. For a pass with nothing generated all keywords stay,
    // so that the report shows them in full.
    bool isKnown = false;
    std::vector<std::string> used, keywords = traced.keywords;
    for (const PipelineVariant& generated : m_Generated->Variants())
        if (generated.shader == traced.shader && generated.pass == traced.pass) {
            isKnown = true;
            used.insert(used.end(), generated.keywords.begin(), generated.keywords.end());
        }
    if (isKnown)
        std::erase_if(keywords, [&](const std::string& keyword) { return std::ranges::count(used, keyword) == 0; });
    return keywords;
}

} // namespace game::Core
