// There and back over both valleys, with every frame of the camera checked.
// With DRIVE_OUTPUT=1 the frames are written to output/camera-frames.csv in the build folder.
#include "engine/console/Console.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/platform/Folders.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/Scenes.h"
#include "game/truck/camera/CameraShakeEffect.h"
#include "game/truck/camera/CameraZoom.h"
#include "tests/support/TestGame.h"

#include <fstream>

namespace test {
namespace {

// One recorded frame of the drive. The side runs from 0, with the camera on the negative z side of
// the truck, to 1 on the positive side. A stopped frame is frozen by a zone; a locked one only has
// its angle blocked, so no frame is both.
struct Frame {
    std::string scene;
    Vec3 truck, offset; // the camera's, from the truck
    Vec2 onScreen;      // 0..1
    float side, lens, lift;
    bool isStopped, isLocked, isFramed, shakes;
    std::string hiddenBy;
};

class CameraDrive : public testing::Test {
protected:
    static Vec3 Truck() { return CameraZoom::ActiveInstance()->targetRigidbody->GetObject().Position(); }

    void Record() {
        const CameraZoom& zoom = *CameraZoom::ActiveInstance();
        const Vec3 eye = zoom.mainCamera->GetObject().Position();
        // The line ends 0.8 above the truck's origin and leaves out the truck's own body, so a hit
        // is something that stands between the camera and the truck.
        const auto hit = PhysicsQuery::Line(eye, Truck() + 0.8f * k_Up, {.leaveOutBody = zoom.targetRigidbody.Get()});
        frames.push_back({Scenes::CurrentName(), Truck(), eye - Truck(), zoom.mainCamera->WorldToViewport(Truck()),
                          zoom.cameraLerp, zoom.mainCamera->fieldOfView, zoom.SlopeLiftFactor(), zoom.IsFrozenByZone(),
                          zoom.IsUserAngleBlocked() && !zoom.IsFrozenByZone(), zoom.IsFramingOverridden(),
                          bool(zoom.CurrentShake()), hit ? hit->collider->GetObject().PathName() : ""});
    }

    // Gives the command once, then runs and records frames until the condition holds. The limit of
    // 180 * 60 = 10800 frames, three minutes at 60 a second, ends a leg on which the truck is
    // stuck and reports where it stands.
    void Drive(std::string_view command, const std::function<bool()>& isThere) {
        Console::Run(command);
        for (int frame = 0; !isThere(); ++frame) {
            ASSERT_LT(frame, 180 * 60) << command << " is stuck at " << ToText(Truck());
            game.Frames();
            if (!isThere()) // a new scene's camera has not had its first frame yet
                Record();
        }
    }
    void Rest(float seconds) {
        // The end time is worked out while the lambda is built, before the command runs, so the
        // wait counts from this call.
        Drive("follow Road 0", [end = Clock::GameTime() + seconds] { return Clock::GameTime() > end; });
    }

    void WriteLog() const {
        const Path folder = Folders::Program() / "output";
        std::filesystem::create_directories(folder);
        std::ofstream file(folder / "camera-frames.csv");
        file
            << "scene,z,screenX,screenY,offsetX,offsetY,offsetZ,side,lens,lift,stopped,locked,framed,shakes,hiddenBy\n";
        // The values must keep the order of the header line. The casts write the flags as 0 and 1.
        for (const Frame& f : frames)
            file << Format("{},{},{},{},{},{},{},{},{},{},{},{},{},{},{}\n", f.scene, f.truck.z, f.onScreen.x,
                           f.onScreen.y, f.offset.x, f.offset.y, f.offset.z, f.side, f.lens, f.lift, int(f.isStopped),
                           int(f.isLocked), int(f.isFramed), int(f.shakes), f.hiddenBy);
    }

