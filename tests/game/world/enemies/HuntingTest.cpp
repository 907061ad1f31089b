// Who hunts the truck, and when.
#include "game/session/QuorinSceneManager.h"
#include "game/world/enemies/BossSpawner.h"
#include "tests/support/TestStory.h"

namespace test {

// First turns each case into a save of its own, all from the same state after the main story, then
// loads each save, opens its valley and looks for a BossSpawner there.
TEST(Hunting, EndsWithTheStoryButNotForTheJobsThatAreAboutIt) {
    TestStory story;
    // Side missions are left unplayed, so a side job below is a first run, while the main jobs are
    // repeats.
    for (const auto& mission : ContentManager::GetAllMissions())
        if (!mission->IsSideMission)
            story.PlayThrough(mission->MissionId);
    story.Logic().EnterExploreMode();
    const std::string exploring = story.Logic().SerializeState();

    struct Case {
        const char *job, *start, *valley;
        bool isHunted;
        std::string save;
    } cases[] = {
        {"", "", "AmberValley", false},
        {"", "", "ColdWater", false},
        {"SIDE_01-004", "Hay_barn_target", "AmberValley", true}, // Kit's sign, for the first time
        {"SIDE_02-004", "Last_lamp", "ColdWater", false},
        {"MISSION_01-004", "Contractor_Ada", "AmberValley", true}, // and the rest again
        {"MISSION_03-004", "Standing_stones", "ColdWater", true},
        {"MISSION_04-021", "POI_Teresa", "AmberValley", false},
        {"MISSION_04-021", "POI_Teresa", "ColdWater", false},
    };
    for (Case& it : cases) {
        story.Load(exploring);
        if (*it.job) {
            // A completed job has to be restarted before it can be taken at its starting point;
            // one that can't be replayed goes straight to Take.
            if (const auto job = TestStory::Mission(it.job); story.Logic().CanReplayCompletedMission(job))
                story.Logic().RestartCompletedMission(job);
            story.Take({it.start});
            ASSERT_EQ(story.Logic().ActiveMission(), &story.Keeper(it.job));
        }
        // For an empty job this is the exploring state, loaded and written again.
        it.save = story.Logic().SerializeState();
    }
    for (const Case& it : cases) {
        SCOPED_TRACE(Format("\"{}\" in {}", it.job, it.valley));
        story.Load(it.save);
        QuorinSceneManager::OpenScene(it.valley);
        ASSERT_TRUE(story.RunUntil([&] { return Scenes::CurrentName() == it.valley; }));
        story.Frames(3);
        EXPECT_EQ(!World::FindAll<BossSpawner>().empty(), it.isHunted);
    }
}

} // namespace test
