/*
 * Checks how saved values are kept apart by save slot, and how the objects destroyed in each scene
 * are stored as text. Keys pass through the active slot, which may put a prefix before them. The
 * scene data is lines of a scene name, a semicolon and ids of five characters run together;
 * parsing and writing it back tidies the text. The last test covers the ids that content authors
 * give to objects.
 */
#include "game/foundation/saving/SaveSlot.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/ContentCheck.h"
#include "game/foundation/saving/SceneStoredData.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(SaveSlot, PrefixesAllButTheSharedKeysWhileExploring) {
    TestGame game;
    SaveSlot::SetActive(SaveSlotType::Explore);
    EXPECT_EQ(SaveSlot::Key(SaveKeyNames::SaveTimestamp), "X_SAVE_TIMESTAMP_UTC");
    EXPECT_EQ(SaveSlot::Key(SaveKeyNames::Achievements), "ACHIEVEMENTS_KEY");
    EXPECT_THAT(SaveSlot::GetSlotOnlyKeys(SaveSlotType::Explore),
                testing::AllOf(testing::SizeIs(10), testing::Each(testing::StartsWith("X_"))));
    // The number is written past SetActive, and the bare key shows that Key follows the stored
    // value and not the last call.
    Prefs::SetInt("ACTIVE_SAVE_SLOT", 2);
    EXPECT_EQ(SaveSlot::Key(SaveKeyNames::Checkpoint), "CHECKPOINT_KEY");
}

TEST(SaveSlot, ASwitchAloneLeavesTheFileAsItIs) {
    TestGame game;
    SaveSlot::SetActive(SaveSlotType::Explore);
    Prefs::SetInt("a", 1);
    ASSERT_TRUE(SaveSlot::SavePrefs());
    const auto saved = ReadFile(Prefs::File());
    game.Restart();
    ASSERT_TRUE(SaveSlot::IsExplore());
    // The switch back to the first slot is the sole change, so it may not alter the file, although
    // the save reports no trouble.
    SaveSlot::SetActive(SaveSlotType::FirstPass);
    EXPECT_EQ(Prefs::TryToSave(), Prefs::Trouble::None);
    game.Restart();
    EXPECT_EQ(ReadFile(Prefs::File()), saved) << "or opening the title would win over another computer's save";
}

TEST(SceneStoredData, DropsWhatDoesNotFit) {
    // In the second case the trailing "cc" is too short for an id and goes. In the third, spaces
    // are trimmed, the empty line and the one without a scene go, and Lake stays with no ids. In
    // the fourth, the later Valley line replaces the earlier ids but keeps the first line's place.
    const std::pair<std::string, std::string> cases[] = {
        {"", ""},
        {"Valley;aaaaabbbbbcc", "Valley;aaaaabbbbb"},
        {" Valley ; aaaaa \n\n;bbbbb\nLake", "Valley;aaaaa\nLake;"},
        {"Valley;aaaaa\nLake;ccccc\nValley;bbbbb", "Valley;bbbbb\nLake;ccccc"},
    };
    for (const auto& [text, rewritten] : cases)
        EXPECT_EQ(SceneStoredData(text).ToSerializedString(), rewritten);
}

TEST(SceneStoredData, KnowsOnlyTheCurrentScenesObjects) {
    TestGame game;
    game.LoadScene("[]", "Lake");
    SceneStoredData data("Valley;aaaaa");
    // The id is stored under Valley, so it does not count while Lake is loaded.
    EXPECT_FALSE(data.IsObjectDestroyed("aaaaa"));
    for (const char* id : {"abc", " ", "bbbbb"})
        data.SetObjectDestroyed(id);
    EXPECT_TRUE(data.IsObjectDestroyed("bbbbb"));
    EXPECT_EQ(data.ToSerializedString(), "Valley;aaaaa\nLake;bbbbb");
    // Neither "abc" nor the blank id is stored, yet just one of them is worth a message.
    EXPECT_EQ(game.log.Take("skipping id"), 1);
}

TEST(SceneStoredData, TheContentCheckRefusesMissingRepeatedAndIdleIds) {
    TestGame game;
    ContentCheck::CheckTree(*game.Spawn(R"({"components": {
        "PotentialStoredId": {"StoreState": true, "StoredId": "Ab3de"},
        "PotentialStoredId#2": {"StoreState": true, "StoredId": "Ab3de"},
        "PotentialStoredId#3": {"StoreState": true},
        "PotentialStoredId#4": {"StoredId": "Cd4ef"},
        "PotentialStoredId#5": {}}})"));
    EXPECT_THAT(game.log.TakeErrors(),
                testing::ElementsAre(testing::HasSubstr(".json:3:"), testing::HasSubstr(".json:4:"),
                                     testing::HasSubstr("only with StoreState")));
}

} // namespace test
