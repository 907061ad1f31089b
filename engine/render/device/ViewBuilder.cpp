#include "engine/render/device/ViewBuilder.h"

#include "engine/content/MeshData.h"
#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/device/ViewLighting.h"
#include "engine/render/lighting/ReflectionProbe.h"

namespace engine {
namespace {

constexpr std::array<std::string_view, 8> k_SlotPaints{"_BodyColor", "_RoofColor", "_TrimColor", "_GlassColor",
                                                       "_DarkColor", "_LampColor", "_TailColor", "_GlowColor"};
static_assert(k_SlotPaints.size() + 1 == std::size_t(ColorSlot::Count));
constexpr float k_GlowShine = 1.0f;

// The blocks that hold for one material of a drawable, the strongest first.
struct PropertyChain {
    std::array<const PropertyBlock*, 4> blocks;

    template <class T>
    T Get(std::string_view name, const T& fallback) const {
        for (const PropertyBlock* block : blocks)
            if (const T* value = block ? block->Find<T>(name) : nullptr)
                return *value;
        return fallback;
    }
};

void SetPaints(DrawValues& values, const PropertyChain& properties) {
    constexpr Color k_Unpainted{-1, -1, -1};
    for (std::size_t i = 0; i < k_SlotPaints.size(); ++i) {
        const Color paint = properties.Get(k_SlotPaints[i], k_Unpainted);
        values.slots[i] = Vec4(paint == k_Unpainted ? Vec3(-1) : paint.Linear(), 0);
    }
    values.slots[int(ColorSlot::Glow) - 1].w = k_GlowShine;
}

// Solid things go from near to far, which spares hidden pixels; see-through things follow from far to near.
bool DrawnBefore(const Draw& a, const Draw& b) {
    const auto key = [](const Draw& draw) {
        return std::tuple(draw.blended, draw.order, draw.blended ? -draw.distance : draw.distance, draw.values,
                          draw.triangles.firstInstance);
    };
    return key(a) < key(b);
}

void Append(std::vector<Draw>& draws, Draw draw, std::span<const Triangles> pieces) {
    for (const Triangles& piece : pieces) {
        draw.triangles = piece;
        draws.push_back(draw);
    }
}

} // namespace

void ViewBuilder::Build(View& view, const Viewpoint& viewpoint, std::vector<DrawValues>& drawValues) {
    view.target = viewpoint.target;
    view.draws.clear();
    view.sunMap.draws.clear();
    view.lampMap.draws.clear();
    LightView(view, viewpoint);

    ViewBuilder builder(view, viewpoint, drawValues);
    for (Drawable* drawable : Drawable::AllEnabled())
        if (viewpoint.drawnLayers.Has(drawable->GetObject().GetLayer()))
            drawable->AddTo(builder);
    std::ranges::sort(view.draws, DrawnBefore);
}

ViewBuilder::ViewBuilder(View& view, const Viewpoint& viewpoint, std::vector<DrawValues>& drawValues)
    : m_View(view), m_Viewpoint(viewpoint), m_DrawValues(drawValues), m_Eye(view.values.worldToClip),
      m_Sun(view.sunMap.worldToClip), m_Lamp(view.lampMap.worldToClip) {}

bool ViewBuilder::Needs(const Drawable& drawable, const Bounds& bounds) const {
    return m_Eye.Touches(bounds) || (drawable.castShadows && (CastsInSun(bounds) || CastsInLamp(bounds)));
}

void ViewBuilder::Add(const Drawable& drawable, const Mat4& toWorld, const Bounds& bounds,
                      std::span<const Triangles> pieces) {
    if (!Needs(drawable, bounds))
        return;
    for (int slot = 0; slot < std::max(1, int(drawable.materials.size())); ++slot) {
        const Draw draw = Settle(drawable, slot, toWorld, bounds);
        if (m_Eye.Touches(bounds))
            Append(m_View.draws, draw, pieces);
        if (slot > 0 || draw.blended || !drawable.castShadows)
            continue;
        if (CastsInSun(bounds))
            Append(m_View.sunMap.draws, draw, pieces);
        if (CastsInLamp(bounds))
            Append(m_View.lampMap.draws, draw, pieces);
    }
}

Draw ViewBuilder::Settle(const Drawable& drawable, int slot, const Mat4& toWorld, const Bounds& bounds) {
    const Material* material = drawable.materials.empty() ? nullptr : drawable.materials[slot].Get();
    const PropertyChain properties{{drawable.FindProperties(slot), &drawable.Properties(),
                                    material ? &material->properties : nullptr, &ShaderGlobals::Properties()}};
    const Color tint = properties.Get("_Color", k_White);
    const Shading shading = material ? material->shading : Shading::Lit;
    Draw draw{.texture = properties.Get<Ref<Texture>>("_MainTex", nullptr).Get(),
              .shading = shading,
              .blended = tint.a < 1 || shading == Shading::Blended || shading == Shading::Halo,
              .mirrored = glm::determinant(Mat3(toWorld)) < 0,
              .order = material ? material->order : 0,
              .distance = Distance(bounds.Center(), m_Viewpoint.position),
              .values = std::uint32_t(m_DrawValues.size())};

    DrawValues& values = m_DrawValues.emplace_back();
    values.toWorld = toWorld;
    values.tint = Vec4(tint.Linear(), tint.a);
    values.lampMask = LampsOn(bounds);
    SetPaints(values, properties);
    if ((material && material->HasKeyword("_EMISSION")) || ShaderGlobals::HasKeyword("_EMISSION"))
        values.emission = properties.Get("_EmissionColor", k_Black).Linear();
    // A probe's own views show no reflections: they would read what they write.
    if (const float reflectivity = properties.Get("_Reflectivity", 0.0f); reflectivity > 0 && !m_View.target) {
        draw.surroundings = ReflectionProbe::SurroundingsAt(bounds.Center());
        values.reflectivity = draw.surroundings ? reflectivity : 0;
    }
    return draw;
}

std::uint32_t ViewBuilder::LampsOn(const Bounds& bounds) const {
    std::uint32_t mask = 0;
    for (int i = 0; i < m_View.lampCount; ++i) {
        const LampValues& lamp = m_View.values.lamps[i];
        if (Distance(glm::clamp(lamp.position, bounds.min, bounds.max), lamp.position) < lamp.range)
            mask |= 1u << i;
    }
    return mask;
}

} // namespace engine
