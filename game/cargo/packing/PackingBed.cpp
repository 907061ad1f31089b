/*
 * Treats cells and rotations as the truth about the load and makes the objects follow them. Move
 * and MoveOnto look for a cell through Room, a picture of the grid without the package that moves,
 * and hand it to Put, as Turn does with the cell it picks. From there PerformPackageFalling drops
 * what has lost its support, and FixYForAllPackages sets the objects anew. Place sets up its own
 * object only. An item without an object isn't on the grid, and counts neither for the load nor
 * for falling.
 */
#include "game/cargo/packing/PackingBed.h"

#include "game/cargo/packing/PackingOperations.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

namespace {

// The grid as one package sees it that looks for another place.
class Room {
public:
    // Were the item's own cells in the map, a package two cells high would hold itself up. Map and
    // slots are taken once, so a Room is out of date as soon as a package moves or the item turns.
    Room(CargoController::Items items, const PackageItemContent& item)
        : m_Map(CargoController::GatherCargoLocations(items, &item)), m_Slots(item.GetRotatedExtraCargoSlotOffsets()) {}

    // Looks at the base cell alone, and not at its height; the extra slots are left to
    // IsPlacementValid.
    bool Holds(const Vec3i& cell) const { return cell.x >= 0 && cell.x < size.x && cell.z >= 0 && cell.z < size.z; }

    // The height passed in is ignored. Trying from the floor upwards means that a gap under an
    // overhang is taken before the top of the stack, if the grid accepts it.
    std::optional<Vec3i> LowestFit(Vec3i cell) const {
        const int maxHeight = PackingViewManager::CargoMaxHeight();
        for (cell.y = 0; cell.y < maxHeight; ++cell.y)
            if (CargoController::IsPlacementValid(cell, m_Slots, size, maxHeight, m_Map))
                return cell;
        return std::nullopt;
    }

    bool IsSupported(const PackageItemContent& item) const {
        // One cell is enough: a package on (0,1,0) and (1,1,0) stays up if only (0,0,0) is taken.
        return std::ranges::any_of(item.GetAllRotatedCargoSlotCoords(), [this](const Vec3i& cell) {
            return cell.y == 0 || m_Map.contains(cell - Vec3i(0, 1, 0));
        });
    }

    const Vec3i size = PackingViewManager::CargoSpace();

private:
    CargoController::CargoLocations m_Map;
    std::vector<Vec3i> m_Slots;
};

// Of the box around its cells, in cells.
Vec3 MiddleOf(const PackageItemContent& item) {
    Bounds box;
    for (const Vec3i& cell : item.GetAllRotatedCargoSlotCoords())
        box.Include(Vec3(cell));
    return box.Center();
}

Vec3i InQuarterTurns(const Quat& rotation) {
    // The remainder makes 360 into 0 but keeps the sign, so -90 stays -90.
    return Vec3i(glm::roundEven(ToEuler(rotation) / 90.0f)) % 4 * 90;
}

} // namespace

Ref<Object> PackingBed::Place(int index, const std::optional<CargoController::Placement>& preferred) {
    PackageItemContent& item = m_Items.at(size_t(index));
    std::vector<Vec3i> rotations(std::begin(PackingOperations::AllPossibleRotations),
                                 std::end(PackingOperations::AllPossibleRotations));
    // Without an old place to return to, the kind's starting rotation is tried before the general
    // ones.
    if (!preferred)
        rotations.insert(rotations.begin(), item.Info->GetStartingRotation(index));
    const auto place = CargoController::FindPositionsForNewPackage(*item.Info, m_Items, rotations, preferred);
    // Nothing has been changed up to here, so a failure leaves the item off the grid.
    if (!place)
        return nullptr;

    const auto [pivot, model] =
        CargoController::PackingCargo()->SpawnPackage(item.Info, false, SceneBrightnessLevel::Bright);
    // Cell and rotation have to be set first, as the object's position is worked out from them.
    item.InstantiatedCargoPos = place->cargoPos;
    item.InstantiatedCargoRotation = place->cargoRot;
    PackingOperations::SetInstantiatedObjectFromPivot(item, pivot);
    PackingOperations::SetLayerRecursively(*pivot, Layer::Packages);
    return model;
}

void PackingBed::Remove(int index) {
    // The entry stays in the list, so the indices of the others remain valid. Its object is taken
    // away before the falling starts, so that it no longer holds up what stood on it. The package
    // must be on the grid.
    std::exchange(m_Items.at(size_t(index)).InstantiatedObject, nullptr)->Destroy();
    PerformPackageFalling();
}

bool PackingBed::Move(int index, Vec2i direction) {
    PackageItemContent& item = m_Items.at(size_t(index));
    const std::optional<Vec3i> cell = FindEmptyPlaceInDirection(item, {direction.x, 0, direction.y});
    if (cell)
        Put(item, *cell);
    return cell.has_value();
}

// Straight on, over whatever is in the way; failing that, in the rows beside it, the nearest first.
std::optional<Vec3i> PackingBed::FindEmptyPlaceInDirection(const PackageItemContent& item, const Vec3i& step) const {
    const Room room(m_Items, item);
    // With step (1,0,0) from (0,0,1) on a bed of 3 by 3, lane 0 tries x 1 and 2 at z 1, lane 1
    // does the same at z 2 and then at z 0. A lane that starts beside the bed ends at once.
    for (int lane = 0; lane < std::max(room.size.x, room.size.z); ++lane)
        for (const int side : {lane, -lane})
            for (Vec3i cell = item.InstantiatedCargoPos + step + Vec3i(step.z, 0, step.x) * side; room.Holds(cell);
                 cell += step)
                if (const auto fit = room.LowestFit(cell))
                    return fit;
    return std::nullopt;
}

