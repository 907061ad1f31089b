// The progression's rules, on a story small enough to see all of it.
#include "engine/core/Stopwatch.h"
#include "game/cargo/GeneralCargoController.h"
#include "tests/support/TestStory.h"

namespace test {
namespace {

// M1 unlocks its second step together with the first. S1 and S2 are repeatable, and start where M2 does.
constexpr std::string_view k_SmallStory = R"({
    "Town": {"type": "SceneConfig", "POIs": [{"Id": "A"}, {"Id": "B"}, {"Id": "C"}, {"Id": "D"}]},
    "M1": {"type": "MissionConfig", "MissionId": "M1", "BasicGoal": {"RequireCargoPercent": 80}, "Steps": [
        {"SceneConfig": "Town", "POI": "A", "AutoActivateNextStep": true},
        {"SceneConfig": "Town", "POI": "B"}, {"SceneConfig": "Town", "POI": "C"}]},
    "M2": {"type": "MissionConfig", "MissionId": "M2",
        "RevealedBy": {"Condition": "M1", "IntValue01": "MissionCompleted"},
        "Steps": [{"SceneConfig": "Town", "POI": "D"}, {"SceneConfig": "Town", "POI": "A"}]},
    "S1": {"like": "M2", "MissionId": "S1", "IsSideMission": true, "AlwaysRepeatable": true},
    "S2": {"like": "S1", "MissionId": "S2"},
    "D1": {"type": "DialogConfig", "DialogId": "D1", "POI": {"TargetSceneConfig": "Town", "POI": "C"},
        "Conditions": {"Conditions": [{"Enabler": {"Condition": "C1"}, "Disabler": {"Condition": "C2"}}]}},
    "C1": {"type": "CollectibleConfig", "CollectibleId": "C1"},
    "C2": {"type": "CollectibleConfig", "CollectibleId": "C2"},
    "C3": {"type": "CollectibleConfig", "CollectibleId": "C3"},
    "Stray": {"type": "VariableConfig"},
    "Circle": {"type": "VariableConfig"},
    "TestContent": {"type": "ContentCollection", "Scenes": [{"SceneName": "Town", "Config": "Town"}],
        "Missions": ["M1", "M2", "S1", "S2"], "Dialogs": ["D1"], "Collectibles": ["C1", "C2", "C3"],
        "Variables": ["Circle"], "FastTravelRoutes": [{"From": "B", "To": "A", "Minutes": 1, "Seconds": 30}]}
})";

// Puts the small story and its scene in place before each test body. The base class has to load
// the assets before InitializePerScene can look up Town, and C++ runs base constructors first,
// which gives that order. Offers reads as "point: mission/step", with steps counted from 0.
struct Progression : testing::Test, TestStory {
    Progression() : TestStory(k_SmallStory) { Logic().InitializePerScene("Town"); }
    static std::string Offers() { return StoryWalker::Offers(); }
    void Find(std::string_view name) { Logic().SetCollectibleFound(Assets::Load<CollectibleConfig>(name)); }
};

} // namespace

// AutoActivateNextStep unlocks steps 0 and 1 of M1 together, yet B has to stay empty until A is
// taken. An abort and a replay both lead back to that state, so it is checked again after each.
TEST_F(Progression, OffersOnlyTheFirstStepUntilAMissionOrItsReplayHasStarted) {
    EXPECT_EQ(Offers(), "A: M1/0");
    Take({"A"});
    EXPECT_EQ(Offers(), "B: M1/1");
    Logic().AbortMission(Mission("M1"));
    EXPECT_EQ(Offers(), "A: M1/0");

    PlayThrough("M1");
    Logic().RestartCompletedMission(Mission("M1"));
    EXPECT_EQ(Offers(), "A: M1/0");
    Take({"A"});
    EXPECT_EQ(Offers(), "B: M1/1");
}

