/*
 * Checks that dirt gets on the truck, stays there and comes off. Pools of mud and water change a
 * dirt factor over time, while a decal hung on the truck paints soot that is read back at points
 * in the truck's own space. One test looks at recorded draws instead, and the last loads a saved
 * checkpoint and expects a new truck without either kind of dirt.
 */
#include "engine/console/Console.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/device/RecordingDevice.h"
#include "game/cargo/packing/screen/UIPackingPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/dirt/DirtCollider.h"
#include "game/truck/dirt/UVDecal.h"
#include "game/truck/dirt/UVDecalPainter.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

struct TruckDirt : testing::Test, TestGame {
    TruckDirt() : TestGame("AmberValley") {
        Seconds(1);
        truck = &PlayerCar::ActiveInstance()->GetObject();
        mud = truck->FindInChildren<DirtCollider>();
    }
    Ref<Object> Flood(std::string_view liquid) {
        const Ref<Object> pool = Spawn(Format(R"({{"template": "ground/{}", "scale": [9, 1, 9]}})", liquid));
        pool->SetPosition(truck->Position() + 0.1f * k_Up);
        return pool;
    }
    // It begins so far ahead of the truck's middle.
    Ref<Object> Soot(float ahead) {
        // A child of the truck, so its position is in the truck's space and moves along with it.
        const Ref<Object> decal =
            Spawn(R"({"scale": [9, 9, 1], "components": {"UVDecal": {"DecalMaterial": "Dirt/Soot"}}})", truck);
        decal->SetLocalPosition({0, 0, ahead});
        return decal;
    }
    static float SootAt(float z) { return UVDecalPainter::Painted().CoverAt({0, 1, z}); }

    Ref<Object> truck;
    Ref<DirtCollider> mud;
};

TEST_F(TruckDirt, MudGrowsInMudStaysOnLandAndGoesInWater) {
    const Ref<Object> pit = Flood("Mud");
    // Mud adds about 1 a second, which gives 0.6, and the dry second leaves that alone. Water
    // takes off as much, so 0.3 s leave 0.3, and another 0.5 s are more than enough for the rest.
    Seconds(0.6f);
    pit->SetActive(false);
    Seconds(1);
    EXPECT_NEAR(mud->DirtFactor(), 0.6f, 0.06f);
    Flood("Water");
    Seconds(0.3f);
    EXPECT_NEAR(mud->DirtFactor(), 0.3f, 0.06f);
    Seconds(0.5f);
    EXPECT_FALSE(mud->IsDirty());
}

TEST_F(TruckDirt, ADecalPaintsOnlyWhatIsInItAndThatStays) {
    const Ref<Object> decal = Soot(4);
    Seconds(0.2f);
    EXPECT_TRUE(UVDecalPainter::Painted().IsClean());
    decal->SetLocalPosition({0, 0, 1});
    Seconds(1);
    decal->Destroy();
    Seconds(0.2f);
    EXPECT_GT(SootAt(1.5f), 0.6f);
    // The decal began at 1, so 0.5 lies behind it and stays unpainted.
    EXPECT_EQ(SootAt(0.5f), 0);
}

TEST_F(TruckDirt, TakesNoTintFromTheSceneInThePackingViewAndItsShakeTest) {
    Flood("Mud");
    Seconds(0.5f);
    ShaderGlobals::Properties().Set("_DirtTint", Color(1, 0, 0, 1));
    Console::Run("TestPacking 1 PKG_Chair");
    Seconds(1);
    Rendering::Recorder().SetRecording(true);
    for (const bool isShaken : {false, true}) {
        if (isShaken)
            World::FindFirst<UIPackingPanelView>()->OnClickStartPhysicsSimulation();
        Seconds(0.2f);
        ASSERT_EQ(bool(World::FindObject("PackingPhysicsSimulation")), isShaken);
        const Picture& picture = Rendering::Recorder().LastPicture();
        int draws = 0;
        for (const Draw& draw : picture.draws) {
            const auto& inputs = draw.variant.pass->inputs;
            const auto tint = std::ranges::find(inputs, "_DirtTint", &ShaderInput::name);
            if (tint == inputs.end())
                continue;
            ++draws;
            // The inputs of all draws lie in one list. With firstInput at 10 and the tint third in
            // its pass, the value is at 12. It must be white although the scene's tint is red.
            EXPECT_EQ(std::get<Vec4>(picture.inputs[draw.firstInput + (tint - inputs.begin())]), Vec4(1));
        }
        // Without this, a picture with no tinted draw would pass.
        EXPECT_GT(draws, 0);
    }
}

TEST_F(TruckDirt, LoadingACheckpointRemovesBoth) {
    const Ref<Object> pit = Flood("Mud"), decal = Soot(0);
    Seconds(0.3f);
    pit->Destroy();
    decal->Destroy();
    ASSERT_TRUE(mud->IsDirty() && SootAt(1) > 0);
    GameProgressController::SaveGame("AmberValley", "Checkpoint_Crest");
    QuorinSceneManager::OpenScene("AmberValley");
    // The reference turns empty when the old truck is destroyed. Only then is the new truck's
    // collider looked up, since mud belonged to the old one.
    ASSERT_TRUE(RunUntil([this] { return !truck; }));
    Seconds(0.2f);
    EXPECT_FALSE(World::FindFirst<DirtCollider>()->IsDirty());
    EXPECT_EQ(SootAt(1), 0);
}

} // namespace
} // namespace test
