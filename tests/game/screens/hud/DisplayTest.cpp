/*
 * Drives with the phone's display up and checks that its skill buttons, counters, touch controls,
 * mission goals and emergency screens follow the game. Tests send command lines through Do, which
 * can let some seconds pass afterwards, and then read the objects below Panels/Display: a skill's
 * animation state, an image's fill or whether something is switched on. Fit gives a skill to a
 * numbered slot, where 1 is read back as Primary and 2 as Secondary. The last test needs no
 * display and checks how damage is measured.
 */
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/render/camera/Camera.h"
#include "engine/sound/SoundMixer.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/screens/hud/UIKillzoneController.h"
#include "game/screens/hud/UISkillButtonController.h"
#include "game/screens/hud/meters/CargoMeterBase.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/skills/SkillPointerInput.h"
#include "game/ui/prompts/UIPickupDroppedPackage.h"
#include "game/world/enemies/BossSpawner.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestInterface.h"

namespace test {
namespace {

class DisplayTest : public testing::Test, protected TestInterface {
protected:
    DisplayTest() : TestInterface(Profile::Phone) {}

    // Looks the object up on each call and dereferences it unchecked, so the path has to exist.
    // Parts that are switched off can be looked up too.
    static Object& Part(std::string_view path) { return *At("Panels/Display").FindChild(path); }
    static std::string_view StateOf(std::string_view skill) {
        return Part("Skills").FindChild(skill)->Get<Animator>()->CurrentState();
    }
    // Takes the skill and the slot's number in one text, such as SKL_Boost 1. Money and scrap are
    // given first so that no price stands in the way, and the tutorial is marked as seen so that
    // it does not come up.
    void Fit(std::string_view skill) {
        Console::Run("AddCash 9000");
        Console::Run("AddCurrencyScrap 90");
        Console::Run("call TutorialManager.MarkTutorialShown TUT_11_SKILL");
        Do(Format("Fit {}", skill));
    }
};

TEST_F(DisplayTest, ASteadyFrameAllocatesNothingAndLaysNothingOut) {
    for (const char* skill : {"SKL_Boost 1", "SKL_Radio 2", "SKL_Finder 3"})
        Fit(skill);
    Do("Story.Take POI_Teresa", 2);
    TranslationManager::Instance()->SetLanguage(Language::Arabic); // whose texts are too long for a string's own room
    UIPickupDroppedPackage::Create(*Spawn("{}"), nullptr)->UpdateVisualsData(true, true, true, true);
    // A press on the pad and a tap on the glass bring up different layouts, and both have to be
    // quiet. Each gets three seconds to finish its changes.
    for (const char* device : {"press pad Handbrake", "tap 900 900"}) {
        Do(device, 3);
        // Makes sure that the goals and the notification really are on screen, for an empty
        // display would pass without proving anything.
        ASSERT_TRUE(Part("Mission/Goals/Medal").IsActive() && Part("Notification").IsActive());
        const int layouts = Layout::ActionCount();
        // Created last before the frames, so the work of setting up is not counted.
        const AllocationCount allocations;
        Frames(60);
        EXPECT_EQ(allocations.Get(), 0u) << device;
        EXPECT_EQ(Layout::ActionCount(), layouts) << device;
    }
}

TEST_F(DisplayTest, ComesBackWithoutTheGoalsOfAJobThatHasEnded) {
    Do("Story.Take POI_Teresa", 1);
    ASSERT_TRUE(Part("Mission/Goals").IsActive());
    // The job ends while the display is hidden, so on its return the display has to look at the
    // mission again and not show what it last knew. No frame passes before the check.
    UIManager::SwitchCanvas(UIViewType::None, true);
    ContentManager::ProgressionLogic()->AbortActiveMissionAndReturn();
    UIManager::SwitchCanvas(UIViewType::Gameplay, true);
    EXPECT_FALSE(Part("Mission/Goals").IsActive());
}

TEST_F(DisplayTest, ASkillsRingDrainsAndFillsAgain) {
    EXPECT_EQ(StateOf("Primary"), "Empty");
    Fit("SKL_Boost 1");
    const Ref<SkillSetting> skill = Part("Skills/Primary").Get<UISkillButtonController>()->CurrentSkillSetting;
    const Image& ring = *Part("Skills/Primary/Look/Meter/Fill").Get<Image>();
    Do("press Throttle 1", 2);
    // The ring empties while the skill works and fills while it recharges: half the effect leaves
    // 0.5, and the other half plus a quarter of the cooldown brings it from 0 to 0.25.
    Do("press PrimarySkill", skill->EffectDuration / 2);
    EXPECT_EQ(StateOf("Primary"), "InUse");
    EXPECT_NEAR(ring.fillAmount, 0.5f, 0.1f);
    Seconds(skill->EffectDuration / 2 + skill->Cooldown / 4);
    EXPECT_EQ(StateOf("Primary"), "Loading");
    EXPECT_NEAR(ring.fillAmount, 0.25f, 0.05f);
    // Going through the pause menu must neither finish nor restart the recharging.
    for (const char* action : {"DrivingInput/Pause", "MenuInput/BackToGame"})
        Do(Format("press pad {}", action), 1);
    EXPECT_EQ(StateOf("Primary"), "Loading");
    Seconds(skill->Cooldown);
    EXPECT_EQ(std::tuple(StateOf("Primary"), ring.fillAmount), std::tuple("Recharged", 1.0f));
    EXPECT_FALSE(Part("Skills/Primary/Look/Pressed").IsActive());
}

TEST_F(DisplayTest, TheWinchAndTheDetectorAnswerToWhatIsNear) {
    Fit("SKL_Winch 1");
    Fit("SKL_Finder 2");
    EXPECT_EQ(std::tuple(StateOf("Primary"), StateOf("Secondary")), std::tuple("WinchNotReady", "IsPassive"));
    // A winch target 9 ahead and scrap 20 to the side, so each skill has something of its own to
    // find.
    const Ref<Object> things = Spawn(R"({"children": [{"template": "land/WinchTarget", "position": [0, 0, 9]},
                                                      {"template": "cargo/ScrapPile", "position": [20, 0, 0]}]})");
    Seconds(1.5f);
    EXPECT_EQ(std::tuple(StateOf("Primary"), StateOf("Secondary")), std::tuple("WinchReady", "Detected"));
    EXPECT_GT(Part("Skills/Secondary/Look/Meter/Fill").Get<Image>()->fillAmount, 0);
    Do("press Throttle 1", 1.5f); // starts the engine
    const Object& light = Part("Skills/Primary/Look/Pressed");
    Do("press PrimarySkill 1", 0.5f);
    EXPECT_TRUE(StateOf("Primary") == "InUse" && light.IsActive());
    // The target vanishes while the winch is in use. The skill has to let go and its light go out,
    // although nobody pressed anything.
    things->Destroy();
    Seconds(1.5f);
    EXPECT_EQ(std::tuple(StateOf("Primary"), StateOf("Secondary")), std::tuple("WinchNotReady", "IsPassive"));
    EXPECT_FALSE(light.IsActive());
}