bool PackingBed::MoveOnto(int index, Vec2i column) {
    PackageItemContent& item = m_Items.at(size_t(index));
    std::vector<Vec3i> offsets = item.GetRotatedExtraCargoSlotOffsets();
    offsets.insert(offsets.begin(), Vec3i(0));
    // The base cell has offset 0 and so is tried first, then the cells nearest to it. For column
    // (2,1) and offset (1,0,0), the base cell has to go to x 1, z 1.
    std::ranges::stable_sort(offsets, {},
                             [](const Vec3i& offset) { return offset.x * offset.x + offset.z * offset.z; });

    const Room room(m_Items, item);
    for (const Vec3i& offset : offsets)
        if (const auto fit = room.LowestFit(Vec3i(column.x, 0, column.y) - offset)) {
            Put(item, *fit);
            return true;
        }
    return false;
}

// It turns on until it fits somewhere, and goes to the place that is nearest to where it stood.
void PackingBed::Turn(int index, Vec2i direction) {
    PackageItemContent& item = m_Items.at(size_t(index));
    const Quat quarter = AngleAxis(90 * float(direction.y), k_Right) * AngleAxis(90 * float(direction.x), k_Up);
    const Quat start = FromEuler(Vec3(item.InstantiatedCargoRotation));
    // Stops when the turns have come round to the start: after three tries about one axis, and at
    // once for a direction of zero. If none fits, the package stays as it was.
    for (Quat rotation = quarter * start; Angle(rotation, start) > 45; rotation = quarter * rotation) {
        const Vec3i angles = InQuarterTurns(rotation);
        if (item.Info->AlwaysPlacedUpright && (angles.x != 0 || angles.z != 0))
            continue;
        const std::vector<Vec3i> cells = CargoController::FindAllPositionsForRotatedPackage(item, m_Items, angles);
        if (cells.empty())
            continue;
        // Has to be taken before the rotation changes. Middles are compared because the base cell
        // may lie at one end of a long package, and would be a poor measure of how far it has
        // moved.
        const Vec3 before = MiddleOf(item);
        item.InstantiatedCargoRotation = angles;
        Put(item, std::ranges::min(cells, {}, [&](const Vec3i& cell) {
                return LengthSquared(MiddleOf(PackageItemContent(item.Info, nullptr, cell, angles)) - before);
            }));
        return;
    }
}

void PackingBed::Put(PackageItemContent& item, const Vec3i& cell) {
    item.InstantiatedCargoPos = cell;
    PerformPackageFalling();
}

void PackingBed::PerformPackageFalling() {
    // Repeats until a pass drops nothing. If B at y 2 comes before A at y 1 in the list, and A has
    // lost its support, the first pass lowers only A and the second lowers B. Each test needs a
    // new Room because cells change during the pass. A step down can't overlap another package, as
    // it is taken only if nothing lies under any cell.
    for (bool hasFallen = true; std::exchange(hasFallen, false);)
        for (PackageItemContent& item : m_Items)
            if (item.InstantiatedObject && !Room(m_Items, item).IsSupported(item)) {
                --item.InstantiatedCargoPos.y;
                hasFallen = true;
            }
    FixYForAllPackages();
}

void PackingBed::FixYForAllPackages() {
    // Starts again from the grid heights, so that earlier lowering doesn't add up.
    for (PackageItemContent& item : m_Items)
        if (item.InstantiatedObject)
            PackingOperations::SetInstantiatedObjectFromPivot(item, item.InstantiatedObject);
    PackingOperations::SimulatePackageFalling(m_Items);
}

std::optional<Vec2i> PackingBed::FindNearestCargoCellXZ(const Vec3& point) {
    constexpr float k_Margin = 1.5f; // cells beyond the middle of the outer ones
    const Vec3i size = PackingViewManager::CargoSpace();
    const Vec3 cells =
        (point - CargoController::GetWorldPosForPackage(size, Vec3i(0))) / CargoController::SingleElementSize;
    // On a bed 4 cells wide, a point at 4.4 is 1.4 from the last middle and gives column 3, while
    // 4.6 is too far and gives none.
    const Vec2 place(cells.x, cells.z), inside = glm::clamp(place, Vec2(0), Vec2(size.x - 1, size.z - 1));
    if (std::abs(place.x - inside.x) > k_Margin || std::abs(place.y - inside.y) > k_Margin)
        return std::nullopt;
    return Vec2i(glm::round(inside));
}

int PackingBed::Load() const {
    int load = 0;
    for (const PackageItemContent& item : m_Items)
        load += item.InstantiatedObject ? item.Info->Weight : 0;
    return load;
}

int PackingBed::GetPackingTakenBaseSlots() const {
    // Packages may be stacked above the nominal height, up to CargoMaxHeight, but those cells
    // aren't counted.
    return int(std::ranges::count_if(CargoController::GatherCargoLocations(m_Items), [](const auto& entry) {
        return entry.first.y < PackingViewManager::CargoSpace().y;
    }));
}

// What lies above a gap weighs on its neighbours, and isn't counted.
std::vector<int> PackingBed::ColumnWeights() const {
    const auto map = CargoController::GatherCargoLocations(m_Items);
    const Vec3i size = PackingViewManager::CargoSpace();
    std::vector<int> weights;
    for (int z = size.z - 1; z >= 0; --z)
        for (int x = 0; x < size.x; ++x) {
            int& weight = weights.emplace_back(0);
            // With 5 kg per slot at y 0, 1 and 3, the column weighs 10: the climb ends at the gap
            // at y 2.
            for (Vec3i cell(x, 0, z); map.contains(cell); ++cell.y)
                weight += map.at(cell).Item->Info->WeightPerSlot();
        }
    return weights;
}

} // namespace game
