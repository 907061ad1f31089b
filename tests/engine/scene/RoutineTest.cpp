/*
 * Checks when waiting coroutines go on and when they are freed, using a host that notes a letter
 * after the first wait and a dot after the second.
 */
#include "tests/support/TestGame.h"

namespace test {

namespace {

struct Host : Component {
    template <class Wait>
    Routine After(Wait wait, char letter, std::function<void()> then = [] {}) {
        // The deleter runs even for a null pointer, so the end of the coroutine is counted however
        // it came about.
        const std::shared_ptr<void> held(nullptr, [this](void*) { ++freed; });
        co_await std::move(wait);
        calls += letter;
        then();
        co_await Until{[] { return true; }};
        calls += '.';
    }
    std::string calls;
    int freed = 0;
};

} // namespace

class Routines : public testing::Test {
protected:
    template <class Wait>
    RoutineHandle Start(Wait wait, char letter, std::function<void()> then = [] {}) {
        return host->StartRoutine(host->After(std::move(wait), letter, then));
    }
    TestGame game;
    Ref<Host> host = Object::Create("host")->Add<Host>();
};

TEST_F(Routines, EachWaitIsServedByItsStage) {
    Start(Seconds{0.1f}, 'g');
    Start(UnscaledSeconds{0.1f}, 'u');
    Start(NextPhysicsStep{}, 'p');
    Start(EndOfFrame{}, 'e');
    Start(NextFrame{}, 'n');
    host->SetEnabled(false);
    // Unscaled time runs on while the clock is frozen, so 0.1 s is over in the sixth frame; the
    // physics and scaled waits need the scale of 1.
    Clock::SetTimeScale(0);
    game.Frames(5);
    EXPECT_EQ(host->calls, "n.e.");
    game.Frames(1);
    EXPECT_EQ(host->calls, "n.e.u.");
    Clock::SetTimeScale(1);
    game.Frames(6);
    EXPECT_EQ(host->calls, "n.e.u.p.g.");
}

TEST_F(Routines, WhoWaitsForAnotherGoesOnWhenThatEndsFailsOrIsStopped) {
    Start(Start(NextFrame{}, 'a'), 'A');
    // The exception costs b its dot, but B still wakes.
    Start(Start(NextFrame{}, 'b', [] { throw std::runtime_error("burst"); }), 'B');
    RoutineHandle slow = Start(Seconds{9}, 'c');
    Start(slow, 'C');
    game.Frames();
    slow.Stop();
    EXPECT_EQ(host->calls, "a.A.bB.C.");
    EXPECT_EQ(host->freed, 6);
    EXPECT_EQ(game.log.Take("burst"), 1);
}

TEST_F(Routines, DeactivationEndsAllAndTheRunningOneAtItsNextWait) {
    // o waits for i, so both are freed together; with a that makes three. Activating the host
    // again revives none of them.
    Start(host->After(Seconds{1}, 'i'), 'o');
    const RoutineHandle own = Start(NextFrame{}, 'a', [&] {
        host->GetObject().SetActive(false);
        EXPECT_FALSE(Start(NextFrame{}, 'x'));
        host->GetObject().SetActive(true);
    });
    game.Seconds(2);
    EXPECT_EQ(host->calls, "a");
    EXPECT_EQ(host->freed, 3);
    EXPECT_FALSE(own);
}

} // namespace test