// M2, S1 and S2 all start at D and wait for the same condition, the completion of M1, but D shows
// one offer at a time. The story mission M2 goes first, then S1, and later S2. While one of them
// runs, D is empty and the running mission shows its next step at A.
TEST_F(Progression, SideMissionsWaitForTheirTurnAndComeBackWhenTheirPointIsFree) {
    PlayThrough("M1");
    EXPECT_EQ(Offers(), "D: M2/0");
    Take({"D"});
    EXPECT_EQ(Offers(), "A: M2/1");
    Take({"A", "D"});
    EXPECT_EQ(Offers(), "A: S1/1");
    Take({"A", "D", "A"});
    EXPECT_EQ(Offers(), "D: S2/0");

    // An offer that is shown already is withdrawn when something else starts.
    Logic().RestartCompletedMission(Mission("S1"));
    // The replay of S1 has to displace the S2 offer that D showed a moment ago, so that taking D
    // leads to the second step of S1 and not of S2.
    EXPECT_EQ(Logic().ProgressionMaskPoint(), (ProgressionPoint{0, 4}));
    Take({"D"});
    EXPECT_EQ(Offers(), "A: S1/1");
    EXPECT_EQ(log.Take("Two different"), 0);
}

// C1 enables dialog D1 at point C, C3 touches no point, and C2 disables D1 again. The finds
// therefore add "Co", "o" and "Co", which makes "CooCo": objects hear of each refresh, point C of
// its own two changes, and point A of nothing.
TEST_F(Progression, TellsOnlyThePointsThatChangedAndSurvivesAFailingListener) {
    std::string calls;
    Logic().RegisterScenePOI("A", [&] { calls += "A"; });
    const auto state = Logic().RegisterScenePOI("C", [&] { calls += "C"; });
    Logic().RegisterProgressionBasedObject([&] { calls += "o"; });
    // Throws at each of the three finds. Each throw must end as one log line and must not keep the
    // other callbacks from running.
    ProgressionLogic::StateChanged.Subscribe([] { throw std::runtime_error("broken listener"); });

    Find("C1");
    EXPECT_TRUE(state->Dialog());
    Find("C3");
    Find("C2");
    EXPECT_FALSE(state->HasAnyMeaning());
    EXPECT_EQ(calls, "CooCo");
    EXPECT_EQ(log.Take("broken listener"), 3);
    // An unknown point yields null and a log line, so whoever registers by name has to expect
    // null.
    EXPECT_EQ(Logic().RegisterScenePOI("Nowhere", {}), nullptr);
    EXPECT_EQ(log.Take("No POI with the name of Nowhere exists in current logic"), 1);
}

TEST_F(Progression, ListsCollectiblesAsTheyWereFound) {
    // C3 comes from the save and C2 is found afterwards. Finding C3 a second time must not move
    // it, so C2 stays the last one found; C1, which was not found, closes the list.
    Load("cC3|1;1");
    Find("C2");
    Find("C3");
    std::string order;
    for (const auto& collectible : Logic().GetCollectiblesInJournalOrder())
        order += collectible->CollectibleId;
    EXPECT_EQ(order, "C3C2C1");
    EXPECT_EQ(Logic().GetLastFoundCollectible()->CollectibleId, "C2");
}

TEST_F(Progression, ABrokenConditionIsFalseAndReported) {
    const ConditionalHandler stray{Assets::Load<VariableConfig>("Stray")};
    constexpr int64_t firstDay = 639'232'128'000'000'000; // 2026-08-25
    // One second before firstDay the missing variable just makes the condition false. At firstDay
    // itself the lookup also reports it, naming the asset that was passed as the second argument
    // so that an author can trace the reference.
    Clock::SetUtcTicks(firstDay - Clock::k_TicksPerSecond);
    EXPECT_FALSE(stray.IsTrueInProgression(Logic()));
    EXPECT_EQ(log.Take("FATALITY"), 0);
    Clock::SetUtcTicks(firstDay);
    EXPECT_FALSE(stray.IsTrueInProgression(Logic(), Mission("M1").Get()));
    EXPECT_EQ(log.Take("Referenced variable Stray is not added to progression! Referenced by: M1 (MissionConfig)"), 1);

    const Ref<VariableConfig> circle = Assets::Load<VariableConfig>("Circle");
    // Makes the variable its own enabler. Both the evaluation and the search for its anchor have
    // to stop at the loop instead of recursing for ever: the first gives false with one log line,
    // the second the origin.
    circle->ConditionalPair.Conditions.push_back({.Enabler = {circle}});
    EXPECT_FALSE(ConditionalHandler{circle}.IsTrueInProgression(Logic()));
    EXPECT_EQ(log.Take("Variable Circle depends on itself"), 1);
    EXPECT_TRUE(Logic().GetProgressionAnchor(circle).IsOrigin());
}

