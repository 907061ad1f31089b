// The story's managers in an otherwise empty scene, with the game's own story or with a small one of the test's.
#pragma once

#include "engine/scene/Assets.h"
#include "game/devtools/drivers/StoryWalker.h"
#include "game/progression/ContentManager.h"
#include "tests/support/TestGame.h"

namespace test {

class TestStory : public TestGame {
public:
    // The assets as in a data file; the collection among them is named "TestContent".
    explicit TestStory(std::string_view assets = {});

    ProgressionLogic& Logic() const { return *ContentManager::ProgressionLogic(); }
    MissionKeeper& Keeper(const std::string& missionId) const { return *Logic().GetMission(missionId); }
    static Ref<MissionConfig> Mission(std::string_view name) { return Assets::Load<MissionConfig>(name); }

    // In all scenes, once the running mission has had its chase. It serves on the title too.
    static std::vector<std::string> PointsWithAnOfferToTake();

    // As if the game had been saved with this text and started again.
    static void Load(const std::string& savedText);
    void Take(std::initializer_list<const char*> points);
    // Passes the steps of a revealed or replayed mission, in their order.
    void PlayThrough(const std::string& missionId);
    // Takes offers at random until none is left, now and then replaying or giving up in between.
    void PlayAtRandom(int seed, const std::function<void(const std::string& point)>& afterTurn);
};

} // namespace test
