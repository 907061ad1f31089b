/*
 * Turns a land's grass and crops into meshes, instances and groups to draw. Bake copies those
 * plants out of the scatter, stamps the displayed colour of the painted ground on them, and files
 * them by toggle, cell and model name. Batches are then split into groups, whose Start and Count
 * point into one shared list of instances. The list of toggles grows in step with that list, so
 * entry i of one belongs to entry i of the other. BladeMesh runs once for each model name in use,
 * and its result goes out through writeMesh.
 */
#include "tools/cook/land/FluffCook.h"

#include "engine/maths/Bounds.h"

namespace engine {

namespace {

using Habit = LandRecipe::Habit;
using Tile = std::pair<int, int>;

constexpr int k_EffectsLayer = 1; // which the water doesn't mirror

// As the template "ground/Fluff" lists them.
enum MaterialIndex { k_Grass, k_Crop };
enum ToggleIndex { k_Always = -1, k_Standing, k_Cut, k_Lush };

// The row comes first, so sorted tiles of one row lie side by side, which the range search in
// TakeGroundColors needs. Floor keeps negative places apart: at size 2, x = -0.5 and z = 3 give
// {1, -1}.
Tile TileOf(Vec3 position, float size) {
    return {FloorToInt(position.z / size), FloorToInt(position.x / size)};
}

// Clamped before the power, since a negative base would give NaN and a value over 1 would not fit
// a byte. A channel of 0.5 becomes 186.
std::array<uint8_t, 3> Displayed(const Paint& paint) {
    const Vec3 color = glm::round(glm::pow(glm::clamp(paint.color * paint.shade, 0.0f, 1.0f), Vec3(1 / 2.2f)) * 255.0f);
    return {uint8_t(color.x), uint8_t(color.y), uint8_t(color.z)};
}

// Seen from above.
bool Covers(const Face& face, Vec3 point) {
    // A face must be wound so that its normal points up. The small tolerance lets a point on a
    // shared edge count for both faces, and not fall between them.
    for (int i = 0; i < 3; ++i)
        if (Cross(face.corners[(i + 1) % 3] - face.corners[i], point - face.corners[i]).y < -1e-3f)
            return false;
    return true;
}

void TakeGroundColors(const Shape& ground, std::vector<Planted>& fluff) {
    constexpr float k_Tile = 2;
    std::map<Tile, std::vector<ScatterInstance*>> tiles;
    // The tiles hold pointers into `fluff`, so that vector must not grow or shrink in here.
    for (Planted& planted : fluff)
        tiles[TileOf(planted.instance.position, k_Tile)].push_back(&planted.instance);
    // Where several faces cover a plant, the last one sets its colour. A plant that no face covers
    // keeps the colour it came with.
    for (const Face& face : ground.faces) {
        const auto& [a, b, c] = face.corners;
        const Tile low = TileOf(glm::min(a, glm::min(b, c)), k_Tile);
        const Tile high = TileOf(glm::max(a, glm::max(b, c)), k_Tile);
        for (int row = low.first; row <= high.first; ++row)
            for (auto it = tiles.lower_bound({row, low.second}), end = tiles.upper_bound({row, high.second}); it != end;
                 ++it)
                for (ScatterInstance* instance : it->second)
                    if (Covers(face, instance->position))
                        instance->ground = Displayed(face.paint);
    }
}

// With room for blades that lie flat.
Bounds BoundsOf(std::span<const ScatterInstance> instances, const ModelShelf::Model& model) {
    Bounds bounds;
    for (const ScatterInstance& instance : instances)
        bounds.Include(Bounds::At(instance.position).Grown((model.radius + model.top) * instance.scale));
    return bounds;
}

} // namespace

bool FluffCook::IsFluff(const Planted& planted) {
    return planted.habit == Habit::Grass || planted.habit == Habit::Crop;
}

// See k_WidestBlade. The faces of a blade lie across z, and have one middle.
MeshData FluffCook::BladeMesh(const Shape& shape) {
    // The height is left at 0, so that faces of one blade compare equal at whatever height they
    // sit.
    const auto middleOf = [](const Face& face) {
        const auto [left, right] = std::minmax({face.corners[0].x, face.corners[1].x, face.corners[2].x});
        return Vec3((left + right) / 2, 0, face.corners[0].z);
    };
    MeshData mesh{.low = Vec3(0), .high = Vec3(0)};
    for (const Face& face : shape.faces) {
        // The top belongs to the whole blade and not to the face, or the height shares would start
        // anew in each face.
        const Vec3 middle = middleOf(face);
        float top = 0;
        for (const Face& other : shape.faces)
            if (Near(middleOf(other), middle))
                top = std::max({top, other.corners[0].y, other.corners[1].y, other.corners[2].y});
        for (const Vec3& corner : face.corners) {
            const auto packed = [](float share) { return int8_t(RoundToInt(127 * Clamp(share, -1, 1))); };
            // Both sides of a blade collapse onto its middle line. The normal carries what is
            // lost: x is the share of the widest blade, y the share of the blade's height. A
            // corner at 0.3 on a blade 0.4 high packs to 95.
            const MeshVertex vertex{.position = middle + k_Up * corner.y,
                                    .normal = {packed((corner.x - middle.x) / k_WidestBlade), packed(corner.y / top)},
                                    .color = Displayed(face.paint)};
            const auto known = std::ranges::find_if(mesh.vertices, [&](const MeshVertex& it) {
                return Near(it.position, vertex.position) && it.normal == vertex.normal;
            });
            // For a new vertex this is the current size, the very index it gets below, so it must
            // be taken before the push. Colour isn't compared: a shared vertex keeps that of its
            // first face.
            mesh.indices.push_back(uint32_t(known - mesh.vertices.begin()));
            if (known == mesh.vertices.end())
                mesh.vertices.push_back(vertex);
            // From the corners as drawn, since the collapsed positions have no width.
            mesh.low = glm::min(mesh.low, corner);
            mesh.high = glm::max(mesh.high, corner);
        }
    }
    return mesh;
}

FluffData FluffCook::Bake(const Land& land, const MeshWriter& writeMesh) {
    std::vector<Planted> fluff;
    std::ranges::copy_if(land.Scatter(), std::back_inserter(fluff), IsFluff);
    TakeGroundColors(land.PaintedGround(), fluff);

    struct Batch {
        const ModelShelf::Model* model;
        std::vector<ScatterInstance> instances;
    };
    // Keyed by name and not by pointer, so the order of the groups doesn't change with memory
    // addresses.
    std::map<std::tuple<int, Tile, std::string>, Batch> batches;
    for (const Planted& planted : fluff) {
        const auto add = [&](int toggle, const ModelShelf::Model* model) {
            Batch& batch = batches[{toggle, TileOf(planted.instance.position, k_Cell), model->name}];
            batch.model = model;
            batch.instances.push_back(planted.instance);
        };
        // The cut model decides, not the habit: a plant without one is added once and stands under
        // k_Always.
        add(planted.cut ? k_Standing : k_Always, planted.model);
        if (planted.cut)
            add(k_Cut, planted.cut);
    }

    FluffData data;
    std::map<std::string, int> meshes;
    for (const auto& [key, batch] : batches) {
        const int toggle = std::get<int>(key);
        // The size is read before the insertion, so a new name gets the index at which its mesh is
        // pushed next.
        const auto [mesh, isNew] = meshes.try_emplace(batch.model->name, int(meshes.size()));
        if (isNew)
            data.meshes.push_back(writeMesh(batch.model->name, BladeMesh(batch.model->drawn)));
        for (std::span rest = batch.instances; !rest.empty();) {
            const std::span group = rest.first(std::min<size_t>(rest.size(), FluffGroup::MaxGroupSize));
            const Bounds bounds = BoundsOf(group, *batch.model);
            // Start must be read before the instances are appended.
            data.Groups.push_back({.MeshIndex = mesh->second,
                                   .MaterialIndex = toggle == k_Always ? k_Grass : k_Crop,
                                   .Layer = k_EffectsLayer,
                                   .Start = int(data.Instances.size()),
                                   .Count = int(group.size()),
                                   .Center = bounds.Center(),
                                   .Extents = bounds.Size() / 2.0f});
            data.Instances.insert(data.Instances.end(), group.begin(), group.end());
            // Counted from the start of each group: five plants under k_Always get k_Lush at 1 and
            // 3.
            for (size_t i = 0; i < group.size(); ++i)
                data.ToggleIndex.push_back(toggle == k_Always && i % 2 == 1 ? k_Lush : toggle);
            rest = rest.subspan(group.size());
        }
    }
    return data;
}

} // namespace engine
