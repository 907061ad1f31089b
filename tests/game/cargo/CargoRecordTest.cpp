/*
 * Checks the records of cargo without any truck or bodies: their saved form, how they are told
 * apart, and how they move between the truck's list and the dropped one. A record is known by its
 * kind, source and number together, so a fresh record with the same three stands for the same
 * package. GeneralCargoController keeps its lists in static state, which a TestStory is set up for
 * before it is used.
 */
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesIdGenerator.h"
#include "game/session/QuorinSceneManager.h"
#include "tests/support/TestStory.h"

namespace test {
namespace {

using Cargo = GeneralCargoController;

// Leaves the health alone, since packing is what sets it.
std::shared_ptr<PackageData> Package(std::string kind, int counterId, std::string source = "M") {
    auto package = std::make_shared<PackageData>();
    package->SetID(std::move(kind));
    package->SetSource(std::move(source));
    package->SetCounterId(counterId);
    return package;
}

} // namespace

TEST(CargoRecord, HasAFixedSavedForm) {
    const std::string text =
        R"({"Content":[{"PackageId":"PKG_Eggs","State":1,"PackageSource":"SCRAP","PackageCounterId":7,"SceneName":"Town",)"
        R"("Health":42,"IsVirtualPackage":false,"BaseLocation":{"x":0,"y":-1,"z":0},"BaseRotation":{"x":0,"y":90,"z":0},)"
        R"("RealPosition":{"x":0.1,"y":-2.5,"z":1234.5677},"RealRotation":{"x":0.5,"y":-0.5,"z":0.5,"w":0.5},)"
        R"("SkipRestorePosition":true}]})";
    EXPECT_EQ(WriteRecord(*ReadRecord<CargoData>(text)), text);
    // A rotation that the save lacks is read as four zeros, not as the identity, so code that uses
    // it must tell the two apart.
    EXPECT_EQ(ReadRecord<CargoData>(R"({"Content":[{}]})")->Content[0]->RealRotation, Quat(0, 0, 0, 0));
    EXPECT_TRUE(ReadRecord<CargoData>("{}")->Content.empty());
}

TEST(CargoRecord, TellsPackagesApartByKindSourceAndNumber) {
    TestStory story;
    CargoDataHandler cargo;
    // Each differs from the first in one part of its identity.
    const PackageList packages{Package("A", 1), Package("A", 2), Package("A", 1, "Other")};
    cargo.AddPackages(packages);
    cargo.AddPackage(Package("A", 1));
    EXPECT_EQ(story.log.Take("already exists in the data"), 1);
    cargo.UnpackCargoFromList({Package("A", 2)});
    cargo.UpdatePackage(*Package("B", 1), {.Health = 1});
    EXPECT_EQ(story.log.Take("Trying to update package [B]. Status Failed"), 1);
    // Records are held by pointer, so this asks for the very same objects in the same order, not
    // for equal ones.
    EXPECT_EQ(cargo.Content(), packages);

    const auto replacement = Package("A", 1);
    cargo.UpdatePackages({replacement});
    // The old record leaves its place and the new one joins at the end.
    EXPECT_EQ(cargo.Content(), (PackageList{packages[1], packages[2], replacement}));
    cargo.UnpackCargoForSource("M");
    EXPECT_EQ(cargo.Content(), PackageList{packages[2]});
}

TEST(CargoRecord, FollowsAPackageOffTheTruckAndBack) {
    TestStory story;
    QuorinSceneManager::CurrentSceneName = "Here";
    const auto eggs = Package("PKG_Eggs", 1);
    Cargo::ApplyCargoFromPacking({eggs});
    EXPECT_EQ(eggs->Health, 100);
    // What is not among the dropped can't be returned, and gives null.
    EXPECT_FALSE(Cargo::ReturnDroppedPackageToTruck(*eggs, 1, {}, {}));

    PackageData body = *eggs;
    body.Health = 60;
    Cargo::DropPackage(body, {1, 2, 3}, {});
    // This one was never on the truck, yet its number counts: the next number handed out is 8.
    Cargo::AbandonPackage(*Package("PKG_Ada", 7), {}, {});
    EXPECT_EQ(Cargo::GetDroppedPackagesForCurrentScene().size(), 2u);
    EXPECT_FALSE(Cargo::TruckHasPackageKilledByForest());
    EXPECT_EQ(PackagesIdGenerator::GenerateIdForPackage(), 8);
    QuorinSceneManager::CurrentSceneName = "There";
    EXPECT_TRUE(Cargo::GetDroppedPackagesForCurrentScene().empty());
    // Unlike the list for the current scene, this looks at packages left in other scenes too.
    EXPECT_TRUE(Cargo::HasDroppedPackageFromSource("M"));

    // Only the one that had a cell goes back to it; and packing it again mends nothing.
    EXPECT_FALSE(Cargo::ReturnDroppedPackageToTruck(*eggs, 55, {}, {})->SkipRestorePosition);
    EXPECT_TRUE(Cargo::ReturnDroppedPackageToTruck(*Package("PKG_Ada", 7), 90, {}, {})->SkipRestorePosition);
    EXPECT_TRUE(Cargo::TruckHasPackageKilledByForest());
    Cargo::ApplyCargoFromPacking({Package("PKG_Eggs", 1)});
    // Packing the known package again moves its record to the end and keeps 55 rather than setting
    // 100.
    EXPECT_EQ(Cargo::GetPackagesOnTruck().back()->Health, 55);
}

TEST(CargoRecord, ANewSceneAndACancelledPackingGoBackToWhatWasKept) {
    TestStory story;
    Cargo::ApplyCargoFromPacking({Package("PKG_Eggs", 1)});
    const std::string kept = Cargo::SnapshotCargoToJson();
    Cargo::SaveCargo();

    Cargo::TryUnpackSelectedPackages("M");
    Cargo::RestoreCargoFromJson("");
    EXPECT_TRUE(Cargo::GetPackagesOnTruck().empty());
    Cargo::RestoreCargoFromJson(kept);
    EXPECT_EQ(Cargo::SnapshotCargoToJson(), kept);

    Cargo::TryUnpackSelectedPackages("M");
    // The scene with the story's systems brings back what SaveCargo kept and so undoes the
    // unpacking; a scene without them leaves the truck empty.
    story.LoadScene(R"([{"template": "StorySystems"}])");
    EXPECT_EQ(Cargo::SnapshotCargoToJson(), kept);
    story.LoadScene("[]");
    EXPECT_TRUE(Cargo::GetPackagesOnTruck().empty());
}

} // namespace test