TEST_F(Progression, AnAuthorCanPickOnlyStepsAndPointsThatExist) {
    ConditionalHandler handler{Mission("M1"), ConditionalHandler::StepType::CustomStep};
    // M1 has steps 0 to 2, so 7 is cut down to 2, which is point C. Index and displayed text have
    // to change together, here and when the step type changes below.
    handler.SetIntValue02_Properties(7);
    EXPECT_EQ(std::pair(handler.IntValue02, handler.StepPOIString), std::pair(2, std::string("C, Town")));
    handler.SetStepTypeValue(ConditionalHandler::StepType::MissionStarted);
    EXPECT_EQ(std::pair(handler.IntValue02, handler.StepPOIString), std::pair(0, std::string("A, Town")));

    MissionStep step{.POI = "A", .GiveCargo = true, .DefineRoute = true};
    EXPECT_EQ(step.POIString(), "POI: A [GiveCargo, Route]");
    // A point survives a change of scene if the new scene has one of the same name. Town has an A;
    // ColdWater does not, so there the point is cleared instead of being left dangling.
    step.SetSceneConfigProperty(Assets::Load<SceneConfig>("Town"));
    EXPECT_EQ(step.POI, "A");
    step.SetSceneConfigProperty(Assets::Load<SceneConfig>("ColdWater"));
    EXPECT_EQ(step.POI, "");
}

TEST_F(Progression, AGateThatIsPointedElsewhereForgetsItsPartnerAndOffersTheNewScenes) {
    const Ref<SceneConfig> amber = Assets::Load<SceneConfig>("AmberValley");
    // A copy, so pointing it elsewhere leaves the gate in the loaded scene as it was.
    SceneGatePOI gate = amber->SceneGates.at(0);
    EXPECT_FALSE(gate.ValidateGateWarningVisible());
    // The partner belonged to the former target scene, so it is cleared and the warning stays up
    // until a new one is picked. As the gate now points at its own scene, its own id is among the
    // choices.
    gate.SetTargetSceneConfig(amber);
    EXPECT_EQ(gate.TargetSceneGatePOI, "");
    EXPECT_TRUE(gate.ValidateGateWarningVisible());
    EXPECT_THAT(gate.GetTargetSceneGateIds(), testing::Contains(gate.Id));
    EXPECT_EQ(SceneGateReference{amber}.AllSceneGates(), gate.GetTargetSceneGateIds());

    const SceneData scene{"Morning", amber};
    // The filter matches any part of the scene name or of the config name, whatever the case, and
    // an empty filter matches everything.
    EXPECT_TRUE(scene.IsMatch("") && scene.IsMatch("ORN") && scene.IsMatch("amber"));
    EXPECT_FALSE(scene.IsMatch("cold"));
}

TEST_F(Progression, AStepThatTakesAndGivesLeavesWhatItGaveToBeCounted) {
    std::vector<MissionStep>& steps = Mission("M1")->Steps;
    // The second step hands over the eggs and loads two coal packages at the same stop. The
    // receipt has to come before the loading, or the new coal would go as well; 2 packages remain,
    // not 3 and not 0.
    steps[0].GiveCargo = steps[1].ReceiveCargo = steps[1].GiveCargo = true;
    steps[0].CargoToGive = {"PKG_Eggs"};
    steps[1].CargoToGive = {"PKG_Coal", "PKG_Coal"};
    Take({"A", "B"});
    EXPECT_EQ(GeneralCargoController::GetPackagesOnTruck().size(), 2u);
    EXPECT_EQ(Keeper("M1").GetExpectedPackagesCount(), 2);
}

