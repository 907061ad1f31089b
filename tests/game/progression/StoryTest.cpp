// The game's own story, played in every way that a player can.
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/packing/AutoPacker.h"
#include "game/localisation/TranslationTable.h"
#include "game/progression/dialogue/DialogStage.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/truck/parts/CargoSpaceSettings.h"
#include "game/truck/parts/SkillSetting.h"
#include "tests/support/TestStory.h"

#include <regex>
#include <set>

namespace test {
namespace {

// Renders what the points show as text, so that two progressions can be compared in one assertion
// and a failure prints the differing lines. The three checks are independent: a point can add a
// step, a dialog and its opened extras.
std::string ImportantOffers(const ProgressionLogic& logic) {
    std::string offers;
    for (const auto& [id, state] : logic.POIStates()) {
        if (const auto step = state->MissionStep())
            offers += Format("{}: {}/{}\n", id, step->Mission->MissionId, step->Step);
        if (const auto dialog = state->Dialog())
            offers += Format("{}: {}\n", id, dialog->Dialog->DialogId);
        if (!state->Extras().empty())
            offers += id + ": open\n";
    }
    return offers;
}

// What the points have come to show is what they would show after a new start.
void ExpectSameAfterARestart(const std::string& point) {
    // Feeds the live state, as a save, into a second progression, enters the scene that holds the
    // point, and compares the two. Anything that was kept only in memory, or refreshed in part,
    // shows up as a difference. The ASSERT leaves just this function, so callers need
    // ASSERT_NO_FATAL_FAILURE to stop the test.
    ProgressionLogic& logic = *ContentManager::ProgressionLogic();
    ProgressionLogic restarted;
    restarted.InitializePerSaveGame(ContentManager::ActiveInstance()->Content(), logic.SerializeState());
    restarted.InitializePerScene(ContentManager::GetSceneName(ContentManager::FindSceneConfigWithPoi(point)));
    ASSERT_EQ(ImportantOffers(logic), ImportantOffers(restarted)) << "after " << point;
}

// Whatever job the journal lists can be had where it says, once none is running.
void ExpectListedJobsOnOffer() {
    const ProgressionLogic& logic = *ContentManager::ProgressionLogic();
    const std::string offers = StoryWalker::OffersWithoutLore();
    // The argument true also lists jobs that still wait for a talk to open them. For those the
    // talk has to be on offer; for the others it is step 0. Completed and invalidated jobs are
    // skipped, as nobody has to offer them.
    for (const Ref<MissionKeeper> job : logic.GetRevealedMissionsInJournalOrder(true)) {
        const std::string id = job->Config()->MissionId;
        if (logic.IsMissionAwaitingStartDialog(job))
            ASSERT_THAT(offers, testing::HasSubstr(job->Config()->StartDialog()->DialogId)) << "which reveals " << id;
        else if (!job->IsProgressionComplete() && !logic.IsMissionInvalidated(job))
            ASSERT_THAT(offers, testing::HasSubstr(id + "/0"));
    }
}

// Relies on the content listing its missions in playing order, since each has to be on offer by
// the time its turn comes.
void PlayMainStory(TestStory& story) {
    for (const auto& mission : ContentManager::GetAllMissions())
        if (!mission->IsSideMission)
            story.PlayThrough(mission->MissionId);
}

} // namespace

TEST(Story, EveryMissionEndsInWhateverOrderOffersAreTaken) {
    TestStory story;
    for (int seed = 0; seed < 50; ++seed) {
        SCOPED_TRACE(Format("seed {}", seed));
        // An empty save starts the story afresh, so no seed inherits progress from the one before.
        story.Load("");
        ASSERT_NO_FATAL_FAILURE(story.PlayAtRandom(seed, [&](const std::string& point) {
            ExpectSameAfterARestart(point);
            // While a job is running, the others may be withheld, so the journal is compared with
            // the offers only in between.
            if (!story.Logic().ActiveMission())
                ExpectListedJobsOnOffer();
        }));
        EXPECT_EQ(story.Logic().CountCompletedMissions(), std::ssize(ContentManager::GetAllMissions()));
        EXPECT_EQ(story.Logic().ActiveMission(), nullptr);
        EXPECT_THAT(GeneralCargoController::GetPackagesOnTruck(), testing::IsEmpty());
        // The list has to match exactly: a page that some order of play misses, or an extra one,
        // fails that seed.
        EXPECT_THAT(story.Logic().GetFoundCollectibleIds(),
                    testing::ElementsAre("PAGE_3", "PAGE_5", "PAGE_7", "PAGE_8"));
    }
    EXPECT_EQ(story.log.Take("Two different"), 0);
}

TEST(Story, ExploreModeHidesOnlyTheEndingAndEveryMissionCanBeReplayedThere) {
    TestStory story;
    PlayMainStory(story);
    story.Logic().EnterExploreMode();
    // Reads its own save back at once, so the checks below also prove that the mask is saved.
    story.Load(story.Logic().SerializeState());
    EXPECT_EQ(story.Logic().ProgressionMaskPoint(), (ProgressionPoint{14, 0}));
    // The last mission was played above and still counts as completed further down. Only the view
    // through the mask treats it as not done, which is what hides the ending.
    EXPECT_FALSE(story.Logic().IsMissionCompleteInProgression(&story.Keeper("MISSION_04-021")));

    // The main story is done, so this random play works off what is left on offer. The count then
    // has to include the side missions too.
    ASSERT_NO_FATAL_FAILURE(story.PlayAtRandom(1, ExpectSameAfterARestart));
    ASSERT_EQ(story.Logic().CountCompletedMissions(), std::ssize(ContentManager::GetAllMissions()));
    for (const auto& mission : ContentManager::GetAllMissions()) {
        EXPECT_TRUE(story.Logic().CanReplayCompletedMission(mission)) << mission->MissionId;
        story.Logic().RestartCompletedMission(mission);
        story.PlayThrough(mission->MissionId);
        // Whatever a replay brings back has to be gone when it ends. Lore is left out of the
        // comparison because it may stay on offer.
        EXPECT_EQ(StoryWalker::OffersWithoutLore(), "none") << "after " << mission->MissionId;
    }
}

TEST(Story, NobodyTalksWhereHeIsNotNorOfWhatIsOver) {
    TestStory story;
    PlayMainStory(story);
    story.PlayThrough("SIDE_01-003");
    story.PlayThrough("SIDE_02-004");
    story.Logic().EnterExploreMode();
    // Kept as a common starting point: each case below loads it again, so the replays do not
    // affect each other.
    const std::string exploring = story.Logic().SerializeState();
    EXPECT_THAT(StoryWalker::Offers(), testing::Not(testing::ContainsRegex("LORE_(Grum1|Tourist)")));

    // Each is on offer until that job has begun.
    const struct {
        const char *talk, *job, *start;
    } cases[] = {{"LORE_Moss", "SIDE_01-003", "Contractor_Moss"},
                 {"LORE_Pell", "MISSION_03-001", "Contractor_Bo"},
                 {"LORE_Hays", "MISSION_04-002", "Contractor_Ada"},
                 {"DIAL_Borrowed", "MISSION_04-021", "POI_Teresa"}};
    for (const auto& [talk, job, start] : cases) {
        story.Load(exploring);
        // Restarting only puts the first step back on offer. The job begins when its start point
        // is taken, and between those two moments the talk has to be available.
        story.Logic().RestartCompletedMission(story.Mission(job));
        EXPECT_THAT(StoryWalker::Offers(), testing::HasSubstr(talk));
        story.Take({start});
        EXPECT_THAT(StoryWalker::Offers(), testing::Not(testing::HasSubstr(talk)));
    }
}

TEST(Story, TheDucksMissedMedalIsEarnedEvenAfterTheDuckHasLeft) {
    TestStory story;
    // Completes the missions that lead up to this one, but not the mission itself, which spares
    // the test from playing them.
    story.Logic().ForceCompleteRevealChain(story.Mission("MISSION_01-003"));
    story.Take({"Windmill", "Church"});
    // The damage falls while the side job is under way, so it ends without its medal.
    StoryWalker::DamageCargo(80);
    story.Take({"Windmill"});
    // The reference is held through the forced chain and the replay, so the last check reads the
    // same keeper. There must be no Load in between, which could replace it.
    const MissionKeeper& duck = story.Keeper("SIDE_01-001");
    EXPECT_FALSE(duck.MedalGoalIsMet());
    story.Logic().ForceCompleteRevealChain(story.Mission("MISSION_04-001"));
    ASSERT_TRUE(story.Logic().GetDialog("DIAL_Duck")->WasShown());
    EXPECT_THAT(StoryWalker::Offers(), testing::Not(testing::HasSubstr("Windmill"))) << "it has been paid for";

    ASSERT_TRUE(story.Logic().CanReplayCompletedMission(duck.Config()));
    story.Logic().RestartCompletedMission(duck.Config());
    story.PlayThrough("SIDE_01-001");
    EXPECT_TRUE(duck.MedalGoalIsMet());
}

TEST(Story, AReplayBringsBackItsTalksAndHidesWhatCameLaterButLeavesServicesOpen) {
    TestStory story;
    // Plays on past MISSION_01-003, so that its replay has both a talk that was heard already and
    // later offers that must disappear.
    story.Take({"POI_Teresa", "Contractor_Ada", "Contractor_Moss", "Ford", "Garage_Amber", "Contractor_Ada", "Ford"});
    story.Take({"Lore_charcoal_burner", "Contractor_Moss"});
    story.Logic().RestartCompletedMission(story.Mission("MISSION_01-003"));
    story.Take({"Contractor_Ada"});
    // The exact text proves two things: the talk at Ford is back although it was heard before, and
    // nothing later than this mission is offered.
    EXPECT_EQ(StoryWalker::Offers(), "Ford: DIAL_Quill_Ford, Lore_charcoal_burner: MISSION_01-003/1");
    story.Take({"Ford"});
    // Saving and loading in the middle of a replay must not revive the talk that has just been
    // heard for the second time.
    story.Load(story.Logic().SerializeState());
    EXPECT_EQ(StoryWalker::Offers(), "Lore_charcoal_burner: MISSION_01-003/1");

    story.Logic().AbortMission(story.Mission("MISSION_01-003"));
    // A mask at the very first mission hides every offer. The fast travel point stays revealed all
    // the same, because opened services do not follow the mask.
    story.Logic().SetProgressionMask(ProgressionPoint::MissionStart(0));
    EXPECT_EQ(StoryWalker::Offers(), "none");
    EXPECT_TRUE(
        story.Logic().IsPOIExtrasRevealed(*Assets::Load<SceneConfig>("AmberValley")->FindPOI("Fast_travel_Mill")));
}

TEST(Story, TheJournalKnowsOrderAddressesAndWhatIsAboutToBeOffered) {
    TestStory story;
    ProgressionLogic& logic = story.Logic();
    // Seven missions are completed by force. MISSION_02-004 is not among them, so it can still be
    // played normally on the next line.
    EXPECT_EQ(logic.ForceCompleteRevealChain(story.Mission("MISSION_02-004")), 7);
    story.PlayThrough("MISSION_02-004");

    const auto ids = [&](bool awaiting) {
        std::vector<std::string> list;
        for (Ref<MissionKeeper> keeper : logic.GetRevealedMissionsInJournalOrder(awaiting))
            list.push_back(keeper->Config()->MissionId);
        return Join(list, " ");
    };
    // Story missions come first, the latest on top, led by the one that has just been revealed.
    // Side missions follow after MISSION_01-001, the oldest story mission.
    EXPECT_THAT(ids(false), testing::StartsWith("MISSION_03-001 MISSION_02-004 MISSION_02-003"));
    EXPECT_THAT(ids(false),
                testing::EndsWith("MISSION_01-001 SIDE_02-002 SIDE_01-003 SIDE_01-004 SIDE_01-002 SIDE_01-001"));
    // With awaiting set, SIDE_02-001 joins its neighbours. It is missing from the list above,
    // because the talk that opens it has not taken place.
    EXPECT_THAT(ids(true), testing::HasSubstr("MISSION_01-001 SIDE_02-002 SIDE_02-001 SIDE_01-003"));
    EXPECT_EQ(logic.GetLastCompletedStoryMission(), &story.Keeper("MISSION_02-004"));

    EXPECT_EQ(ContentManager::GetAddressFromKey(story.Mission("MISSION_02-004")), "ADDRESS_WATCHTOWER");
    EXPECT_EQ(ContentManager::GetAddressKey(story.Keeper("MISSION_03-001").GetDisplayedToStep()), "ADDRESS_PIER");
    EXPECT_EQ(story.Keeper("MISSION_03-001").GetDisplayedContractorTo(), ContractorKey::Albin);
    // A key may name its scene before the slash and is then found from any other scene. The bare
    // "Pier" is looked up in AmberValley alone and gives an empty text.
    EXPECT_EQ(ContentManager::GetAddressKey("ColdWater/Pier", Assets::Load<SceneConfig>("AmberValley")),
              "ADDRESS_PIER");
    EXPECT_EQ(ContentManager::GetAddressKey("Pier", Assets::Load<SceneConfig>("AmberValley")), "");
    EXPECT_THAT(
        ContentManager::ActiveInstance()->Content()->CollectCarPartsToUnlockBefore(story.Mission("MISSION_01-004"), 1),
        testing::ElementsAre("SUS_Soft", "SKL_Boost"));
}

TEST(Story, ASaveGetsBackThePartsThatItsStoryHasUnlocked) {
    TestStory story;
    PlayerData player;
    // A part that the save below does not account for. The restoring has to add to it, not replace
    // it.
    player.UnlockedCarParts = {"SKL_Winch"};
    PlayerDataLoader::SaveData(player);
    // The second load finds the parts already in place. It must neither add them twice nor log
    // again, hence the single message at the end.
    for (int start = 0; start < 2; ++start)
        story.Load("mMISSION_01-002|3;0;7|mMISSION_01-003|1;1;0|mMISSION_02-002|2;2;1|dDIAL_Duck|1");
    EXPECT_THAT(PlayerDataLoader::LoadData()->UnlockedCarParts,
                testing::ElementsAre("SKL_Winch", "SUS_Soft", "SKL_Duck"));
    EXPECT_EQ(story.log.Take("Restored car part unlocks missing in the save: SUS_Soft, SKL_Duck"), 1);
}

TEST(Story, AReplayReturnsToWhereTheFirstOneBegan) {
    TestGame game("AmberValley");
    // Lets the scene run for a moment before the first point is taken; unlike the other tests,
    // this one needs a car that really stands somewhere.
    game.Seconds(1.5f);
    for (const char* point : {"POI_Teresa", "Contractor_Ada", "Contractor_Moss", "Ford", "Garage_Amber"})
        StoryWalker::Take(point);
    ProgressionLogic& logic = *ContentManager::ProgressionLogic();
    // The return takes time, so the game runs on before the car is measured. The tolerance of 3 is
    // well below the 19 that separate the places 300 and 281.
    const auto expectArrivalAt = [&](float z) {
        game.Seconds(2.5f);
        EXPECT_NEAR(PlayerCar::ActiveInstance()->GetObject().Position().z, z, 3);
    };
    logic.ReplayCompletedMission(TestStory::Mission("MISSION_01-001"));
    expectArrivalAt(34);
    StoryWalker::Take("POI_Teresa");
    // Switches to another replay while the first is under way. The packages loaded at POI_Teresa
    // have to leave the truck with it.
    logic.ReplayCompletedMission(TestStory::Mission("MISSION_01-002"));
    expectArrivalAt(300);
    EXPECT_THAT(GeneralCargoController::GetPackagesOnTruck(), testing::IsEmpty());
    logic.RestartActiveMission();
    expectArrivalAt(300);
    // Leads to neither mission's start, 34 or 300, but to 281, the place left when the first
    // replay began. The second replay and the restart must not overwrite it.
    logic.AbortActiveMissionAndReturn();
    expectArrivalAt(281);
    // Dropped replays do not cost their missions the completion from the earlier run.
    EXPECT_EQ(logic.CountCompletedMissions(), 2);

    const auto exceeds = [](const char* id) {
        return CargoController::CargoExceedsDefaultCapacity(
            TestStory::Mission(id)->GetInitialPackagesIdFromThisMission());
    };
    EXPECT_FALSE(exceeds("MISSION_04-002"));
    EXPECT_TRUE(exceeds("MISSION_04-021"));
}

TEST(Story, UsesEveryKindOfConditionAndGoal) {
    TestStory story;
    std::set<std::string> used;
    // Missions are noted by the kind of progress that is asked for, such as MissionCompleted, and
    // other conditions by their asset type. A mission without a condition is passed over.
    const auto note = [&](const ConditionalHandler& it) {
        if (it.Condition)
            used.insert(it.IsMission() ? ToText(it.IntValue01) : std::string(it.Condition->Type()->Name()));
    };
    for (const auto& mission : ContentManager::GetAllMissions()) {
        note(mission->RevealedBy);
        used.insert(ToText(mission->MedalGoal.Type));
    }
    for (const auto& variable : ContentManager::ActiveInstance()->Content()->AllVariables())
        for (const ConditionalPair& pair : variable->ConditionalPair.Conditions)
            note(pair.Enabler);
    // The match is exact both ways: it fails when the story stops using a kind and also when it
    // begins to use one that is not listed here.
    EXPECT_THAT(used, testing::UnorderedElementsAre("MissionStarted", "MissionCompleted", "CustomStep", "DialogConfig",
                                                    "VariableConfig", "CollectibleConfig", "NoRepack", "NoSkill",
                                                    "Boss", "Distance", "Time", "PerfectCargo"));
}

// By its offer, by a talk, or by the garage that it opens.
TEST(Story, ItsOwnPayBuysWhatEachJobRecommends) {
    TestStory story;
    // Parts that a talk recommends for a mission. No field of the mission holds this, so the pairs
    // have to follow the dialogs by hand.
    const std::map<std::string, std::string> talkedOf{{"MISSION_01-003", "SUS_Soft"},
                                                      {"MISSION_01-004", "SKL_Boost"},
                                                      {"MISSION_03-002", "WHE_Mud"},
                                                      {"MISSION_03-004", "SKL_PayLater"},
                                                      {"MISSION_04-021", "BED_Big"}};
    int coins = 0;
    std::set<std::string> unlocked, owned;
    // Buys each part once; a repeated recommendation costs nothing. The price is deducted inside
    // the check itself, so removing that line would also leave the purse untouched.
    const auto buy = [&](const CarPart& part) {
        if (!owned.insert(part.Name()).second)
            return;
        EXPECT_TRUE(unlocked.contains(part.Name())) << part.Name();
        EXPECT_GE(coins -= part.Price(), 0) << part.Name();
    };
    for (const auto& mission : ContentManager::GetAllMissions()) {
        // Pay from side missions is not counted, so the main story alone has to cover the
        // purchases.
        if (mission->IsSideMission)
            continue;
        // Runs before this mission's own unlocks and pay are added, so a recommended skill has to
        // be available and affordable from what earlier missions brought.
        for (const CarPart* part : CarPartsDatabase::GetAllSkills())
            if (const auto skill = part->Setting().As<SkillSetting>();
                skill && std::ranges::count(mission->RecommendedSkills, skill->GrantedSkill) > 0)
                buy(*part);
        if (const auto part = talkedOf.find(mission->MissionId); part != talkedOf.end())
            buy(*CarPartsDatabase::GetCarPart(part->second));
        for (const MissionStep& step : mission->Steps) {
            unlocked.insert(step.CarPartsToUnlock.begin(), step.CarPartsToUnlock.end());
            // The unlocks of the step are entered first, so a garage can sell what it has just
            // opened. Its first part is bought from earlier pay, as the reward follows after the
            // last step.
            if (step.OpenGarage && !step.CarPartsToUnlock.empty())
                buy(*CarPartsDatabase::GetCarPart(step.CarPartsToUnlock.front()));
        }
        coins += mission->MissionReward;
    }
    // The loop above assumes a thrifty player. Here the pay of this single mission has to cover
    // the big bed.
    EXPECT_GE(story.Mission("MISSION_04-002")->MissionReward, CarPartsDatabase::GetCarPart("BED_Big")->Price())
        << "for whoever has spent everything before the last load";
}

TEST(Story, EveryLoadFitsOnTheStartingBedButTheLast) {
    TestStory story;
    // Tries to pack the whole load of one step with the automatic packer. The running number keeps
    // packages of the same kind apart, and a missing result means that no arrangement was found.
    const auto fits = [](const MissionStep& step) {
        std::vector<PackingOperations::SessionPackage> load;
        for (const std::string& kind : step.CargoToGive)
            load.push_back({RegisteredPackage(kind, "JOB", int(load.size())), nullptr});
        return AutoPacker::PerformAutopacking(load).has_value();
    };
    // Checks both directions: an ordinary mission has to fit at every step, and the one that asks
    // for confirmation needs at least one load that does not.
    for (const auto& mission : ContentManager::GetAllMissions())
        EXPECT_EQ(std::ranges::all_of(mission->Steps, fits), !mission->ConfirmEndgame) << mission->MissionId;

    const Ref<CargoSpaceSettings> big = Assets::Load<CargoSpaceSettings>("BED_Big");
    // Enlarges the starting bed in the loaded asset, to show that the last load does fit on the
    // big one. This has to follow the loop, which depends on the original size.
    Assets::Load<CargoSpaceSettings>("BED_Small")->CargoSize = big->CargoSize;
    EXPECT_TRUE(fits(story.Mission("MISSION_04-021")->Steps[0]));
}

TEST(Story, EveryTextIsTranslatedAndEveryLineOfATalkHasOneSpeakerAndFitsItsBubble) {
    TestStory story;
    TranslationTable table = TranslationTable::Load();
    for (const auto& [key, text] : table.languagesToDictionaries[Language::English])
        EXPECT_TRUE(table.Find(Language::German, key)) << key;

    // Carried from line to line: each one is read with the stage before it as its context, so the
    // stage must not be declared inside the loop.
    DialogStage stage;
    // Tags do not take up room in the bubble, so they are removed before counting.
    const std::regex markup("<[^>]*>");
    for (const auto& [key, line] : table.idToData) {
        const auto english = [&](const std::string& id) { return *table.Find(Language::English, id); };
        stage = DialogStage::DeserializeFromString(line, &stage, key, [](auto&) { return false; }, english);
        // Being unequal means that exactly one side speaks; both or neither would fail.
        EXPECT_NE(stage.IsLeftCharacterActive, stage.IsRightCharacterActive) << key;
        const std::string speaker = stage.IsLeftCharacterActive ? stage.LeftCharacterName : stage.RightCharacterName;
        EXPECT_TRUE(table.Find(Language::English, "ACTOR_" + ToUpper(speaker))) << key;
        // Counts code points, not bytes, since a German umlaut takes two bytes in UTF-8 but one
        // place in the bubble.
        for (const Language language : {Language::English, Language::German})
            EXPECT_LE(ToCodePoints(std::regex_replace(*table.Find(language, key), markup, "")).size(), 90u) << key;
    }
    EXPECT_EQ(story.log.Take("Unknown dialog key"), 0);
}

} // namespace test
