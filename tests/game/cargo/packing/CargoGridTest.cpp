/*
 * Checks the arithmetic of the cargo grid: which cells a kind fills when turned, where it may
 * stand, in what order places are searched and how many packages a bed holds. GatherCargoLocations
 * turns a list of placed packages into a map of taken cells, and the placing functions test a
 * kind, a cell and a rotation against such a bed. In a cell x runs across, y up and z towards the
 * cab. Most tests need no scene, only the package database and a few hand-made contents.
 */
#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingOperations.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/truck/parts/CargoSpaceSettings.h"
#include "tests/support/TestStory.h"

#include <set>

namespace test {
namespace {

// The starting bed is 2 x 2 x 3.
struct CargoGrid : testing::Test, TestStory {
    static Ref<PackageInfo> Kind(const char* id) { return PackagesDatabase::GetPackage(id); }
    // The object is an empty one, since the grid goes by kind and cell.
    static PackageItemContent Placed(const char* id, Vec3i cell) {
        return PackageItemContent(Kind(id), Object::Create("Package"), cell);
    }
    static constexpr std::span<const Vec3i> k_All = PackingOperations::AllPossibleRotations;
};

} // namespace

TEST_F(CargoGrid, APackageMayStickOutAboveButNotAtTheSidesOrIntoAnother) {
    // Both claim the cell {0, 0, 1}. The clash is logged once and the map is still built,
    // including {1, 1, 1}, which the chair covers beyond its own cell.
    const std::vector bed{Placed("PKG_Chair", {0, 0, 1}), Placed("PKG_Eggs", {0, 0, 1})};
    const auto map = CargoController::GatherCargoLocations(bed);
    EXPECT_EQ(log.Take("Location [(0, 0, 1)] is already taken"), 1);
    EXPECT_EQ(map.at({1, 1, 1}).OffsetIndex, 1);

    // A crate fills its cell and the one above. From level 2 it reaches 3, the last of four
    // levels; from level 3 it would reach 4, but turned over it hangs down to 2 and fits. The
    // second chair at {0, 1, 1} runs into the first until a quarter turn swings its x side round
    // to z.
    const struct {
        const char* kind;
        Vec3i cell, rotation;
        bool fits;
    } cases[] = {
        {"PKG_Crate", {0, 2, 0}, {}, true},          {"PKG_Crate", {0, 3, 0}, {}, false},
        {"PKG_Crate", {0, 3, 0}, {180, 0, 0}, true}, {"PKG_Eggs", {0, 3, 0}, {}, false},
        {"PKG_Chair", {1, 0, 0}, {}, false},         {"PKG_Chair", {0, 1, 1}, {}, false},
        {"PKG_Chair", {0, 1, 1}, {0, 90, 0}, true},  {"PKG_Eggs", {0, -1, 0}, {}, false},
    };
    for (const auto& [kind, cell, rotation, fits] : cases)
        EXPECT_EQ(CargoController::PackageCanBePlaced(*Kind(kind), map, {2, 3, 2}, 4, rotation, cell).has_value(), fits)
            << Format("{} at {} turned {}", kind, cell, rotation);
}

TEST_F(CargoGrid, TheSearchGoesFromTheCabBackwardsAndUpAndKeepsUprightThingsUpright) {
    std::vector<Vec3i> cells;
    // The callback is handed every place the search comes to. It accepts none, so the search runs
    // to the end and returns nothing.
    CargoController::AutoPackingContext context{[&](const auto& place) { cells.push_back(place.cargoPos); }};
    const std::vector bed{Placed("PKG_Crate", {1, 0, 1})};
    // The lying rotation is offered first, yet each cell turns up only once, because the eggs may
    // not be tipped over.
    const Vec3i rotations[] = {{90, 0, 0}, {0, 0, 0}};
    EXPECT_FALSE(CargoController::FindPositionsForNewPackage(*Kind("PKG_Eggs"), bed, rotations, {}, &context));
    // Ten of the twelve cells are listed: the crate at {1, 0, 1} takes that one and {1, 1, 1}.
    // Cells with nothing beneath them, such as {0, 1, 2}, are offered as well.
    EXPECT_EQ(cells, (std::vector<Vec3i>{{0, 0, 2},
                                         {1, 0, 2},
                                         {0, 0, 1},
                                         {0, 0, 0},
                                         {1, 0, 0},
                                         {0, 1, 2},
                                         {1, 1, 2},
                                         {0, 1, 1},
                                         {0, 1, 0},
                                         {1, 1, 0}}));

    // A preferred placement is tried before the usual order, which would have begun at the cab.
    const CargoController::Placement lying{{0, 1, 0}, {90, 0, 0}};
    EXPECT_EQ(CargoController::FindPositionsForNewPackage(*Kind("PKG_Ada"), bed, k_All, lying)->cargoPos,
              lying.cargoPos);
    // The held crate is still in the list. It must not block itself: all six floor cells are open
    // to it, including the one it stands on.
    const PackageItemContent held = bed[0];
    EXPECT_EQ(CargoController::FindAllPositionsForRotatedPackage(held, bed, {}).size(), 6u);
}

TEST_F(CargoGrid, CellsAreCentredOnTheStage) {
    // This test loads a scene because the world position is measured from the stage. The x of the
    // answer equals the stage's own, 10, so the cell lies on its centre line.
    LoadScene(R"([{"template": "SceneSystems"}, {"position": [10, 5, 0], "scale": 2,
              "components": {"CargoController": {}, "PackingViewManager": {"m_CargoController": "."}}}])");
    EXPECT_EQ(CargoController::GetWorldPosForPackage({1, 3, 4}, {7, 2, 3}), Vec3(10, 7, 1.5f));
}

