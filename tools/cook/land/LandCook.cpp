/*
 * Turns a built land into the files that a scene loads: a tree of JSON objects, and the meshes and
 * scatter that the tree refers to by name. Cook asks one method per kind of thing for its branch;
 * the method sorts faces or plants, writes the assets and returns JSON that holds their names. The
 * methods are const and share the land, its recipe and relief, and the cutout. Living, Scatter and
 * Works divide plants and fences between them by IsLiving and the cutout's backdrop flag, so a
 * change to one of them concerns the others.
 */
#include "tools/cook/land/LandCook.h"

#include "engine/core/Text.h"
#include "tools/cook/land/FluffCook.h"
#include "tools/cook/land/GroundPainter.h"
#include "tools/cook/land/Roadworks.h"
#include "tools/cook/land/Whitewater.h"
#include "tools/cook/models/Coarsening.h"

namespace engine {

namespace {

using CellKey = std::pair<int, int>;

constexpr Vec2 k_MeshCell{64, 24}, k_ScatterCell{32, 24}; // x and z; what is culled as one
constexpr float k_LongestChunk = 200;                     // metres
// An upper limit: SplineFields rounds the number of segments up, so knots are at most this far
// apart in z.
constexpr float k_KnotSpacing = 4;
constexpr float k_ZoneWidth = 80;
constexpr float k_EngineNose = 4; // a train's route ends this far before its rails do
constexpr const char* k_Whole = "Materials/Whole";

// The size's y runs along z. With k_MeshCell, x 100 and z 50 give {2, 1}. Rounding down rather
// than towards zero keeps x -10 in column -1, apart from x 10 in column 0. As z comes first in the
// key, maps of cells are ordered along the land before across it.
CellKey CellOf(Vec3 position, Vec2 size) {
    return {FloorToInt(position.z / size.y), FloorToInt(position.x / size.x)};
}

Json Record(std::initializer_list<std::pair<const char*, Json>> members) {
    Json record = Json::Object();
    for (const auto& [key, value] : members)
        record.Set(key, value);
    return record;
}

// Rounds to thousandths, so 1.23456 is written as 1.235. Rotations and scales come through here
// too, and keep three decimals of a degree or of a factor.
Json List(Vec3 vector) {
    const Vec3 millimetres = glm::round(vector * 1000.0f);
    return Json::Array({millimetres.x / 1000, millimetres.y / 1000, millimetres.z / 1000});
}

// An object with a single component. Callers add template, layer or position to the result
// afterwards.
Json Holder(const std::string& name, const char* component, Json fields) {
    return Record({{"name", name}, {"components", Record({{component, std::move(fields)}})}});
}

// An object with no component of its own, there to hold its children. An empty list still gives
// the object, so its name can be found in a land that has nothing of the kind.
Json Group(const std::string& name, std::vector<Json> children) {
    return Record({{"name", name}, {"children", Json::Array(std::move(children))}});
}

Json SplineFields(Stretch stretch, const std::function<Vec3(float)>& pointAt) {
    Json knots = Json::Array();
    // A stretch of 10 m gives CeilToInt(2.5) = 3 segments and 4 knots, 3.33 m apart. The last knot
    // takes stretch.to itself, as interpolation could miss it by a rounding error, and Chunks
    // compares z with its ends exactly. A stretch of no length has 0 segments and gets that one
    // knot, without a division by zero.
    const int segments = CeilToInt(stretch.Length() / k_KnotSpacing);
    for (int i = 0; i <= segments; ++i)
        knots.Add(
            List(pointAt(i == segments ? stretch.to : Lerp(stretch.from, stretch.to, float(i) / float(segments)))));
    return Record({{"splines", Json::Array({Record({{"knots", knots}})})}});
}

// Takes radians and writes degrees, as the second of three angles. Headings stay in radians until
// they get here.
Json Yaw(float radians) {
    return List({0, radians * k_RadiansToDegrees, 0});
}

// An instance of a template that is 1 m by 1 m, stretched over a piece of land.
Json Area(const std::string& name, const std::string& templateName, Vec3 middle, float heading, float width,
          float length) {
    // The middle factor of the scale is 1, so the template keeps its own height whatever the width
    // and length.
    return Record({{"name", name},
                   {"template", templateName},
                   {"position", List(middle)},
                   {"rotation", Yaw(heading)},
                   {"scale", List({width, 1, length})}});
}

// Widens the cell's box until it holds the plant. The radius is applied to x and z alike, so the
// plant's yaw does not matter: a radius of 2 at scale 1.5 reaches 3 m to each side. Bottom and top
// are scaled in the same way, from the height of its position.
void Enclose(ScatterCell& cell, const Planted& planted) {
    const float radius = planted.model->radius * planted.instance.scale;
    cell.low = glm::min(cell.low, planted.instance.position +
                                      Vec3(-radius, planted.model->bottom * planted.instance.scale, -radius));
    cell.high = glm::max(cell.high,
                         planted.instance.position + Vec3(radius, planted.model->top * planted.instance.scale, radius));
}

} // namespace

// Land and cutout are held by reference and must outlast this object; recipe and relief are
// reached through the land. Only the path is its own.
LandCook::LandCook(const Land& land, const LandRecipe::Cutout& cutout, Path cooked)
    : m_Land(land), m_Recipe(land.Recipe()), m_Relief(land.Form()), m_Cutout(cutout), m_Cooked(std::move(cooked)) {}

// Each part writes its assets while the list is being built, and the template that names them is
// written last.
void LandCook::Cook() const {
    Json root = Holder("Land", "MoodTrack", Moods());
    // The recipe's "cells" row sets the ground's cell size, if there is one. The three names given
    // to Scatter are those that ScatterOf can return: a new name there needs a call here, or its
    // plants are left out.
    std::vector<Json> parts{Cells("Ground", m_Land.PaintedGround(), m_Recipe.groundCell.value_or(k_MeshCell),
                                  Record({{"castShadows", false}})),
                            Cells("Water", m_Land.Water(), k_MeshCell,
                                  Record({{"castShadows", false}, {"materials", Json::Array({"Materials/Water"})}})),
                            Whitewater(),
                            Works(),
                            Scatter("Scatter", Json::Object()),
                            Scatter("Figures", Record({{"materials", Json::Array({k_Whole})}})),
                            Scatter("Herbs", Record({{"materials", Json::Array({"Foliage/Herbs"})}, {"isThin", true}})),
                            Fluff(),
                            Living(),
                            Places(),
                            Fittings()};
    // A backdrop is looked at and not driven through, so it gets no colliders, liquids, mirror,
    // zones or routes.
    if (!m_Cutout.backdrop) {
        parts.insert(parts.end(), {Floors(), Obstacles(), Liquids(), Mirror(), Zones()});
        // Routes and chunks follow the recipe's own stretches, whatever stretch the cutout has.
        parts.push_back(Route("Road", m_Recipe.bounds, [&](float z) { return m_Relief.Road(0, z); }));
        if (const auto& course = m_Recipe.course)
            parts.push_back(
                Route("Course", course->stretch, [&](float z) { return m_Relief.Ground(course->plan.At(z), z); }));
        // Rails from 100 to 300 give a route from 104 to 296, lifted from the ground to the height
        // of the rails.
        if (const auto& railway = m_Recipe.railway)
            parts.push_back(Route(
                "Railway", {railway->stretch.from + k_EngineNose, railway->stretch.to - k_EngineNose},
                [&](float z) { return m_Relief.Ground(railway->plan.At(z), z) + k_Up * Roadworks::k_RailHeight; }));
        parts.push_back(Chunks());
    }
    root.Set("children", Json::Array(std::move(parts)));
    WriteAsset("templates", "Land", ".json", root.Dump());
}

// A face goes whole to the cell that holds its centre. It is neither cut nor doubled at a border,
// so a cell's mesh may reach a little into the next cell.
Json LandCook::Cells(const std::string& name, const Shape& shape, Vec2 cellSize, const Json& renderer,
                     const char* templateName) const {
    std::map<CellKey, Shape> cells;
    for (const Face& face : shape.faces)
        cells[CellOf(face.Center(), cellSize)].Add(face);
    std::vector<Json> objects;
    for (const auto& [key, cell] : cells) {
        // The number counts the cells that have faces, in the order of their keys, and not places
        // on the land. A change to the shape can therefore give the same name to another cell.
        const std::string cellName = Format("{}_{}", name, objects.size());
        // Every cell starts from a copy of the shared fields and adds its own mesh.
        Json fields = renderer;
        fields.Set("mesh", WriteMesh(cellName, cell));
        objects.push_back(Holder(cellName, templateName ? "StillMeshRenderer" : "MeshRenderer", std::move(fields)));
        if (templateName)
            objects.back().Set("template", templateName);
        else
            objects.back().Set("layer", "Ground");
    }
    return Group(name, std::move(objects));
}

Json LandCook::Whitewater() const {
    std::vector<Json> creeks;
    for (size_t creek = 0; creek < m_Recipe.creeks.size(); ++creek) {
        MeshData mesh = WhitewaterOf(m_Relief, creek, m_Land.Water());
        // Checked before writing, so a creek without whitewater leaves neither file nor object.
        if (mesh.indices.empty())
            continue;
        // Named by its z to the nearest metre: a creek at 120.4 gives Whitewater_120. Creeks need
        // to differ in that number, as it also names the mesh file.
        const std::string name = Format("Whitewater_{}", RoundToInt(m_Recipe.creeks[creek].z));
        creeks.push_back(Holder(name, "MeshRenderer", Record({{"mesh", WriteMesh(name, std::move(mesh))}})));
        creeks.back().Set("template", "ground/Whitewater");
    }
    return Group("Whitewater", std::move(creeks));
}

// Only level water mirrors: that at the land's level, and the fords and pools above it, which have a camera of their
// own. A scene with reflections switches it on.
Json LandCook::Mirror() const {
    // The land is const, so faces are taken out of a copy.
    Shape water = m_Land.Water();
    // A face counts only if all its corners lie within a millimetre of the level and inside the
    // stretch, which leaves out sloping water. For a ford at z 100 with a half width of 3, the
    // stretch is 94 to 106.
    const auto takeAt = [&](float level, Stretch stretch) {
        const auto isThere = [&](Vec3 corner) {
            return std::abs(corner.y - level) < 0.001f && stretch.Holds(corner.z);
        };
        return water.TakeIf([&](const Face& face) { return std::ranges::all_of(face.corners, isThere); });
    };
    // Lakes are taken first and along the whole land, so water at the land's level is not offered
    // to the pools as well.
    const Shape lakes = takeAt(m_Recipe.waterLevel, {-k_Infinity, k_Infinity});
    Shape pools;
    for (const LandRecipe::Creek& creek : m_Recipe.creeks)
        if (!creek.bridged)
            pools.Add(takeAt(m_Relief.WaterLevel(0, creek.z),
                             {creek.z - 2 * creek.halfWidth, creek.z + 2 * creek.halfWidth}));
    // The level is read in the middle of the pool, at the side where the course runs there, and is
    // expected to hold for the entire pool.
    if (const auto& course = m_Recipe.course)
        pools.Add(
            takeAt(m_Relief.WaterLevel(course->plan.At(course->pool.Middle()), course->pool.Middle()), course->pool));

    Json group = Group("Mirror", {Cells("Lakes", lakes, k_MeshCell, Json::Object(), "ground/Mirror"),
                                  Cells("Pools", pools, k_MeshCell, Json::Object(), "ground/PoolMirror")});
    group.Set("active", false);
    return group;
}

Json LandCook::Works() const {
    Shape works = m_Land.Works().Drawn();
    // Fences are drawn here only in a backdrop. Otherwise Living makes an object of each, and
    // merging them here too would draw them twice. The loop takes each fence by value because its
    // shape is moved.
    for (Yielding fence : m_Land.Fences())
        if (m_Cutout.backdrop) {
            // A fence's shape is kept around its own origin, so it is turned first and shifted
            // second; the other way round it would swing about the land's origin.
            fence.shape.Move([&](Vec3 corner) { return fence.position + fence.rotation * corner; });
            works.Add(fence.shape.Drawn());
        }
    // Splits off what stands on or beside the sagging part of the road. In a recipe without "sag"
    // the test fails for every face before the optional is read, and the bridge stays empty.
    const Shape bridge = works.TakeIf([&](const Face& face) {
        constexpr float k_Widest = 8; // from the road's middle, with its trestles
        return m_Recipe.sag && m_Recipe.sag->stretch.Holds(face.Center().z) &&
               std::abs(m_Relief.SideOf(face.Center())) < k_Widest;
    });
    Json cells = Cells("Works", works, k_MeshCell, Json::Object());
    // With a bridge there is one more level: "Works" becomes a child of "Built", next to the deck.
    return bridge.faces.empty() ? cells : Group("Built", {std::move(cells), SaggingDeck(bridge)});
}

// Reads the recipe's sag unchecked. Works calls this only with faces in hand, and it finds faces
// only if there is a sag.
Json LandCook::SaggingDeck(Shape bridge) const {
    const auto [stretch, depth] = *m_Recipe.sag;
    const Vec3 middle = m_Relief.Road(0, stretch.Middle());
    // Corners become relative to the middle of the deck, and the object's position puts them back.
    // On a deck from z 40 to 60, a corner at z 40 is stored at -10.
    bridge.Move([&](Vec3 corner) { return corner - middle; });
    const Json deck = Record({{"Length", stretch.Length()}, {"Camber", depth}});
    return Record({{"name", "SaggingDeck"},
                   {"template", "land/SaggingDeck"},
                   {"position", List(middle)},
                   {"components", Record({{"MeshRenderer", Record({{"mesh", WriteMesh("SaggingDeck", bridge)}})},
                                          {"SaggingDeck", deck}})}});
}

// The baker gets WriteMesh as a callback, so its meshes go through the same naming and coarsening
// as the others.
Json LandCook::Fluff() const {
    const FluffData data =
        FluffCook::Bake(m_Land, [&](const std::string& name, const MeshData& mesh) { return WriteMesh(name, mesh); });
    const Json set = Record({{"Baked", WriteAsset("fluff", "Fluff", ".fluff", data.Write())}});
    // Cell size and counts come from the baker and the data just baked, so they have to be written
    // together with that data.
    const Json chunks = Record({{"ChunkSize", FluffCook::k_Cell},
                                {"CombinedRendererCount", int(data.Instances.size())},
                                {"ChunkCount", int(data.Groups.size())}});
    return Record({{"name", "Fluff"},
                   {"template", "ground/Fluff"},
                   {"components", Record({{"FluffInstanceSet", set}, {"FoliageChunkRoot", chunks}})}});
}

// Gives objects of their own to the plants that IsLiving picks and, outside a backdrop, to the
// fences. The number in a name is the length of the list so far, so names differ even between
// objects of one model.
Json LandCook::Living() const {
    std::vector<Json> objects;
    for (const Planted& planted : m_Land.Scatter()) {
        if (!IsLiving(planted))
            continue;
        // A plant that gives way to a vehicle may consist of several parts, each of which becomes
        // an object that can break.
        if (m_Land.Yields(planted)) {
            for (const Yielding& part : Yielding::PartsOf(planted))
                objects.push_back(Yields(part, int(objects.size())));
            continue;
        }
        const auto& [recipe, name] = std::tie(planted.model->recipe, planted.model->name);
        // The name is made before the list grows, so the first object gets 0. The reference holds
        // until the next object is added, and is used up before that.
        Json& object = objects.emplace_back(Holder(Format("{}_{}", recipe, objects.size()), "MeshRenderer",
                                                   Look(recipe, WriteMesh(name, planted.model->drawn))));
        // IsLiving has already made sure that the recipe has a template for this model, so at()
        // finds it.
        object.Set("template", m_Recipe.living.at(recipe));
        object.Set("position", List(planted.instance.position));
        // An instance stores the sine and cosine of its yaw; atan2 gets the angle back with its
        // sign. Sine 1 and cosine 0 give 90 degrees.
        object.Set("rotation", Yaw(std::atan2(planted.instance.sinYaw, planted.instance.cosYaw)));
        object.Set("scale", planted.instance.scale);
    }
    if (!m_Cutout.backdrop)
        for (const Yielding& fence : m_Land.Fences())
            objects.push_back(Yields(fence, int(objects.size())));
    return Group("Living", std::move(objects));
}

// Names a material only for models listed as "whole"; for others the field is absent and nothing
// is overridden.
Json LandCook::Look(const std::string& recipe, const std::string& mesh) const {
    Json look = Record({{"mesh", mesh}});
    if (m_Recipe.whole.contains(recipe))
        look.Set("materials", Json::Array({k_Whole}));
    return look;
}

// Its template breaks it, and shows the debris as the same mesh if it has one for that.
Json LandCook::Yields(const Yielding& thing, int number) const {
    // The one mesh name serves both the standing thing and its debris. The model must have a
    // "living" row in the recipe, since at() throws without one; that goes for fences too.
    const std::string mesh = WriteMesh(thing.mesh, thing.shape.Drawn());
    const Bounds hull = thing.Hull();
    Json whole = Holder("Whole", "MeshRenderer", Look(thing.model, mesh));
    // The fitting hangs below "Whole" and so goes where that goes. Fittings leaves out living
    // models for this reason.
    if (const auto fitting = m_Recipe.fittings.find(thing.model); fitting != m_Recipe.fittings.end())
        whole.Set("children", Json::Array({Record({{"name", "Fitting"}, {"template", fitting->second}})}));
    const Json debris = Record({{"DebrisPath", Json::Array({0})}, {"Mesh", mesh}});
    return Record(
        {{"name", Format("{}_{}", thing.model, number)},
         {"template", m_Recipe.living.at(thing.model)},
         {"position", List(thing.position)},
         {"rotation", List(ToEuler(thing.rotation))},
         {"scale", thing.scale},
         {"components", Record({{"BoxCollider", Record({{"center", List(hull.Center())}, {"size", List(hull.Size())}})},
                                {"DebrisAppearanceSync", Record({{"DebrisMeshes", Json::Array({debris})}})}})},
         {"children", Json::Array({whole})}});
}

// What grows further out is too seldom met to be worth an object.
bool LandCook::IsLiving(const Planted& planted) const {
    // A plant that yields is living at any distance; this limit is for the others. One that stands
    // 20 m out and does not yield is drawn by Scatter, which asks the same question and so never
    // draws what Living has.
    constexpr float k_Verge = 14; // m from the road's middle
    return !m_Cutout.backdrop && m_Recipe.living.contains(planted.model->recipe) &&
           (m_Land.Yields(planted) || std::abs(m_Relief.SideOf(planted.instance.position)) < k_Verge);
}

// What is "whole" or "soft" goes to an object of its own, for its material.
const char* LandCook::ScatterOf(const Planted& planted) const {
    // "Whole" is asked first and wins if a model is listed as both.
    const std::string& recipe = planted.model->recipe;
    return m_Recipe.whole.contains(recipe) ? "Figures" : m_Recipe.soft.contains(recipe) ? "Herbs" : "Scatter";
}

// Works in two passes: plants are sorted by cell and then by mesh, and the sorted groups are laid
// out as flat arrays in which cells point to batches and batches to instances. It runs over all
// plants once for each name, and writes a file even if none match.
Json LandCook::Scatter(const char* name, Json look) const {
    ScatterData data;
    std::map<const ModelShelf::Model*, uint32_t> meshes;
    std::map<CellKey, std::map<uint32_t, std::vector<const Planted*>>> cells;
    for (const Planted& planted : m_Land.Scatter()) {
        // The comparison goes through string_view to compare the letters; two plain char pointers
        // would be compared by address.
        if (FluffCook::IsFluff(planted) || IsLiving(planted) || std::string_view(ScatterOf(planted)) != name)
            continue;
        // The number is taken before the insertion, so the first model gets 0 and each number is
        // the index of its mesh in data.meshes. That holds as long as every new model adds exactly
        // one mesh.
        const auto [mesh, isNew] = meshes.try_emplace(planted.model, uint32_t(meshes.size()));
        if (isNew)
            data.meshes.push_back(WriteMesh(planted.model->name, planted.model->drawn));
        cells[CellOf(planted.instance.position, k_ScatterCell)][mesh->second].push_back(&planted);
    }
    for (const auto& [key, batches] : cells) {
        // The box starts inside out, so the first plant sets both corners. The cell notes where
        // its batches begin, and must do so before any of them is added.
        ScatterCell cell{Vec3(k_Infinity), Vec3(-k_Infinity), uint32_t(data.batches.size()), uint32_t(batches.size())};
        for (const auto& [mesh, batch] : batches) {
            // Start and count must be noted before the instances are added. After 10 instances, a
            // cell with 3 plants of mesh 0 and 2 of mesh 1 adds the batches {0, 10, 3} and {1, 13,
            // 2}.
            data.batches.push_back({mesh, uint32_t(data.instances.size()), uint32_t(batch.size())});
            for (const Planted* planted : batch) {
                data.instances.push_back(planted->instance);
                Enclose(cell, *planted);
            }
        }
        // Added only now, when its box encloses all its plants.
        data.cells.push_back(cell);
    }
    look.Set("scatter", WriteAsset("scatter", name, ".scatter", data.Write()));
    Json object = Holder(name, "ScatterRenderer", std::move(look));
    object.Set("layer", "Scenery");
    return object;
}

// Moods go out in the recipe's order and are not blended here. Cook puts them on the root object.
Json LandCook::Moods() const {
    Json moods = Json::Array();
    for (const LandRecipe::Mood& mood : m_Recipe.moods)
        moods.Add(Record({{"z", mood.z},
                          {"fogStart", mood.fogStart},
                          {"fogEnd", mood.fogEnd},
                          {"fogMost", mood.fogMost},
                          {"fogColor", mood.fogColor},
                          {"sunIntensity", mood.sunIntensity},
                          {"skyIntensity", mood.skyIntensity}}));
    return Record({{"moods", std::move(moods)}});
}

// Makes an empty object for each point that has a name and a position. It faces along the road,
// and its child "Road" marks the road's middle at the same z.
Json LandCook::Places() const {
    std::vector<Json> places;
    for (const LandRecipe::Point& point : m_Recipe.points) {
        const std::optional<Vec3> position = m_Land.PositionOf(point);
        if (point.name.empty() || !position)
            continue;
        const float heading = m_Relief.Heading(point.z);
        const Vec3 road = m_Relief.Road(0, point.z);
        // A slope of 0.1 gives -5.711 degrees. Only the pitch is needed, for the child gets its
        // heading from the place above it.
        const float pitch = -std::atan(m_Recipe.profile.SlopeAt(point.z)) * k_RadiansToDegrees;
        // The offset to the road is in the land's axes, but the child sits in an object turned by
        // the heading. Turning the offset back first makes the two cancel out, so the child ends
        // up on the road.
        const Json onRoad =
            Record({{"name", "Road"},
                    {"position", List(AngleAxis(-heading * k_RadiansToDegrees, k_Up) * (road - *position))},
                    {"rotation", List({pitch, 0, 0})}});
        places.push_back(Group(point.name, {onRoad}));
        places.back().Set("position", List(*position));
        places.back().Set("rotation", Yaw(heading));
    }
    return Group("Places", std::move(places));
}

Json LandCook::Fittings() const {
    std::vector<Json> fittings;
    for (const LandRecipe::Point& point : m_Recipe.points) {
        const auto fitting = m_Recipe.fittings.find(point.model);
        const std::optional<Vec3> position = m_Land.PositionOf(point);
        // In a backdrop nothing is living, so there all fittings are placed here.
        const bool isPartOfIt = !m_Cutout.backdrop && m_Recipe.living.contains(point.model); // and falls with it
        if (fitting != m_Recipe.fittings.end() && position && !isPartOfIt)
            fittings.push_back(Record({{"name", Format("{}_{}", point.model, RoundToInt(point.z))},
                                       {"template", fitting->second},
                                       {"position", List(*position)},
                                       {"rotation", Yaw(m_Relief.YawOf(point))},
                                       {"scale", point.size}}));
    }
    return Group("Fittings", std::move(fittings));
}

Json LandCook::Floors() const {
    std::vector<Json> floors;
    // The mesh is stored relative to the origin and the object placed at it, so the floor stays
    // where it was while the object's height can mean something.
    const auto addFloor = [&](const std::string& name, const std::string& surface, Shape shape, Vec3 origin) {
        shape.Move([&](Vec3 corner) { return corner - origin; });
        floors.push_back(Holder(name, "MeshCollider", Record({{"mesh", WriteMesh("Floor_" + name, shape)}})));
        floors.back().Set("template", "ground/Surface_" + surface);
        floors.back().Set("position", List(origin));
    };
    // Floors returns a new map that lives as long as the loop, so its shapes may be moved from.
    for (auto& [surface, shape] : m_Land.Floors()) {
        if (surface != GroundPainter::k_MudSurface) {
            addFloor(surface, surface, std::move(shape), {});
            continue;
        }
        // Each pit is an object at the height of its rim, from which wheels measure how deep they are in.
        for (const LandRecipe::Pit& pit : m_Recipe.pits)
            addFloor(Format("{}_{}", surface, RoundToInt(pit.z)), surface, shape.TakeIf([&](const Face& face) {
                // A pit at z 200 with a half length of 5 takes faces centred between 190 and 210.
                // Where two pits overlap, the first in the recipe is served first.
                return std::abs(face.Center().z - pit.z) < 2 * pit.halfLength;
            }),
                     m_Relief.Road(0, pit.z));
    }
    return Group("Floors", std::move(floors));
}

// Sorts faces by matter, because each matter has a template of its own.
Json LandCook::Obstacles() const {
    std::map<Matter, Shape> shapes;
    // Obstacles returns a new shape, and looping over its member directly keeps that shape alive.
    // A method that returned a reference to the faces would not do so before C++23.
    for (const Face& face : m_Land.Obstacles().faces)
        shapes[face.matter].Add(face);
    std::vector<Json> obstacles;
    for (const auto& [matter, shape] : shapes) {
        // The enum's value is the index, so k_MatterNames must keep the order of Matter.
        const std::string name(k_MatterNames[size_t(matter)]);
        obstacles.push_back(Holder(name, "MeshCollider", Record({{"mesh", WriteMesh("Obstacles_" + name, shape)}})));
        obstacles.back().Set("template", "audio/Knock_" + name);
        obstacles.back().Set("layer", "Obstacles");
    }
    return Group("Obstacles", std::move(obstacles));
}

Json LandCook::Liquids() const {
    const Stretch bounds = m_Recipe.bounds;
    // River and terrain lie straight along z around x 0 and do not follow the road's bends; they
    // are twice as wide as the reachable sides together.
    const float landWidth = 2 * Roadworks::k_ReachableSides.Length();
    std::vector<Json> liquids{
        Area("River", "ground/Water", {0, m_Recipe.waterLevel, bounds.Middle()}, 0, landWidth, bounds.Length())};
    const auto addOnRoad = [&](const char* kind, const char* templateName, float z, float level, float margin,
                               float length) {
        // The margin is added on both sides: a road with a half width of 3 and a margin of 6 gives
        // 18 m.
        liquids.push_back(Area(Format("{}_{}", kind, RoundToInt(z)), templateName, {m_Relief.X(0, z), level, z},
                               m_Relief.Heading(z), 2 * (m_Recipe.SectionAt(z).halfWidth + margin), length));
    };
    // A creek no higher than the land's water is already covered by "River". The area is a little
    // shorter than the creek is wide: 8.5 m for a half width of 5.
    for (const LandRecipe::Creek& creek : m_Recipe.creeks)
        if (const float level = m_Relief.WaterLevel(0, creek.z); level > m_Recipe.waterLevel)
            addOnRoad("Creek", "ground/Water", creek.z, level, 6, 1.7f * creek.halfWidth);
    // The surface lies below the road's profile by a share of the pit's depth. A half length of 5
    // gives an area 8 m long.
    for (const LandRecipe::Pit& pit : m_Recipe.pits)
        addOnRoad("Mud", "ground/Mud", pit.z, m_Recipe.profile.At(pit.z) - GroundPainter::k_WetMudShare * pit.depth,
                  1.5f, 1.6f * pit.halfLength);
    // A course need not have a pool. Its area reaches 4 m beyond the course on either side.
    if (const auto& course = m_Recipe.course; course && course->pool.Length() > 0) {
        const float z = course->pool.Middle(), side = course->plan.At(z);
        liquids.push_back(Area("Pool", "ground/Water", {m_Relief.X(side, z), m_Relief.WaterLevel(side, z), z},
                               m_Relief.Heading(z), 2 * course->halfWidth + 8, course->pool.Length()));
    }
    return Group("Liquids", std::move(liquids));
}

Json LandCook::Zones() const {
    std::vector<Json> zones{Area("Terrain", "ground/Terrain", {0, m_Recipe.waterLevel, m_Recipe.bounds.Middle()}, 0,
                                 2 * Roadworks::k_ReachableSides.Length(), m_Recipe.bounds.Length())};
    // A zone is not turned with the road, so it covers exactly its stretch of z: 100 to 160 gives
    // a length of 60 around 130. Sideways it reaches 40 m from where the road is at that middle,
    // and a road that bends further away leaves it.
    for (const LandRecipe::Zone& zone : m_Recipe.zones)
        zones.push_back(Area(zone.name, zone.templateName, m_Relief.Road(0, zone.stretch.Middle()), 0, k_ZoneWidth,
                             zone.stretch.Length()));
    return Group("Zones", std::move(zones));
}

// Routes are built-in templates, for they are also asked for from other scenes.
// The road in pieces that end at junctions, and the course in two halves that begin and end on the road.
Json LandCook::Chunks() const {
    std::vector<Json> chunks;
    const auto add = [&](Stretch stretch, const std::function<Vec3(float)>& pointAt) {
        const Json components = Record({{"SplineContainer", SplineFields(stretch, pointAt)},
                                        {"MapSpline", Json::Object()},
                                        {"MapChunk", Record({{"RouteSpline", "."}})}});
        chunks.push_back(
            Record({{"name", Format("Chunk_{}", chunks.size())}, {"tag", "EditorOnly"}, {"components", components}}));
    };
    const auto road = [&](float z) { return m_Relief.Road(0, z); };

    std::vector<float> junctions{m_Recipe.bounds.from, m_Recipe.bounds.to};
    if (const auto& course = m_Recipe.course) {
        const auto [from, to] = course->stretch;
        const auto track = [&](float z) {
            // At both ends the track gives way to the road, so that the pieces meet. Comparing
            // floats exactly works because SplineFields passes on the end of a stretch unchanged.
            return z == from || z == to ? road(z) : m_Relief.Ground(course->plan.At(z), z);
        };
        add({from, (from + to) / 2}, track);
        add({(from + to) / 2, to}, track);
        // Keeps the list in ascending order, provided that the course lies within the bounds. The
        // road is then cut where the course leaves it and where it returns.
        junctions.insert(junctions.begin() + 1, {from, to});
    }
    for (size_t next = 1; next < junctions.size(); ++next) {
        const float from = junctions[next - 1], length = junctions[next] - from;
        // 450 m give 3 pieces of 150 m. A course that starts right at the bounds leaves a length
        // of 0, and so no piece.
        const int count = CeilToInt(length / k_LongestChunk);
        for (int i = 0; i < count; ++i)
            add({from + length * float(i) / float(count), from + length * float(i + 1) / float(count)}, road);
    }
    return Group("Map", std::move(chunks));
}

// Writes the spline to the shared templates, under the cutout's name instead of the scene's
// folder, and returns only an instance of it for the land's tree.
Json LandCook::Route(const std::string& name, Stretch stretch, const std::function<Vec3(float)>& pointAt) const {
    const Json route = Holder(name, "SplineContainer", SplineFields(stretch, pointAt));
    const std::string templateName = m_Cutout.name + "/" + name;
    WriteFile(m_Cooked / "shared/templates" / (templateName + ".json"), route.Dump());
    return Record({{"name", name}, {"template", templateName}});
}

std::string LandCook::WriteMesh(const std::string& name, const Shape& shape) const {
    return WriteMesh(name, shape.ToMesh());
}

// Every mesh gets its coarser versions here, including those that come as a Shape through the
// overload above.
std::string LandCook::WriteMesh(const std::string& name, MeshData mesh) const {
    return WriteAsset("meshes", name, ".mesh", WithCoarser(std::move(mesh)).Write());
}

// Kind and extension appear in the path but not in the returned name: with cutout "A" and scene
// "B", mesh "Ground_3" is written to scenes/B/meshes/A/Ground_3.mesh and returned as "A/Ground_3".
// Two assets of one kind must not share a name, as they would share the file.
std::string LandCook::WriteAsset(const char* kind, const std::string& name, const char* extension,
                                 std::string_view bytes) const {
    const std::string asset = m_Cutout.name + "/" + name;
    WriteFile(m_Cooked / "scenes" / m_Cutout.scene / kind / (asset + extension), bytes);
    return asset;
}

} // namespace engine
