/*
 * Builds a small scene with a camera, two pools and a red block, then judges the reflection by
 * pixel colour, camera pose and number of draws. The fixture's constructor loads the scene and
 * runs three frames before it looks up the controller that the tests share. A test then changes
 * the scene or the quality level, lets frames pass so that the mirror cameras follow, and takes a
 * snapshot or asks the controller. Mirroring at water level w turns a height y into 2w - y, which
 * gives the heights expected here.
 */
#include "engine/platform/Screen.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/Picture.h"
#include "game/water/WaterCameraController.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Two pools at height 1, and a red block that hangs over them, which only its ReflectedMesh brings into the mirror.
struct WaterReflections : testing::Test, TestGame {
    WaterReflections() {
        Screen::SetSize(160, 90);
        AddAssets(R"({"Copy": {"type": "RenderTexture", "shape": {"width": 80, "height": 45}},
                      "Red": {"type": "Material", "properties": {"_Color": "ff0000"}}})");
        // Near reaches 10 m from the origin along x and z, Far lies 30 m along z, and Raised stays
        // inactive until a test swaps it for Near. MirrorCamera is told its water level, while
        // PoolCamera is given none.
        LoadScene(R"([
            {"name": "Eye", "position": [0, 5, -12], "rotation": [20, 0, 4], "components": {"Camera": {}}},
            {"name": "Reflections", "template": "land/Reflections",
             "components": {"WaterRenderingManager": {"MirroringSurfaces": "Pools"}},
             "children": [{"name": "MirrorCamera", "components": {"Camera": {"nearClip": 1},
                 "WaterCameraController": {"CameraToMimic": "Eye", "WaterLevel": 1, "FinalRenderTex": "Copy"}}},
                 {"name": "PoolCamera", "components": {"Camera": {"nearClip": 1}, "WaterCameraController": {"CameraToMimic": "Eye"}}}]},
            {"name": "Pools", "children": [
                {"name": "Near", "template": "ground/Mirror", "position": [0, 1, 0], "scale": [20, 0.001, 20],
                 "components": {"StillMeshRenderer": {"mesh": "cube"}}},
                {"name": "Raised", "template": "ground/PoolMirror", "active": false, "position": [0, 0.5, 0],
                 "scale": [20, 0.001, 20], "components": {"StillMeshRenderer": {"mesh": "cube"}}},
                {"name": "Far", "template": "ground/Mirror", "position": [0, 1, 30],
                 "components": {"StillMeshRenderer": {"mesh": "cube"}}}]},
            {"name": "Block", "layer": "Vehicle", "position": [2, 3, 0], "scale": [2, 2, 2],
             "components": {"MeshRenderer": {"mesh": "cube", "materials": ["Red"]}, "ReflectedMesh": {}}}])");
        Frames(3);
        mirror = World::FindObject("Reflections/MirrorCamera")->Get<WaterCameraController>();
    }
    // Scales the viewport position of the point to a pixel, so the point has to be in view of the
    // main camera: 0.5 across a picture 160 wide is column 80. Red need only lead green by more
    // than 20, which leaves room for the tint of the water.
    static bool IsRedAt(const Vec3& point) {
        const Snapshot picture = Rendering::TakeSnapshot();
        const Vec3 at = Camera::Main()->WorldToViewport(point);
        const auto [red, green, blue, alpha] = picture.At(int(at.x * picture.width), int(at.y * picture.height));
        return red > green + 20;
    }

    // Adds up the draws of those passes that render into the mirror's texture. The sum is complete
    // on return because the snapshot builds its picture, and so calls the listener, before it
    // comes back.
    std::uint32_t MirroredDraws() const {
        std::uint32_t draws = 0;
        const RenderTexture* texture = mirror->TargetTexture().Get();
        Entity listener;
        Rendering::Built.Subscribe(&listener, [&](const Picture& picture) {
            for (const Pass& pass : picture.passes)
                draws += pass.target.Get() == texture ? pass.draws.count : 0;
        });
        Rendering::TakeSnapshot();
        return draws;
    }

    Ref<WaterCameraController> mirror;
};

