/*
 * Gathers draws into one picture and sends it through Rendering::Rehearse, so that each pairing of
 * variant and state meets the targets in question. The constructor makes two meshes, a small
 * source texture and the picture's single view and set of draw values. The Add overloads end in
 * the one that takes a ShaderVariant, which appends a draw. Run comes last, because its passes
 * take in the draws gathered by then.
 */
#include "engine/render/warmup/Rehearsal.h"

#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/ScreenTriangle.h"
#include "engine/render/device/DrawMaker.h"

namespace engine {
namespace {

// No power of two, like most pictures: a software rasteriser compiles for that too.
constexpr int k_Side = 6;

} // namespace

Rehearsal::Rehearsal(const RenderTexture* target)
    : m_Target(target), m_Blended(std::make_unique<ScreenTriangle>()),
      m_Source({k_Side, k_Side, 1, k_ColorFormat, TargetFormat::None}) {
    m_Solid = std::make_unique<Mesh>(m_Blended->Data());
    m_Picture.views.emplace_back();
    m_Picture.drawValues.emplace_back();
}

Rehearsal::~Rehearsal() = default;

bool Rehearsal::Add(const Shader& shader, PassType type, std::span<const std::string> keywords,
                    const VertexLayout& layout, std::span<const RenderState> states) {
    ShaderVariant variant{shader.FindPass(type)};
    if (!variant.pass || !std::ranges::all_of(keywords, [&](const std::string& it) { return shader.MaskOf(it) != 0; }))
        return false;
    // A keyword that the shader knows but this pass doesn't is accepted and dropped here, so the
    // draw gets a variant that the pass really has.
    for (const std::string& keyword : keywords)
        variant.keywords |= shader.MaskOf(keyword) & variant.pass->keywords;
    for (const RenderState& state : states.empty() ? std::span(&variant.pass->state, 1) : states)
        Add(variant, state, layout);
    return true;
}

void Rehearsal::Add(const Shader& shader, const VertexLayout& layout) {
    for (const ShaderPass& pass : shader.Passes())
        for (KeywordMask keywords = 0; keywords <= pass.keywords; ++keywords)
            if ((keywords & ~pass.keywords) == 0)
                Add({&pass, keywords}, pass.state, layout);
}

void Rehearsal::Add(const ShaderVariant& variant, const RenderState& state, const VertexLayout& layout) {
    PropertyBlock pictures;
    for (const ShaderInput& input : variant.pass->inputs)
        if (input.type == ShaderInput::Type::Texture && !input.name.ends_with("Tex"))
            pictures.Set(input.name, Ref<Texture>(&m_Source));
    // Of the two layouts in LayoutOf only the one with blend values has TexCoord0, so its presence
    // picks the mesh.
    const bool hasBlends = std::ranges::count(layout, VertexAttribute::TexCoord0, &VertexElement::attribute) > 0;
    Draw draw = DrawMaker(nullptr, &pictures).Make(m_Picture, *variant.pass, hasBlends ? *m_Blended : *m_Solid, 0);
    // Make is given only the pass, so the exact keywords and the state are put in afterwards.
    draw.variant = variant;
    draw.state = state;
    m_Picture.draws.push_back(draw);
}

void Rehearsal::Run() {
    // The passes keep bare pointers to these locals, so both must live until Rehearse returns.
    // Without a target and with four samples, say, there are six passes: an effect and an overlay
    // each for the output, temporary and screen.
    const RenderTexture temporary(m_Source.Shape()), screen(k_Side, k_Side, Quality::Settings().antiAliasing);
    AddPass(m_Target);
    if (!m_Target) {
        // The interface shows pictures too, and is drawn on the same forms of the screen.
        m_Picture.overlay.Add(std::array<OverlayVertex, 3>{}, std::array{0u, 1u, 2u}, &m_Source);
        AddPass(&temporary);
        if (screen.Shape().samples > 1)
            AddPass(&screen);
    }
    Rendering::Rehearse(m_Picture);
}

void Rehearsal::AddPass(const RenderTexture* target) {
    m_Picture.passes.push_back({.kind = PassKind::Effect,
                                .target = target,
                                .toOutput = !target,
                                .viewport = {0, 0, k_Side, k_Side},
                                .draws = {0, std::uint32_t(m_Picture.draws.size())}});
    if (!m_Target)
        m_Picture.passes.push_back({.kind = PassKind::Overlay, .target = target, .toOutput = !target});
}

} // namespace engine
