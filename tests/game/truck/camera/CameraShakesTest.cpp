/*
 * Checks which camera shake plays, how strong it is and that it leaves the camera as it was. The
 * effects are assets added before the stage opens; tests request them from a source object or
 * through an AnimatedCameraShake, let game time pass, then read the current shake and the noise
 * gain. Times add up within a test, because each helper that waits goes on from where the last one
 * stopped.
 */
#include "engine/scene/Assets.h"
#include "game/truck/camera/AnimatedCameraShake.h"
#include "game/truck/camera/CameraShakeEffect.h"
#include "tests/game/truck/camera/CameraStage.h"

namespace test {
namespace {

class CameraShakes : public CameraStage {
protected:
    void SetUp() override {
        game.AddAssets(R"({
            "Plain": {"type": "CameraShakeEffect", "Preset": "JoltNoise", "Priority": 3},
            "Nearby": {"type": "CameraShakeEffect", "Priority": 5, "Modifier": "DistanceToSource"},
            "Fading": {"type": "CameraShakeEffect", "EffectDuration": 2, "FadeInOutDuration": 0.5},
            "Animated": {"type": "CameraShakeEffect", "FadeInOutDuration": 0.2, "Modifier": "AnimatedStrength"}})");
        Open();
    }

    // The truck stands near the origin, so the source's z is its distance from the truck.
    void Request(const char* effect, float distance = 0) {
        const Ref<Object> source = Object::Create("Source");
        source->SetPosition({0, 0, distance});
        zoom->RequestCameraShake(Assets::Load<CameraShakeEffect>(effect), source);
    }
    std::string PlayingAfter(float seconds) {
        game.Seconds(seconds);
        return zoom->CurrentShake() ? zoom->CurrentShake()->Name() : "";
    }
    float GainAfter(float seconds) {
        game.Seconds(seconds);
        return camera->noise.amplitudeGain;
    }
};

TEST_F(CameraShakes, TheHighestWeightedPriorityPlaysAndTheOtherWaits) {
    Request("Plain");
    Request("Nearby", 12.5f);
    EXPECT_EQ(PlayingAfter(0.5f), "Plain");
    // At 8 the gain is 0.8, which weights the priority to 5 * 0.8 = 4 and beats Plain's 3. From
    // 12.5 the weighted value has to fall below 3.
    Request("Nearby", 8);
    EXPECT_EQ(PlayingAfter(0.9f), "Nearby");
    EXPECT_NEAR(camera->noise.amplitudeGain, 0.8f, 0.01f);
    EXPECT_EQ(PlayingAfter(1), "Plain"); // from its beginning
    EXPECT_EQ(PlayingAfter(0.2f), "");
}

TEST_F(CameraShakes, ItMovesTheCameraAndLeavesNoTrace) {
    game.Seconds(2);
    const Vec3 calm = Offset();
    Request("Plain");
    Request("Fading");
    float most = 0;
    for (int frame = 0; frame < 30; ++frame) {
        game.Frames();
        most = std::max(most, Distance(Offset(), calm));
    }
    EXPECT_THAT(most, testing::AllOf(testing::Gt(0.2f), testing::Lt(0.6f)));
    // An empty request clears both shakes. Fading lasts 2 seconds and only about 0.6 have passed
    // at the next check, so it cannot have run out by itself.
    zoom->RequestCameraShake({}, {});
    EXPECT_EQ(PlayingAfter(0.1f), "");
    EXPECT_LT(Distance(Offset(), calm), 0.005f);
}

TEST_F(CameraShakes, ALoneShakeRisesHoldsAndFalls) {
    Request("Fading");
    // Halfway through the 0.5 second fade the gain has gone three quarters of its way: up to 0.75
    // here, and down to 0.25 at 1.75 seconds, with 0.25 left of the 2.
    EXPECT_NEAR(GainAfter(0.25f), 0.75f, 0.05f);
    EXPECT_EQ(GainAfter(1.2f), 1);
    EXPECT_NEAR(GainAfter(0.3f), 0.25f, 0.05f);
    EXPECT_EQ(PlayingAfter(0.3f), "");
    EXPECT_FALSE(camera->noise.enabled);
}

TEST_F(CameraShakes, AnAnimatedShakeLastsAsLongAsItsStrength) {
    const auto shake = game.Spawn(R"({"components": {"AnimatedCameraShake": {"Effect": "Animated", "Strength": 0.5}}})")
                           ->Get<AnimatedCameraShake>();
    // Outlasts the fade of 0.2 seconds, so the gain must then equal the strength for the next 3
    // seconds.
    game.Seconds(0.3f);
    for (int i = 0; i < 30; ++i)
        ASSERT_EQ(GainAfter(0.1f), 0.5f);
    shake->Strength = 0;
    game.Frames();
    EXPECT_FALSE(camera->noise.enabled);

    // Plain has no Modifier, so an animated shake cannot drive it, and this must be logged exactly
    // once.
    game.Spawn(R"({"components": {"AnimatedCameraShake": {"Effect": "Plain"}}})")->Destroy();
    EXPECT_EQ(game.log.Take("effect 'Plain' does not use Modifier = AnimatedStrength"), 1);
}

} // namespace
} // namespace test
