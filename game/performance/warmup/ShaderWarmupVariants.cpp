/*
 * Turns the number-coded catalogue into vertex layouts and render states that can be used for
 * drawing. An entry refers to shared definitions by their place in LayoutDefs and RenderStateDefs;
 * EntriesOf finds the entries of a shader, then LayoutsOf and StatesOf resolve those places and
 * fall back to defaults when nothing remains. A resolved RenderStateDef is laid over the state
 * that a pass declares, and its negative fields leave that state alone. The DESCRIBE blocks list
 * the fields by name, so a new field needs a line there too.
 */
#include "game/performance/warmup/ShaderWarmupVariants.h"

#include "engine/render/warmup/GraphicsState.h"

namespace game::Core {

DESCRIBE(LayoutAttribute) {
    FIELD(Attribute);
    FIELD(Format);
    FIELD(Dimension);
    FIELD(Stream);
}

DESCRIBE(LayoutDef) {
    FIELD(Id);
    FIELD(Attributes);
}

DESCRIBE(RenderStateDef) {
    FIELD(Id);
    FIELD(SrcBlend);
    FIELD(DstBlend);
    FIELD(SrcBlendAlpha);
    FIELD(DstBlendAlpha);
    FIELD(BlendOp);
    FIELD(ColorMask);
    FIELD(ZWrite);
    FIELD(ZTest);
    FIELD(Cull);
    FIELD(StencilRef);
    FIELD(StencilComp);
    FIELD(StencilPass);
    FIELD(StencilFail);
    FIELD(StencilZFail);
    FIELD(StencilReadMask);
    FIELD(StencilWriteMask);
    FIELD(NegativeScale);
}

DESCRIBE(VariantEntry) {
    FIELD(ShaderName);
    FIELD(PassType);
    FIELD(PassName);
    FIELD(SubshaderIndex);
    FIELD(PassIndex);
    FIELD(Keywords);
    FIELD(Quality);
    FIELD(Kind);
    FIELD(Layouts);
    FIELD(States);
    FIELD(Source);
}

DESCRIBE(ShaderWarmupVariants) {
    BASE(Asset);
    FIELD(ScanInfo);
    FIELD(LayoutDefs);
    FIELD(RenderStateDefs);
    FIELD(Entries);
}

namespace {

// True as soon as one value is 0 or more: {-1, -1, 0} counts as set. The list must not be empty,
// as std::max needs an element.
bool AnySet(std::initializer_list<int> values) {
    return std::max(values) >= 0;
}

template <class T>
void Override(T& value, int with) {
    // Zero is a real setting, such as depth writes turned off, so only negative numbers leave the
    // value alone.
    if (with >= 0)
        value = T(with);
}

// Follows the order of the places and keeps repeats. With three definitions, places {2, -1, 5, 2}
// give the third one twice; -1 and 5 are dropped.
template <class T>
std::vector<T> Picked(const std::vector<T>& list, const std::vector<int>& places) {
    std::vector<T> picked;
    for (const int place : places)
        if (place >= 0 && place < std::ssize(list))
            picked.push_back(list[place]);
    return picked;
}

using enum VertexFormat;
using Is = VertexAttribute;
constexpr VertexElement k_Position{Is::Position, Float32, 3}, k_Normal{Is::Normal, Float32, 3};
constexpr VertexElement k_Color{Is::Color, UNorm8, 4}, k_Uv{Is::TexCoord0, Float32, 2};

} // namespace

VertexLayout LayoutDef::ToDescriptors(std::span<const LayoutAttribute> attributes) {
    VertexLayout layout;
    for (const LayoutAttribute& attribute : attributes)
        layout.push_back(attribute.ToDescriptor());
    return layout;
}

bool LayoutDef::HasSkinningAttributes(std::span<const LayoutAttribute> attributes) {
    return std::ranges::any_of(attributes, [](const LayoutAttribute& it) {
        return it.Attribute == Is::BlendWeight || it.Attribute == Is::BlendIndices;
    });
}

int RenderStateDef::OverriddenParts() const {
    // Each true or false is multiplied by its bit, giving the bit or 0. SrcBlend 5 with ZWrite 0
    // yields Blend | Depth. The alpha factors aren't tested, because AppliedTo ignores them unless
    // their colour factor is set, and that already raises the Blend bit.
    return AnySet({SrcBlend, DstBlend, BlendOp, ColorMask}) * GraphicsState::Blend |
           AnySet({Cull}) * GraphicsState::Raster | AnySet({ZWrite, ZTest}) * GraphicsState::Depth |
           AnySet(
               {StencilRef, StencilComp, StencilPass, StencilFail, StencilZFail, StencilReadMask, StencilWriteMask}) *
               GraphicsState::Stencil;
}

RenderState RenderStateDef::AppliedTo(RenderState state) const {
    // The names bind by position to the members of the by-value copy, so their order must match
    // RenderState. Writing through them changes the state returned, not the caller's.
    auto& [blend, depth, raster, stencil] = state;
    Override(blend.source, SrcBlend);
    // Without an alpha factor of its own, alpha follows colour: SrcBlend 5 and SrcBlendAlpha -1
    // set both to 5. With SrcBlend -1 the alpha factor is ignored, and the declared one stays.
    Override(blend.sourceAlpha, AnySet({SrcBlend}) && AnySet({SrcBlendAlpha}) ? SrcBlendAlpha : SrcBlend);
    Override(blend.destination, DstBlend);
    Override(blend.destinationAlpha, AnySet({DstBlend}) && AnySet({DstBlendAlpha}) ? DstBlendAlpha : DstBlend);
    Override(blend.operation, BlendOp);
    Override(blend.writeMask, ColorMask);
    Override(depth.writes, ZWrite);
    Override(depth.comparison, ZTest);
    Override(raster.cull, Cull);
    // Any stencil number, even a reference of 0, switches the stencil test on. Nothing here
    // switches it off, so a pass that declares it keeps it.
    stencil.enabled |= (OverriddenParts() & GraphicsState::Stencil) != 0;
    Override(stencil.reference, StencilRef);
    Override(stencil.comparison, StencilComp);
    Override(stencil.pass, StencilPass);
    Override(stencil.fail, StencilFail);
    Override(stencil.depthFail, StencilZFail);
    Override(stencil.readMask, StencilReadMask);
    Override(stencil.writeMask, StencilWriteMask);
    return state;
}

// Lists just the fields that are set, in a fixed order, so equal definitions give equal text:
// SrcBlend 5 and ZWrite 0 become "SrcBlend=5 ZWrite=0". Reordering or renaming the parts changes
// the ids and breaks comparison with those already stored.
std::string RenderStateDef::BuildId() const {
    std::string text;
    Append(text, "SrcBlend", SrcBlend);
    Append(text, "DstBlend", DstBlend);
    Append(text, "SrcBlendAlpha", SrcBlendAlpha);
    Append(text, "DstBlendAlpha", DstBlendAlpha);
    Append(text, "BlendOp", BlendOp);
    Append(text, "ColorMask", ColorMask);
    Append(text, "ZWrite", ZWrite);
    Append(text, "ZTest", ZTest);
    Append(text, "Cull", Cull);
    Append(text, "StencilRef", StencilRef);
    Append(text, "StencilComp", StencilComp);
    Append(text, "StencilPass", StencilPass);
    Append(text, "StencilFail", StencilFail);
    Append(text, "StencilZFail", StencilZFail);
    Append(text, "StencilReadMask", StencilReadMask);
    Append(text, "StencilWriteMask", StencilWriteMask);
    if (NegativeScale)
        text += text.empty() ? "NegativeScale" : " NegativeScale";
    return text.empty() ? "default" : text;
}

void RenderStateDef::Append(std::string& text, std::string_view name, int value) {
    if (value >= 0)
        text += Format("{}{}={}", text.empty() ? "" : " ", name, value);
}

const std::vector<ShaderWarmupVariants::NamedLayout>& ShaderWarmupVariants::GenericLayouts() {
    // Built at the first call and kept until the program ends, so callers may hold on to the
    // reference.
    static const std::vector<NamedLayout> s_Layouts{
        {"generic", {k_Position, {Is::Normal, Float16, 4}, k_Color, {Is::TexCoord0, Float16, 2}}}};
    return s_Layouts;
}

const std::vector<ShaderWarmupVariants::NamedLayout>& ShaderWarmupVariants::DerivedLayouts() {
    static const std::vector<NamedLayout> s_Layouts{
        {"sprite", {k_Position, k_Color, k_Uv}},
        {"particles", {k_Position, k_Normal, k_Color, k_Uv}},
        {"text", {k_Position, k_Normal, {Is::Tangent, Float32, 4}, k_Color, k_Uv, {Is::TexCoord1, Float32, 2}}}};
    return s_Layouts;
}

// The pointers lead into Entries, so they hold only while that list isn't changed. The name must
// match exactly.
ShaderWarmupVariants::EntryList ShaderWarmupVariants::EntriesOf(std::string_view shaderName,
                                                                std::optional<bool> lowQuality) const {
    EntryList entries;
    for (const Entry& entry : Entries)
        if (entry.ShaderName == shaderName && (!lowQuality || entry.AppliesTo(*lowQuality)))
            entries.push_back(&entry);
    return entries;
}

// Leaves out layouts with bone weights or indices as well as places outside the list, so the
// result can be empty. LayoutsOf handles that case.
std::vector<ShaderWarmupVariants::NamedLayout> ShaderWarmupVariants::UsableLayoutsOf(const Entry& entry) const {
    std::vector<NamedLayout> layouts;
    for (const LayoutDef& def : Picked(LayoutDefs, entry.Layouts))
        if (!LayoutDef::HasSkinningAttributes(def.Attributes))
            layouts.push_back({def.Id, LayoutDef::ToDescriptors(def.Attributes)});
    return layouts;
}

// Skinned layouts count here, unlike in UsableLayoutsOf. An entry whose sole layout is skinned has
// it by this test, yet LayoutsOf answers with the derived ones.
bool ShaderWarmupVariants::HasLayout(const Entry& entry, std::string_view layoutId) const {
    return std::ranges::count(Picked(LayoutDefs, entry.Layouts), layoutId, &LayoutDef::Id) > 0;
}

std::vector<ShaderWarmupVariants::NamedLayout> ShaderWarmupVariants::LayoutsOf(const Entry& entry) const {
    const std::vector<NamedLayout> usable = UsableLayoutsOf(entry);
    // All or nothing: a single usable layout keeps every derived one out.
    return usable.empty() ? DerivedLayouts() : usable;
}

std::vector<RenderStateDef> ShaderWarmupVariants::StatesOf(const Entry& entry) const {
    const std::vector<RenderStateDef> states = Picked(RenderStateDefs, entry.States);
    // The fallback is one definition with all numbers at -1, so callers that loop over the states
    // still make one pass, with the shader's own state.
    return states.empty() ? std::vector<RenderStateDef>(1) : states;
}

} // namespace game::Core
