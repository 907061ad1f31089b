// The catalogue of the shader variants that the game really draws, with their vertex layouts and render states.
#pragma once

#include "engine/render/shaders/Shader.h"
#include "engine/render/warmup/VertexLayout.h"
#include "game/Game.h"

namespace game::Core {

enum class VariantKind { Forward, Reflection, Caster, Other };
DESCRIBE_ENUM(VariantKind, Forward, Reflection, Caster, Other)

enum class QualityClass { Both, Low, High };
DESCRIBE_ENUM(QualityClass, Both, Low, High)

struct LayoutAttribute {
    DESCRIBED(LayoutAttribute)

    VertexAttribute Attribute = VertexAttribute::Position;
    VertexFormat Format = VertexFormat::Float32;
    int Dimension = 0, Stream = 0;

    VertexElement ToDescriptor() const { return {Attribute, Format, Dimension, Stream}; }
    std::string ToString() const { return ToDescriptor().ToString(); }
};

struct LayoutDef {
    DESCRIBED(LayoutDef)

    static VertexLayout ToDescriptors(std::span<const LayoutAttribute> attributes);
    static bool HasSkinningAttributes(std::span<const LayoutAttribute> attributes);
    static std::string BuildId(std::span<const LayoutAttribute> attributes) {
        return LayoutText(ToDescriptors(attributes));
    }

    std::string Id;
    std::vector<LayoutAttribute> Attributes;
};

// Numbers as RenderState.h has them. Below 0, what the shader's pass declares holds.
struct RenderStateDef {
    DESCRIBED(RenderStateDef)

    // The bits of GraphicsState::Overridden.
    int OverriddenParts() const;
    bool HasOverrides() const { return OverriddenParts() != 0; }
    RenderState AppliedTo(RenderState state) const;
    std::string BuildId() const;
    static void Append(std::string& text, std::string_view name, int value);

    std::string Id;
    int SrcBlend = -1, DstBlend = -1, SrcBlendAlpha = -1, DstBlendAlpha = -1, BlendOp = -1, ColorMask = -1;
    int ZWrite = -1, ZTest = -1, Cull = -1;
    int StencilRef = -1, StencilComp = -1, StencilPass = -1, StencilFail = -1, StencilZFail = -1;
    int StencilReadMask = -1, StencilWriteMask = -1;
    bool NegativeScale = false;
};

struct VariantEntry {
    DESCRIBED(VariantEntry)

    bool AppliesTo(bool lowQuality) const {
        return Quality == QualityClass::Both || (Quality == QualityClass::Low) == lowQuality;
    }

    std::string ShaderName;
    engine::PassType PassType = engine::PassType::ForwardBase;
    std::string PassName;
    int SubshaderIndex = 0, PassIndex = 0;
    std::vector<std::string> Keywords;
    QualityClass Quality = QualityClass::Both;
    VariantKind Kind = VariantKind::Forward;
    std::vector<int> Layouts, States; // places in the catalogue's lists; those outside them are passed over
    std::string Source;
};

class ShaderWarmupVariants : public Asset {
    DESCRIBED(ShaderWarmupVariants)

    using Entry = VariantEntry;
    using Kind = VariantKind;
    using EntryList = std::vector<const Entry*>;
    struct NamedLayout {
        std::string id;
        VertexLayout layout;
    };

    // For shaders and entries that name no layout.
    static const std::vector<NamedLayout>& GenericLayouts();
    static const std::vector<NamedLayout>& DerivedLayouts();

    // Without a quality class, those of both.
    EntryList EntriesOf(std::string_view shaderName, std::optional<bool> lowQuality = {}) const;
    // Those of its layouts that can be drawn.
    std::vector<NamedLayout> UsableLayoutsOf(const Entry& entry) const;
    bool HasLayout(const Entry& entry, std::string_view layoutId) const;
    // Neither is ever empty.
    std::vector<NamedLayout> LayoutsOf(const Entry& entry) const;
    std::vector<RenderStateDef> StatesOf(const Entry& entry) const;

    std::string ScanInfo;
    std::vector<LayoutDef> LayoutDefs;
    std::vector<RenderStateDef> RenderStateDefs;
    std::vector<Entry> Entries;
};

} // namespace game::Core
