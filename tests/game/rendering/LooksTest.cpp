#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "game/rendering/LoopedTerrain.h"
#include "game/rendering/WallpaperChanger.h"
#include "game/rendering/WeatherController.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using testing::ElementsAre;

TEST(LoopedTerrain, StaysBalancedAndMovesNothingWithoutASpacing) {
    struct Case {
        std::vector<float> patches, centres, expected;
    };
    const Case cases[] = {{{0, 10, 20, 30, 40}, {31}, {50, 10, 20, 30, 40}},
                          {{40, 10, 20, 30, 0}, {31, 9}, {-10, 10, 20, 30, 0}},
                          {{5, 5, 5}, {100, -100}, {5, 5, 5}},
                          {{5}, {100}, {5}},
                          {{}, {100}, {}}};
    TestGame game;
    for (const auto& [patches, centres, expected] : cases) {
        const Ref<Object> strip = Object::Create("Strip");
        for (const float z : patches)
            Object::Create("Patch", strip)->SetPosition({1, 2, z});
        const Ref<LoopedTerrain> terrain = strip->Add<LoopedTerrain>();
        for (const float z : centres)
            terrain->CentreOn(z);
        for (size_t i = 0; i < expected.size(); ++i)
            EXPECT_EQ(strip->Children()[i]->Position(), Vec3(1, 2, expected[i]));
    }
}

TEST(WeatherController, SwitchesThePlacesThatHaveTheLookAndBringsThemBack) {
    TestGame game;
    const Ref<Object> place = game.Spawn(R"({
        "components": {
            "WeatherController": {"WallpaperOverride": "Rain", "Wallpapers": [
                {}, {"Wallpaper": ".", "InitialState": "Night"}, {"Wallpaper": "Shed", "InitialState": "Default"}]},
            "WallpaperChanger": {"MainWallpaper": "Night", "Wallpapers": [
                {"Name": "Default", "ObjectsWithTransforms": [{"Target": "Shed"}], "MaterialSwitches": [
                    {"Object": "Shed", "MaterialIndex": 1, "SwitchingMaterial": "Materials/Surface"}]},
                {"Name": "Night", "ObjectsWithTransforms": [{"Target": "Shed", "LocalPosition": [0, 0, 3], "IsActiveSelf": false}]},
                {"Name": "Rain", "MaterialSwitches": [
                    {"Object": "Shed", "MaterialIndex": 3, "SwitchingMaterial": "Materials/Puff"},
                    {"Object": "Shed", "MaterialIndex": -1, "SwitchingMaterial": "Materials/Puff"},
                    {"Object": "Shed", "MaterialIndex": 1, "SwitchingMaterial": "Materials/Puff"}]},
                {"Name": "Rain", "MaterialSwitches": [
                    {"Object": "Shed", "MaterialIndex": 1, "SwitchingMaterial": "Materials/Water"}, {"Object": "Shed"}]}]}},
        "children": [{"name": "Shed", "active": false, "components": {
            "MeshRenderer": {"materials": ["Materials/Surface", "Materials/Surface"]},
            "WallpaperChanger": {"MainWallpaper": "Own"}}}]})");
    const Ref<Object> shed = place->FindChild("Shed");
    const auto materials = [&] {
        std::vector<std::string> names;
        for (const Ref<Material>& material : shed->Get<MeshRenderer>()->materials)
            names.push_back(material->Name());
        return names;
    };

    place->Get<WeatherController>()->SwitchOverride();
    EXPECT_TRUE(shed->IsActive());
    EXPECT_THAT(materials(), ElementsAre("Materials/Surface", "Materials/Water"));
    EXPECT_EQ(shed->Get<WallpaperChanger>()->MainWallpaper, "Own");

    place->Get<WeatherController>()->SwitchOverride();
    EXPECT_FALSE(shed->IsActive());
    EXPECT_EQ(shed->Position().z, 3);
    EXPECT_THAT(materials(), ElementsAre("Materials/Surface", "Materials/Surface"));
}

} // namespace
} // namespace test
