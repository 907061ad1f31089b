/*
 * Spawns small objects from JSON text, sets off their scripting components and checks what changed
 * on the objects. Where a trigger is concerned, Enter and Leave call the collision callbacks
 * directly, so no physics has to bring two bodies together. Timed behaviour is checked by running
 * the game for set seconds or frames between expectations. Each test builds its own TestGame or
 * TestYard, but within a test the steps build on one another.
 */
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundSource.h"
#include "game/session/GameplayAssets.h"
#include "game/world/scripting/HierarchyStorage.h"
#include "game/world/scripting/PeriodicActionInvoker.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

// The visitor needs a Collider, since the result of Get is dereferenced.
void Enter(Object& trigger, Object& visitor) {
    trigger.Notify("entering", [&](Component& it) { it.OnTriggerEnter(*visitor.Get<Collider>()); });
}

void Leave(Object& trigger, Object& visitor) {
    trigger.Notify("leaving", [&](Component& it) { it.OnTriggerExit(*visitor.Get<Collider>()); });
}

TEST(Scripting, ATriggerAnimationAnswersTheTruckAloneAndFlipsBackWhenItLeaves) {
    TestGame game;
    game.AddAssets(R"({"G": {"type": "AnimationGraph", "parameters": {"IsActive": "Bool", "AnimState": "Integer"}}})");
    // Both TriggerAnimation components drive the same animator, one through the Bool and one
    // through the Integer. The "#2" keeps the two JSON keys apart.
    const Ref<Object> trigger = game.Spawn(R"({"components": {"Animator": {"graph": "G"},
        "TriggerAnimation": {"targetAnimator": ".", "useInteger": false},
        "TriggerAnimation#2": {"targetAnimator": ".", "animState": 3}}})");
    const Ref<Object> truck = game.Spawn(R"({"tag": "Vehicle", "components": {"BoxCollider": {}}})");
    const Ref<Object> stone = game.Spawn(R"({"components": {"BoxCollider": {}}})");
    const Animator& animator = *trigger->Get<Animator>();

    // Neither call may count: the stone lacks the Vehicle tag, and the truck leaves without having
    // entered.
    Enter(*trigger, *stone);
    Leave(*trigger, *truck);
    EXPECT_EQ(animator.Parameter("IsActive") + animator.Parameter("AnimState"), 0);
    for (int visit = 0; visit < 2; ++visit) {
        Enter(*trigger, *truck);
        // Entries must not be counted, for a single Leave has to bring IsActive back to 0 after
        // two of them. AnimState keeps its 3.
        Enter(*trigger, *truck);
        EXPECT_EQ(animator.Parameter("IsActive"), 1);
        Leave(*trigger, *truck);
        EXPECT_EQ(animator.Parameter("IsActive"), 0);
        EXPECT_EQ(animator.Parameter("AnimState"), 3);
    }
}

TEST(Scripting, AnEmptyTruckMeetsOnlyTheConditionsThatAskForNothingAboard) {
    TestGame game;
    const Ref<Object> visitor = game.Spawn(R"({"components": {"BoxCollider": {}}})");
    // Each text is pasted in front of "EventOnCollision", hence its closing comma. The first pair
    // is spelled out because the bare braces after it take their type from it.
    for (const auto& [conditions, holds] :
         {std::pair{"", true},
          {R"("IsKillerForest": true,)", false},
          {R"("RequiredPackage": "PKG_Eggs",)", false},
          {R"("RequiredPackage": "PKG_Eggs", "RequirePackageAbsent": true,)", true}}) {
        const Ref<Object> trigger =
            game.Spawn(R"({"components": {"OnCollision": {)" + std::string(conditions) +
                       R"("EventOnCollision": [{"target": ".", "call": "SetActive", "with": false}]}}})");
        // A condition that holds shows as the trigger switching itself off. PKG_Eggs with
        // RequirePackageAbsent holds here because the visitor carries nothing.
        Enter(*trigger, *visitor);
        EXPECT_EQ(trigger->IsActive(), !holds) << conditions;
    }
}

