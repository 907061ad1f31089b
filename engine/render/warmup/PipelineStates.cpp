/*
 * Records which shader variants are drawn with which graphics states, stores the list in a file,
 * and later draws each state once into a target of the same shape to have it ready. While a trace
 * runs, Record takes in the pictures that Rendering::Built announces. WarmUpNext then works
 * through the list in portions, with m_Completed as its place.
 */
#include "engine/render/warmup/PipelineStates.h"

#include "engine/render/Mesh.h"
#include "engine/render/Rendering.h"
#include "engine/render/warmup/Rehearsal.h"

namespace engine {

DESCRIBE(PipelineVariant) {
    FIELD(shader);
    FIELD(pass);
    FIELD(keywords);
    FIELD(states);
}

DESCRIBE(PipelineStates) {
    FIELD(graphicsApi);
    FIELD(platform);
    FIELD(qualityLevel);
    FIELD(variants);
}

namespace {

GraphicsState StateOf(const Draw& draw, const TargetShape& target) {
    const RenderState &used = draw.state, &own = draw.variant.pass->state;
    // Each comparison gives 0 or 1 and so keeps or drops its bit: a draw that differs from its
    // pass in blend and depth gets 1 + 4 = 5.
    GraphicsState state{.vertexAttributes = LayoutOf(*draw.mesh),
                        .renderState = used,
                        .renderStateMask = (used.blend != own.blend) * GraphicsState::Blend |
                                           (used.raster != own.raster) * GraphicsState::Raster |
                                           (used.depth != own.depth) * GraphicsState::Depth |
                                           (used.stencil != own.stencil) * GraphicsState::Stencil,
                        .negativeScale = draw.mirrored,
                        .invertProjection = true}; // as into every texture
    state.depthBias = state.slopeDepthBias = target.comparesDepth ? 1 : 0;
    state.SetAttachments(target);
    return state;
}

// Shaders and passes are looked up afresh, and an entry that names one that doesn't exist is
// skipped, as a list read from a file may not match the shaders at hand.
void Rehearse(const PipelineVariant& listed, const GraphicsState& state) {
    const Shader* shader = Shader::Find(listed.shader);
    if (!shader || listed.pass < 0 || listed.pass >= std::ssize(shader->Passes()))
        return;
    ShaderVariant variant{&shader->Passes()[listed.pass]};
    // An unknown keyword adds 0, and one that the pass doesn't mention is masked out, as it makes
    // no difference to the text.
    for (const std::string& keyword : listed.keywords)
        variant.keywords |= shader->MaskOf(keyword) & variant.pass->keywords;
    const RenderTexture target(state.Target());
    Rehearsal rehearsal(&target);
    rehearsal.Add(variant, state.renderState, state.vertexAttributes);
    rehearsal.Run();
}

} // namespace

int PipelineStates::StateCount() const {
    int count = 0;
    for (const PipelineVariant& variant : variants)
        count += int(variant.states.size());
    return count;
}

// The order of keywords doesn't matter: LAMPS, ONE_LAMP finds the entry listed as ONE_LAMP, LAMPS.
const PipelineVariant* PipelineStates::Find(std::string_view shader, int pass,
                                            const std::vector<std::string>& keywords) const {
    const auto found = std::ranges::find_if(variants, [&](const PipelineVariant& it) {
        return it.shader == shader && it.pass == pass && std::ranges::is_permutation(it.keywords, keywords);
    });
    return found == variants.end() ? nullptr : &*found;
}

// Gives an index and not a pointer, since a later push_back may move the variants.
int PipelineStates::AddVariant(const std::string& shader, int pass, const std::vector<std::string>& keywords) {
    if (const PipelineVariant* known = Find(shader, pass, keywords))
        return int(known - variants.data());
    variants.push_back({shader, pass, keywords});
    return int(variants.size()) - 1;
}

bool PipelineStates::AddState(int variant, const GraphicsState& state) {
    std::vector<GraphicsState>& states = variants.at(variant).states;
    if (std::ranges::count(states, state) > 0)
        return false;
    states.push_back(state);
    return true;
}

// The list is replaced only once the whole record has been read, so a failure leaves the old one
// in place.
bool PipelineStates::Load(const Path& file) try {
    std::optional<PipelineStates> read = ReadRecord<PipelineStates>(ReadFile(file).value_or(""));
    if (read)
        *this = std::move(*read);
    return read.has_value();
} catch (const JsonError&) {
    return false;
}

bool PipelineStates::Save(const Path& file) const try {
    ReplaceFileSafely(file, WriteRecord(*this));
    return true;
} catch (const std::exception&) {
    return false;
}

// A second call while tracing returns false before it subscribes, so no picture is recorded twice.
bool PipelineStates::BeginTrace() {
    if (std::exchange(m_IsTracing, true))
        return false;
    Rendering::Built.Subscribe(this, &PipelineStates::Record);
    return true;
}

void PipelineStates::EndTrace() {
    m_IsTracing = false;
    Rendering::Built.Unsubscribe(this, &PipelineStates::Record);
}

// States are numbered straight through all variants. With variants of 3 and 2 states, 2 completed
// and 2 asked for, numbers 2 and 3 are rehearsed: the last of the first variant and the first of
// the second. A negative count does nothing, nor does a call once all are done.
void PipelineStates::WarmUpNext(int states) {
    const int first = m_Completed;
    m_Completed = std::min(first + std::max(states, 0), StateCount());
    int place = 0;
    for (const PipelineVariant& variant : variants)
        for (const GraphicsState& state : variant.states)
            if (const int own = place++; own >= first && own < m_Completed)
                Rehearse(variant, state);
}

// Draws without a mesh are passed over, as they have no vertex layout to record. Repeats add
// nothing, since AddVariant and AddState look for an equal entry first.
void PipelineStates::Record(const Picture& picture) {
    for (const Pass& pass : picture.passes)
        for (const Draw& draw : picture.DrawsOf(pass))
            if (const ShaderPass& drawn = *draw.variant.pass; draw.mesh)
                AddState(AddVariant(drawn.shader->Name(), drawn.index, draw.variant.KeywordNames()),
                         StateOf(draw, pass.target ? pass.target->Shape() : TargetShape{}));
}

} // namespace engine
