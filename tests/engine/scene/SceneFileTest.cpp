/*
 * Checks how scenes, templates and assets are built from JSON and how faults in it are reported.
 * The fixture registers the template "Cart", whose parts refer to one another by path; the tests
 * place it in scenes, change single instances, copy it, or destroy parts of it. Probes serve as
 * components because they hold references and an event and note their callbacks.
 */
#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "tests/engine/scene/Probe.h"

namespace test {

namespace {
struct Link : Asset {
    DESCRIBED(Link)
    Ref<Link> next;
    int size = 0;
};
DESCRIBE(Link) {
    BASE(Asset);
    FIELD(next);
    FIELD(size);
}
} // namespace

class SceneFiles : public testing::Test {
protected:
    SceneFiles() {
        // "Wheel" names a child and "/" the root of the instance, so the probes of Cart and Wheel
        // refer to each other.
        Assets::AddFile("templates/Cart.json", R"({
            "components": {"Probe": {"other": "Wheel", "wired": [
                {"target": "Wheel", "call": "Note"}, {"target": "Flag", "call": "SetActive", "with": false}]}},
            "children": [{"name": "Wheel", "position": [1, 0, 0], "components": {"Probe": {"order": 5, "other": "/"}}},
                         {"name": "Flag"}, {"name": "Bell"}]})");
    }
    TestGame game;
};

TEST_F(SceneFiles, AnInstanceChangesAddsAndLeavesOut) {
    // "Probe#2" adds a second Probe beside the one from the template, null takes a component away,
    // and leaveOut a child. What isn't mentioned stays as in the template, such as Wheel's order
    // of 5.
    game.LoadScene(R"([
        {"name": "One", "template": "Cart", "components": {"Probe#2": {"other": "Two/Wheel"}}, "children": [
            {"name": "Wheel", "scale": 2, "components": {"Probe": {"other": "..:Probe#2"}}},
            {"name": "Bell", "leaveOut": true}]},
        {"name": "Two", "template": "Cart", "components": {"Probe": null}, "children": [
            {"name": "Wheel", "components": {"Probe": {"other": "."}}}]}])");
    const auto probes = World::FindObject("One")->GetAll<Probe>();
    const Ref<Object> wheel = World::FindObject("One/Wheel");
    EXPECT_EQ(probes.at(0)->other, wheel->Get<Probe>());
    EXPECT_EQ(probes.at(1)->other->GetObject().PathName(), "Two/Wheel");
    EXPECT_EQ(wheel->Get<Probe>()->other, probes[1]);
    EXPECT_EQ(wheel->Get<Probe>()->order, 5);
    // The scale is the instance's and the position the template's: (0, 1, 0) doubled and moved by
    // (1, 0, 0).
    EXPECT_EQ(wheel->PointToWorld(k_Up), Vec3(1, 2, 0));
    EXPECT_FALSE(World::FindObject("One/Bell"));
    EXPECT_FALSE(World::FindObject("Two")->Get<Probe>());
}

TEST_F(SceneFiles, ASceneMayBeAnInstance) {
    Assets::AddFile("templates/Yard.json", R"({"children": [{"name": "Cart", "template": "Cart"}, {"name": "Gate"},
        {"name": "Watch", "components": {"Probe": {"other": "Cart"}}}]})");
    Scenes::AddScene("Farm", R"({"template": "Yard", "children": [{"name": "Gate", "leaveOut": true},
        {"name": "Cart", "position": [0, 0, 3]}, {"name": "Barn", "components": {"Probe": {"other": "Watch"}}}]})");
    Scenes::Load("Farm");
    game.Frames();
    // Goes from Barn, which the scene adds, to Watch, which comes from the template, to the Cart
    // that the scene has moved.
    EXPECT_EQ(World::FindObject("Barn")->Get<Probe>()->other->other->GetObject().Position(), Vec3(0, 0, 3));
    EXPECT_FALSE(World::FindObject("Gate"));
    const std::string calls = Probe::TakeCalls();
    EXPECT_LT(calls.find("Barn.create"), calls.find("Watch.create")) << "it wakes where the file lists it";
}