TEST(Scripting, ASwitcherMindsTheLayerAndAFlashGoesOutEachTime) {
    TestGame game;
    // "Both" stands in both lists and must end up off, so disabling wins. The null must not keep
    // the entries after it from being enabled.
    const Ref<Object> trigger = game.Spawn(R"({"components": {"Switcher": {"acceptedLayer": ["Vehicle"],
        "objectsToEnable": [null, "Flash", "Both"], "objectsToDisable": ["Both"]}}, "children": [{"name": "Both"},
        {"name": "Flash", "active": false, "components": {"DisableAfterTime": {"WaitTime": 1}}}]})");
    const Ref<Object> flash = trigger->FindChild("Flash");
    Enter(*trigger, *game.Spawn(R"({"components": {"BoxCollider": {}}})"));
    EXPECT_FALSE(flash->IsActive());
    for (int visit = 0; visit < 2; ++visit) {
        Enter(*trigger, *game.Spawn(R"({"layer": "Vehicle", "components": {"BoxCollider": {}}})"));
        // With a WaitTime of 1, Flash is still on after 0.9 s and off after 1.1 s. The second
        // visit shows that the wait starts afresh each time.
        game.Seconds(0.9f);
        EXPECT_TRUE(flash->IsActive());
        game.Seconds(0.2f);
        EXPECT_FALSE(flash->IsActive());
    }
    EXPECT_FALSE(trigger->FindChild("Both")->IsActive());
}

TEST(Scripting, APeriodicActionTakesTurnsAndEndsWithoutItsExtraWhenDisabled) {
    // Declared before the game so that it outlives it, as the subscribed lambdas refer to it.
    std::string heard;
    TestGame game;
    PeriodicActionInvoker& invoker =
        *game.Spawn(R"({"components": {"PeriodicActionInvoker": {"RandomExtraEvents": [{}]}}})")
             ->Get<PeriodicActionInvoker>();
    invoker.OnActionStarted.Subscribe([&] { heard += '('; });
    invoker.OnActionEnded.Subscribe([&] { heard += ')'; });
    invoker.RandomExtraEvents[0].OnExtraActionStarted.Subscribe([&] { heard += '<'; });
    invoker.RandomExtraEvents[0].OnExtraActionEnded.Subscribe([&] { heard += '>'; });
    // The seconds add up, so the checks fall at 4.8, 7.8, 8.3 and 13.3 s. By 8.3 s the action and
    // then its extra have ended, and by 13.3 s the next round is under way.
    for (const auto& [seconds, expected] : {std::pair{4.8f, ""}, {3.0f, "(<"}, {0.5f, "(<)>"}, {5.0f, "(<)>(<"}}) {
        game.Seconds(seconds);
        EXPECT_EQ(heard, expected);
    }
    // Disabling in mid-round ends the action at once, without a frame, but not the extra: ")"
    // comes with no ">".
    invoker.SetEnabled(false);
    EXPECT_EQ(heard, "(<)>(<)");
}

TEST(Scripting, ObjectsFollowTheTagsOfTheFittedParts) {
    TestYard yard;
    const Ref<Object> ear = yard.Spawn(R"({"components": {"EnableForCarTag": {"RequiredCarTag": "horn.large"}},
        "children": [{"name": "Ear"}]})")
                                ->FindChild("Ear");
    yard.Frames(2);
    EXPECT_FALSE(ear->IsActive());
    yard.Fit({"SKL_BigHorn"});
    EXPECT_TRUE(ear->IsActive());
    yard.Fit({"SKL_Ram"});
    EXPECT_FALSE(ear->IsActive());
}

TEST(Scripting, ALoadedGameLosesWhatBelongsBeforeItsSavePoint) {
    TestGame game;
    const Ref<GameplayAssets> assets = game.Spawn(R"({"components": {"GameplayAssets": {}}})")->Get<GameplayAssets>();
    for (const int loaded : {-1, 1, 2, 3}) {
        // Set before the spawn, so the object meets it from its first frame. The limit is
        // inclusive: -1 and 1 leave the object active, 2 and 3 switch it off.
        assets->LoadedSaveIndex = loaded;
        const Ref<Object> object =
            game.Spawn(R"({"components": {"DisableForLoadedGame": {"DisableSinceSaveIndex": 2}}})");
        game.Frames(2);
        EXPECT_EQ(object->IsActive(), loaded < 2) << loaded;
    }
}

