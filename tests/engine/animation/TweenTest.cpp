/*
 * Checks the order and timing of tween callbacks, mostly by letting them append names to one list
 * and comparing it whole. Tweens run as the game's frames pass, or in one step through Complete,
 * so the tests build their tweens first and then let time go by.
 */
#include "engine/animation/Tweens.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using testing::ElementsAre;

class TweenTest : public testing::Test {
protected:
    Tween::Callback Note(std::string what) {
        return [this, what] { calls.push_back(what); };
    }

    // Declared before the game and so destroyed after it: a callback that runs while the game ends
    // still has a list to write to.
    std::vector<std::string> calls;
    float value = 0;
    TestGame game;
    Ref<Component> owner = Object::Create("Owner")->Add<Component>();
};

TEST_F(TweenTest, ReadsItsStartWhenItFirstRunsAndEndsExactly) {
    const Ref<Tween> tween = Tween::Start(*owner).To(value, 10, 1).OnComplete(Note("complete")).OnKill(Note("kill"));
    value = 2;
    game.Frames(30);
    // From 2 to 10 this makes 2 + 0.75 * 8 = 8; a start read at creation would give 7.5.
    EXPECT_NEAR(value, 8, 1e-4); // out-quad: three quarters at half time
    game.Frames(30);
    EXPECT_EQ(value, 10);
    EXPECT_FALSE(tween);
    EXPECT_THAT(calls, ElementsAre("complete", "kill"));
}

TEST_F(TweenTest, OneLargeStepCallsInTimeOrderWithTheValuesOfEachMoment) {
    const auto noteValue = [this] { calls.push_back(Format("{0:F1}", value)); };
    Tween::Start(*owner)
        .To(value, 1, 1, Ease::Linear)
        .To(value, 3, 1, Ease::Linear)
        .At(1.5f)
        .Call(noteValue)
        .At(0.2f)
        .Call(noteValue)
        .OnUpdate(noteValue)
        .Complete();
    // At 1.5 s the second move is half done, 1 + 0.5 * 2 = 2. OnUpdate comes once, at the end of
    // the whole step.
    EXPECT_THAT(calls, ElementsAre("0.2", "2.0", "3.0"));
}

TEST_F(TweenTest, NothingRunsInsideItsCreationNorInTheTickThatMadeIt) {
    Tween::Start(*owner).Call([this] { Tween::Start(*owner).OnComplete(Note("inner")); }).Call(Note("outer"));
    EXPECT_THAT(calls, ElementsAre());
    game.Frames();
    EXPECT_THAT(calls, ElementsAre("outer"));
    game.Frames();
    EXPECT_THAT(calls, ElementsAre("outer", "inner"));
}

TEST_F(TweenTest, KillingAndClearingFromACallbackStopWhatWasDueInTheSameTick) {
    Tween& killed = Tween::Start(*owner);
    killed.Call([&] { killed.Kill(); }).Call(Note("late")).OnComplete(Note("complete")).OnKill(Note("kill"));
    Tween::Start(*owner).Call(Tweens::Clear).Call(Note("late")).OnKill(Note("cleared"));
    const Ref<Tween> other = Tween::Start(*owner).Call(Note("other")).OnKill(Note("cleared"));
    game.Frames(2);
    // Clear drops tweens without their OnKill, so "cleared" is missing, and so is "other", which
    // was due later in the tick.
    EXPECT_THAT(calls, ElementsAre("kill"));
    EXPECT_FALSE(other);
}

TEST_F(TweenTest, EachClockKeepsItsOwnTime) {
    float unscaled = 0;
    int steps = 0;
    Tween::Start(*owner).To(value, 1, 0.1f);
    Tween::Start(*owner, TweenClock::Unscaled).To(unscaled, 1, 0.1f);
    Tween::Start(*owner, TweenClock::PhysicsStep).Wait(1).OnUpdate([&] { ++steps; });
    Clock::SetTimeScale(0);
    game.Seconds(0.5f);
    EXPECT_EQ(std::tuple(value, unscaled, steps), std::tuple(0.0f, 1.0f, 0));
    Clock::SetTimeScale(1);
    game.Seconds(2);
    // 50 steps in the 1 s of waiting are 0.02 s each; the rest of the time adds none, as the tween
    // is over.
    EXPECT_EQ(std::tuple(value, steps), std::tuple(1.0f, 50));
}

TEST_F(TweenTest, IsKilledWithItsOwnerWhileTheOwnerCanStillBeReached) {
    Tween::Start(*owner).Wait(9).OnKill([this] { calls.push_back(owner->Name()); });
    game.LoadScene("[]");
    EXPECT_THAT(calls, ElementsAre("Owner"));
    EXPECT_EQ(Tweens::RunningCount(), 0);
}

TEST_F(TweenTest, AThrowingCallbackEndsOnlyItsOwnTween) {
    Tween::Start(*owner).Wait(1).OnUpdate([] { throw std::runtime_error("broken"); }).OnKill(Note("kill"));
    Tween::Start(*owner).Call(Note("other"));
    game.Frames(3);
    // Three frames but one report: the tween is killed at its first throw.
    EXPECT_EQ(game.log.Take("broken"), 1);
    EXPECT_THAT(calls, ElementsAre("kill", "other"));
}

} // namespace
} // namespace test
