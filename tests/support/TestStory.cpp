/*
 * Sets up the story's managers and plays missions by taking points directly, without driving to
 * them. One way follows a mission's steps in order, the other picks among the open offers until
 * none is left. Both go through the one progression logic that ContentManager holds, so each point
 * taken changes which offers the next look finds.
 */
#include "tests/support/TestStory.h"

#include "engine/platform/Prefs.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/session/GameProgressController.h"

#include <random>

namespace test {

TestStory::TestStory(std::string_view assets) {
    // Added before the scene is loaded, because the ContentManager in it names the collection
    // "TestContent".
    if (!assets.empty())
        AddAssets(assets);
    const std::string content = assets.empty() ? "Content" : "TestContent";
    LoadScene(ReplaceAll(R"([
        {"name": "Parts", "components": {"CarPartsDatabase": {"CarPartsCollection": "CarParts"}}},
        {"template": "StorySystems", "components": {"ContentManager": {"m_Content": "CONTENT"}}}])",
                         "CONTENT", content));
}

std::vector<std::string> TestStory::PointsWithAnOfferToTake() {
    ProgressionLogic& logic = *ContentManager::ProgressionLogic();
    // Reported before the offers are looked at, so that no step is refused for want of the chase.
    // The report stays in the logic after the call.
    logic.ReportMissionHandicap(MissionHandicapType::BossEncountered);
    std::vector<std::string> points;
    for (const std::string& scene : ContentManager::GetAllSceneNames()) {
        // The states are read straight after each scene is initialised. When the function returns,
        // the logic is left at the last scene.
        logic.InitializePerScene(scene);
        // A point with a mission step counts if the walker has no reason to refuse it; one without
        // a step counts only if it is important.
        for (const auto& [id, state] : logic.POIStates())
            if (state->MissionStep() ? StoryWalker::RefusalOf(MissionContext(state->MissionStep())).empty()
                                     : state->IsImportant())
                points.push_back(id);
    }
    return points;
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
        // The index moves on by one with each point taken, and at() throws if the steps run out
        // before the mission is complete.
        StoryWalker::TakeWithoutSaving(keeper.Config()->Steps.at(index).POI);
        ASSERT_TRUE(keeper.IsStepComplete(index)) << missionId << " wasn't offered at step " << index;
    }
}

void TestStory::PlayAtRandom(int seed, const std::function<void(const std::string& point)>& afterTurn) {
    // The generator's sequence is fixed by the standard and is cut down with a plain remainder, so
    // a seed that fails can be played again.
    std::mt19937 random(seed);
    ProgressionLogic& logic = Logic();
    const auto missions = ContentManager::GetAllMissions();
    for (int turn = 0;; ++turn) {
        ASSERT_LT(turn, 5000) << "the story doesn't end";
        const std::vector<std::string> points = PointsWithAnOfferToTake();
        if (points.empty())
            return;
        const std::string& point = points[random() % points.size()];
        StoryWalker::TakeWithoutSaving(point);

        const Ref<MissionConfig> whim = missions[random() % missions.size()];
        // If this branch isn't taken, by the roll or by its conditions, a second roll decides
        // about giving up. A replay needs that no mission is active, giving up needs one.
        if (random() % 12 == 0 && !logic.ActiveMission() && logic.CanReplayCompletedMission(whim))
            logic.RestartCompletedMission(whim);
        else if (random() % 20 == 0 && logic.ActiveMission()) {
            // The packages are unpacked first, while the active mission can still be asked for its
            // id.
            GeneralCargoController::TryUnpackSelectedPackages(logic.ActiveMission()->Config()->MissionId);
            logic.AbortMission(logic.ActiveMission()->Config());
        }
        ASSERT_NO_FATAL_FAILURE(afterTurn(point));
    }
}

} // namespace test
