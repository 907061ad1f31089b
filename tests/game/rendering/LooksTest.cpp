/*
 * Spawns small scenes from JSON, calls the components that change how a scene looks, and reads the
 * result back from objects, renderers and materials. A WallpaperChanger holds named looks, which
 * are lists of changes to its child objects; a WeatherController switches such changers between an
 * override look and their initial state. The post-process test compares rendered pixels instead,
 * so it runs a frame after fields are set and before it takes a picture.
 */
#include "engine/canvas/Text.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "engine/render/Texture.h"
#include "engine/render/camera/Camera.h"
#include "game/rendering/helpers/LoopedTerrain.h"
#include "game/rendering/looks/AnimatedPostProcess.h"
#include "game/rendering/looks/MoodSetter.h"
#include "game/rendering/looks/WallpaperChanger.h"
#include "game/rendering/looks/WeatherController.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using testing::ElementsAre;

// A patch that is more than half the strip's length from the centre moves by the whole length,
// which is the spacing times the number of patches. Five patches 10 apart make 50, so with the
// centre at 31 the patch at 0 goes to 50, while the one at 10, only 21 away, stays.
TEST(LoopedTerrain, StaysBalancedAndMovesNothingWithoutASpacing) {
    struct Case {
        std::vector<float> patches, centres, expected;
    };
    // The second row has its patches out of order and a centre that returns: 31 sends the patch at
    // 0 to 50, then 9 brings it back to 0 and sends the one at 40 to -10. The last three rows give
    // no distance between patches, so nothing may move.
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
        // Centres are applied in turn, so the second one starts from where the first left the
        // patches.
        for (const float z : centres)
            terrain->CentreOn(z);
        // Compares by child index, so a patch that loops has to keep its place among the children
        // as well as its x and y.
        for (size_t i = 0; i < expected.size(); ++i)
            EXPECT_EQ(strip->Children()[i]->Position(), Vec3(1, 2, expected[i]));
    }
}

// The first entry names no changer and the shed's own changer has no look called Rain, so the
// override must pass over both. The indices 3 and -1 lie outside the shed's two materials, and the
// last switch has no material to set; these must leave the renderer as it was.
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
    // Reads the renderer anew at each call, so the same lambda serves before and after a switch.
    const auto materials = [&] {
        std::vector<std::string> names;
        for (const Ref<Material>& material : shed->Get<MeshRenderer>()->materials)
            names.push_back(material->Name());
        return names;
    };

    place->Get<WeatherController>()->SwitchOverride();
    // The shed is spawned inactive and Rain says nothing about that. The one entry that names it
    // without switching it off is in Default, so an active shed shows that Default is laid beneath
    // the override.
    EXPECT_TRUE(shed->IsActive());
    // Two looks are called Rain. The later one decides index 1, giving Water and not Puff.
    EXPECT_THAT(materials(), ElementsAre("Materials/Surface", "Materials/Water"));
    EXPECT_EQ(shed->Get<WallpaperChanger>()->MainWallpaper, "Own");

    place->Get<WeatherController>()->SwitchOverride();
    // The second call goes back to the InitialState, Night, which hides and moves the shed. Night
    // has no material switches, so the Surface at index 1 has to come from Default again.
    EXPECT_FALSE(shed->IsActive());
    EXPECT_EQ(shed->Position().z, 3);
    EXPECT_THAT(materials(), ElementsAre("Materials/Surface", "Materials/Surface"));
}

// Recording compares the children with their state at the start and writes the differences into
// the main look, Night. The values from before go into a Default look, which is created when there
// is none.
TEST(WallpaperChanger, RecordsWhatChangedAndKeepsTheFirstValuesAsTheDefault) {
    TestGame game;
    const Ref<Object> place = game.Spawn(R"({
        "components": {"WallpaperChanger": {"MainWallpaper": "Night", "Wallpapers": [{"Name": "Night"}]}},
        "children": [{"name": "Shed", "components": {"Text": {"text": "Open"}, "Camera": {},
            "MeshRenderer": {"mesh": "dam", "materials": ["Materials/Surface", "Materials/Surface"]}}}]})");
    const auto changer = place->Get<WallpaperChanger>();
    const Ref<Object> shed = place->FindChild("Shed");
    const auto renderer = shed->Get<MeshRenderer>();
    Material lit;
    // Two rounds on the same objects show that a later recording replaces the text in Night but
    // leaves the one in Default: Night ends with "Closed" and not "Closing", while Default still
    // says "Open".
    for (const char* sign : {"Closing", "Closed"}) {
        changer->StartRecording();
        EXPECT_NE(changer->GetButtonColor(), k_White);
        shed->Get<Text>()->text = sign;
        shed->Get<Camera>()->SetEnabled(false);
        renderer->materials[1] = &lit;
        place->SetPosition({1, 2, 3});              // the root takes no part
        Object::Create("Late", place)->Add<Text>(); // nor does what came later
        changer->SaveChanges();
        EXPECT_FALSE(changer->IsRecording());
    }
    EXPECT_THAT(changer->GetWallpaperNames(), ElementsAre("Night", "Default"));
    for (const auto& look : changer->Wallpapers) {
        // One text, one behaviour and one material make 3. A second round that appended its
        // entries instead of merging them would raise the sum.
        EXPECT_EQ(look.TextChanges.size() + look.BehaviourStates.size() + look.MaterialSwitches.size(), 3u);
        EXPECT_EQ(look.ObjectsWithTransforms.size() + look.MeshSwitches.size() + look.RendererStates.size(), 0u);
    }

    changer->ApplyWallpaper("Default");
    EXPECT_EQ(shed->Get<Text>()->text, "Open");
    EXPECT_TRUE(shed->Get<Camera>()->IsEnabled());
    // Both slots began with the same material, so equality means that Default has taken the
    // recorded one out again.
    EXPECT_EQ(renderer->materials[1], renderer->materials[0]);
    // Without a name the changer applies its MainWallpaper, here Night.
    changer->SwitchWallpaper();
    EXPECT_EQ(shed->Get<Text>()->text, "Closed");
    EXPECT_EQ(renderer->materials[1].Get(), &lit);
}

