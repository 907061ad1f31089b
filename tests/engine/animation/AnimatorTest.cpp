/*
 * Checks the Animator on a small graph of two layers, the first switched by the integer Speed, the
 * second by the trigger Hit. The fixture spawns an object with a probe and a child for the tracks
 * and events to act on. The tests move time by Advance or by whole frames, then compare the fields
 * with their keyed or authored values.
 */
#include "engine/animation/Animator.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {

class AnimatedProbe : public Component {
    DESCRIBED(AnimatedProbe)
    void Count() { ++calls; }
    float strength = 1;
    int calls = 0;
};

DESCRIBE(AnimatedProbe) {
    BASE(Component);
    FIELD(strength);
    OPERATION(Count);
}

namespace {

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        game.AddAssets(R"({"Graph": {"type": "AnimationGraph", "parameters": {"Speed": "Integer", "Hit": "Trigger"},
            "layers": [{
              "states": [{"name": "Still"},
                {"name": "Rattle", "length": 1, "loops": true,
                 "tracks": [{"object": "Part", "field": "position.y", "keys": [[0, 0], [1, 4]]}],
                 "events": [{"time": 0, "call": "AnimatedProbe.Count"}, {"time": 1, "call": "AnimatedProbe.Count"}]}],
              "transitions": [{"to": "Rattle", "when": ["Speed >= 5"]}, {"to": "Still", "when": ["Speed < 5"], "blend": 1}]
            }, {
              "states": [{"name": "Calm"}, {"name": "Shake", "length": 0.5,
                "tracks": [{"field": "AnimatedProbe.strength", "keys": [[0, 3], [0.5, 2]]},
                           {"object": "Part", "field": "active", "keys": [[0, 0]]}]}],
              "transitions": [{"to": "Shake", "when": ["Hit"]}, {"from": "Shake", "to": "Calm", "afterEnd": true}]
            }]}})");
        object = game.Spawn(R"({"components": {"Animator": {"graph": "Graph"}, "AnimatedProbe": {}},
                                "children": [{"name": "Part", "position": [7, 1, 0]}]})");
        animator = object->Get<Animator>();
        probe = object->Get<AnimatedProbe>();
        part = object->FindChild("Part");
    }

    TestGame game;
    Ref<Object> object, part;
    Ref<Animator> animator;
    Ref<AnimatedProbe> probe;
};

TEST_F(AnimatorTest, LoopsCallsEventsOnceARoundAndBlendsBackToTheAuthoredPose) {
    animator->SetInteger("Speed", 5);
    animator->Advance(1);
    EXPECT_EQ(probe->calls, 1);
    // Rattle is now 2.75 s in: one call at 0 and two at each seam, at 1 and at 2 s, make five. The
    // height is three quarters of 4.
    animator->Advance(1.75f);
    EXPECT_EQ(probe->calls, 5);
    EXPECT_EQ(part->LocalPosition(), Vec3(7, 3, 0));
    animator->SetInteger("Speed", 4);
    // Half of the 1 s blend lies midway between the height at which Rattle was left, 3, and the
    // authored 1.
    animator->Advance(0.5f);
    EXPECT_EQ(part->LocalPosition(), Vec3(7, 2, 0));
    animator->Advance(0.5f);
    EXPECT_EQ(part->LocalPosition(), Vec3(7, 1, 0));
}

TEST_F(AnimatorTest, ATriggerPlaysItsLayerOnceBesideTheOthers) {
    animator->SetTrigger("Hit");
    // 15 frames are 0.25 s, halfway from 3 to 2; the 20 after them go past Shake's 0.5 s.
    game.Frames(15);
    EXPECT_NEAR(probe->strength, 2.5f, 1e-4);
    EXPECT_FALSE(part->IsActive());
    EXPECT_EQ(animator->CurrentState(), "Still");
    game.Frames(20);
    EXPECT_EQ(probe->strength, 1);
    EXPECT_TRUE(part->IsActive());
}

TEST_F(AnimatorTest, StartsAfreshAfterItsObjectWasDeactivatedAndAllocatesNothing) {
    animator->SetInteger("Speed", 9);
    game.Frames(3);
    // Counting starts after some frames have run, so that what the animator sets up at its start
    // stays out of it.
    const AllocationCount allocations;
    animator->SetInteger("Speed", 8);
    animator->SetBool("NotInTheGraph", true);
    animator->Advance(2);
    EXPECT_EQ(allocations.Get(), 0);
    object->SetActive(false);
    object->SetActive(true);
    game.Frames();
    // Speed was 8, which would lead to Rattle, so the parameters must have gone back to their
    // start as well.
    EXPECT_EQ(animator->CurrentState(), "Still");
    EXPECT_EQ(part->LocalPosition(), Vec3(7, 1, 0));
}

TEST_F(AnimatorTest, AGraphThatDoesNotFitItsObjectIsReportedOnce) {
    part->Destroy();
    game.Frames(3);
    // Both layers have a track for Part, yet there is a single report.
    EXPECT_EQ(game.log.Take("has no child \"Part\""), 1);
}

} // namespace
} // namespace test
