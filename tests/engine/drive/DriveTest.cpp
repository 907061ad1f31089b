/*
 * Plays scripts of timed lines against a running game and checks the exit code, 0 for success and
 * 1 for a failure, together with the errors written. Readout gives the scripts something to read,
 * call and press: its described state and operations are what the lines name. The tests for
 * parsing need no game, as a script is read in full before one starts.
 */
#include "engine/console/Console.h"
#include "engine/input/ActionSet.h"
#include "engine/platform/Prefs.h"
#include "tests/support/TestDrive.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

enum class Mood { Calm, Cross };
DESCRIBE_ENUM(Mood, Calm, Cross)

class Readout : public Component {
    DESCRIBED(Readout)

    static float Now() { return Clock::UnscaledTime(); }
    static void Store(std::string key, std::string text) { Prefs::SetString(key, text); }
    static void Complain(std::string text) { Log::Error(text); }
    // Scripts build their own scene with this, as the fixture starts without one.
    static void Make(std::string name) { Object::Create(name)->Add<Readout>(); }

    void Set(Mood newMood, Vec3 newPlace, Ref<Readout> newOther) {
        mood = newMood;
        places.push_back(newPlace);
        other = newOther;
    }
    std::vector<Vec3> Places() const { return places; }
    float Lean() const { return m_Lean->Value(); }

    void OnCreate() override {
        // The map is called after the object, which is how a script tells two readouts apart:
        // A/Jump or B/Jump.
        ActionMap& map = m_Actions.AddMap(Name());
        InputAction& jump = map.Add("Jump", ActionType::Button);
        jump.Bindings() = {Binding::ToControl("<Keyboard>/space")};
        jump.performed.Subscribe(this, [this](InputAction&) { ++jumps; });
        m_Lean = &map.Add("Lean", ActionType::Value);
        Binding& sides = m_Lean->Bindings().emplace_back(Binding::Composite("1DAxis"));
        sides.AddPart("negative", "<Gamepad>/leftStick/left");
        sides.AddPart("positive", "<Gamepad>/leftStick/right");
        map.Enable();
    }

    Mood mood = Mood::Calm;
    // A script compares this float with a typed 0.1, and the two must be equal although a double
    // 0.1 differs.
    float ratio = 0.1f;
    int jumps = 0;
    std::vector<Vec3> places;
    Ref<Readout> other;

private:
    ActionSet m_Actions;
    // Points into m_Actions and is null until OnCreate has run, so Lean must not be read earlier.
    InputAction* m_Lean = nullptr;
};

DESCRIBE(Readout) {
    BASE(Component);
    STATE(mood);
    STATE(ratio);
    STATE(jumps);
    STATE(other);
    OPERATION(Now);
    OPERATION(Store);
    OPERATION(Complain);
    OPERATION(Make);
    OPERATION(Set);
    OPERATION(Places);
    OPERATION(Lean);
}

CONSOLE_COMMAND("test.jumpUntil", "COUNT", "") {
    // Raises the count before comparing, so the last step leaves jumps at exactly count.
    line.KeepRunning([gauge = World::FindFirst<Readout>(), count = line.Integer(0)] { return ++gauge->jumps < count; });
}

struct DriveTest : testing::Test, TestDrive {
    DriveTest() { options.firstScene.clear(); }
};

TEST_F(DriveTest, TimesCountFromTheStartOrFromTheEndOfTheLineBefore) {
    // The wait ends at 3, so the +1 after it means 4. The plain 2 is then already past and its
    // line runs at once. "again" starts the clock anew but keeps the prefs, and the line after
    // quit would fail if it were reached.
    EXPECT_EQ(Play(R"(
        1     expect Readout.Now == 1   # a comment
        +0.5  expect Readout.Now == 1.5
        + 0   wait Readout.Now >= 3 WITHIN 2
        +1    expect Readout.Now == 4
        2     call Readout.Store kept "# 1"
        +0    again
        0.5   expect Readout.Now == 0.5
        +0    expect prefs.kept == "# 1"
        +0    quit
        +0    expect Readout.Now == 0)"),
              0)
        << errors;
}

TEST_F(DriveTest, AFileGoesOnFromOneThatItIncludesButNotFromItself) {
    WriteFile(data.path / "steps/first.txt", "0.1 call Readout.Store kept first\n+0 quit");
    // The quit at the end of the included file ends only that part. The first condition is false,
    // so its expectation of 99 is passed over.
    WriteFile(data.path / "second.txt", R"(include steps/first.txt
        +0 when prefs.kept == other THEN expect Readout.Now == 99
        +0 when prefs.kept == first THEN call Readout.Store kept second
        +0 expect prefs.kept == second
        +0 again --frame-rate 10
        0.25 expect Readout.Now > 0.29)");
    // At 10 frames a second the first frame past 0.25 is at 0.3, which shows that the rate given
    // to "again" is used.
    EXPECT_EQ(Play(DriveFile::Read(data.path / "second.txt")), 0) << errors;

    WriteFile(data.path / "circle.txt", "include circle.txt");
    EXPECT_THROW(DriveFile::Read(data.path / "circle.txt"), CommandError);
}