TEST_F(Progression, AMaskSetByHandHidesOffersUntilItIsCleared) {
    PlayThrough("M1");
    // M2 has index 1 in the content's list, so the mask falls at its start and hides it. S1 is
    // revealed by the completion of M1, which lies before the mask, so it takes the free place at
    // D.
    Logic().SetProgressionMask(ProgressionPoint::MissionStart(1));
    EXPECT_EQ(Offers(), "D: S1/0"); // it hangs on the mission before
    Logic().ClearProgressionMask();
    EXPECT_EQ(Offers(), "D: M2/0");
}

TEST_F(Progression, AReplayKeepsTheBestOfBothRunsAndAnAbortedOneTheOldResult) {
    const std::string old = "250;2500;1;95;AA75";
    // State 4 is a running replay, here with step 2 open and steps 0 and 1 done. The result of the
    // earlier run waits under "r" until the replay ends or is aborted.
    Load("mM1|4;4;3;300;2000;4;80;50AA|r|" + old + "|p|0,0");
    Take({"C"});
    // Each value is merged by itself: 250 seconds come from the old run, 2000 metres from the new
    // one, 95 percent from the old one. The package grades 50AA and AA75 are compared in pairs of
    // characters and give AAAA.
    EXPECT_EQ(Keeper("M1").SerializeToString(), "3;0;7;250;2000;4;95;AAAA");
    EXPECT_FALSE(Logic().IsProgressionMaskActive());

    Load("mM1|4;4;3;300;2000;4;80;50AA|r|" + old + "|p|0,0");
    Logic().AbortMission(Mission("M1"));
    EXPECT_EQ(Keeper("M1").SerializeToString(), "3;0;7;" + old);
}

TEST_F(Progression, TheCargoVolumeWarningMarksOnlyTheMissionThatItWasAbout) {
    // The acceptance waits for the next mission that starts. That is M1 here, not M2, so it has to
    // lapse without marking either. Accepted again right before M2 starts, it is recorded there.
    Logic().ReportCargoVolumeWarningAccepted(Mission("M2"));
    PlayThrough("M1");
    Take({"D"});
    EXPECT_FALSE(Keeper("M1").Log().CargoVolumeWarningAccepted() || Keeper("M2").Log().CargoVolumeWarningAccepted());
    Logic().AbortMission(Mission("M2"));
    Logic().ReportCargoVolumeWarningAccepted(Mission("M2"));
    Take({"D"});
    EXPECT_TRUE(Keeper("M2").Log().CargoVolumeWarningAccepted());
}

TEST_F(Progression, StaysInPlaceWhenAReturnCheckpointIsNotValid) {
    // The valid form is scene#point. These lack the point, leave it empty, name an unknown scene
    // or have one part too many, and each is logged once.
    for (const char* checkpoint : {"Town", "Town#", "Moon#A", "Town#A#B"})
        EXPECT_FALSE(Logic().TryTeleportToCheckpoint(checkpoint));
    EXPECT_EQ(log.Take("is not valid, staying in place"), 4);
}