TEST_F(DisplayTest, ASkillAgainstThePursuersSendsOutWavesWhileItIsAtWork) {
    Fit("SKL_Moved 1");
    Fit("SKL_PayLater 2");
    BossSpawner& vans = *Spawn(R"({"components": {"BossSpawner": {"BossPrefab": "@enemies/Reminder",
        "Locations": [{"LocalPosition": [0, 0.1, -400]}, {"LocalPosition": [0, 0.1, 400]}]}}})")
                             ->Get<BossSpawner>();
    const auto statesAfter = [&](float seconds) {
        Seconds(seconds);
        return Format("{} {}", StateOf("Primary"), StateOf("Secondary"));
    };
    EXPECT_EQ(statesAfter(0.1f), "IsPassive IsPassive");
    // The call is itself the event: the first skill prevents the appearance, and its button shows
    // that with a wave.
    ASSERT_FALSE(vans.PassesSpawnChance());
    EXPECT_EQ(statesAfter(0.3f), "MagicWave IsPassive");
    const Image& wave = *Part("Skills/Primary/Look/Wave").Get<Image>();
    // The wave counts as seen only if it is enabled, not transparent and already grown beyond its
    // own size.
    EXPECT_TRUE(wave.IsActiveAndEnabled() && wave.color.a > 0.2f && wave.GetObject().LocalScale().x > 1.1f);
    EXPECT_EQ(statesAfter(2), "IsPassive IsPassive");
    EXPECT_EQ(wave.color.a, 0);

    // Brings a van without asking for the chance, so the first skill stays passive and the second
    // sends waves for as long as the van is there.
    vans.SpawnNow();
    EXPECT_EQ(statesAfter(0.3f), "IsPassive MagicWave");
    BossSpawner::DespawnActiveBoss(true);
    EXPECT_EQ(statesAfter(0.1f), "IsPassive IsPassive");
    EXPECT_EQ(Part("Skills/Secondary/Look/Wave").Get<Image>()->color.a, 0);
}

