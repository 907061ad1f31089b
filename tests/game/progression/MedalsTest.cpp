/*
 * Checks how a medal goal is judged, first on runs rebuilt from short save texts and then on a
 * delivery that is played out. The table writes a goal into one shared mission config, builds a
 * keeper from a saved run and compares its verdict with the texts for the journal and for the
 * screen during play. The second test reaches the same verdict through the story walker, where
 * cargo damage enters the log by way of a delivery.
 */
#include "game/progression/MedalsDatabase.h"
#include "tests/support/TestStory.h"

namespace test {

TEST(Medals, JudgeARunAndSayHowItStands) {
    const MissionGoal time{.Type = MedalType::Time, .TimeLimit = 300};
    const MissionGoal distance{.Type = MedalType::Distance, .DistanceLimit = 150};
    const MissionGoal perfect{.Type = MedalType::PerfectCargo, .RequireCargoPercent = 100};
    const struct {
        MissionGoal goal;
        const char* saved; // state; steps; steps; seconds; metres; handicaps; percent
        // Met means that the run has not broken its goal so far, secured that the medal can no
        // longer be lost. 300 of 300 seconds is met but not secured while the run goes on; a
        // finished run of 149 out of 150 metres is both.
        bool isMet, isSecured;
        // The two texts may differ for one save: a finished run without the Boss goal is "Missed"
        // in the journal but still "Under way" during play.
        const char *journal, *headsUp;
    } cases[] = {
        {time, "0;0;0", true, false, "", ""},
        {time, "1;1;0", true, false, "Time 5m 0s", ""},
        {time, "2;2;1;300;0;0", true, false, "Time 5m 0s/5m 0s", "0s"},
        {time, "2;2;1;310;0;0", false, false, "Missed", "Missed"},
        {time, "3;0;3;3725;0;0", false, false, "Time 1h 2m 5s/5m 0s", "Missed"},
        {distance, "1;1;0", true, false, "Distance 150m", ""},
        {distance, "3;0;3;0;149;0", true, true, "Distance 149/150m", "1m"},
        {distance, "2;2;1;0;151;0", false, false, "Missed", "Missed"},
        {{MedalType::Boss}, "2;2;1", false, false, "Under way", "Under way"},
        {{MedalType::Boss}, "2;2;1;0;0;4", true, true, "Chased", "Chased"},
        {{MedalType::Boss}, "3;0;3", false, false, "Missed", "Under way"},
        {{MedalType::NoRepack}, "2;2;1;0;0;2", true, false, "Under way", "Under way"},
        {{MedalType::NoSkill}, "2;2;1;0;0;2", false, false, "Missed", "Missed"},
        {perfect, "3;0;3", true, true, "Done", "Under way"},
        {perfect, "3;0;3;0;0;0;99", false, false, "Missed", "Missed"},
    };
    TestStory story;
    const Ref<MissionConfig> mission = story.Mission("MISSION_01-001");
    for (const auto& it : cases) {
        SCOPED_TRACE(Format("{} {}", it.goal.Type, it.saved));
        mission->MedalGoal = it.goal;
        const MissionKeeper keeper(mission, it.saved);
        EXPECT_EQ(keeper.MedalGoalIsMet(), it.isMet);
        EXPECT_EQ(keeper.MedalGoalIsSecured(), it.isSecured);
        EXPECT_EQ(MedalsDatabase::GetStatusText(keeper, false), it.journal);
        EXPECT_EQ(MedalsDatabase::GetGameplayStatusText(keeper, false), it.headsUp);
    }

    mission->MedalGoal = {MedalType::Boss};
    EXPECT_EQ(MedalsDatabase::GetGoalProgress(MissionKeeper(mission, "2;2;1;0;0;4"), false).progress, 0);
    mission->MedalGoal = time;
    // 75 of 300 seconds is a quarter. The Boss goal above has no such share and stays at 0, even
    // for a run that has reached it.
    EXPECT_FLOAT_EQ(MedalsDatabase::GetGoalProgress(MissionKeeper(mission, "2;2;1;75;0;0"), false).progress, 0.25f);
    EXPECT_EQ(MedalsDatabase::GetTranslatedMedalName(MedalType::Time), "On Time, for Once");
    for (const EnumMember& type : EnumMembers(MedalType()))
        EXPECT_TRUE(MedalsDatabase::GetMedalIcon(MedalType(type.value), true, MissionKeeperState::Complete))
            << type.name;
}

TEST(Medals, APackageKeepsTheGradeThatItHadWhenItWasDelivered) {
    TestStory story;
    story.Take({"POI_Teresa"});
    // The damage has to fall between pickup and delivery. While the package is aboard, the
    // percentage follows its present state; taking Contractor_Ada then leaves the grade in the
    // log.
    StoryWalker::DamageCargo(7);
    EXPECT_EQ(MissionLog::ComputeCurrentCargoPercent("MISSION_01-001"), 54);
    EXPECT_FALSE(story.Keeper("MISSION_01-001").MedalGoalIsMet());
    story.Take({"Contractor_Ada"});
    EXPECT_EQ(story.Keeper("MISSION_01-001").Log().PackagesQuality(), "07AA");
    EXPECT_FALSE(story.Keeper("MISSION_01-001").MedalGoalIsMet());
}

} // namespace test