TEST_F(Progression, AFastTravelRunMustBeatTheTargetByAMillisecond) {
    // The route's target is 1m 30s, or 90000 ms, and a tie does not count. The saved run goes from
    // A to B although the route is defined from B to A, because a route holds for both directions.
    Load("i|A;B;90000");
    EXPECT_FALSE(Logic().FinishFastTravelRun().isNewRecord);
    Load("i|B;A;89999");
    const auto result = Logic().FinishFastTravelRun();
    EXPECT_TRUE(result.isNewRecord);
    // With no record yet, the target of 90 seconds stands in as the previous one. A pair without a
    // route, such as A and C below, reports 600.
    EXPECT_EQ(result.previousRecord, 90);
    EXPECT_FLOAT_EQ(Logic().GetFastTravelRecord("A", "B"), 89.999f);
    EXPECT_EQ(Logic().GetFastTravelRecord("A", "C"), 600);

    Logic().StartFastTravelRun("A", "B");
    // Taking A starts M1, and a starting mission ends the timed run.
    Take({"A"});
    EXPECT_FALSE(Logic().IsFastTravelRunActive());
    // Fractions are dropped, not rounded, negative times become 0, and minutes run on past 59,
    // since this text has no hours.
    for (const auto& [seconds, text] : {std::pair(59.99f, "59s"), {-3, "0s"}, {125.9f, "2m 5s"}, {3600, "60m 0s"}})
        EXPECT_EQ(ProgressionLogic::FormatFastTravelTime(seconds), text);
}

TEST_F(Progression, ReadsSavedTextsAndKeepsWhatItCanOfDamagedOnes) {
    // The missions that most rows leave out. They are written in any case, as not yet revealed, so
    // each expected text has to contain them.
    const std::string rest = "|mM2|0;0;0|mS1|0;0;0|mS2|0;0;0";
    const std::string whole =
        "mM1|3;0;7;412;235;1;88;AA75" + rest + "|dD1|1|cC1|1;0;1|cC2|0;1|s|Town;Moon|f|A;B|t|A>B=5|e|1";
    // A mission reads as state, open steps, finished steps, and both step fields are bit masks: 3
    // is steps 0 and 1, 7 all three steps of M1. The fallback 1;3;0 is thus M1 revealed with its
    // first two steps open. A text that is written back differently need not count as damaged: the
    // unknown mission mGone is dropped silently.
    const struct {
        std::string saved, written;
        bool isDamaged;
    } cases[] = {
        {whole, whole, false},
        {"mM1|3;0;7;100;200;0|mGone|3;0;1", "mM1|3;0;7;100;200;0;100" + rest, false},
        {"mM1|3;0;7;1;2;16;60", "mM1|3;0;7;1;2;0;80" + rest, false}, // the basic goal is repaired
        {"t|B>A=90000;A>B=85000;=3;A>C=x", "mM1|0;0;0" + rest + "|t|A>B=85000", false},
        {"mM1|2;2;1|i|A;B;5", "mM1|2;2;1" + rest, false}, // no timed run during a mission
        {"mM1|3;0;7;1;x;0|dD1|1", "mM1|3;0;7" + rest + "|dD1|1", true},
        {"dD1|1|mM1|3;0", "mM1|3;0;7" + rest + "|dD1|1", true},
        {"mM1|2;?;1", "mM1|1;3;0" + rest, true},
        {"mM1|2;0;1", "mM1|1;3;0" + rest, true}, // it would run for ever, with no step to take
        {"mM1|1;2;0", "mM1|1;3;0" + rest, true}, // nobody would offer its first step
        {"mM1|2;4;1", "mM1|1;3;0" + rest, true}, // the second step would never come
        {"mM1|2;2;9", "mM1|1;3;0" + rest, true}, // there is no fourth
        {"mM1|4;?;1;3;20;0|r|250;900;0;100|p|0,0", "mM1|4;3;0" + rest + "|r|250;900;0;100|p|0,0", true},
        {"q|Town#A|p|0,0", "mM1|0;0;0" + rest, true},
        {"mM1|9;0;7|dD1|1", "mM1|0;0;0" + rest + "|dD1|1", true},
        {"mM1|3;0;7|mM20;0;0|dD1|1|cC", "mM1|3;0;7" + rest + "|dD1|1", true},
        {"mM1|4;1;0|r|7", "mM1|4;1;0" + rest, true},
    };
    for (const auto& [saved, written, isDamaged] : cases) {
        Load(saved);
        EXPECT_EQ(Logic().SerializeState(), written) << saved;
        // One message per load, however many entries are broken. The entries around a broken one
        // have to survive, as dD1 does in several rows.
        EXPECT_EQ(log.Take("damaged"), int(isDamaged)) << saved;
    }

    // The summary is read from the text alone, so ids that the loaded story does not contain are
    // fine. State 4 counts as completed because a replay presupposes a finished run; state 2 does
    // not.
    const auto summary = ProgressionLogic::TryReadProgressSummary("mA|3;0;1|mB|4;1;0|mC|2;2;1|cA|1;1;2|cB|0;1|m|3");
    EXPECT_THAT(summary->completedMissions, testing::ElementsAre("A", "B"));
    EXPECT_THAT(summary->foundCollectibles, testing::ElementsAre("A"));
    EXPECT_FALSE(ProgressionLogic::TryReadProgressSummary(""));
}

