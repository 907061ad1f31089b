/*
 * Checks what lies over or around the picture: the blur that freezes the camera, the fade that
 * covers a scene change and the bars that keep the view's shape. The tests run frames of real
 * scenes and read the results from the camera, the sound mixer and the canvas. Holds, a scene
 * being left and a kill have to outlast later requests, so several steps here try to undo them too
 * early.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"
#include "engine/platform/Screen.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundMixer.h"
#include "game/foundation/GeneralMediator.h"
#include "game/session/CommonObjectReferences.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/UIManager.h"
#include "game/ui/layers/LetterboxFrame.h"
#include "game/ui/layers/UIBlurController.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(Blur, FreezesTheCameraWakesItForANewSizeAndOutlastsItsHolds) {
    TestGame game("AmberValley");
    game.Frames(2);
    const Ref<UIBlurController> blur = World::FindFirst<UIBlurController>(Search::IncludeInactive);
    int finished = 0, renders = 0;
    const auto count = [&] { ++finished; };
    Ref<Tween> slot;

    // Only the latest transition acts; each calls back.
    blur->AnimateToBlur(slot, count);
    game.Frames(5);
    blur->AnimateAwayFromBlur(slot, count);
    blur->AnimateToBlur(slot, count);
    game.Seconds(0.3f);
    EXPECT_EQ(finished, 3);
    EXPECT_TRUE(blur->IsFullyBlurred());
    EXPECT_TRUE(blur->IsCameraFrozen());

    // The camera is frozen by now, so a new size and a new brightness have to cause one fresh
    // picture apiece. Five frames would show more than one if the camera then stayed awake.
    CameraZoom::MainCameraForEffects()->afterRender.Subscribe([&] { ++renders; });
    Screen::SetSize(800, 450);
    game.Frames(5);
    EXPECT_EQ(renders, 1);
    GeneralMediator::UpdateBrightness(1);
    game.Frames(5);
    EXPECT_EQ(renders, 2);

    blur->BeginHold();
    blur->BeginHold();
    blur->AnimateAwayFromBlur(slot, count);
    blur->EndHold();
    game.Seconds(0.3f);
    // The transition away calls back although a hold is still open: holds delay the thaw, not the
    // callback. Two were begun, so one EndHold is not enough.
    EXPECT_EQ(finished, 4);
    EXPECT_TRUE(blur->IsCameraFrozen());
    blur->EndHold();
    game.Seconds(0.3f);
    EXPECT_TRUE(CameraZoom::IsCameraVisible());
    EXPECT_FALSE(blur->GetObject().IsActive());
}

TEST(Fade, OnceItCoversASceneThatIsLeftNothingClearsIt) {
    TestGame game("Menu");
    game.Seconds(2);
    bool hasLeft = false;
    QuorinSceneManager::LeaveScene([&] { hasLeft = true; });
    game.Seconds(0.5f);
    UIManager::TweenFade(false, nullptr);
    game.Seconds(0.6f);
    EXPECT_TRUE(hasLeft);
    EXPECT_TRUE(UIManager::IsFadeOpaque());
}

TEST(Fade, KeepsTheSilenceOfAKill) {
    TestGame game("AmberValley");
    game.Seconds(2);
    const auto volume = [] { return Assets::Load<SoundMixer>("Sound/GameMixer")->Parameter("WorldVolume").value(); };
    // The sound has to be on here, or the check in the loop could pass without the kill.
    ASSERT_EQ(volume(), 0);
    CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::Fall);
    game.Seconds(0.5f);
    QuorinSceneManager::LeaveScene([] {});
    for (int frame = 0; frame < 30; ++frame) {
        game.Frames(1);
        ASSERT_EQ(volume(), k_SilentDecibels);
    }
}

TEST(Letterbox, KeepsCamerasAndCanvasesBetweenSixteenByTenAndSixteenByNine) {
    TestGame game("Menu");
    // A bar is half of what exceeds the widest or tallest shape. 2400 x 1080 may be 1920 wide,
    // which leaves 240 on either side; 2048 x 1536 may be 1280 high, which leaves 128. At 1203 the
    // excess over 1200 is 3 and gets no bar; at 1204 it is 4 and gets 2.
    const std::pair<Vec2i, Vec2i> cases[] = {
        {{2400, 1080}, {240, 0}}, {{1920, 1203}, {0, 0}}, {{1920, 1204}, {0, 2}}, {{2048, 1536}, {0, 128}}};
    for (const auto& [screen, bar] : cases) {
        Screen::SetSize(screen.x, screen.y);
        game.Frames();
        EXPECT_EQ(LetterboxFrame::GetViewPixelSize(), screen - 2 * bar);
        EXPECT_TRUE(Near(Vec2(Camera::Main()->viewport), Vec2(bar) / Vec2(screen)));
        EXPECT_EQ(Canvas::ToScreen(Vec2(0)), Vec2(bar));
        const Ref<Object> side = World::FindObject("Bars/B");
        ASSERT_EQ(bool(side), bar != Vec2i(0));
        // The bar reaches one unit past its edge into the view, so that no gap shows between them.
        if (bar.y > 0)
            EXPECT_NEAR(side->Get<Rectangle>()->CanvasRect().max.y, bar.y + 1, 0.05f);
    }
}

} // namespace
} // namespace test
