/*
 * Checks how a completed story is kept apart from later games and opened again in the Explore
 * slot. The tests drive the static save functions in a fixed order: prepare the slot, switch to
 * it, then convert what it holds. The Prefs store is shared by both slots, so the tests compare
 * what it returns before and after a switch. Two further tests cover the peak record, which
 * decides whether a remote story replaces the stored one, and the story mode flag, which follows
 * the active slot.
 */
#include "engine/platform/Prefs.h"
#include "game/cargo/PackageData.h"
#include "game/foundation/GeneralMediator.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/GameProgressController.h"
#include "game/session/StoryMode.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/cloud/StoryPeakSave.h"
#include "tests/support/TestStory.h"

namespace test {

using Saves = GameProgressController;

TEST(ExploreSlot, OpensTheCompletedStoryAfterANewGameAndLeavesThatAlone) {
    TestStory story;
    EXPECT_FALSE(Saves::IsExploreAvailable());
    // Without a completed story there is nothing to fill the slot from, so preparing must refuse.
    EXPECT_FALSE(Saves::TryPrepareExploreSlot());
    const auto last = story.Keeper("MISSION_04-021").Config();
    story.Logic().ForceCompleteRevealChain(last);
    story.Keeper(last->MissionId).ForceComplete();
    const int completed = story.Logic().CountCompletedMissions();
    Saves::SaveGame("ColdWater", "Old_dam");
    Saves::MarkGameCompleted();

    Saves::ClearProgress();
    Saves::SaveGame("AmberValley", "Checkpoint_Village");
    // The new game has less progress than the completed story, so it must not be taken as the new
    // peak. Otherwise Explore would open the village save below.
    EXPECT_FALSE(StoryPeakSave::CaptureStoredSave());
    // Kept as text, so that the return to the first slot can be compared entry by entry with what
    // was left there.
    const std::string newGame = Prefs::GetString("PROGRESSION_LOGIC");
    ASSERT_TRUE(Saves::IsExploreAvailable());
    ASSERT_TRUE(Saves::TryPrepareExploreSlot());
    CloudSaveSync::SwitchSlot(SaveSlotType::Explore);
    Saves::ConvertExploreSlotIfNeeded();
    EXPECT_EQ(story.Logic().CountCompletedMissions(), completed);
    EXPECT_TRUE(story.Logic().IsMaskedByProgression(&story.Keeper(last->MissionId)));
    // The conversion puts the player at a fixed restart point, neither at the dam of the completed
    // story nor at the village of the new game.
    EXPECT_EQ(Saves::CurrentSaveJson(), "AmberValley#POI_TERESA_RESTART");

    Saves::SaveGame("AmberValley", "Ford");
    CloudSaveSync::SwitchSlot(SaveSlotType::FirstPass);
    EXPECT_EQ(story.Logic().SerializeState(), newGame);
    EXPECT_EQ(Saves::CurrentSaveJson(), "AmberValley#Checkpoint_Village");

    // Preparing a second time must not fill the slot afresh: the ford that was saved in Explore is
    // still the checkpoint afterwards.
    ASSERT_TRUE(Saves::TryPrepareExploreSlot());
    CloudSaveSync::SwitchSlot(SaveSlotType::Explore);
    Saves::ConvertExploreSlotIfNeeded();
    EXPECT_EQ(Saves::CurrentSaveJson(), "AmberValley#Ford");
}

TEST(ExploreSlot, GivesBackOnePileForEachPieceOfScrapThatTheStoryLeftUnsold) {
    TestStory story;
    const auto scrap = [](const char* kind, PackageState state) {
        auto piece = std::make_shared<PackageData>();
        piece->PackageId = kind;
        piece->PackageSource = PackageData::ScrapSource;
        piece->State = state;
        return piece;
    };
    Saves::SaveGame("ColdWater", "Old_dam");
    Saves::SetCurrentCargoJson(WriteRecord(
        CargoData({scrap("PKG_Scrap30", PackageState::OnTruck), scrap("Scrap_1x1x1", PackageState::Dropped)})));
    // Two unsold pieces of scrap give back two piles, so two Scrp entries go, here Scrp2 and
    // Scrp4. Pick1 isn't scrap and Scrp3 has no piece left to pay for it, so both stay.
    Saves::SetDestructableEnviroJson("AmberValley;Pick1Scrp2\nColdWater;Scrp3Scrp4");
    Saves::MarkGameCompleted();

    ASSERT_TRUE(Saves::TryPrepareExploreSlot());
    CloudSaveSync::SwitchSlot(SaveSlotType::Explore);
    Saves::ConvertExploreSlotIfNeeded();
    EXPECT_EQ(Saves::DestructableEnviroJson(), "AmberValley;Pick1\nColdWater;Scrp3");
    EXPECT_EQ(Saves::CurrentCargoJson(), "");
}

TEST(StoryPeak, OnlyAFurtherOrLaterRecordReplacesIt) {
    TestStory story;
    const auto record = [](bool isCompleted, int main, int all, int64_t time) {
        return WriteRecord(StoryPeakRecord{1, time, isCompleted, main, all});
    };
    // MergeFrom returns true when the stored record stays ahead of the given one. With nothing on
    // either side that is false, and in the loop below it is the opposite of isTaken.
    EXPECT_FALSE(StoryPeakSave::MergeFrom(""));
    // The rows build on each other, so their order matters. Completion counts first, then main
    // missions, then time: 4 main missions at time 1 beat 3 at time 6, and a completed story with
    // 1 mission beats an uncompleted one with 15.
    const struct {
        std::string remote;
        bool isTaken;
    } cases[] = {{record(false, 3, 9, 5), true}, {record(false, 3, 9, 4), false},    {record(false, 3, 9, 6), true},
                 {record(false, 4, 4, 1), true}, {R"({"formatVersion": 1})", false}, {"{", false},
                 {record(true, 1, 1, 1), true},  {record(false, 15, 23, 9), false}};
    for (const auto& [remote, isTaken] : cases) {
        EXPECT_EQ(StoryPeakSave::MergeFrom(remote), !isTaken) << remote;
        EXPECT_EQ(StoryPeakSave::ReadSerialized() == remote, isTaken) << remote;
    }
}

TEST(StoryMode, BelongsToTheSlotAndTellsEachChangeOnce) {
    TestStory story;
    StoryMode::Set(true);
    story.Restart();
    EXPECT_TRUE(StoryMode::IsEnabled());
    std::vector<bool> told;
    // Subscribed after the first change and the restart, so neither of them is in the list.
    GeneralMediator::StoryModeChanged.Subscribe([&](bool isEnabled) { told.push_back(isEnabled); });
    StoryMode::Set(true);
    CloudSaveSync::SwitchSlot(SaveSlotType::Explore);
    CloudSaveSync::SwitchSlot(SaveSlotType::FirstPass);
    Saves::ClearProgress();
    // Setting true again tells nothing. Explore has its own value, so going there tells false and
    // coming back tells true; clearing the progress then tells false.
    EXPECT_THAT(told, testing::ElementsAre(false, true, false));
}

} // namespace test