TEST_F(CargoGrid, RoomAboveTheWallsCountsOnlyForWhatCanStandOnEnd) {
    const Ref<CargoSpaceSettings> bed = Assets::Load<CargoSpaceSettings>("BED_Small");
    const auto fits = [&](int count, const char* kind) {
        return CargoController::CanFitPackages(*bed, std::vector(size_t(count), Kind(kind)));
    };
    // The floor has six cells and the walls are two high, twelve cells in all, while seven crates
    // need fourteen. With a stack height of 3 there are eighteen, just enough for nine crates. The
    // eggs gain nothing from the extra level, so thirteen are still too many for twelve cells.
    EXPECT_FALSE(fits(7, "PKG_Crate"));
    bed->MaxStackHeight = 3;
    EXPECT_TRUE(fits(9, "PKG_Crate"));
    EXPECT_FALSE(fits(10, "PKG_Crate"));
    EXPECT_FALSE(fits(13, "PKG_Eggs"));
}

TEST_F(CargoGrid, TheRotationTablesHoldEveryOrientationOnce) {
    PackageInfo shape;
    // Three arms of different lengths along the three axes make a shape that looks different in
    // every orientation, so the sum of the turned arms identifies the rotation.
    shape.ExtraCargoSlots = {{1, 0, 0}, {0, 2, 0}, {0, 0, 3}};
    const auto count = [&](std::span<const Vec3i> rotations, bool withDirection) {
        std::set<std::string> orientations;
        for (const Vec3i& rotation : rotations) {
            const auto slots = shape.GetRotatedExtraCargoSlots(rotation);
            const Vec3i corner = slots[0] + slots[1] + slots[2];
            // With signs kept, a box has 24 orientations. Without them only the axis each length
            // lies along matters, which leaves 3 x 2 x 1 = 6.
            orientations.insert(ToText(withDirection ? corner : glm::abs(corner)));
        }
        return orientations.size();
    };
    EXPECT_EQ(count(k_All, true), 24u);
    EXPECT_EQ(count(PackingOperations::DirectionlessRotations, false), 6u);
    EXPECT_EQ(shape.GetRotatedExtraCargoSlots({0, 90, 0})[0], Vec3i(0, 0, -1));
}

TEST_F(CargoGrid, EveryKindFillsTheCellsOfItsColliders) {
    for (const std::string& id : PackagesDatabase::GetAllPackageNames()) {
        const PackageInfo& authored = *Kind(id.c_str());
        // Measuring works on a copy, so the authored kind stays as it was for the comparison.
        PackageInfo measured = authored;
        measured.GenerateCargoSlots();
        EXPECT_EQ(measured.ExtraCargoSlots, authored.ExtraCargoSlots) << id;
        EXPECT_LT(Distance(measured.RotationOffset, authored.RotationOffset), 0.01f) << id;
        // The body has a floor of 20: a weight of 5 gives a mass of 20, a weight of 70 stays 70.
        EXPECT_EQ(authored.PhysicalMass(), std::max(authored.Weight, 20)) << id;
    }
}

TEST_F(CargoGrid, OnlyThingsWithASquareFloorStartTurnedAndPeopleNever) {
    const auto turns = [](const char* id) {
        std::set<int> angles;
        // The starting turn depends on the index, so forty of them are enough to bring out each
        // quarter turn a kind may get.
        for (int index = 0; index < 40; ++index)
            angles.insert(Kind(id)->GetStartingRotation(index).y);
        return angles;
    };
    EXPECT_EQ(turns("PKG_Crate"), (std::set{0, 90, 180, 270}));
    EXPECT_EQ(turns("PKG_Chair"), std::set{0});
    EXPECT_EQ(turns("PKG_Ada"), std::set{0});
}

TEST_F(CargoGrid, APackageTakesTheMaterialOfTheScenesBrightness) {
    // A copy is painted, not the model in the database. It goes through all three levels in turn,
    // so a material that has been swapped once must be recognised and swapped again.
    const Ref<Object> model = Kind("PKG_Eggs")->PackageObject->Copy();
    for (const auto level : {SceneBrightnessLevel::Dark, SceneBrightnessLevel::Dim, SceneBrightnessLevel::Bright}) {
        CargoController::ApplyBrightnessMaterials(*model, level);
        EXPECT_EQ(model->FindInChildren<Drawable>()->materials[0]->Name(), "Packages/" + ToText(level));
    }
}

} // namespace test
