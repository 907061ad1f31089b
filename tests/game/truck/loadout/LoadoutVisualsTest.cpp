/*
 * Checks that what is seen on the truck matches its loadout: part models, the mesh in the ram's
 * place, and paint in bright and dark scenes. The helpers turn the object tree into names, so the
 * tests compare short lists after each refit. Copies made by SpawnCopy stand for the garage and
 * packing views; they read the same stored record as the yard's truck but must neither change it
 * through a preview nor take over as the active car.
 */
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "tests/support/TestYard.h"

#include <set>

namespace test {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

// Lists the models spawned for parts. The stock body and the ram are separate nodes of the truck
// and don't appear here, so the tests check them on their own.
std::vector<std::string> Models(const PlayerSetup& setup) {
    std::vector<std::string> names;
    for (const Ref<Object>& model : setup.GetObject().FindChild("Model/Parts")->Children())
        names.push_back(model->Name());
    return names;
}

// Equal names fall together in the set, so a single entry proves that no painted surface still
// wears an old colour. The set is also sorted, which lets ElementsAre rely on the order.
std::set<std::string> Paints(const PlayerSetup& setup) {
    std::set<std::string> names;
    for (const Ref<Drawable>& renderer : setup.GetAllRenderers(true))
        for (const Ref<Material>& material : renderer->materials)
            if (material->Name().starts_with("Paint/"))
                names.insert(material->Name());
    return names;
}

std::string MeshAt(const PlayerSetup& setup, std::string_view path) {
    const Ref<Mesh> mesh = setup.GetObject().FindChild(path)->Get<MeshRenderer>()->mesh;
    // A renderer without a mesh gives an empty name, which the tests read as nothing shown at that
    // place.
    return mesh ? mesh->Name() : "";
}

// The copy stands 20 m aside from the yard's truck. Init has to run before the copy is used, since
// that is what loads the record.
Ref<PlayerSetup> SpawnCopy(TestYard& yard, std::string_view name) {
    const Ref<Object> rig = yard.Spawn(Format(R"({{"template": "{}", "position": [20, 0, 0]}})", name));
    const Ref<PlayerSetup> copy = rig->FindInChildren<PlayerSetup>();
    copy->Init(name);
    return copy;
}

} // namespace

TEST(LoadoutVisuals, ShowOneModelForEachPartThatIsSeen) {
    TestYard yard;
    const Ref<Object> stockBody = yard.setup->GetObject().FindChild("Model/Body");
    yard.Fit({"BOD_Square", "BED_Big", "SKL_BigHorn"});
    yard.setup->ApplyConfiguration();
    EXPECT_THAT(Models(*yard.setup), UnorderedElementsAre("SquareBody", "BigBed", "BigHorn"));
    EXPECT_FALSE(stockBody->IsActive());
    EXPECT_THAT(Models(*SpawnCopy(yard, "GarageTruck")), testing::Contains("ENG_Farm"));

    yard.Fit({"BOD_Round", "SKL_Ram"});
    // The round body is the stock one, so its spawned model goes and the built-in body is switched
    // on again. The bed was not part of this refit and stays.
    EXPECT_THAT(Models(*yard.setup), UnorderedElementsAre("BigBed", "Horn"));
    EXPECT_TRUE(stockBody->IsActive());
    EXPECT_EQ(MeshAt(*yard.setup, "Model/Ram"), "ram");
    yard.Fit({"SKL_Finder"});
    EXPECT_EQ(MeshAt(*yard.setup, "Model/Ram"), "");
}

TEST(LoadoutVisuals, PaintCoversEverythingWhateverWasWornBefore) {
    TestYard yard;
    yard.Fit({"COL_Teal"});
    // An unknown colour in the record leaves no valid name for the paint now worn. The next colour
    // must still find and replace those surfaces.
    yard.setup->MutateStoredData([](PlayerData& record) { record.BodyColor = "Plaid"; });
    yard.setup->LoadConfiguration();
    yard.Fit({"COL_Pink", "SKL_Winch"});
    EXPECT_THAT(Paints(*yard.setup), ElementsAre("Paint/Pink"));

    yard.setup->CarBrightness = SceneBrightnessLevel::Dark;
    yard.setup->ApplyBrightnessNow();
    EXPECT_THAT(Paints(*yard.setup), ElementsAre("Paint/PinkDark"));
    // A colour fitted while the scene is dark must come in its dark variant at once, without
    // another brightness change.
    yard.Fit({"COL_Red"});
    EXPECT_THAT(Paints(*yard.setup), ElementsAre("Paint/RedDark"));
}

TEST(LoadoutVisuals, APreviewShowsWithoutStoring) {
    TestYard yard;
    yard.Fit({"COL_Teal", "SKL_Ram"});
    const std::string stored = Prefs::GetString("PlayerDataLoader");
    const Ref<PlayerSetup> garage = SpawnCopy(yard, "GarageTruck");

    // Previewing the winch in the first slot takes the ram off the copy, while the stored record
    // still names the ram.
    garage->PreviewConfiguration(CarPartType::Skills, "SKL_Winch", Layer::Packing3D, SkillSlot::Primary);
    EXPECT_EQ(MeshAt(*garage, "Model/Ram"), "");
    PlayerSetup::Renderers others;
    const PlayerSetup::Renderers highlighted = garage->GetHighlightedRenderers(CarPartType::Skills, others);
    ASSERT_EQ(highlighted.size(), 1u);
    EXPECT_EQ(highlighted[0]->Name(), "Winch");
    EXPECT_EQ(highlighted[0]->GetObject().GetLayer(), Layer::Packing3D);
    EXPECT_THAT(Paints(*garage), ElementsAre("Paint/Teal"));

    // The engine's name is no skill, so the preview logs it and shows the stored loadout again,
    // ram included.
    garage->PreviewConfiguration(CarPartType::Skills, "ENG_Hill");
    EXPECT_EQ(yard.log.Take("Missing Skill in CarPartsDatabase: ENG_Hill"), 1);
    EXPECT_EQ(MeshAt(*garage, "Model/Ram"), "ram");
    EXPECT_EQ(Prefs::GetString("PlayerDataLoader"), stored);
}

TEST(LoadoutVisuals, ThePackingCopyIsSeeThroughAndFindsItsPaintAgain) {
    TestYard yard;
    const Ref<PlayerSetup> packing = SpawnCopy(yard, "PackingTruck");
    yard.Fit({"COL_Yellow"});
    // The colour was changed after the copy was made, so the copy has to load the record again to
    // learn of it.
    packing->LoadConfiguration();
    packing->RecolorAddedElementsToCurrentBrighness({});
    EXPECT_THAT(Paints(*packing), ElementsAre("Paint/SeeThroughBed", "Paint/SeeThroughBody"));
    EXPECT_THAT(Models(*packing), testing::Contains("SmallBedRoom"));
    EXPECT_EQ(packing->GetObject().FindChild("Lamps/HeadLeft")->Get<MeshRenderer>()->materials[0]->Name(),
              "Materials/Glare");
    // Once trunk and body both count as full, the see-through materials give way to the stored
    // yellow, so the copy must have remembered the real paint behind them.
    packing->SetPackingTrunkFull();
    packing->SetPackingBodyFull();
    EXPECT_THAT(Paints(*packing), ElementsAre("Paint/Yellow"));

    // Gives the copy time to run its updates, in which it might claim to be the active car or
    // vehicle.
    yard.Seconds(0.5f);
    EXPECT_EQ(PlayerCar::ActiveInstance(), yard.car);
    EXPECT_EQ(Vehicle::ActiveVehicle(), yard.vehicle);
}

} // namespace test