    TestGame game{"AmberValley"};
    std::vector<Frame> frames;
};

// Drives from AmberValley into ColdWater and back, then goes over the record twice: first to see
// that no frame breaks a limit, then to see that the drive really showed the camera states it is
// meant to cover.
TEST_F(CameraDrive, NeverJumpsCutsIntoTheGroundOrLosesTheTruck) {
    game.Frames(2);
    for (const char* command : {"AddCash 2000", "Fit ENG_Hill", "Fit WHE_Mud"})
        Console::Run(command);
    Rest(2);
    Drive("follow Road 80", [] { return Scenes::CurrentName() == "ColdWater"; });
    Drive("follow Road 75", [] { return Truck().z > 1600; });
    Rest(6);
    Drive("follow Road -70", [] { return Scenes::CurrentName() == "AmberValley"; });
    Drive("follow Road -70", [] { return Truck().z < 300; });
    Drive("follow Road 50", [] { return Truck().z > 340; }); // turns round in the village
    Rest(6);
    // Written before the checks, so a drive that fails them still leaves its log.
    if (!Platform::Environment("DRIVE_OUTPUT").empty())
        WriteLog();
    // That is 18000 frames, five minutes at 60 a second; the limits below would prove little on a
    // short record.
    ASSERT_GT(frames.size(), 5u * 60 * 60);

    const float aspect = CameraZoom::ActiveInstance()->mainCamera->Aspect();
    for (size_t i = 1; i < frames.size(); ++i) {
        const Frame &before = frames[i - 1], &now = frames[i];
        // A stopped camera lets the truck drive away, and a new scene starts at another place.
        // Only the later frame is asked whether it is stopped, so the first frame after a stop is
        // still compared with the last stopped one.
        if (now.isStopped || now.scene != before.scene)
            continue;
        const auto where = [&] { return Format("frame {} in {} at {}", i, now.scene, now.truck); };
        const Vec2 fromMiddle = glm::abs(now.onScreen - 0.5f);
        // The truck must stay between about 0.17 and 0.83 of the screen on both axes.
        ASSERT_LT(std::max(fromMiddle.x, fromMiddle.y), 1 / 3.0f) << where();
        // Dividing the vertical step by the aspect turns it into screen widths, so the limit is 1%
        // of the width in any direction. At an aspect of 1.6, a vertical step of 0.016 just
        // reaches it.
        ASSERT_LT(Length((now.onScreen - before.onScreen) / Vec2(1, aspect)), 0.01f) << where();
        ASSERT_LT(Distance(now.offset, before.offset), 2) << where();
        ASSERT_EQ(now.hiddenBy, "") << where();
    }

    // One matching frame is enough. The tests capture nothing, which lets them convert to plain
    // function pointers.
    const auto shows = [&](std::string_view scene, bool (*test)(const Frame&)) {
        return std::ranges::any_of(frames, [&](const Frame& frame) { return frame.scene == scene && test(frame); });
    };
    for (const char* scene : {"AmberValley", "ColdWater"}) {
        SCOPED_TRACE(scene);
        EXPECT_TRUE(shows(scene, [](const Frame& f) { return f.side == 0 && f.offset.z < -27; }));
        EXPECT_TRUE(shows(scene, [](const Frame& f) { return f.side == 1 && f.offset.z > 27; }));
        EXPECT_TRUE(shows(scene, [](const Frame& f) { return f.lens < 21.1f; }));
        EXPECT_TRUE(shows(scene, [](const Frame& f) { return f.lens > 24.9f; }));
        EXPECT_TRUE(shows(scene, [](const Frame& f) { return f.isFramed && f.offset.y > 43 && f.offset.x < 47; }));
        EXPECT_TRUE(shows(scene, [](const Frame& f) { return f.isStopped; }));
        EXPECT_TRUE(shows(scene, [](const Frame& f) { return f.shakes; }));
    }
    EXPECT_TRUE(shows("ColdWater", [](const Frame& f) { return f.isLocked && f.side == 0.5f && f.lens > 24.9f; }));
    // Framed frames are left out because an override can raise the camera without any lift.
    EXPECT_TRUE(shows("ColdWater", [](const Frame& f) { return f.lift > 0.4f && f.offset.y > 37 && !f.isFramed; }));
}

} // namespace
} // namespace test