TEST_F(DriveTest, AFileTellsItsFrameRateUnlessAnOptionDoes) {
    const std::string file = "frame-rate 16\n0.15 expect Readout.Now ";
    // A frame lasts 0.0625 seconds, so 0.15 is reached in the third, at 0.1875. With the option's
    // 0.1 it is reached at 0.2.
    EXPECT_EQ(Play(file + "== 0.1875"), 0) << errors;
    options.headlessFrameLength = 0.1;
    EXPECT_EQ(Play(file + "> 0.19"), 0) << errors;
}

TEST_F(DriveTest, ValuesChainThroughReferencesOperationsListsAndRecords) {
    // With two readouts, a bare Readout means the one made first, Left. Its other is Far right,
    // whose mood Cross reads as 1 and whose place 0, 3, 4 has the length 5.
    EXPECT_EQ(Play(R"(
        0 call Readout.Make Left
        0 call Readout.Make "Far right"
        0 expect Readout.other == none
        0 call "Far right:Readout.Set" Cross [0,3,4] Left
        0 call Left:Readout.Set 0 [1,2,3] "Far right"
        0 expect Left:Readout.mood == Calm
        0 expect Readout.other == Far right
        0 expect Readout.other.mood == 1
        0 expect Readout.other.Places[0].z > 3.9
        0 expect Readout.other.Places[0].Length == 5
        0 expect Readout.Places.Count != 0
        0 expect Readout.ratio == 0.1
        0 expect Left:Object.IsActive == true
        0 expect prefs.missing == none)"),
              0)
        << errors;
}

TEST_F(DriveTest, PressesAndAxesGoThroughVirtualDevices) {
    // A number after press is how long it is held. The first Jump would last 5 seconds, yet the
    // two presses after it still count as their own, which makes 3. An axis stays where it was put
    // until something else moves it.
    EXPECT_EQ(Play(R"(
        0    call Readout.Make Pilot
        0    press Jump 5
        +0.1 press keyboard Pilot/Jump
        +0.1 press Jump
        +0.1 expect Readout.jumps == 3
        +0   axis Lean -0.25
        +1   expect Readout.Lean == -0.25
        +0   press pad Lean 0.5
        +0.4 expect Readout.Lean > 0.9
        +0.2 expect Readout.Lean == 0)"),
              0)
        << errors;
}

TEST_F(DriveTest, ACommandKeepsRunningUntilItIsDoneOrGivenAgain) {
    // Each command takes its first step when it is given: the one for 1000 makes 1 jump, then the
    // one for 20 replaces it and makes the second. Were the first still running, the count would
    // go beyond 20.
    EXPECT_EQ(Play(R"(
        0 call Readout.Make Pilot
        0 test.jumpUntil 1000
        0 test.jumpUntil 20
        0 expect Readout.jumps == 2
        1 expect Readout.jumps == 20)"),
              0)
        << errors;
}

TEST_F(DriveTest, AFailingLineNamesItselfAndEndsTheRun) {
    const std::pair<std::string, std::string> cases[] = {
        {"expect Readout.jumps > 0", "It is 0"},
        {"expect Readout.jump > 0", "no member \"jump\""},
        {"expect Readout.jumps => 0", "is not one of"},
        {"expect Readout.jumps != many", "cannot be compared"},
        {"expect Readout.other.jumps != 1", "is none"},
        {"expect C:Readout.jumps == 0", "There is no Readout on C"},
        {"wait Readout.Places[0].x == 1 WITHIN 0.1", "The time is up"},
        {"call Readout.Set Calm", "takes 3"},
        {"call Readout.Complain broken", "No \"allow\" expects"},
        {"press Jump", "write A/Jump or B/Jump"},
        {"press mouse A/Jump", "bound to nothing"},
        {"scene Nowhere", "The scenes are"},
        {"picture ../a.png", "outside the output folder"},
        {"again --data home/../..", "outside the first start's data folder"},
        {"again --input-mapping /", "outside the first start's data folder"},
    };
    for (const auto& [line, reason] : cases) {
        // Two readouts make the plain name Jump ambiguous, and the two calls put the tested line
        // third, as the expected "test:3:" says.
        const std::string start = "0 call Readout.Make A\n0 call Readout.Make B\n0 ";
        // The line a second later would log "went on", so its absence from the errors shows that
        // the run ended at the failure.
        EXPECT_EQ(Play(start + line + "\n+1 call Readout.Complain \"went on\""), 1) << line;
        EXPECT_THAT(errors, testing::AllOf(testing::HasSubstr("test:3: " + line), testing::HasSubstr(reason),
                                           testing::Not(testing::HasSubstr("went on"))));
    }
}

TEST_F(DriveTest, AllowExcusesErrorsInTheLogButNoFailingLine) {
    // The allowance comes a second after the error and still excuses it, so errors are judged
    // against the whole script.
    EXPECT_EQ(Play("0 call Readout.Complain \"it is broken\"\n1 allow is broken"), 0);
    EXPECT_EQ(Play("allow expect\n0 expect Readout.Now < 0"), 1);
}

TEST(DriveFile, RefusesALineThatCannotBeUnderstoodBeforeTheGameStarts) {
    for (const std::string line :
         {"quit", "frame-rate 0", "-1 quit", "nan quit", "+", "1 fly", "1 quit now", "1 print \"open"})
        EXPECT_THAT([&] { DriveFile::Parse("\n" + line, "bad.txt"); },
                    testing::ThrowsMessage<CommandError>(testing::HasSubstr("bad.txt:2: " + line)));
}

} // namespace
} // namespace test
