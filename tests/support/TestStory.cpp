#include "tests/support/TestStory.h"

#include "engine/platform/Prefs.h"
#include "game/session/GameProgressController.h"

namespace test {

TestStory::TestStory(std::string_view assets) {
    if (!assets.empty())
        AddAssets(assets);
    const std::string content = assets.empty() ? "Content" : "TestContent";
    LoadScene(ReplaceAll(R"([
        {"name": "Parts", "components": {"CarPartsDatabase": {"CarPartsCollection": "CarParts"}}},
        {"template": "StorySystems", "components": {"ContentManager": {"m_Content": "CONTENT"}}}])",
                         "CONTENT", content));
}

void TestStory::Load(const std::string& savedText) {
    Prefs::SetString(GameProgressController::ProgressionLogicKey(), savedText);
    ContentManager::ReloadProgressionFromPrefs();
}

void TestStory::Take(std::initializer_list<const char*> points) {
    for (const char* point : points)
        StoryWalker::TakeWithoutSaving(point);
}

void TestStory::PlayThrough(const std::string& missionId) {
    MissionKeeper& keeper = Keeper(missionId);
    for (int index = 0; !keeper.IsProgressionComplete(); ++index) {
        if (keeper.Config()->BasicGoal.RequireBossEncounter())
            Logic().ReportMissionHandicap(MissionHandicapType::BossEncountered);
        StoryWalker::TakeWithoutSaving(keeper.Config()->Steps.at(index).POI);
        ASSERT_TRUE(keeper.IsStepComplete(index)) << missionId << " wasn't offered at step " << index;
    }
}

} // namespace test
