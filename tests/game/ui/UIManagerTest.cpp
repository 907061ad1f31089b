/*
 * Checks the manager that decides which panel, prompt and full-screen fade the player sees, and
 * which input goes with them. Probe panels come from the fixture's scene and prompts are made by
 * hand, so the tests control what competes for the screen. Timing is counted in frames, 60 to a
 * second. The scene starts under an opaque fade that clears by itself, and tests that need a clear
 * screen first wait until it has gone.
 */
#include "game/ui/UIManager.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Text.h"
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "game/input/InputController.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/layers/UIFadeController.h"
#include "tests/support/TestGame.h"

namespace test {

class ProbePanel : public UIPanelViewBase {
    DESCRIBED(ProbePanel)
    UIViewType ViewType() const override { return view; }
    void Clear() override { ++s_Cleared; }
    UIViewType view = UIViewType::None;
    static inline int s_Cleared = 0;
};

DESCRIBE(ProbePanel) {
    BASE(UIPanelViewBase);
    FIELD(view);
}

namespace {

using enum UIViewType;

struct ProbeView : UIWorldSpaceViewBase {
    void OnUIInteractionButton() override { ++inputs; }
    int inputs = 0;
};

struct ProbePrompt : UIGameplayInteractionsBase {
    int InteractionPriority() const override { return priority; }
    void ValidatePopupMode() override { Fade(MayShow()); }
    void Engage(Ref<Object> target) {
        m_ViewsVariants = {view = Object::Create("View")->Add<ProbeView>()};
        Initialize(target, nullptr);
        // The three conditions are forced to true, so that the tests' prompts differ just in
        // priority, distance and order of creation.
        m_IsVisibleByCamera = m_IsCarCollisionCorrect = m_IsProperCarVelocity = true;
        VisualValidation();
    }

    Ref<ProbeView> view;
    int priority = 0;
};

class UIManagerTest : public testing::Test {
protected:
    UIManagerTest() {
        game.LoadScene(R"([{"template": "SceneSystems", "children": [{"name": "Interface", "children": [
            {"name": "Panels", "children": [{"components": {"ProbePanel": {"view": "Gameplay"}}},
                                            {"components": {"ProbePanel": {"view": "PackingView"}}}]}]}]}])");
        fade = World::FindFirst<UIFadeController>();
    }
    static bool Shows(UIViewType view) { return UIManager::GetMenuView<ProbePanel>(view)->GetObject().IsActive(); }
    static Ref<ProbePrompt> AddPrompt(int priority, std::optional<float> distance) {
        const Ref<ProbePrompt> prompt = Object::Create("Prompt")->Add<ProbePrompt>();
        prompt->priority = priority;
        // Without a distance the prompt gets no target, which ranks it behind those of the same
        // priority that have one.
        prompt->Engage(distance ? &prompt->GetObject() : nullptr);
        prompt->GetObject().SetPosition({0, 0, distance.value_or(0)});
        return prompt;
    }

    TestGame game;
    Ref<UIFadeController> fade;
};

TEST_F(UIManagerTest, ShowsOnePanelAtATimeWithItsInputContext) {
    EXPECT_FALSE(Shows(Gameplay));
    game.Frames();
    EXPECT_EQ(std::tuple(Shows(Gameplay), InputController::ActiveInput()), std::tuple(true, InputType::Gameplay));
    UIManager::SwitchCanvas(PackingView);
    EXPECT_EQ(std::tuple(Shows(Gameplay), Shows(PackingView), InputController::ActiveInput()),
              std::tuple(false, true, InputType::Packing));
    UIManager::SwitchCanvas(Gameplay, true, true);
    EXPECT_EQ(std::tuple(Shows(PackingView), InputController::ActiveInput()), std::tuple(false, InputType::Gameplay));
    UIManager::TurnOffCurrentCanvas();
    EXPECT_FALSE(Shows(Gameplay) || InputController::DrivingInput().Enabled());
    EXPECT_FALSE(UIManager::GetMenuView<ProbePanel>(Journal));

    ProbePanel::s_Cleared = 0;
    game.LoadScene("[]");
    // Both panels are cleared along with the scene, though neither is shown at that point. The
    // static calls below then have to cope with having no manager.
    EXPECT_EQ(ProbePanel::s_Cleared, 2);
    EXPECT_FALSE(UIManager::Instance() || UIManager::IsFadeOpaque() || UIManager::FocusedPopup());
}

TEST_F(UIManagerTest, FocusGoesByPriorityThenDistanceThenOrderOnceAFrame) {
    const std::vector prompts{AddPrompt(1, {}), AddPrompt(1, 9), AddPrompt(1, 3), AddPrompt(1, -3), AddPrompt(2, 50)};
    // Prompt 4 wins by its priority of 2 although it is 50 away. Then comes distance 3, then -3,
    // which is as far but was added later, then 9, and last the prompt without a target.
    for (const int index : {4, 2, 3, 1, 0}) {
        game.Frames();
        EXPECT_EQ(UIManager::FocusedPopup(), prompts[index]) << index;
        UIManager::TriggerGameplayPopupInteraction();
        // The action takes the prompt out of the running, but the focus moves on with the next
        // frame. Otherwise a second press in the same frame could reach another prompt.
        prompts[index]->TargetActionPerformed();
        EXPECT_EQ(UIManager::FocusedPopup(), prompts[index]) << index;
        EXPECT_EQ(prompts[index]->view->inputs, 1);
    }
    game.Frames();
    EXPECT_FALSE(UIManager::FocusedPopup());
}