TEST_F(DisplayTest, TheRadiosArrowPointsAtTheRoutesTargetAsTheCameraSeesIt) {
    Fit("SKL_Radio 1");
    const Object& camera = CameraZoom::ActiveInstance()->mainCamera->GetObject();
    Object& arrow = Part("Skills/Primary/Look/Direction");
    // Angles run anticlockwise from the right: a target straight ahead of the camera turns the
    // arrow to 90 degrees, one to its left to 180.
    for (const auto& [way, degrees] : {std::pair(camera.Forward(), 90.0f), {-camera.Right(), 180}}) {
        UISkillButtonController::GpsDirectionTargetOverride = way * 500.0f;
        Part("Skills/Primary").Get<UISkillButtonController>()->Init();
        EXPECT_NEAR(arrow.LocalEuler().z, degrees, 0.5f);
    }
    EXPECT_TRUE(arrow.IsActive());
    Do("showarrow");
    EXPECT_FALSE(arrow.IsActive());
}

TEST_F(DisplayTest, FingersFindTheButtonsAmongTheTouchControlsAndAPadGetsThemBack) {
    Fit("SKL_Boost 1");
    Do("press pad Handbrake 0"); // a phone starts with the touch layout
    const Rectangle& button = *Part("Skills/Primary").Get<Rectangle>();
    // The button's place in the pad's layout, to which it must return exactly at the end.
    const Rect home = button.CanvasRect();
    Do("tap 900 900");
    // In the touch layout the button moves onto its touch control, so that the two share a corner.
    EXPECT_LT(Distance(button.CanvasRect().max, Part("Touch/Right/Skill1").Get<Rectangle>()->CanvasRect().max), 0.5f);
    EXPECT_TRUE(Part("TouchSpeed").IsActive() && !Part("Dial").IsActive());

    // Three fingers at once: the first holds a skill, the second rests on an empty slot, which
    // must not count as pressed, and the third can still switch the lights.
    Do("touch 1 Skills/Primary");
    Do("touch 2 Skills/Secondary"); // empty
    Do("tap Skills/Lights");
    EXPECT_TRUE(SkillPointerInput::IsPressed(SkillSlot::Primary) &&
                !SkillPointerInput::IsPressed(SkillSlot::Secondary));
    EXPECT_EQ(StateOf("Lights"), "Enabled");
    Do("lift 1");
    EXPECT_FALSE(SkillPointerInput::IsPressed(SkillSlot::Primary));

    Do("press pad Handbrake");
    EXPECT_EQ(button.CanvasRect(), home);
}