TEST(Scripting, ASecondRustleIsNotCutShortByTheEndOfTheFirst) {
    TestYard yard;
    const Ref<Object> bush = yard.Spawn(R"({"position": [50, 0, 0], "components": {"BoxCollider": {},
        "SoundSource": {"enabled": false}, "GenericCollisionAudioGenerator": {"clips": ["Sound/BushEnter"]}}})");
    for (int touch = 0; touch < 2; ++touch) {
        // The bush is its own visitor, as only a collider is needed. The touches come at 0 and
        // 0.35 s and the source is off at 1 s, so a touch lasts at most 0.65 s. Were the first
        // one's end still to count, the check at 0.7 s would fail.
        Enter(*bush, *bush);
        yard.Seconds(0.35f);
        EXPECT_TRUE(bush->Get<SoundSource>()->IsEnabled());
    }
    yard.Seconds(0.3f);
    EXPECT_FALSE(bush->Get<SoundSource>()->IsEnabled());
}

TEST(Scripting, AHierarchyIsPutBackExactlyButForWhatCameOrWent) {
    TestGame game;
    const Ref<Object> root = game.Spawn(R"({"components": {"HierarchyStorage": {}}, "children": [{"name": "Gone"},
        {"name": "Arm", "rotation": [10, 70, 0], "scale": 2, "children": [{"name": "Hand", "position": [1, 2, 3]}]}]})");
    const Ref<Object> arm = root->FindChild("Arm"), hand = arm->FindChild("Hand"), gone = root->FindChild("Gone");
    // Arm is turned and doubled in size, so this world position depends on both. It is compared
    // exactly later, which leaves no room for drift.
    const Vec3 before = hand->Position();
    root->Get<HierarchyStorage>()->SaveHierarchy();

    // One object leaves after the save and another arrives. Restoring must touch neither, so both
    // keep their 5.
    gone->SetParent(nullptr);
    const Ref<Object> added = Object::Create("Added", root);
    for (const Ref<Object>& object : {arm, hand, gone, added})
        SerializedTransform{Vec3(5), FromEuler(0, 0, 40), Vec3(3)}.ApplyTo(*object);
    root->Get<HierarchyStorage>()->RestoreHierarchy();
    EXPECT_EQ(hand->Position(), before);
    EXPECT_EQ(gone->LocalPosition(), Vec3(5));
    EXPECT_EQ(added->LocalPosition(), Vec3(5));
}

TEST(Scripting, APoseTravelsAsTextAndAgainstAReference) {
    // Position, rotation as x, y, z, w, and scale, parted by bars. 0.6 and 0.8 make a quaternion
    // of length 1.
    const std::string text = "1.5,-2,0.1|0,0.6,0,0.8|1,2,3";
    const SerializedTransform pose = SerializedTransform::Parse(text).value();
    EXPECT_EQ(pose.LocalRotation.w, 0.8f);
    EXPECT_EQ(pose.SerializeToString(), text);
    // Nothing at all, a rotation of three numbers, and a letter where a number belongs.
    for (const char* broken : {"", "1,2,3|0,0,0|1,1,1", "1,2,x|0,0,0,1|1,1,1"})
        EXPECT_FALSE(SerializedTransform::Parse(broken)) << broken;

    TestGame game;
    const Ref<Object> reference = game.Spawn(R"({"position": [10, 0, 0], "rotation": [0, 90, 0], "scale": 2})");
    const Ref<Object> object = Object::Create("Thing");
    // Doubled, the position is (3, -4, 0.2). The quarter turn about y makes it (0.2, -4, -3), and
    // the reference's own 10 on x gives (10.2, -4, -3).
    pose.ApplyTo(*object, reference.Get());
    EXPECT_LT(Distance(object->Position(), Vec3(10.2f, -4, -3)), 1e-4f);
    const SerializedTransform again = SerializedTransform::Of(*object, reference.Get());
    EXPECT_LT(Distance(again.LocalPosition, pose.LocalPosition), 1e-4f);
    EXPECT_LT(Angle(again.LocalRotation, pose.LocalRotation), 0.1f);
    EXPECT_EQ(again.LocalScale, pose.LocalScale);
}

} // namespace
} // namespace test
