/*
 * Pins down when the callbacks of components run, mostly by comparing one string that lists them
 * in the order they came. The fixture loads a small scene and sets the calls made by loading
 * apart; after that, Frame runs one frame and takes what was noted since. Hooks in a probe's map
 * act from inside a callback, after it has been noted.
 */
#include "engine/scene/Scenes.h"
#include "tests/engine/scene/Probe.h"

namespace test {

class LifeCycle : public testing::Test {
protected:
    LifeCycle() {
        game.LoadScene(R"([
            {"name": "a", "components": {"Probe": {}}, "children": [
                {"name": "b", "components": {"Probe": {"order": -1}}},
                {"name": "off", "components": {"Probe": {"enabled": false}}},
                {"name": "never", "active": false, "components": {"Probe": {}}}]},
            {"name": "c", "components": {"Probe": {}}}])");
        loadCalls = Probe::TakeCalls();
    }
    static Ref<Probe> Named(std::string_view name) {
        return World::FindObject(name, Search::IncludeInactive)->Get<Probe>();
    }
    std::string Frame() {
        game.Frames();
        return Probe::TakeCalls();
    }

    TestGame game;
    std::string loadCalls;
};

// b comes first by its order of -1, although a is its parent. The disabled "off" is created but
// not enabled, and the inactive "never" isn't even created.
TEST_F(LifeCycle, GoesByExecutionOrderThenHierarchy) {
    EXPECT_EQ(loadCalls, "b.create b.enable a.create a.enable off.create c.create c.enable");
    EXPECT_EQ(Frame(), "b.first a.first c.first b.frame a.frame c.frame");

    const Ref<Object> a = World::FindObject("a");
    // Switching off and on brings OnDisable and OnEnable, but no second OnCreate or OnFirstFrame.
    a->SetActive(false);
    a->SetActive(true);
    EXPECT_EQ(Frame(), "b.disable a.disable b.enable a.enable b.frame a.frame c.frame");
}

TEST_F(LifeCycle, DestroyDisablesAtOnceAndFreesAtTheEndOfTheFrame) {
    Frame();
    const Ref<Probe> a = Named("a"), b = Named("b");
    b->on["frame"] = [&] {
        a->GetObject().Destroy();
        EXPECT_FALSE(World::FindObject("a", Search::IncludeInactive));
        EXPECT_EQ(a->GetObject().FindChild("b")->Get<Probe>(), b);
    };
    // b has had its own OnDestroy by now, yet references to it still hold while a's runs.
    a->on["destroy"] = [&] { EXPECT_TRUE(b); };
    EXPECT_EQ(Frame(), "b.frame b.disable a.disable c.frame b.destroy a.destroy off.destroy");
    EXPECT_FALSE(a || b);
}

TEST_F(LifeCycle, DestroyNowFromInsideACallbackIsSafe) {
    Frame();
    const Ref<Probe> a = Named("a"), c = Named("c");
    a->on["frame"] = [&] {
        // a goes while its own hook is running, and references turn empty at once, not at the end
        // of the frame as after Destroy.
        a->GetObject().DestroyNow();
        c->DestroyNow();
        EXPECT_FALSE(a || c);
    };
    EXPECT_EQ(Frame(), "b.frame a.frame b.disable a.disable b.destroy a.destroy off.destroy c.disable c.destroy");
    EXPECT_EQ(Frame(), "");
}

TEST_F(LifeCycle, ANewcomerGetsItsFirstFrameBeforeAnyOtherStage) {
    Frame();
    // OnCreate and OnEnable run in the middle of b's frame, OnFirstFrame after the others'
    // OnFrame, and no OnFrame follows for it in this frame.
    Named("b")->on["frame"] = [] { Named("never")->GetObject().SetActive(true); };
    EXPECT_EQ(Frame(), "b.frame never.create never.enable a.frame c.frame never.first");
}

TEST_F(LifeCycle, AFailingCallbackHarmsNobodyElse) {
    Frame();
    Named("a")->on["frame"] = [] { Ref<Object>()->Name(); };
    EXPECT_EQ(Frame(), "b.frame a.frame c.frame");
    EXPECT_THAT(game.log.TakeErrors(),
                testing::ElementsAre("Probe on \"a\" failed in OnFrame: an absent Object was used"));
}

TEST_F(LifeCycle, ASceneChangeEndsTheOldBeforeItBeginsTheNew) {
    Frame();
    const Ref<Probe> b = Named("b"), c = Named("c");
    b->GetObject().KeepAcrossScenes();
    Named("a")->on["destroy"] = [&] {
        EXPECT_EQ(World::FindObject("c", Search::IncludeInactive)->Get<Probe>(), c);
        // What is created during the teardown goes with the old scene, even if it is marked to be
        // kept.
        Object::Create("late")->Add<Probe>();
        Object::Create("too late to be kept")->KeepAcrossScenes();
    };
    Scenes::Loaded.Subscribe([&](const std::string& name, SceneLoadMode) { b->Note(name); });
    Scenes::AddScene("Lost", R"({"children": []})");
    Scenes::AddScene("Next", R"({"children": [{"name": "n", "components": {"Probe": {}}}]})");
    // Of two loads asked for before the same frame the last wins, and "Lost" is never announced.
    Scenes::Load("Lost");
    Scenes::Load("Next");
    EXPECT_EQ(Frame(),
              "b.frame a.frame c.frame a.disable c.disable a.destroy off.destroy c.destroy n.create n.enable b.Next");
    for (const char* gone : {"a", "c", "late", "too late to be kept"})
        EXPECT_FALSE(World::FindObject(gone, Search::IncludeInactive)) << gone;
    EXPECT_TRUE(b);
}

TEST_F(LifeCycle, DelayedCallsOutliveDeactivationButNotAFreeze) {
    int calls = 0;
    const Ref<Probe> c = Named("c");
    // Calls fall due at 0.5, 0.75 and 1.0 s of scaled time; the destruction at 1.1 s comes before
    // a fourth at 1.25.
    c->CallRepeatedly(0.5f, 0.25f, [&] { ++calls; });
    c->GetObject().SetActive(false);
    c->GetObject().DestroyAfter(1.1f);
    Clock::SetTimeScale(0);
    game.Seconds(2);
    EXPECT_EQ(calls, 0);
    Clock::SetTimeScale(1);
    game.Seconds(2);
    EXPECT_EQ(calls, 3);
    EXPECT_FALSE(c);
}

TEST_F(LifeCycle, ReparentingKeepsThePoseThatWasAskedFor) {
    const Ref<Object> b = World::FindObject("b"), c = World::FindObject("c");
    c->SetPose({10, 0, 0}, FromEuler(0, 90, 0));
    c->SetLocalScale(Vec3(2));
    b->SetLocalPosition({0, 0, 1});
    b->SetParent(c, KeepPose::Local);
    // c's scale doubles the local offset of 1 and its turn of 90 degrees lays it along x: 10 + 2 =
    // 12.
    EXPECT_TRUE(Near(b->Position(), Vec3(12, 0, 0)));
    // Without KeepPose::Local the pose in the world is kept, so moving c afterwards no longer
    // carries b along.
    b->SetParent(nullptr);
    c->SetPosition({});
    EXPECT_TRUE(Near(b->LocalPosition(), Vec3(12, 0, 0)));
    EXPECT_TRUE(Near(b->Forward(), k_Right));
}

} // namespace test