TEST_F(DisplayTest, ScrapGainsCountOnFromTheNumberShown) {
    const OpacityGroup& counter = *Part("Scrap").Get<OpacityGroup>();
    Do("AddCurrencyScrap 100", 0.5f);
    const int shown = std::stoi(TextAt("Panels/Display/Scrap/Text"));
    Do("AddCurrencyScrap 100", 0.02f);
    // Just after the second gain the number may have risen by 20 at most. If 60 was shown, 60 to
    // 80 pass, while a restart from 0 or a jump to 200 fails.
    EXPECT_NEAR(std::stoi(TextAt("Panels/Display/Scrap/Text")), shown + 10, 10);
    EXPECT_EQ(counter.alpha, 1);
    Seconds(1.5f);
    EXPECT_EQ(TextAt("Panels/Display/Scrap/Text"), "200");
    Do("Popup.Exchange", 0.02f);
    // Opening the exchange hides the counter at once, without a slow fade.
    EXPECT_EQ(counter.alpha, 0);
}

TEST_F(DisplayTest, TheKillZonesFadeGivesTheVolumeBackToTheNextScene) {
    const Ref<SoundMixer> mixer = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay)->MainMixer;
    // Read before the fade, to be compared exactly with the volume in the next scene.
    const std::optional<float> before = mixer->Parameter("MasterVolume");
    Part("Killzone").Get<UIKillzoneController>()->StartSceneAfterFading("Menu");
    Seconds(0.4f);
    EXPECT_LT(mixer->Parameter("MasterVolume"), -60);
    EXPECT_TRUE(RunUntil([] { return QuorinSceneManager::CurrentScene() == "Menu"; }));
    EXPECT_EQ(mixer->Parameter("MasterVolume"), before);
}

TEST_F(DisplayTest, ALateGrabForTheHandbrakeAnswersNeitherTheKillScreenNorAFailedJob) {
    for (const char* shock :
         {"call CommonObjectReferences.StartKillProcedure Fall", "call UIGameplayPanelView.ShowMissionTimeoutPopup"}) {
        Reload();
        VirtualPlayer::Device(DeviceKind::Gamepad);
        VirtualPlayer::Device(DeviceKind::Keyboard);
        Do(shock, 0.1f);
        // Presses meant for the handbrake, a moment after the shock. Neither may answer the
        // pop-up, which must still have the input 0.4 s later.
        Tap(k_East);
        Tap("<Keyboard>/space");
        Seconds(0.4f);
        EXPECT_EQ(InputController::ActiveInput(), InputType::Popup) << shock;
        // Remembered instead of written down as a fixed value, so the same check serves both
        // screens.
        const bool isGrey = At("Popups/Default/Grey").IsActive();
        Tap(k_South);
        Seconds(0.2f);
        EXPECT_EQ(At("Popups/Default/Grey").IsActive(), isGrey) << "until it is dark";
        // Reads the flag and clears it in one step: the answer must have started the departure,
        // and the next round must not begin with it set.
        EXPECT_TRUE(std::exchange<bool>(QuorinSceneManager::IsLeavingScene, false)) << shock;
    }
}

TEST(CargoMeter, MeasuresDamageAgainstWhatTheMissionAllows) {
    // The share is the damage done over the damage allowed, at most 1. With 90 of a required 80
    // that is 10 / 20 = 0.5, and 10 of 80 would be 90 / 20, cut to 1. If 100 is required nothing
    // may be lost, so 100 gives 0 and 99 already gives 1.
    const std::tuple<int, int, float> cases[] = {
        {100, 80, 0}, {90, 80, 0.5f}, {10, 80, 1}, {100, 100, 0}, {99, 100, 1}};
    for (const auto& [percent, required, share] : cases)
        EXPECT_EQ(CargoMeterBase::DamageShare(percent, required), share) << percent << " of " << required;
}

} // namespace
} // namespace test