TEST(LargeProgression, RefreshesInUnderTwoMillisecondsAndReadsBackEqual) {
    // Half the missions are done, the others all on offer; every point that is left has a dialog.
    std::vector<std::string> assets, points, missions, dialogs;
    std::string saved;
    for (int index = 0; index < 500; ++index) {
        // Points, missions and dialogs all hang on missions 0 to 99, which the save marks as
        // completed. Doubled braces are how a format string writes a single one.
        const std::string done = Format(R"({{"Condition": "M{}", "IntValue01": "MissionCompleted"}})", index % 100);
        points.push_back(Format(R"({{"Id": "Point_of_interest_{}", "ExtrasRevealedBy": {}}})", index, done));
        if (index < 200) {
            assets.push_back(Format(R"("M{0}": {{"type": "MissionConfig", "MissionId": "MISSION_{0}", "RevealedBy": {1},
                "Steps": [{{"SceneConfig": "Wide", "POI": "Point_of_interest_{0}"}}]}})",
                                    index, done));
            missions.push_back(Format("\"M{}\"", index));
            saved += Format("mMISSION_{}|{}|", index, index < 100 ? Format("3;0;1;{0};{0};5;90;AA", index) : "1;1;0");
        } else {
            assets.push_back(Format(R"("D{0}": {{"type": "DialogConfig", "DialogId": "D{0}",
                "POI": {{"TargetSceneConfig": "Wide", "POI": "Point_of_interest_{0}"}},
                "Conditions": {{"Conditions": [{{"Enabler": {1}}}]}}}})",
                                    index, done));
            dialogs.push_back(Format("\"D{}\"", index));
        }
    }
    saved += "dD200|1|s|Wide";
    TestStory story(Format(R"({{{}, "Wide": {{"type": "SceneConfig", "POIs": [{}]}}, "TestContent": {{
        "type": "ContentCollection", "Scenes": [{{"SceneName": "Wide", "Config": "Wide"}}],
        "Missions": [{}], "Dialogs": [{}]}}}})",
                           Join(assets, ","), Join(points, ","), Join(missions, ","), Join(dialogs, ",")));
    story.Load(saved);
    story.Logic().InitializePerScene("Wide");
    // Equality needs the save to be built in the order in which it is written: missions, then
    // dialogs, then scenes.
    EXPECT_EQ(story.Logic().SerializeState(), saved);
    // 100 open missions and 300 dialogs, less D200, which the save marks as shown.
    EXPECT_EQ(Split(StoryWalker::Offers(), ", ").size(), 399u);

    // Starts above any plausible time. The fastest of 30 runs is the one least disturbed by other
    // processes, so it is the fairest to hold against the limit.
    double fastest = 1; // the machine may be busy with other things
    for (int run = 0; run < 30; ++run) {
        const Stopwatch watch;
        story.Logic().RefreshLogic(true);
        fastest = std::min(fastest, watch.Seconds());
    }
    RecordProperty("milliseconds", Format("{0:F2}", fastest * 1000));
#if !__has_feature(address_sanitizer)
    // The sanitizer slows the code down too much for this limit to mean anything. The time is
    // still recorded above in such a build.
    EXPECT_LT(fastest, 0.002);
#endif
}

} // namespace test