TEST_F(SceneFiles, ACopyIsWiredToItselfAndTheTemplateNeverWakes) {
    const Ref<Object> model = Template::Find("Cart");
    // Higher than Wheel's 5, so that in the copy Wheel wakes before Cart, which shows that the
    // changed value was copied.
    model->Get<Probe>()->order = 9;
    // A subscription made in code, unlike the wired calls, must not go over to the copy.
    model->Get<Probe>()->wired.Subscribe([](const std::string&) { FAIL(); });
    const Ref<Object> copy = model->Copy();
    // Runs both wired calls on the copy's own parts: its Wheel notes "rung" and its Flag goes off,
    // while the model's Flag stays on.
    copy->Get<Probe>()->wired.Raise("rung");
    EXPECT_EQ(Probe::TakeCalls(), "Wheel.create Wheel.enable Cart.create Cart.enable Wheel.rung");
    EXPECT_EQ(copy->Get<Probe>()->other->other, copy->Get<Probe>());
    EXPECT_FALSE(copy->FindChild("Flag")->IsActiveSelf());
    EXPECT_TRUE(model->FindChild("Flag")->IsActiveSelf());
}

TEST_F(SceneFiles, WhatWasDestroyedInATemplateIsFreedOnce) {
    const Ref<Object> model = Template::Find("Cart");
    model->Get<Probe>()->DestroyNow();
    model->FindChild("Bell")->Destroy();
    EXPECT_THAT(model->Copy()->Children(), testing::SizeIs(2));
    // Destroy frees only at the end of the frame, so this Probe is still pending when Clear drops
    // the template it belongs to.
    model->FindChild("Wheel")->Get<Probe>()->Destroy();
    Assets::Clear();
    game.Frames();
    EXPECT_FALSE(model);
}

TEST_F(SceneFiles, AssetsMayReferInCirclesAndBeLikeOthers) {
    // B takes its type and size from A and replaces only next, which closes the circle.
    game.AddAssets(R"({"A": {"type": "Link", "next": "B", "size": 3}, "B": {"like": "A", "next": "A"}})");
    const Ref<Link> a = Assets::Load<Link>("A");
    EXPECT_EQ(a->next->next, a);
    EXPECT_EQ(a->next->size, 3);
    EXPECT_FALSE(Assets::Load<TextAsset>("A"));
}

TEST_F(SceneFiles, EachFaultIsOneLineWithItsPlaceAndTheRestLoads) {
    Assets::AddFile("templates/Loop.json", R"({"children": [{"template": "Loop"}]})");
    game.LoadScene(R"([{"template": "Loop"}, {"name": "a", "components": {
        "Prob": {},
        "Probe": {"ordre": 1
                 ,"asset": "Nothing",
                  "other": "b", "order": 7}}}])");
    EXPECT_THAT(game.log.TakeErrors(),
                testing::ElementsAre("content/templates/Loop.json:1: the template \"Loop\" contains itself",
                                     "content/scenes/Test.json:2: there is no component class \"Prob\"",
                                     "content/scenes/Test.json:3: Probe has no field \"ordre\"",
                                     "content/scenes/Test.json:4: there is no Asset \"Nothing\"",
                                     "content/scenes/Test.json:5: there is no object \"b\""));
    // Faults in a component don't keep its remaining fields from being set.
    EXPECT_EQ(World::FindFirst<Probe>()->order, 7);
}

TEST_F(SceneFiles, ASceneThatCantBeLoadedLeavesTheCurrentOneStanding) {
    game.LoadScene(R"([{"name": "a"}])");
    // The first lacks a colon on its second line, the other has an object where the list of
    // children belongs. Each failed load gets its own line in the log.
    Scenes::AddScene("Broken", "{\"children\": [\n{\"name\" \"b\"}]}");
    Scenes::AddScene("Flat", R"({"children": {"name": "b"}})");
    Scenes::Load("Broken");
    Scenes::Load("Flat");
    Scenes::Load("../built-in");
    game.Frames(2);
    EXPECT_THAT(game.log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("content/scenes/Broken.json:2: syntax"),
                                                            testing::HasSubstr("Flat.json:1: a scene is"),
                                                            testing::HasSubstr("no such scene")));
    EXPECT_TRUE(World::FindObject("a"));
}

} // namespace test
