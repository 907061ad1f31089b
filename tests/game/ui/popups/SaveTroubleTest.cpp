/*
 * Makes saves fail, or their file unreadable, and checks when the player hears of it. A FullDisk
 * object stands for the fault while it lives, so the optional around it switches the fault on and
 * off. The road and the title each have their own text for a full disk.
 */
#include "engine/platform/Prefs.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/localisation/TranslationManager.h"
#include "game/ui/layers/UIBrightnessSetupControl.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TestInterface.h"

namespace test {

TEST(SaveTrouble, IsToldOnTheTitleAndOnceMoreWhenASaveFailsOnTheRoad) {
    TestInterface game;
    Prefs::SetInt(UIBrightnessSetupControl::SetupDoneKey, 1);
    const auto isTold = [&](const char* text = "SAVING_TROUBLE_ON_THE_ROAD") {
        return PopupManager::IsShowing() && game.TextAt("Popups/Default/Content/Plate/Message") ==
                                                TranslationManager::TranslateTextIncludingEditor(text);
    };
    // The changed value gives each save something new to write, and the second that follows lets a
    // notice come up.
    const auto save = [&] {
        Prefs::SetInt("round", Prefs::GetInt("round") + 1);
        SaveSlot::SavePrefs();
        game.Seconds(1);
    };
    std::optional<FullDisk> full;
    for (int fault = 0; fault < 2; ++fault) {
        save();
        EXPECT_FALSE(isTold());
        full.emplace();
        save();
        EXPECT_TRUE(isTold() && game.CanDrive());
        // Three seconds let the notice go. Another failed save during the same fault stays silent;
        // the good save at the start of the next round makes a new fault news again.
        game.Seconds(3);
        save();
        EXPECT_FALSE(isTold());
        full.reset();
    }

    for (const bool isFullBefore : {false, true}) {
        full.reset();
        if (isFullBefore)
            full.emplace();
        Scenes::Load("Menu");
        game.Seconds(2);
        EXPECT_EQ(isTold("SAVING_TROUBLE_DISK_FULL"), isFullBefore);
        if (!isFullBefore) {
            full.emplace();
            save();
        }
        EXPECT_TRUE(isTold("SAVING_TROUBLE_DISK_FULL"));
        game.Do("press PopupInput/Accept", 1);
        EXPECT_FALSE(PopupManager::IsShowing());
    }
    // The disk is still full here, so after the reload the first failed save must be told once
    // more.
    game.Reload();
    EXPECT_FALSE(isTold());
    save();
    EXPECT_TRUE(isTold());
    EXPECT_GT(game.log.Take("is not saved"), 0);
}

TEST(SaveTrouble, TheTitleSaysOnceThatDamagedSavesWereSetAside) {
    TestGame game;
    const Path file = Prefs::File();
    // The game is stopped before its file is replaced by JSON that breaks off in the middle of a
    // string.
    game.Stop();
    WriteFile(file, R"({"BrightnessSetupDone": {"in)");
    game.Restart();
    EXPECT_EQ(game.log.Take("damaged"), 1);
    // The damaged file no longer supplies this flag, so it has to be set again before the title
    // loads.
    Prefs::SetInt(UIBrightnessSetupControl::SetupDoneKey, 1);
    for (const bool isNews : {true, false}) {
        Scenes::Load("Menu");
        game.Seconds(2);
        EXPECT_EQ(PopupManager::IsShowing(), isNews);
    }
}

} // namespace test
