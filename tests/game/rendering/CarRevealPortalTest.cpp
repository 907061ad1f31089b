/*
 * Checks the view that shows the truck through whatever hides it, mostly by counting coloured
 * pixels in snapshots. The fixture loads a level, makes the screen small and finds the portal; its
 * tests change the portal's settings, let frames or seconds pass and then measure. The last test
 * builds a small scene in a windowed game instead and runs it through ExpectToPassAlone.
 */
#include "game/rendering/reveal/CarRevealPortal.h"
#include "engine/console/Console.h"
#include "engine/platform/Screen.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/camera/Camera.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/OwnProcess.h"
#include "tests/support/WindowedGame.h"

namespace test {
namespace {

struct SeeThroughView : testing::Test, TestGame {
    SeeThroughView() : TestGame("AmberValley") {
        Screen::SetSize(480, 270);
        Console::Run("HUD.Hide");
        Seconds(3);
        portal = World::FindFirst<CarRevealPortal>();
    }
    // Of its red paint, in the middle of the picture.
    static int PixelsOfTruck() {
        const Snapshot picture = Rendering::TakeSnapshot();
        // The viewport position is a fraction of the picture, so it is multiplied by width and
        // height below. A square of 40 by 40 pixels around that point is searched.
        const Vec3 at = Camera::Main()->WorldToViewport(PlayerCar::ActiveInstance()->GetObject().Position());
        int count = 0;
        for (int y = -20; y < 20; ++y)
            for (int x = -20; x < 20; ++x) {
                const auto [red, green, blue, alpha] =
                    picture.At(int(at.x * picture.width) + x, int(at.y * picture.height) + y);
                // Adds 1 where red leads both green and blue by more than 60: (200, 120, 100)
                // counts, (200, 150, 100) does not.
                count += red > green + 60 && red > blue + 60;
            }
        return count;
    }

    Ref<CarRevealPortal> portal;
};

TEST_F(SeeThroughView, ShowsTheTruckBehindAWallOnTheLowestAndTheHighestLevel) {
    const Ref<Object> wall = Spawn(R"({"scale": [8, 8, 8], "components": {"MeshRenderer": {"mesh": "cube"}}})");
    const Vec3 truck = PlayerCar::ActiveInstance()->GetObject().Position();
    for (const int level : {0, 5}) {
        SCOPED_TRACE(level);
        Quality::SetLevel(level);
        // Back out of the way, because the previous round left the wall in front of the truck.
        wall->SetPosition({});
        portal->RevealOpacity = 0;
        Frames(2);
        const int inTheOpen = PixelsOfTruck();
        // With too few red pixels in the open, the comparisons below would prove little.
        ASSERT_GT(inTheOpen, 50);

        // Three tenths of the way from the truck to the portal, and one unit lower.
        wall->SetPosition(Lerp(truck, portal->GetObject().Position(), 0.3f) - k_Up);
        EXPECT_EQ(PixelsOfTruck(), 0);
        portal->RevealOpacity = 1;
        Frames(2);
        // The tolerance is a quarter: after 200 pixels in the open, 150 to 250 pass.
        EXPECT_NEAR(PixelsOfTruck(), inTheOpen, inTheOpen / 4);
    }
}

// Beside a slope that falls towards the camera, all of the ground is nearer than what the view shows.
TEST_F(SeeThroughView, LeavesWhatIsThereWhereItShowsNothing) {
    Console::Run("Place Road 1150 5");
    // Magenta makes the view's empty background easy to find; one such pixel in the picture fails
    // the test.
    portal->ClearColor = {1, 0, 1, 1};
    portal->RefreshSettings();
    Seconds(1);
    const Snapshot picture = Rendering::TakeSnapshot();
    EXPECT_EQ(std::ranges::count_if(
                  picture.pixels, [](const auto& pixel) { return pixel[0] > 150 && pixel[1] < 60 && pixel[2] > 150; }),
              0);
}

TEST_F(SeeThroughView, ItsTextureGrowsAtOnceAndShrinksLate) {
    // The reference is held across all the size changes, so the target has to be resized in place.
    const RenderTexture& texture = *portal->RevealCamera()->target;
    const int width = texture.Width();
    portal->MaskRadius *= 3;
    Frames();
    const int grown = texture.Width();
    EXPECT_GT(grown, width);
    EXPECT_EQ(grown % 64, 0);
    portal->MaskRadius /= 3;
    Seconds(1.9f);
    EXPECT_EQ(texture.Width(), grown);
    // Makes 2.1 seconds in all: the texture is still large after 1.9 and small again now.
    Seconds(0.2f);
    EXPECT_EQ(texture.Width(), width);

    portal->Radius = 500;
    Frames();
    EXPECT_FALSE(portal->RevealCamera()->IsEnabled());
}

TEST(SeeThroughWindow, AsksTheDriverWhetherTheTruckIsHidden) {
    ExpectToPassAlone([] {
        WindowedGame game;
        game.LoadScene(R"([
            {"name": "Car", "components": {"RigidBody": {"isKinematic": true}, "MeshRenderer": {"mesh": "cube"}}},
            {"name": "Wall", "active": false, "position": [0, 0, -20], "scale": [9, 9, 1], "components": {"MeshRenderer": {"mesh": "cube"}}},
            {"name": "Camera", "position": [0, 0, -60], "components": {
                "Camera": {"fieldOfView": 21, "nearClip": 30}, "CameraZoom": {"mainCamera": ".", "targetRigidbody": "Car"},
                "CarRevealPortal": {"RevealShader": "Effects/CarReveal", "Radius": 2.7, "MaskRadius": 4.4}}}])");
        const Ref<CarRevealPortal> portal = World::FindFirst<CarRevealPortal>();
        game.Seconds(2);
        EXPECT_FALSE(portal->RevealCamera()->IsEnabled());
        // The wall stands between the car at 0 and the camera at -60. It starts inactive, so a
        // search without IncludeInactive would not do.
        World::FindObject("Wall", Search::IncludeInactive)->SetActive(true);
        game.Frames(4);
        EXPECT_TRUE(portal->RevealCamera()->IsEnabled());
    });
}

} // namespace
} // namespace test
