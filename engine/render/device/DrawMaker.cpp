/*
 * Looks names up in five property blocks, strongest first: the two given, the material's, the
 * view's and the globals. AddValues must come before Make, which reads the entry of drawValues at
 * the index that AddValues returned. Make then settles the variant's keywords and copies one value
 * for each input of the pass, in the pass's order, so a later change to a block doesn't reach a
 * draw already made.
 */
#include "engine/render/device/DrawMaker.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

constexpr std::array<std::string_view, 8> k_SlotPaints{"_BodyColor", "_RoofColor", "_TrimColor", "_GlassColor",
                                                       "_DarkColor", "_LampColor", "_TailColor", "_GlowColor"};
// The first ColorSlot has no paint, so a slot's place in the list is its value less one, as for
// Glow below.
static_assert(k_SlotPaints.size() + 1 == std::size_t(ColorSlot::Count));
constexpr float k_GlowShine = 1.0f;

} // namespace

// Only pointers are kept, so the material and the blocks must outlive the maker.
DrawMaker::DrawMaker(const Material* material, const PropertyBlock* first, const PropertyBlock* second,
                     const PropertyBlock* ofView)
    : m_Material(material),
      m_Blocks{first, second, material ? &material->properties : nullptr, ofView, &ShaderGlobals::Properties()} {}

StencilState DrawMaker::Stencil() const {
    const auto number = [this](std::string_view name, float fallback, int most) {
        // Clamped before the cast: 300 becomes 255, where the cast alone would give 44.
        return uint8_t(std::clamp(int(Get(name, fallback)), 0, most));
    };
    const auto operation = [&](std::string_view name) {
        return StencilOperation(number(name, 0, int(StencilOperation::DecrementWrap)));
    };
    // The material itself must have "_Stencil", but the numbers are then looked up through all the
    // blocks.
    if (!m_Material || !m_Material->properties.Has("_Stencil"))
        return {};
    const auto comparison = Comparison(number("_StencilCompOp", 0, int(Comparison::Always)));
    StencilState stencil{.comparison = comparison == Comparison::Disabled ? Comparison::Always : comparison,
                         .pass = operation("_StencilOp"),
                         .fail = operation("_StencilFail"),
                         .depthFail = operation("_StencilZFail")};
    // Compared before the reference and the masks are filled in, so these alone never turn the
    // stencil on.
    if (stencil == StencilState{})
        return {};
    stencil.enabled = true;
    stencil.reference = number("_Stencil", 0, 255);
    stencil.readMask = number("_ReadMask", 255, 255);
    stencil.writeMask = number("_WriteMask", 255, 255);
    return stencil;
}

std::uint32_t DrawMaker::AddValues(Picture& picture, const Mat4& toWorld) const {
    DrawValues& values = picture.drawValues.emplace_back();
    values.toWorld = toWorld;
    if (const Color* tint = Find<Color>("_Color"))
        values.tint = Vec4(tint->Linear(), tint->a);
    if (HasKeyword("_EMISSION"))
        values.emission = Get("_EmissionColor", k_Black).Linear();
    for (std::size_t i = 0; i < k_SlotPaints.size(); ++i) {
        const Color* paint = Find<Color>(k_SlotPaints[i]);
        // Black is a real paint with zeros, so a missing one is told by -1.
        values.slots[i] = Vec4(paint ? paint->Linear() : Vec3(-1), 0);
    }
    values.slots[int(ColorSlot::Glow) - 1].w = k_GlowShine;
    return std::uint32_t(picture.drawValues.size() - 1);
}

Draw DrawMaker::Make(Picture& picture, const ShaderPass& pass, const Mesh& mesh, std::uint32_t values,
                     KeywordMask keywords) const {
    // The shader's keywords take bits in their order, the third being 4. Masking with the pass's
    // own keywords below keeps those it doesn't use from asking for another variant.
    if (pass.keywords != 0)
        for (KeywordMask bit = 1; const std::string& keyword : pass.shader->Keywords()) {
            keywords |= HasKeyword(keyword) ? bit : 0;
            bit <<= 1;
        }
    // Two negative scales cancel out: (-1, 1, 1) has the determinant -1 and is mirrored, (-1, -1,
    // 1) has 1 and isn't.
    const Draw draw{.variant = {&pass, keywords & pass.keywords},
                    .state = pass.state,
                    .mesh = &mesh,
                    .values = values,
                    .firstInput = std::uint32_t(picture.inputs.size()),
                    .mirrored = glm::determinant(Mat3(picture.drawValues[values].toWorld)) < 0};
    for (const ShaderInput& input : pass.inputs)
        picture.inputs.push_back(ValueOf(input));
    return draw;
}

bool DrawMaker::HasKeyword(std::string_view keyword) const {
    return (m_Material && m_Material->HasKeyword(keyword)) || ShaderGlobals::HasKeyword(keyword);
}

PropertyBlock::Value DrawMaker::ValueOf(const ShaderInput& input) const {
    switch (input.type) {
    case ShaderInput::Type::Float:
        return Get(input.name, 0.0f);
    case ShaderInput::Type::Vector:
        // Looked for as a Color first, through all the blocks, so that colours reach the shader
        // linear.
        if (const Color* color = Find<Color>(input.name))
            return Vec4(color->Linear(), color->a);
        return Get(input.name, Vec4(0));
    case ShaderInput::Type::Vectors:
        return Get(input.name, VectorArray{});
    case ShaderInput::Type::Matrix:
        return Get(input.name, Mat4(1));
    default:
        return Get<Ref<Texture>>(input.name, nullptr);
    }
}

} // namespace engine