// Each letter stands for one text change, so a look's content can be compared as a short string.
TEST(WallpaperChanger, TidiesAwayWhatTwoLooksShare) {
    TestGame game;
    const auto changer = game.Spawn(R"({"components": {"WallpaperChanger": {}}})")->Get<WallpaperChanger>();
    const auto add = [&](const char* name, std::vector<std::string> texts) {
        auto& look = changer->Wallpapers.emplace_back(name);
        for (const std::string& text : texts)
            look.TextChanges.push_back({.Text = text});
    };
    const auto texts = [&](int look) {
        std::string all;
        for (const auto& change : changer->Wallpapers[look].TextChanges)
            all += change.Text;
        return all;
    };
    add("Default", {"a", "b", "c", "c"});
    add("ForestNight", {"a", "b", "d"});
    add("Rain", {"b", "e"});
    changer->LimitDefault();
    // Default and ForestNight both lose "a", which Rain lacks. They keep "b", which Rain has too,
    // and the doubled "c" in Default is left once.
    EXPECT_EQ(texts(0) + " " + texts(1), "bc bd");
    changer->RemoveCommon("Rain", "Snow");
    // An unknown name is logged once and must take nothing from Rain, whose "e" is still expected
    // below.
    EXPECT_EQ(game.log.Take("Cannot find wallpapers."), 1);
    changer->RemoveCommon("Rain", "Default");
    // "b" is the one change that Default ("bc") and Rain ("be") share, so it goes from both.
    EXPECT_EQ(texts(0) + " " + texts(2), "c e");
}

// With no mood selected the switch does nothing, so the camera's background stays unset. The empty
// texture switch comes first to show that an entry without a material doesn't stop the one after
// it.
TEST(MoodSetter, AppliesTheSelectedMoodOnly) {
    TestGame game;
    const Ref<Object> place =
        game.Spawn(R"({"components": {"Camera": {}, "MeshRenderer": {"materials": ["Materials/Puddle"]},
        "MoodSetter": {"TargetCamera": ".", "SpriteColorChanges": ["."], "Moods": [{"Name": "Day", "BackgroundColor": "ff0000",
            "TextureSwitches": [{}, {"Material": "Materials/Puddle", "LightTexture": "Skies/Day", "ShadowTexture": "Skies/Cave"}]}]}}})");
    const auto setter = place->Get<MoodSetter>();
    setter->SwitchMood();
    EXPECT_FALSE(place->Get<Camera>()->background);
    setter->SelectedMood = "Day";
    setter->SwitchMood();
    const auto sprite = place->Get<MeshRenderer>();
    EXPECT_EQ(place->Get<Camera>()->background, Color::FromRgb(0xff0000));
    // The colour goes into the renderer's own properties, while the texture below is set on the
    // material itself.
    EXPECT_EQ(*sprite->Properties().Find<Color>("_Color"), Color::FromRgb(0xff0000));
    EXPECT_EQ((*sprite->materials[0]->properties.Find<Ref<Texture>>("_ShadowTex"))->Name(), "Skies/Cave");
}

// The card is 20 wide and centred at x = -10, so it ends at x = 0, the middle of the picture. The
// pixel just left of the middle therefore shows its edge, where blur is easiest to see, and the
// top right corner shows plain background.
TEST(AnimatedPostProcess, BlursWhatIsOutOfFocusAndBendsTheMiddleTones) {
    TestGame game;
    game.AddAssets(R"({"Lens": {"type": "PostProfile", "depthOfField": {}, "colorGrading": {}}})");
    const auto post = game.Spawn(R"({"components": {"Camera": {"background": "808080"},
        "PostVolume": {"profile": "Lens"}, "AnimatedPostProcess": {}}, "children": [
            {"name": "Card", "position": [-10, 0, 20], "scale": 20, "components": {"MeshRenderer": {"mesh": "Meshes/Square"}}}]})")
                          ->Get<AnimatedPostProcess>();
    // The red of the card's last pixel, and of the background.
    const auto look = [&] {
        game.Frames();
        const Snapshot picture = Rendering::TakeSnapshot();
        return std::pair<int, int>(picture.At(picture.width / 2 - 1, picture.height / 2)[0],
                                   picture.At(picture.width - 1, 0)[0]);
    };
    const auto plain = look();
    EXPECT_EQ(plain.second, 128);
    post->DOF_Aperture = 2;
    post->DOF_FocalLength = 200;
    post->DOF_FocusDistance = 20;
    // The card stands 20 away, so a focus distance of 20 keeps its edge sharp and neither pixel
    // may change.
    EXPECT_EQ(look(), plain);
    post->DOF_FocusDistance = 5;
    EXPECT_GT(std::abs(look().first - plain.first), 10);

    post->CG_ToneCurveGamma = 2;
    // A tone curve gamma of 2 squares the value: 128 / 255 is about 0.5, its square 0.25, which
    // gives 64. With CG_Gamma set below, the result is as if the square root were taken, which
    // leads back to 128.
    EXPECT_NEAR(look().second, 64, 1);
    post->CG_Gamma = {1, 1, 1, 1};
    EXPECT_NEAR(look().second, 128, 1);
}

} // namespace
} // namespace test
