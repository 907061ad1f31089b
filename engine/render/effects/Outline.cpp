/*
 * Draws a mesh tree's silhouette into the stencil, then eight shifted copies in the outline's
 * colour wherever the stencil isn't marked. AddTo hands both passes to the view for each active
 * mesh, and the two share their shaders and differ in width, instance count and stencil test.
 */
#include "engine/render/effects/Outline.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/device/ViewBuilder.h"
#include "engine/render/shaders/ShaderLibrary.h"

namespace engine {

DESCRIBE(Outline) {
    BASE(Component);
    FIELD(color);
    FIELD(width);
}

namespace {

// Faceted meshes crack when they are blown up, so the shape is drawn shifted in eight directions around its own mask.
constexpr int k_Directions = 8;
constexpr uint8_t k_StencilBit = 128;

// Each instance turns by 0.7854, an eighth of a circle. Clip space is 2 wide, hence the doubled
// pixel, and the factor w cancels the later perspective division, so the line is equally wide at
// any distance. At a height of 2160 the width doubles; at 720 it stays as set.
const std::string k_Vertex = glsl::k_MeshVertex + std::string(R"(
uniform float _OutlineWidth;

void main() {
    float turn = float(gl_InstanceID) * 0.7854;
    gl_Position = worldToClip * vec4(WorldPosition(), 1.0);
    float width = _OutlineWidth * max(1.0, 1.0 / (1080.0 * pixel.y));
    gl_Position.xy += vec2(cos(turn), sin(turn)) * width * 2.0 * pixel * gl_Position.w;
}
)");

constexpr const char* k_Fragment = R"(
out vec4 o_Color;
void main() { o_Color = vec4(pow(tint.rgb, vec3(1.0 / 2.2)), tint.a); }
)";

// Both passes write the bit. For the line this means that a pixel is blended once, though several
// of the eight copies cover it; otherwise a translucent colour would build up.
constexpr StencilState Marking(Comparison comparison) {
    return {true, k_StencilBit, k_StencilBit, k_StencilBit, comparison, StencilOperation::Replace};
}

// It shows through what stands before it.
constexpr DepthState k_NoDepth{.writes = false, .comparison = Comparison::Disabled};

const Shader k_Outline(
    "Effects/Outline", RenderQueue::Outline, {},
    {{"Mask", PassType::Normal, {{.writeMask = 0}, k_NoDepth, {}, Marking(Comparison::Always)}, k_Vertex, k_Fragment},
     {"Line", PassType::Normal, {k_BlendByAlpha, k_NoDepth, {}, Marking(Comparison::NotEqual)}, k_Vertex, k_Fragment}});

template <class Visitor>
void VisitMeshes(Object& root, Visitor&& visit) {
    root.VisitTree([&](Object& object) {
        const Ref<MeshRenderer> renderer = object.Get<MeshRenderer>();
        // Renderers that are switched off or have no mesh add neither to the bounds nor to the
        // line.
        if (renderer && renderer->mesh && renderer->IsActiveAndEnabled())
            visit(*renderer);
    });
}

} // namespace

Bounds Outline::WorldBounds() const {
    Bounds bounds;
    VisitMeshes(GetObject(), [&](const MeshRenderer& renderer) { bounds.Include(renderer.WorldBounds()); });
    return bounds;
}

void Outline::AddTo(ViewBuilder& view) {
    Properties().Set("_Color", color);
    VisitMeshes(GetObject(), [&](const MeshRenderer& renderer) {
        const Mat4 toWorld = renderer.GetObject().WorldMatrix();
        // The mask must lie exactly on the mesh, so its shift is zero.
        Properties().Set("_OutlineWidth", 0.0f);
        view.Add(k_Outline.Passes()[0], Properties(), toWorld, renderer.WorldBounds(), *renderer.mesh);
        Properties().Set("_OutlineWidth", width);
        view.Add(k_Outline.Passes()[1], Properties(), toWorld, renderer.WorldBounds(), *renderer.mesh, k_Directions);
    });
}

} // namespace engine