TEST_F(UIManagerTest, HiddenPromptsComeBackWithTheGameplayViewAndTakeThePadsSkillButton) {
    game.Frames();
    UIManager::HideGameplayPopups();
    const Ref<ProbePrompt> prompt = AddPrompt(0, 1);
    EXPECT_FALSE(prompt->IsReadyForInteraction());
    UIManager::SwitchCanvas(Gameplay, true);
    EXPECT_TRUE(prompt->IsReadyForInteraction());

    EXPECT_FALSE(PlayerCar::PrimarySkillSuppressor());
    InputController::ForceDetectedDevice(InputController::InputDeviceType::Gamepad);
    game.Frames();
    EXPECT_TRUE(PlayerCar::PrimarySkillSuppressor());
    // Takes effect without a frame in between, so a prompt that is gone doesn't keep the skill
    // button blocked.
    UIManager::UnregisterGameplayPopup(prompt);
    EXPECT_FALSE(PlayerCar::PrimarySkillSuppressor());
}

TEST_F(UIManagerTest, AFadeToClearGivesInputBackEarlyAlsoWhileTimeIsFrozen) {
    EXPECT_TRUE(UIManager::IsFadeOpaque() && InputController::IsFadeInProgress);
    game.Frames(4);
    EXPECT_TRUE(UIManager::IsFadeOpaque());
    EXPECT_THAT(fade->GetObject().FindInChildren<Text>()->text, testing::ContainsRegex(" [1-3]/[0-9]+$"));
    game.RunUntil([] { return !Core::ShaderWarmupController::IsWarmingUp(); });
    game.Frames();
    Clock::SetTimeScale(0);
    bool isDone = false;
    // Half a second of waiting comes before a fade of one second. That makes 30 opaque frames,
    // input given back 18 frames later at frame 48, and the end at frame 90 (29 + 18 + 1 + 41 +
    // 1). The time scale is 0, so the fade must run on unscaled time.
    fade->FadeOut(1, 0.5f, [&] { isDone = true; });
    game.Frames(29);
    EXPECT_TRUE(UIManager::IsFadeOpaque());
    game.Frames(18);
    EXPECT_TRUE(InputController::IsFadeInProgress);
    game.Frames(1);
    EXPECT_FALSE(InputController::IsFadeInProgress);
    game.Frames(41);
    EXPECT_FALSE(isDone);
    game.Frames(1);
    EXPECT_TRUE(isDone && !fade->GetObject().IsActive());
}

TEST_F(UIManagerTest, AFadeToBlackNamesTheZoneAndFinishesEvenIfBegunInTheFirstFrame) {
    UIFadeController::SetPendingZoneName("TITLE_STORY");
    std::string shown;
    // The callback writes "?" if it comes before the screen is covered, and shown stays empty
    // until it has run, so one string tells both when it ran and what was on screen.
    UIManager::TweenFade(
        true, [&] { shown = UIManager::IsFadeOpaque() ? fade->GetObject().FindInChildren<Text>()->text : "?"; });
    game.Frames(59);
    EXPECT_EQ(shown, "");
    game.Frames(1);
    EXPECT_EQ(shown, "Before the Rain");
}

TEST_F(UIManagerTest, LeavingFromBlackStaysBlackAndNoOtherFadeTakesItsPlace) {
    game.Seconds(1.5f);
    bool hasLeft = false;
    // The scene is left from the callback, when the screen is already black. The two fades asked
    // for below must neither replace the cover nor stop the leaving.
    UIManager::TweenFade(true, [&] { QuorinSceneManager::LeaveScene([&] { hasLeft = true; }); });
    game.Seconds(1.2f);
    EXPECT_TRUE(QuorinSceneManager::IsLeavingScene && UIManager::IsFadeOpaque());
    UIManager::TweenFade(true, nullptr);
    UIManager::TweenFade(false, nullptr);
    game.Seconds(1);
    EXPECT_TRUE(hasLeft && UIManager::IsFadeOpaque());
}

TEST_F(UIManagerTest, LeavingForASceneThatIsMissingClearsTheCoverAgain) {
    game.Seconds(1.5f);
    // Both functions take a callback and a time, so one loop can test them. The callback fails to
    // open its scene, which is logged once, and 2.2 seconds leave room for covering and clearing
    // again.
    for (const auto cover : {&QuorinSceneManager::LeaveScene, &UIManager::FadeOut}) {
        cover([] { QuorinSceneManager::OpenScene("Atlantis"); }, UIManager::k_DefaultTime);
        game.Seconds(2.2f);
        EXPECT_EQ(game.log.Take("Atlantis"), 1);
        EXPECT_FALSE(fade->GetObject().IsActive() || InputController::IsFadeInProgress);
    }
}

} // namespace
} // namespace test
