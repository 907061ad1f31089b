/*
 * Checks which prompt near the truck gets the player's action, where its pin stands and what the
 * notification says. The fixture places pickups at a chosen distance, turns their flags on and
 * gives them three frames to appear; taking one appends its distance to a shared list. Monuments
 * compete for the same notification but offer a name instead of an action. The last test builds a
 * prompt with a button of its own and connects it to a chain of the test points.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/render/camera/Camera.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/prompts/UIGameplayInteractions.h"
#include "game/ui/prompts/UIPickupDroppedPackage.h"
#include "game/ui/prompts/UI_GI_InteractionButton.h"
#include "tests/support/TestInterface.h"
#include "tests/support/TestPoints.h"

namespace test {
namespace {

class PromptTest : public testing::Test, protected TestInterface {
protected:
    // The distance z doubles as the mark that the callback leaves, so the list tells which pickup
    // was taken and in what order.
    Ref<UIPickupDroppedPackage> AddPickup(float z) {
        Object& thing = *Spawn(Format(R"({{"name": "Thing", "position": [0, 1, {}]}})", z));
        const auto prompt = UIPickupDroppedPackage::Create(thing, [this, z] { taken.push_back(z); });
        prompt->UpdateVisualsData(true, true, true, true);
        Frames(3);
        return prompt;
    }
    // A hidden notification may still hold its last text, so it counts as empty unless it is
    // active.
    static std::string Notification() {
        return At("Panels/Display/Notification").IsActive() ? TextAt("Panels/Display/Notification/Pill/Text") : "";
    }

    std::vector<float> taken;
};

TEST_F(PromptTest, OnlyTheNearestIsTakenByButtonNotificationOrItsOwnPin) {
    const auto far = AddPickup(6), near = AddPickup(3);
    EXPECT_EQ(Notification(), "Pick up");
    const Rectangle& content = *near->GetObject().FindChild("Content")->Get<Rectangle>();
    // The pin belongs where the camera sees the thing: its viewport position, with 0 to 1 across
    // the view, times the canvas size, to within one unit.
    const Vec2 place(CameraZoom::ActiveInstance()->mainCamera->WorldToViewport({0, 1, 3}));
    EXPECT_LT(Distance(content.CanvasPosition(), place * Canvas::Area().Size()), 1);

    Tap(k_South);
    Do("click Notification/Pill");
    Do(Format("tap {} {}", content.CanvasPosition().x, content.CanvasPosition().y + 80));
    // This adds nothing to the list but puts the near prompt out of the running. The button, the
    // notification and the pin have given three times 3, and Enter now gives 6.
    near->TargetActionPerformed();
    Frames();
    Tap("<Keyboard>/enter");
    EXPECT_EQ(taken, (std::vector<float>{3, 3, 3, 6}));
    far->GetObject().Destroy();
    Frames(2);
    EXPECT_EQ(Notification(), "");
}

TEST_F(PromptTest, NothingIsTakenAtSpeedInAFreezeWhileHiddenOrOnTheWayOut) {
    const auto prompt = AddPickup(3);
    // Exchanging the list for an empty one keeps an earlier success from passing as the result of
    // the next attempt.
    const auto isTaken = [&] {
        Frames(2);
        UIManager::TriggerGameplayPopupInteraction();
        return !std::exchange(taken, {}).empty();
    };
    // One flag of the four is enough to withdraw both the notification and the action.
    prompt->UpdateVisualsData(true, true, true, false);
    EXPECT_FALSE(isTaken() || !Notification().empty());
    prompt->UpdateVisualsData(true, true, true, true);
    Core::TimeFreeze::Hold(this);
    EXPECT_FALSE(isTaken());
    Core::TimeFreeze::Release(this);
    Console::Run("HUD.Hide");
    EXPECT_FALSE(isTaken());
    Console::Run("HUD.Normal");
    // A success between the obstacles shows that the refusals came from them and not from a prompt
    // that had stopped working.
    EXPECT_TRUE(isTaken());
    prompt->FollowTarget()->SetActive(false);
    EXPECT_FALSE(isTaken() || UIManager::IsAnyPopupConsumingInteraction());
    prompt->FollowTarget()->SetActive(true);
    EXPECT_TRUE(isTaken());
    // Leaving the scene comes last because nothing in this test brings the scene back.
    QuorinSceneManager::LeaveScene(nullptr);
    EXPECT_FALSE(isTaken());
}

TEST_F(PromptTest, AMonumentTellsItsNameNearbyButGivesWayToAnAction) {
    const Ref<Object> monument = Spawn(R"({"position": [0, 0, 16], "components": {"CollisionDetector": {},
        "BoxCollider": {"isTrigger": true, "size": [8, 8, 8]}, "MonumentInfo": {"m_MonumentKey": "ZONE_Cold"}}})");
    // Moves the monument rather than the truck, then waits so that its trigger and its marker can
    // catch up.
    const auto showsDot = [&](float z) {
        monument->SetPosition({0, 0, z});
        Seconds(0.2f);
        return monument->FindInChildren<UIGameplayInteractions>()
            ->GetObject()
            .FindChild("Content/Marker/Minimal")
            ->IsActive();
    };
    EXPECT_FALSE(showsDot(16));
    EXPECT_TRUE(showsDot(14));
    EXPECT_EQ(Notification(), "");
    // At 2 the trigger of 8 units spans -2 to 6 along z and so covers the origin, which brings up
    // the name; at 14 it begins only at 10.
    EXPECT_FALSE(showsDot(2)); // but a pin
    EXPECT_EQ(Notification(), "Cold Water");
    EXPECT_FALSE(At("Panels/Display/Notification/Pill/Badge").IsActive());

    // At 5 the pickup is farther away than the monument at 2, so it wins because it offers an
    // action, not because it is nearer.
    const auto pickup = AddPickup(5);
    EXPECT_EQ(Notification(), "Pick up");
    pickup->GetObject().Destroy();
    Frames(2);
    EXPECT_EQ(Notification(), "Cold Water");
}

TEST(Prompt, AViewWithAButtonOfItsOwnNamesItsActionFromAfarAndTakesItOnlyAtThePoint) {
    TestPoints game;
    const Ref<Object> object = game.Spawn(R"({"template": "interface/prompts/Prompt",
        "components": {"UIGameplayInteractions": {"m_Content": "./Content", "m_ViewsVariants": ["./Content/Single"]}},
        "children": [{"name": "Content", "children": [{"name": "Single",
            "components": {"UI_GI_SingleElementContent": {"m_InteractionButton": "./Own", "m_DetailsText": "./Details"}},
            "children": [{"name": "Details", "components": {"Text": {}}}, {"name": "Own", "components": {
                "Rectangle": {"sizeDelta": [96, 96]}, "Image": {}, "Button": {},
                "UI_GI_InteractionButton": {"m_SelectedColor": "f0623e"}}}]}]}]})");
    UIGameplayInteractions& prompt = *object->Get<UIGameplayInteractions>();
    prompt.Initialize(&PlayerCar::ActiveInstance()->GetObject(), nullptr);
    // The far case goes first, because a chain started at the point would still be active when the
    // far case was checked.
    for (const bool isAtThePoint : {false, true}) {
        prompt.UpdateVisualsData(true, isAtThePoint, true, true, &game.Chain("POI_Teresa"));
        game.Frames(3);
        EXPECT_TRUE(game.IsShown("Notification/Pill") && !game.IsShown("Single/Details"));
        Console::Run("click Single/Own");
        game.Seconds(0.3f);
        // Either a running chain or an open panel counts as the action having been taken.
        EXPECT_EQ(game.Chain("POI_Teresa").IsChainActive() || game.Panel().IsVisible(), isAtThePoint);
    }

    Object& button = *object->FindChild("Content/Single/Own");
    button.Get<UI_GI_InteractionButton>()->SetSelected(true);
    EXPECT_EQ(button.Get<Image>()->color, Color::FromRgb(0xf0623e));
}

} // namespace
} // namespace test
