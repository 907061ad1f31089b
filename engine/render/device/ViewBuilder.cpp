/*
 * Turns the enabled drawables into one view's lists of draws: what the eye sees, and what casts
 * shadows into the sun's map, the kept map and the lamp's map. Gather lets each drawable add
 * itself; an Add culls through UsesOf and hands pieces to AddPiece, which chooses the shader and
 * makes the draws. Plain meshes wait until AddAlike can group them across drawables. The role that
 * StillShadows gives a caster stays in m_Role meanwhile and steers both the culling and the choice
 * of list.
 */
#include "engine/render/device/ViewBuilder.h"

#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Quality.h"
#include "engine/render/device/DrawMaker.h"
#include "engine/render/lighting/ReflectionProbe.h"
#include "engine/render/shaders/SurfaceShaders.h"

namespace engine {
namespace {

// A group of instances, in one number that sorts them.
struct Group {
    std::uint32_t mesh, level, use;
    LampMask lamps;

    // Mesh 2, level 1, use Seen and lamps 3 give 0x00021103. A level above 15 would spill into the
    // mesh number, and a mesh number above 65535 would lose its upper bits.
    std::uint32_t Packed() const { return mesh << 16 | level << 12 | use << 8 | lamps; }
    static Group From(std::uint32_t packed) {
        return {packed >> 16, packed >> 12 & 15, packed >> 8 & 15, packed & 255};
    }
};
static_assert(k_MostLamps <= 8);

constexpr float k_ShadowFall = 4; // a plant's shadow ends at most so many of its heights below its top
constexpr float k_LowestSun = 0.1f;

// Solid things go from near to far, which spares hidden pixels; see-through things follow from far to near.
bool DrawnBefore(const ViewBuilder::SortedDraw& a, const ViewBuilder::SortedDraw& b) {
    const auto key = [](const ViewBuilder::SortedDraw& it) {
        // The distance counts only within the same queue and order. See-through draws at 5 and 9
        // metres compare as -5 and -9, so the farther one goes first.
        return std::tuple(it.queue, it.order, it.draw.state.blend.Blends() ? -it.distance : it.distance, it.number);
    };
    return key(a) < key(b);
}

// Where the matrix puts a mesh, unless it tilts, stretches or mirrors it.
std::optional<ScatterInstance> AsInstance(const Mat4& toWorld) {
    constexpr float k_Tolerance = 1e-4f;
    // A quarter turn at scale 2 has (0, 2, 0) and (2, 0, 0) as its second and third columns, which
    // gives sin 1 and cos 0; the first column must then be (0, 0, -2). A zero scale spoils both
    // quotients, but the next check returns before they are used.
    const float scale = toWorld[1].y, sin = toWorld[2].x / scale, cos = toWorld[2].z / scale;
    if (scale <= 0)
        return {};
    const Mat3 upright = scale * Mat3(cos, 0, -sin, 0, 1, 0, sin, 0, cos);
    const Mat3 strays = Mat3(toWorld) - upright;
    // The comparison is negated so that a matrix with NaN in it is refused too.
    for (int column = 0; column < 3; ++column)
        if (!(LengthSquared(strays[column]) <= Square(k_Tolerance * scale)))
            return {};
    return ScatterInstance{.position = toWorld[3], .scale = scale, .sinYaw = sin, .cosYaw = cos};
}

} // namespace

void ViewBuilder::Gather(Picture& picture, const Viewpoint& viewpoint, const ViewLighting& lighting,
                         PropertyBlock& ofView, Lists& lists, StillShadows* still) {
    lists.seen.clear();
    for (std::vector<Draw>* casters : {&lists.sunCasters, &lists.lampCasters, &lists.stillCasters})
        casters->clear();
    lists.kinds.clear();
    lists.alike.clear();
    ViewBuilder builder(picture, viewpoint, lighting, ofView, lists, still);
    for (Drawable* drawable : Drawable::AllEnabled())
        if (viewpoint.drawnLayers.Has(drawable->GetObject().GetLayer()) && (viewpoint.withThin || !drawable->isThin)) {
            // TakeRole leaves the role alone for drawables that cast no shadow, and some Adds
            // never call it. A Kept left over from the drawable before would make UsesOf leave out
            // this one's sun shadow.
            builder.m_Role = StillShadows::Role::Moving;
            drawable->AddTo(builder);
        }
    // Has to wait for the last drawable, and to come before the sort, as it adds to the seen
    // draws.
    builder.AddAlike();
    std::ranges::sort(lists.seen, DrawnBefore);
}

ViewBuilder::ViewBuilder(Picture& picture, const Viewpoint& viewpoint, const ViewLighting& lighting,
                         PropertyBlock& ofView, Lists& lists, StillShadows* still)
    : m_Picture(picture), m_Viewpoint(viewpoint), m_Lighting(lighting), m_OfView(ofView), m_Lists(lists),
      m_Still(still), m_Eye(lighting.values.worldToClip), m_Sun(lighting.sunMap.worldToClip),
      m_Lamp(lighting.lampMap.worldToClip) {}

bool ViewBuilder::Needs(const Drawable& drawable, const Bounds& bounds) const {
    return UsesOf(drawable.GetShadowCasting(), bounds, k_FarShadow) != 0;
}

// Must run before anything is culled: StillShadows lets a caster rest only if it meets it in every
// frame, so one skipped while out of view would have to settle anew.
void ViewBuilder::TakeRole(const Drawable& drawable, const void* content, std::uint32_t version, const Mat4& toWorld) {
    if (m_Still && drawable.castShadows && m_Lighting.sunMap.size > 0)
        m_Role = m_Still->RoleOf(drawable, content, version, toWorld);
}

void ViewBuilder::Add(const Drawable& drawable, const Mat4& toWorld, const Bounds& bounds, const Mesh& mesh) {
    TakeRole(drawable, &mesh, mesh.Version(), toWorld);
    const std::uint32_t uses = UsesOf(drawable.GetShadowCasting(), bounds, k_FarShadow);
    if (!uses)
        return;
    NoteMovingShadow(uses, bounds);
    const LampMask lamps = m_Lighting.LampsOn(bounds);
    const Vec3 center = bounds.Center();
    const float scale = Length(Vec3(toWorld[1])), squaredDistance = LengthSquared(center - m_Viewpoint.position);
    const Mesh& seen = mesh.AtLevel(LevelOf(mesh, scale, squaredDistance));
    const auto instance = drawable.IsPlain() ? AsInstance(toWorld) : std::nullopt;
    // Such a mesh is placed by its matrix. Its range {0, 1} never continues another of its like,
    // so it stays a draw of its own.
    if (!instance)
        return AddPiece(drawable, toWorld, {&mesh, &seen, {0, 1}, uses, lamps, center});
    auto& kinds = m_Lists.kinds;
    const Lists::Kind kind{&mesh, &seen, m_Role, uses, lamps};
    const auto known = std::ranges::find(kinds, kind);
    // For a new kind this is the index that it is about to get: with three known, 3. It is taken
    // before push_back, which may move the kinds and spoil the iterator.
    m_Lists.alike.push_back({std::size_t(known - kinds.begin()), squaredDistance, center, *instance});
    if (known == kinds.end())
        kinds.push_back(kind);
}

// A software rasteriser takes as long to begin a draw as for a hundred and fifty triangles.
void ViewBuilder::AddAlike() {
    const std::vector<Lists::Alike>& alike = m_Lists.alike;
    // Kinds 0, 1, 0 at distances 9, 4, 1 become (0, 1), (0, 9), (1, 4), and so two ranges, of two
    // instances and of one, each from near to far.
    std::ranges::sort(m_Lists.alike, {}, [](const Lists::Alike& it) { return std::pair(it.kind, it.distance); });
    for (std::size_t next = 0; next < alike.size();) {
        const Lists::Alike& nearest = alike[next];
        ListRange range{std::uint32_t(m_Picture.instances.size()), 0};
        for (; next < alike.size() && alike[next].kind == nearest.kind; ++next, ++range.count)
            m_Picture.instances.push_back(alike[next].instance);
        const Lists::Kind& kind = m_Lists.kinds[nearest.kind];
        m_Role = kind.role;
        // The instances already lie in the world, hence the identity matrix. The nearest one's
        // center stands for all of them when the draw is sorted and its surroundings are looked
        // up.
        AddPiece(nullptr, DrawMaker(nullptr, nullptr, nullptr, &m_OfView), Mat4(1),
                 {kind.mesh, kind.seen, range, kind.uses, kind.lamps, nearest.center});
    }
}

void ViewBuilder::Add(const Drawable& drawable, const Mat4& toWorld, const ScatterData& scatter,
                      std::span<const Ref<Mesh>> meshes) {
    TakeRole(drawable, &scatter, 0, toWorld);
    auto& found = m_Lists.instances;
    found.clear();
    for (const ScatterCell& cell : scatter.cells) {
        const Bounds bounds = Bounds{cell.low, cell.high}.Transformed(toWorld);
        // Whole cells are tested first, with the longest shadow; Cull then tests each instance of
        // those that remain, with a shadow length that follows from its height.
        const std::uint32_t uses = UsesOf(drawable.GetShadowCasting(), bounds, k_FarShadow);
        if (!uses)
            continue;
        NoteMovingShadow(uses, bounds);
        const LampMask lamps = m_Lighting.LampsOn(bounds);
        for (const ScatterBatch& batch : std::span(scatter.batches).subspan(cell.first, cell.count))
            if (const Mesh* mesh = meshes[batch.mesh].Get())
                Cull(drawable, toWorld, std::span(scatter.instances).subspan(batch.first, batch.count), *mesh,
                     batch.mesh, lamps);
    }

    // An instance can be in here once for each use, since those that cast a shadow needn't be
    // those that are seen.
    std::ranges::sort(found, [](const Lists::Instance& a, const Lists::Instance& b) {
        return a.group != b.group ? a.group < b.group : a.distance < b.distance;
    });
    for (std::size_t next = 0; next < found.size();) {
        const Lists::Instance& nearest = found[next];
        ListRange range{std::uint32_t(m_Picture.instances.size()), 0};
        for (; next < found.size() && found[next].group == nearest.group; ++next, ++range.count)
            m_Picture.instances.push_back(*found[next].instance);
        const Group group = Group::From(nearest.group);
        const Mesh& mesh = *meshes[group.mesh];
        AddPiece(drawable, toWorld,
                 {&mesh, &mesh.AtLevel(int(group.level)), range, group.use, group.lamps,
                  toWorld * Vec4(nearest.instance->position, 1)});
    }
}

void ViewBuilder::Add(const Material& material, const PropertyBlock& properties, const Mesh& mesh,
                      std::span<const ScatterInstance> instances, const Bounds& bounds, ShadowCasting casting) {
    const std::uint32_t uses = UsesOf(casting, bounds, k_FarShadow);
    if (!uses)
        return;
    NoteMovingShadow(uses, bounds);
    const Bounds own = mesh.LocalBounds();
    // The distance from the mesh's origin to the farthest corner that its box could have, which
    // holds however an instance is turned: a box from (-2, 0, -1) to (1, 1, 2) gives the length of
    // (2, 1, 2), which is 3.
    const float reach = Length(glm::max(-own.min, own.max));
    const auto first = std::uint32_t(m_Picture.instances.size());
    std::ranges::copy_if(instances, std::back_inserter(m_Picture.instances), [&](const ScatterInstance& it) {
        return UsesOf(casting, Bounds::At(it.position).Grown(reach * it.scale), k_FarShadow) != 0;
    });
    if (const auto count = std::uint32_t(m_Picture.instances.size()) - first; count > 0)
        AddPiece(&material, DrawMaker(&material, &properties, nullptr, &m_OfView), Mat4(1),
                 {&mesh, &mesh, {first, count}, uses, m_Lighting.LampsOn(bounds), bounds.Center()});
}

void ViewBuilder::Add(const ShaderPass& pass, const PropertyBlock& properties, const Mat4& toWorld,
                      const Bounds& bounds, const Mesh& mesh, int copies, std::optional<int> queue,
                      Ref<Sighting> sighting) {
    if (!IsInView(bounds))
        return;
    const DrawMaker maker(nullptr, &properties, nullptr, &m_OfView);
    const ListRange range{std::uint32_t(m_Picture.instances.size()), std::uint32_t(copies)};
    m_Picture.instances.resize(range.first + range.count);
    Draw draw = maker.Make(m_Picture, pass, mesh, maker.AddValues(m_Picture, toWorld));
    draw.sighting = sighting;
    // With the pass's index as the order, passes in the same queue are drawn by index, whatever
    // their distance.
    AddSeen(draw, range, queue.value_or(pass.shader->Queue()), pass.index, bounds.Center());
}

void ViewBuilder::NoteMovingShadow(std::uint32_t uses, const Bounds& bounds) {
    // Only what is drawn into the sun's map for this one frame must be wiped from it in the next.
    // Renewed casters go into the kept map instead, and Kept ones don't get this use at all.
    if (m_Still && (uses & CastsInSun) && m_Role == StillShadows::Role::Moving)
        m_Still->AddMoving(bounds.Transformed(m_Lighting.sunMap.worldToClip));
}

int ViewBuilder::LevelOf(const Mesh& mesh, float scale, float squaredDistance) const {
    if (m_Viewpoint.viewToClip[3][3] != 0 || scale <= 0) // nothing grows smaller with its distance
        return 0;
    // With pixel.y at 0.001, a distance of 50 and a [1][1] of 2, this is 0.05. Dividing by the
    // scale below turns it into the mesh's own units, so a mesh at twice the size is allowed half
    // the error.
    const float metresPerPixel =
        2 * m_Lighting.values.pixel.y * std::sqrt(squaredDistance) / m_Viewpoint.viewToClip[1][1];
    return mesh.LevelFor(Quality::Settings().meshLodThreshold * metresPerPixel / scale);
}

bool ViewBuilder::IsInView(const Bounds& drawn) const {
    const auto& windows = m_Viewpoint.windows;
    return m_Eye.Touches(drawn) &&
           (windows.empty() || std::ranges::any_of(windows, [&](const Frustum& it) { return it.Touches(drawn); }));
}

// A shadow counts only if it can fall into the view. One of no length is left out.
std::uint32_t ViewBuilder::UsesOf(ShadowCasting casting, const Bounds& bounds, float shadowLength) const {
    const Bounds drawn = m_Lighting.values.distantLand.Bent(bounds);
    std::uint32_t uses = casting != ShadowCasting::ShadowsOnly && IsInView(drawn) ? Seen : 0;
    if (casting == ShadowCasting::Off || shadowLength == 0)
        return uses;
    // Kept casters lie in the kept map already. Renewed ones are drawn even if their shadow can't
    // reach this view, because the map is to serve later frames that look elsewhere. For the rest,
    // an unseen box is drawn out away from the sun by the shadow's length and must then touch the
    // view.
    if (m_Lighting.sunMap.size > 0 && m_Role != StillShadows::Role::Kept &&
        (uses || m_Role == StillShadows::Role::Renewed ||
         m_Eye.Touches(drawn, m_Lighting.values.toSun * -shadowLength)) &&
        m_Sun.Touches(bounds))
        uses |= CastsInSun;
    // Neither the role nor the view matters here, as there is no kept map for the lamp.
    if (m_Lighting.lampMap.size > 0 && m_Lamp.Touches(bounds))
        uses |= CastsInLamp;
    return uses;
}

void ViewBuilder::Cull(const Drawable& drawable, const Mat4& toWorld, std::span<const ScatterInstance> instances,
                       const Mesh& mesh, std::uint32_t meshNumber, LampMask lampsOnCell) {
    // The box that holds the mesh however it is turned about y.
    const Bounds own = mesh.LocalBounds();
    const Vec3 reach = glm::max(glm::abs(own.min), glm::abs(own.max));
    // A reach of 3 in x and 4 in z gives a radius of 5.
    const float radius = std::hypot(reach.x, reach.z);
    const Vec3 low(-radius, own.min.y, -radius), high(radius, own.max.y, radius);

    const bool isMoved = toWorld != Mat4(1);
    // With toSun.y at 0.5 this is 8, so a plant of 2 metres casts for 16 along the rays, which
    // fall by 8 on that way. The lower limit keeps it to 40 when the sun is low or down.
    const float shadowPerHeight = k_ShadowFall / std::max(m_Lighting.values.toSun.y, k_LowestSun);
    const float lowestCaster = Quality::Settings().lowestCaster;
    for (const ScatterInstance& instance : instances) {
        Bounds bounds{instance.position + low * instance.scale, instance.position + high * instance.scale};
        if (isMoved)
            bounds = bounds.Transformed(toWorld);
        const float height = bounds.max.y - bounds.min.y;
        // A length of zero keeps small plants out of both shadow maps, the lamp's included.
        const std::uint32_t uses =
            UsesOf(drawable.GetShadowCasting(), bounds, height < lowestCaster ? 0 : height * shadowPerHeight);
        // A group has a single use, so there is an entry for each. Casters keep level and lamps at
        // 0, which leaves one group per mesh and map.
        for (const Use use : {Seen, CastsInSun, CastsInLamp})
            if (uses & use) {
                const LampMask lamps = use == Seen && lampsOnCell ? m_Lighting.LampsOn(bounds, lampsOnCell) : 0;
                const float squaredDistance = LengthSquared(bounds.min - m_Viewpoint.position);
                const int level = use == Seen ? LevelOf(mesh, instance.scale, squaredDistance) : 0;
                m_Lists.instances.push_back(
                    {Group{meshNumber, std::uint32_t(level), use, lamps}.Packed(), squaredDistance, &instance});
            }
    }
}

void ViewBuilder::AddPiece(const Drawable& drawable, const Mat4& toWorld, Piece piece) {
    for (int slot = 0; slot < std::max(1, int(drawable.materials.size())); ++slot) {
        const Material* material = drawable.materials.empty() ? nullptr : drawable.materials[slot].Get();
        const DrawMaker maker(material, drawable.FindProperties(slot), &drawable.Properties(), &m_OfView);
        AddPiece(material, maker, toWorld, piece);
        // The piece is a copy, so the caller's uses stay whole. The first slot's shader alone
        // decides on the shadow.
        piece.uses &= Seen; // one shadow is enough
    }
}

void ViewBuilder::AddPiece(const Material* material, const DrawMaker& maker, const Mat4& toWorld, const Piece& piece) {
    // Comes before the maker's work, as it may put surroundings into the view's properties, which
    // the maker was given.
    const Shader& shader = ChooseShader(material, maker, piece.center);
    const std::uint32_t values = maker.AddValues(m_Picture, toWorld);

    if (piece.uses & Seen) {
        const KeywordMask keywords = m_Lighting.Apply(m_Picture.drawValues[values], piece.lamps, shader);
        Draw draw = maker.Make(m_Picture, shader.Passes().front(), *piece.seen, values, keywords);
        const StencilState stencil = maker.Stencil();
        // A stencil that always passes only marks pixels, so a mask can do that and the visible
        // draw goes without. One that compares must stay on the draw that it cuts.
        if (stencil.enabled && stencil.comparison == Comparison::Always) {
            // A draw of its own spares the driver compiling every variant of the shader once more.
            Draw mask = maker.Make(m_Picture, shaders::k_StencilMask.Passes().front(), *piece.seen, values);
            mask.state.stencil = stencil;
            AddSeen(mask, piece.instances, RenderQueue::StencilMask, 0, piece.center);
        } else if (stencil.enabled) {
            draw.state.stencil = stencil;
        }
        AddSeen(draw, piece.instances, material && material->queue >= 0 ? material->queue : shader.Queue(),
                material ? material->order : 0, piece.center);
    }

    const ShaderPass* casting = piece.uses != Seen ? shader.FindPass(PassType::ShadowCaster) : nullptr;
    if (!casting)
        return;
    Draw caster = maker.Make(m_Picture, *casting, *piece.mesh, values);
    caster.instances = piece.instances;
    // The kept map serves many frames, so a moving caster drawn into it would leave its shadow
    // behind.
    if (piece.uses & CastsInSun)
        (m_Role == StillShadows::Role::Renewed ? m_Lists.stillCasters : m_Lists.sunCasters).push_back(caster);
    if (piece.uses & CastsInLamp)
        m_Lists.lampCasters.push_back(caster);
}

const Shader& ViewBuilder::ChooseShader(const Material* material, const DrawMaker& maker, const Vec3& center) {
    const Shader& shader = material ? material->GetShader() : shaders::k_Lit;
    if (&shader != &shaders::k_Lit)
        return shader;
    // Asked before the reflection: a surface with alpha 0.5 and some reflectivity becomes
    // see-through. Without surroundings at its place, a reflective one stays k_Lit.
    if (maker.Get("_Color", k_White).a < 1)
        return shaders::k_SeeThrough;
    if (maker.Get("_Reflectivity", 0.0f) > 0 && m_Viewpoint.withReflections)
        if (const Ref<Texture> surroundings = ReflectionProbe::SurroundingsAt(center)) {
            m_OfView.Set("_Surroundings", surroundings);
            return shaders::k_Reflective;
        }
    return shader;
}

// Whether a draw is only more of the last one, as neighbouring patches of grass are.
bool ViewBuilder::Continues(const Draw& last, const Draw& next, const ListRange& instances) const {
    // Each draw has its own place in the inputs and values, so the contents are compared and not
    // the indices.
    const auto inputsOf = [this](const Draw& draw) {
        return std::span(m_Picture.inputs).subspan(draw.firstInput, draw.variant.pass->inputs.size());
    };
    // The ranges must adjoin: {10, 4} is continued by {14, 3} and becomes {10, 7}.
    return instances.first == last.instances.first + last.instances.count && last.mesh == next.mesh &&
           last.variant == next.variant && last.state == next.state && !last.sighting && !next.sighting &&
           std::ranges::equal(inputsOf(last), inputsOf(next)) &&
           m_Picture.drawValues[last.values] == m_Picture.drawValues[next.values];
}

void ViewBuilder::AddSeen(Draw draw, const ListRange& instances, int queue, int order, const Vec3& center) {
    // The back is the draw added last, since the list is sorted only at Gather's end. A joined
    // draw keeps the distance and number of its first part.
    if (!m_Lists.seen.empty() && Continues(m_Lists.seen.back().draw, draw, instances)) {
        m_Lists.seen.back().draw.instances.count += instances.count;
        return;
    }
    draw.instances = instances;
    m_Lists.seen.push_back(
        {queue, order, Distance(center, m_Viewpoint.position), std::uint32_t(m_Lists.seen.size()), draw});
}

} // namespace engine
