// Amber Valley with a player who has read every bubble, and the means to work and to read the journal.
#pragma once

#include "engine/canvas/Text.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/Assets.h"
#include "game/devtools/drivers/StoryWalker.h"
#include "game/foundation/TimeFreeze.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/QuorinSceneManager.h"
#include "game/ui/Turn.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "tests/support/Bubbles.h"
#include "tests/support/TestGame.h"

namespace test {

class TestJournal : public TestGame {
public:
    TestJournal() : TestGame("AmberValley") {
        ReadAllBubbles();
        Frames(2);
        AwaitDriving();
    }

    static UIJournalPanelView& Panel() { return *UIJournalPanelView::Find(); }
    static ProgressionLogic& Logic() { return *ContentManager::ProgressionLogic(); }
    static Ref<MissionConfig> Mission(std::string_view name) { return Assets::Load<MissionConfig>(name); }

    // By a path that begins with the name of any object that is shown.
    static bool IsShown(std::string_view path) {
        const Ref<Object> object = World::FindObject(path);
        return object && object->IsActive();
    }
    static std::string TextOf(std::string_view path) { return World::FindObject(path)->Get<Text>()->text; }

    // Long enough for whatever it sets off in a page or a pop-up.
    void Press(std::string_view action, float seconds = 0.7f) {
        VirtualPlayer::Press(action);
        Seconds(seconds);
    }
    void Open(UIJournalViewType view) {
        Press("DrivingInput/Pause");
        AwaitOpen();
        Panel().ShowView(int(view));
        Seconds(1);
    }
    void AwaitOpen() {
        EXPECT_TRUE(RunUntil([] { return Panel().IsOpen(); }));
    }

    // Time runs, the controls answer, and nothing is left half done.
    static bool IsDriving() { return Turn::IsDriving(); }
    void AwaitDriving() { EXPECT_TRUE(RunUntil(IsDriving)); }
};

} // namespace test