// The eye at height 5 is mirrored to 2 - 5 = -3, with pitch 20 turned to 340 and roll 4 to 356.
// The block fills heights 2 to 4, so its image fills 0 to -2, and -1.5 lies within it.
TEST_F(WaterReflections, ShowWhatIsAboveTheWaterUpsideDownAndNothingThatIsBelowIt) {
    const Object& eye = mirror->GetObject();
    EXPECT_LT(Distance(eye.Position(), Vec3(0, -3, -12)), 1e-3f);
    EXPECT_LT(Distance(eye.Euler(), Vec3(340, 0, 356)), 0.01f);
    EXPECT_TRUE(IsRedAt({2, -1.5f, 0}));
    EXPECT_FALSE(IsRedAt({-2, -1.5f, 0}));
    EXPECT_FALSE(ShaderGlobals::HasKeyword(WaterCameraController::ReflectionKeyword));

    // The near plane of the mirror camera has to lie in the water: a point at 1.1 is beyond it and
    // is drawn, one at 0.9 is cut off.
    const Mat4 toClip = mirror->MyCamera->ViewToClip() * mirror->MyCamera->WorldToView();
    for (const float height : {0.9f, 1.1f}) {
        const Vec4 clip = toClip * Vec4(1, height, 0, 1);
        EXPECT_EQ(clip.z > -clip.w, height > 1);
    }
}

TEST_F(WaterReflections, LeaveOutWhatIsMirroredBesideTheWater) {
    const auto drawsWithBlockAt = [&](const Vec3& position) {
        World::FindObject("Block")->SetPosition(position);
        Frames();
        return MirroredDraws();
    };
    // Each call places the block itself, so it doesn't matter which side is evaluated first. At z
    // 26 the block hangs between the two pools, and its one draw has to be gone.
    EXPECT_EQ(drawsWithBlockAt({2, 3, 0}), drawsWithBlockAt({9, 2, 26}) + 1);
}

TEST_F(WaterReflections, LeaveOutStemsWhereTheyAreCoarse) {
    const Ref<Object> reed = Spawn(R"({"layer": "Scenery", "position": [-2, 3, 0], "components": {
        "MeshRenderer": {"mesh": "cube", "isThin": true}}})");
    // The same reed is counted switched on and off, so the difference is its own draws alone: none
    // at level 0, one at level 2. It is switched on again for the next level.
    for (const auto& [level, draws] : {std::pair(0, 0), {2, 1}}) {
        Quality::SetLevel(level);
        Frames();
        const std::uint32_t with = MirroredDraws();
        reed->SetActive(false);
        EXPECT_EQ(with - MirroredDraws(), draws) << level;
        reed->SetActive(true);
    }
}

// Raised lies at 0.5, so the eye's height becomes 1 - 5 = -4 and the block's centre 1 - 3 = -2.
TEST_F(WaterReflections, APoolMirrorsAtItsOwnLevel) {
    const Ref<Object> pools = World::FindObject("Pools");
    pools->FindChild("Near")->SetActive(false);
    pools->FindChild("Raised")->SetActive(true);
    Frames(2);
    EXPECT_TRUE(IsRedAt({2, -2, 0}));
    EXPECT_NEAR(World::FindObject("Reflections/PoolCamera")->Position().y, -4, 0.01f);
}

TEST_F(WaterReflections, TheFinalTextureGetsACopy) {
    // Renders first, so that both textures hold the same picture when they are read back.
    Rendering::TakeSnapshot();
    const Snapshot drawn = Rendering::ReadBack(*mirror->TargetTexture());
    const Snapshot copy = Rendering::ReadBack(*mirror->FinalRenderTex);
    EXPECT_EQ(copy.ToPng(), drawn.ToPng());
}

// Two surfaces count at first, as Raised is inactive. From z 15 Near is behind the eye and only
// Far remains; from z 50 both are behind it and the camera has to be off. The lower quality level
// shrinks the texture but must not stop the drawing.
TEST_F(WaterReflections, TheCameraDrawsOnlyWhileASurfaceIsInView) {
    const auto drawsAfter = [&](const std::function<void()>& change) {
        change();
        Frames(2);
        return mirror->MyCamera->IsEnabled();
    };
    EXPECT_EQ(mirror->RenderedSurfaces(), 2);
    const int width = mirror->TargetTexture()->Width();
    EXPECT_TRUE(drawsAfter([] { Quality::SetLevel(0); }));
    EXPECT_LT(mirror->TargetTexture()->Width(), width);
    EXPECT_TRUE(drawsAfter([] { World::FindObject("Eye")->SetPosition({0, 5, 15}); }));
    EXPECT_EQ(mirror->RenderedSurfaces(), 1);
    EXPECT_FALSE(drawsAfter([] { World::FindObject("Eye")->SetPosition({0, 5, 50}); }));
}

} // namespace
} // namespace test
