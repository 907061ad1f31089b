/*
 * Turns catalogue entries into pipeline states that can be compiled ahead of drawing.
 * AddPsoVariants resolves an entry to a pass and to keywords of the shader, then adds a state for
 * every combination of vertex layout, render state and target that belongs to the entry. The
 * states go into the caller's collection. The builder holds just references to the catalogue and
 * the targets, so both must outlive it.
 */
#include "game/performance/warmup/PsoBuilder.h"

#include "engine/platform/Platform.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"

namespace game::Core {

bool PsoBuilder::PsoApi() {
    const std::string& api = Rendering::Gpu().api;
    return api == "Metal" || api == "Direct3D12" || api == "Vulkan";
}

std::unique_ptr<PipelineStates> PsoBuilder::NewCollection() {
    auto collection = std::make_unique<PipelineStates>();
    collection->graphicsApi = Rendering::Gpu().api;
    collection->platform = ToText(Platform::GetProfile());
    collection->qualityLevel = Quality::Settings().name;
    return collection;
}

PsoBuilder::Added PsoBuilder::AddPsoVariants(PipelineStates& collection, const Shader& shader,
                                             const ShaderWarmupVariants::EntryList& entries,
                                             const KeyFilter& takes) const {
    // An entry that the filter refuses counts neither as a variant nor as skipped.
    Added added;
    for (const VariantEntry* entry : entries) {
        const int pass = ResolvePassIndex(shader, *entry);
        std::vector<std::string> keywords = entry->Keywords;
        // Keywords for which the shader has no mask are dropped. If an entry loses all it had, it
        // is skipped, or it would be added as the variant without keywords, which it doesn't
        // describe.
        std::erase_if(keywords, [&](const std::string& keyword) { return shader.MaskOf(keyword) == 0; });
        if (pass < 0 || (keywords.empty() && !entry->Keywords.empty())) {
            ++added.skipped;
            continue;
        }
        // Shaders have one subshader, whichever the entry names.
        if (takes && !takes(Format("{}|0/{}|{}|{}", shader.Name(), pass, Join(entry->Keywords, " "), entry->Kind)))
            continue;
        // Layouts, render states and targets multiply: a caster with 2 layouts and 3 render states
        // has 3 targets, which makes 2 x 3 x 3 = 18 calls of AddState.
        const int variant = collection.AddVariant(shader.Name(), pass, keywords);
        for (const auto& [id, layout] : m_Catalogue.LayoutsOf(*entry))
            for (const RenderStateDef& def : m_Catalogue.StatesOf(*entry))
                for (const WarmupTarget target : PsoTargetsFor(entry->Kind))
                    added.states += collection.AddState(
                        variant, BuildState(shader.Passes()[pass], layout, def, target, entry->Kind));
        ++added.variants;
    }
    return added;
}

// The index counts at once if the pass there has the entry's name. Otherwise a real name decides
// alone, wherever its pass now stands. An unnamed entry is matched by its index, then by the
// number in its name, and in both cases just to a pass that is unnamed too.
int PsoBuilder::ResolvePassIndex(const Shader& shader, const VariantEntry& entry) {
    const auto has = [&](int64_t index) { return index >= 0 && index < std::ssize(shader.Passes()); };
    const auto hasUnnamed = [&](int64_t index) { return has(index) && IsUnnamed(shader.Passes()[index].name); };
    if (has(entry.PassIndex) && shader.Passes()[entry.PassIndex].name == entry.PassName)
        return entry.PassIndex;
    if (!IsUnnamed(entry.PassName)) {
        const ShaderPass* named = shader.FindPass(entry.PassName);
        return named ? named->index : -1;
    }
    if (hasUnnamed(entry.PassIndex))
        return entry.PassIndex;
    if (entry.PassName.empty())
        return -1;
    const std::string number = entry.PassName.substr(UnnamedPassPrefix.size());
    // For "<Unnamed Pass 3>" the number is "3>", and without the bracket it parses to 3. Text that
    // doesn't parse becomes -1, which hasUnnamed refuses, as it does an index past the last pass.
    const int64_t index = ParseInteger(number.substr(0, number.find_last_not_of('>') + 1)).value_or(-1);
    return hasUnnamed(index) ? int(index) : -1;
}

std::vector<WarmupTarget> PsoBuilder::PsoTargetsFor(VariantKind kind) {
    if (kind == VariantKind::Caster)
        return {WarmupTarget::Shadowmap, WarmupTarget::DepthTexture, WarmupTarget::MainCamera};
    return {kind == VariantKind::Reflection ? WarmupTarget::Reflection : WarmupTarget::MainCamera};
}

GraphicsState PsoBuilder::BuildState(const ShaderPass& pass, const VertexLayout& layout, const RenderStateDef& def,
                                     WarmupTarget target, VariantKind kind) const {
    GraphicsState state{.vertexAttributes = layout,
                        .renderState = def.AppliedTo(pass.state),
                        .renderStateMask = def.OverriddenParts(),
                        .forceCullMode = NoForcedCull,
                        .negativeScale = def.NegativeScale,
                        .invertProjection = true};
    if (target == WarmupTarget::Shadowmap)
        state.depthBias = state.slopeDepthBias = 1;
    const RenderTexture* texture = m_Targets.GetTarget(target);
    // A target without a texture gets an empty shape. The load action goes by the kind and not by
    // the target, so a caster has DontCare for the main camera as well.
    state.SetAttachments(texture ? texture->Shape() : TargetShape{},
                         kind == VariantKind::Caster ? LoadAction::DontCare : LoadAction::Load);
    return state;
}

} // namespace game::Core
