/*
 * Visits the garage as a player does, through its lists, buttons and questions, and checks what is
 * offered, shown, paid and saved. Enter opens the screen and lets it settle, Select brings a part
 * to the middle of its list, Buy also accepts the question, and Leave drives off again. Three
 * states have to be kept apart: browsing changes the truck on the stage (Shown), an accepted
 * question changes the saved data (Stored), and the truck that is driven (Truck) is compared once
 * the visit is over. Other tests cover the carousels' motion, the camera, the load on the bed and
 * the announcements of new parts.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/devtools/commands/TestLoad.h"
#include "game/foundation/GeneralMediator.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/garage/UIGarageParametersPanel.h"
#include "game/screens/garage/lists/UIGarageCategories.h"
#include "game/screens/garage/lists/UIGarageParts.h"
#include "game/screens/garage/popups/UIBuyCarPartPopup.h"
#include "game/screens/garage/popups/UICargoExistPopup.h"
#include "game/screens/garage/stage/GarageCamera.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/UIManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/vehicle/wheel/WheelController.h"
#include "tests/support/TestJournal.h"

namespace test {
namespace {

using enum CarPartType;

// Finds objects that are switched off as well, which the garage needs before it is opened. The
// result is dereferenced unchecked, so a T must exist in the world.
template <class T>
T& The() {
    return *World::FindFirst<T>(Search::IncludeInactive);
}

class Garage : public testing::Test, public TestJournal {
protected:
    // Marked as seen before a test begins, so that neither tutorial comes up and takes the presses
    // meant for the garage.
    Garage() {
        TutorialManager::MarkTutorialShown("TUT_09_GARAGE");
        TutorialManager::MarkTutorialShown("TUT_11_SKILL");
    }

    static PlayerSetup& Truck() { return *PlayerCar::ActiveSetup(); }
    static PlayerSetup& Shown() { return *GarageManager::Instance()->PlayerSetup; }
    // Loads the data anew on each call, so a check sees what has been written and not what the
    // truck holds in memory.
    static PlayerData Stored() { return PlayerDataLoader::LoadData().value(); }

    // Unlocking only puts a part up for sale; it still has to be bought. Passing false leaves out
    // the announcement that the tests passing true look for.
    static void Unlock(std::initializer_list<const char*> parts) {
        for (const char* part : parts)
            Truck().UnlockCarPart(part, false);
    }
    void Enter() {
        The<UIGaragePanelView>().OpenGarage();
        ASSERT_TRUE(RunUntil([] { return The<UIGaragePanelView>().IsVisible(); }));
        // Gives the screen time to settle after it becomes visible. The test of the bars opens the
        // garage by hand because it has to look before this wait.
        Seconds(1.5f);
    }
    void Leave() {
        Press("GarageInput/BackToGame");
        AwaitDriving();
    }
    void Select(const std::string& part) {
        // The category comes first, since the part is then looked for among the parts listed. The
        // wait lets the list come to rest on it.
        The<UIGarageCategories>().SelectCategory(CarPartsDatabase::GetCarPart(part)->Category(), false);
        The<UIGarageParts>().SelectButton(part);
        Seconds(0.6f);
    }
    void Buy(const std::string& part) {
        Select(part);
        // The first press opens the question and the second accepts the choice already marked in
        // it.
        Press("GarageInput/Accept");
        Press("PopupInput/Accept");
    }
    // Joins the visible labels in a fixed order, so comparing with one word also proves that no
    // other label is up: two at once would read BuyFit.
    static std::string Labels() {
        std::string shown;
        for (const char* label : {"Buy", "Fit", "Locked", "Fitted"})
            shown += IsShown(Format("Garage/{}", label)) ? label : "";
        return shown;
    }
};

TEST_F(Garage, IsNotLeftWhileItsNextQuestionWaitsForTheLastToClose) {
    Unlock({"ENG_Hill"});
    Enter();
    Select("ENG_Hill");
    Press("GarageInput/Accept");
    // The first question has barely begun to close when the part is accepted again, and three
    // frames later Back is pressed. The second question is still waiting at that point and must
    // win: the garage stays and the question gets the input.
    VirtualPlayer::Press("PopupInput/Accept", 0);
    Frames(3);
    The<UIGaragePanelView>().OnChoiceAcceptedButton(); // by a click, for keys would be in the middle of a double tap
    VirtualPlayer::Press("GarageInput/BackToGame", 0);
    Frames(3);
    Seconds(1);
    EXPECT_TRUE(The<UIGaragePanelView>().IsVisible());
    EXPECT_EQ(InputController::ActiveInput(), InputType::Popup);
    Press("PopupInput/Accept");
    Leave();
}

TEST_F(Garage, AsksOnceHoweverOftenOnePressesWhileAMessageIsUp) {
    Truck().GainMoney(700);
    Unlock({"ENG_Hill"});
    Enter();
    Select("ENG_Hill");
    PopupManager::ShowAuto("EVENT_FORD", 1);
    for (int presses = 0; presses < 3; ++presses)
        Press("GarageInput/Accept", 0.2f);
    ASSERT_TRUE(RunUntil([] { return InputController::ActiveInput() == InputType::Popup; }));
    Seconds(0.5f);
    // Declines the one question. Had each of the three presses queued its own, the next would now
    // open and the input would stay with the pop-up.
    Press("PopupInput/ChooseEast", 1);
    EXPECT_EQ(InputController::ActiveInput(), InputType::Garage);
    Leave();
}

TEST_F(Garage, EachPartOffersWhatCanBeDoneWithItAndOnlyWhatIsConfirmedIsKept) {
    Truck().GainMoney(700);
    Unlock({"ENG_Ferry", "ENG_Hill", "COL_Pink"});
    Enter();
    EXPECT_EQ(Labels(), "Fitted");
    Select("STE_Exact");
    EXPECT_EQ(Labels(), "Locked");
    // Accepting a locked part asks nothing, and the truck on the stage keeps the steering it had.
    Press("GarageInput/Accept");
    EXPECT_FALSE(PopupManager::IsShowing());
    EXPECT_EQ(Shown().Configuration.Turning->Name(), "STE_Loose");

    // Paint at this price is paid in nuts, so the coins gained above do not help and the message
    // speaks of scrap.
    Select("COL_Pink");
    EXPECT_EQ(Labels(), "Buy");
    EXPECT_EQ(TextOf("Content/COL_Pink/Tile/Price/Number"), "10");
    EXPECT_TRUE(IsShown("Content/COL_Pink/Tile/Price/Nut") && !IsShown("Content/COL_Pink/Tile/Price/Coin"));
    Press("GarageInput/Accept");
    EXPECT_THAT(TextOf("Default/Content/Plate/Message"), testing::HasSubstr("scrap"));
    Press("PopupInput/Accept");

    Buy("ENG_Hill");
    EXPECT_EQ(Labels(), "Fitted");
    EXPECT_EQ(Stored().Engine, "ENG_Hill");
    // What is left after the engine is paid for: 200 coins, too few for the next engine, whose
    // question then speaks of coins.
    EXPECT_EQ(TextOf("Garage/Wallet/Coins"), "200");
    Select("ENG_Ferry");
    Press("GarageInput/Accept");
    EXPECT_THAT(TextOf("Default/Content/Plate/Message"), testing::HasSubstr("coins"));
    Press("PopupInput/Accept");

    // A part already owned offers Fit. The question is declined here, so after leaving the truck
    // must have the engine that was confirmed and not the one last looked at.
    Select("ENG_Farm");
    EXPECT_EQ(Labels(), "Fit");
    Press("GarageInput/Accept");
    Press("PopupInput/ChooseEast");
    Leave();
    EXPECT_EQ(Truck().Configuration.Engine->Name(), "ENG_Hill");
    // Back on the road the truck has to be moved by physics again.
    EXPECT_FALSE(Truck().RigidbodyRef()->IsKinematic());
}

TEST_F(Garage, AListThatCoastsOnUnderTheQuestionFitsNothingElse) {
    Truck().GainMoney(80);
    Enter();
    Buy("COL_Yellow");
    Select("COL_Red");
    // The question is opened directly, and the list is pushed while it is up.
    The<UIGaragePanelView>().AcceptCarPart("");
    The<UIGarageParts>().Get<ScrollView>()->velocity = {-2400, 0};
    Seconds(1.5f);
    // Asserted so that the last check means something: the list has rolled on and the stage shows
    // Cream, yet the answer must go to Red, which the question was about.
    ASSERT_EQ(Shown().Configuration.BodyColor->Name(), "COL_Cream");
    Press("PopupInput/Accept");
    EXPECT_EQ(Stored().BodyColor, "COL_Red");
}

TEST_F(Garage, AQuestionOrTheWheelStopsACoastingListOnAnElement) {
    Truck().GainMoney(80);
    Enter();
    Select("COL_Yellow");
    UIGarageParts& parts = The<UIGarageParts>();
    ScrollView& scroll = *parts.Get<ScrollView>();
    scroll.velocity = {-2400, 0};
    Frames(3);
    // A wheel event without any movement. Even that has to stop the coasting and let the list
    // settle on an element.
    scroll.OnScroll({});
    Seconds(0.5f);
    EXPECT_TRUE(parts.IsAtRest());

    Select("COL_Yellow");
    scroll.velocity = {-2400, 0};
    Frames(2);
    // Pressed after two frames of coasting, when Yellow is still the nearest element. The question
    // has to catch the list there and not wherever it would have rolled to.
    Press("GarageInput/Accept", 1.5f);
    EXPECT_TRUE(PopupManager::IsShowing() && parts.IsAtRest());
    EXPECT_EQ(Shown().Configuration.BodyColor->Name(), "COL_Yellow");
}

TEST_F(Garage, ACarouselAlwaysComesToRestOnAnElement) {
    Enter();
    struct Gesture {
        float distance, seconds, heldStill;
    };
    // Moves a finger from the chosen element along the axis, one position per frame at sixty
    // frames a second. A gesture of 500 in 0.07 s becomes 4 steps of 125, touched at 5 points as
    // both ends count. The time must round to at least one frame, because the step is divided by
    // it.
    const auto drag = [&](UIInfinityScroll& list, Vec2 axis, const Gesture& gesture) {
        const Vec2 from = list.GetObject().FindChild("Chosen")->Get<Rectangle>()->CanvasPosition();
        const int frames = RoundToInt(gesture.seconds * 60);
        for (int frame = 0; frame <= frames; ++frame) {
            VirtualPlayer::Touch(1, Canvas::ToScreen(from + axis * gesture.distance * float(frame) / float(frames)));
            Frames();
        }
        // Without a pause the finger lifts in full motion and flings the list. After a pause of 12
        // s it lifts from a list that has long stood still, perhaps between two elements.
        Seconds(gesture.heldStill);
        VirtualPlayer::Lift(1);
        Seconds(2);
        EXPECT_TRUE(list.IsAtRest()) << gesture.distance << " in " << gesture.seconds;
        // The drag starts on the chosen element, so it could be mistaken for a tap that accepts
        // the part.
        EXPECT_FALSE(PopupManager::IsShowing());
    };
    const Gesture gestures[] = {{90, 0.3f, 0},    {-400, 0.1f, 0}, {500, 0.07f, 0},
                                {-130, 0.2f, 12}, {420, 0.6f, 12}, {-330, 1, 0.2f}};
    for (const Gesture& gesture : gestures)
        drag(The<UIGarageCategories>(), {0, 1}, gesture);
    for (const CarPartType category : {Engine, BodyColor, Skills}) {
        The<UIGarageCategories>().SelectCategory(category, false);
        for (const Gesture& gesture : gestures)
            drag(The<UIGarageParts>(), {1, 0}, gesture);
    }

    // Round and round, faster than it snaps; and at rest it lays nothing out.
    for (int press = 0; press < 20; ++press)
        Press("GarageInput/SelectSouth", 0.15f);
    Seconds(1);
    // The presses come faster than the list snaps, and none may be lost or doubled, or another
    // category would be chosen at the end.
    EXPECT_EQ(The<UIGarageCategories>().CurrentCategory(), Steering);
    EXPECT_TRUE(The<UIGarageCategories>().IsAtRest());
    // Counted only once the list is at rest, so that any further layout in the next five frames
    // comes from a list that should be still.
    const int layouts = Layout::ActionCount();
    Frames(5);
    EXPECT_EQ(Layout::ActionCount(), layouts);
}

TEST_F(Garage, ASkillGoesIntoTheSlotChosenMovesAndComesOut) {
    Truck().GainMoney(50);
    Enter();
    // Buying a skill is followed by a second question, which asks for the slot. One step down
    // chooses the second.
    Buy("SKL_Violet");
    Press("PopupInput/SelectSouth");
    Press("PopupInput/Accept", 0.15f);
    // A late move in a question that is already closing must not change the slot that was
    // accepted.
    Press("PopupInput/SelectSouth", 0.7f); // while it closes
    EXPECT_EQ(Stored().Skills.SecondarySkill, "SKL_Violet");
    EXPECT_TRUE(IsShown("Content/SKL_Violet/Tile/Slots/2"));
    EXPECT_EQ(InputController::ActiveInput(), InputType::Garage);

    Press("GarageInput/Accept");
    Press("PopupInput/Accept");
    // Joined, the two names equal one SKL_Violet only if a single slot holds it and the other is
    // empty, so the skill has moved and was not copied.
    EXPECT_EQ(Stored().Skills.PrimarySkill + Stored().Skills.SecondarySkill, "SKL_Violet");
    Press("GarageInput/Accept");
    Press("PopupInput/SelectNorth");
    EXPECT_EQ(TextOf("TakeOut/Label"), "Take it out");
    Press("PopupInput/Accept");
    EXPECT_FALSE(Stored().Skills.IsInSlot("SKL_Violet"));
    // Taken out, the skill still belongs to the player: it can be fitted again and need not be
    // bought.
    EXPECT_EQ(Labels(), "Fit");
    Leave();
}

TEST_F(Garage, TheBarsRunFromTheWeakestTruckToTheStrongestAndShowGainAndLoss) {
    Truck().GainMoney(500);
    Unlock({"ENG_Ferry", "ENG_Hill"});
    // Opened without Enter, whose wait would hide whether the bar has its value in the first
    // moment.
    The<UIGaragePanelView>().OpenGarage();
    ASSERT_TRUE(RunUntil([] { return The<UIGaragePanelView>().IsVisible(); }));
    const auto fill = [](const char* bar) {
        return World::FindObject(Format("Power/Bar/{}", bar))->Get<Image>()->fillAmount;
    };
    EXPECT_FLOAT_EQ(fill("Fill"), 0.2f) << "at once";
    Seconds(1.5f);
    Select("ENG_Ferry");
    // Choosing the same part a second time must leave the comparison as it is.
    The<UIGarageParts>().SelectButton("ENG_Ferry");
    EXPECT_FLOAT_EQ(fill("Change"), 1);
    EXPECT_TRUE(IsShown("Power/More") && !IsShown("Brakes/More"));
    Buy("ENG_Hill");
    Select("ENG_Farm");
    // The chosen engine is weaker than the one just bought. Fill drops to its 0.2 and Change stays
    // at the 0.68 of the fitted engine, so the stretch between the two is the loss, drawn with
    // stripes.
    EXPECT_FLOAT_EQ(fill("Fill"), 0.2f);
    EXPECT_FLOAT_EQ(fill("Change"), 0.68f);
    EXPECT_TRUE(IsShown("Power/Less") && IsShown("Power/Bar/Stripes"));
}

TEST_F(Garage, TheStageShowsThePartAndTheTruckSettlesOnItsTyres) {
    Unlock({"WHE_Mud", "SUS_Armchair"});
    Enter();
    const Object& body = Shown().GetObject();
    const auto worn = [&](const char* path) { return body.FindChild(path)->Get<MeshRenderer>()->materials; };
    // The floor lies at height 0, so a tyre touches it when the wheel's centre is as high as its
    // radius.
    const auto expectOnTheFloor = [&] {
        for (const Ref<WheelController>& wheel : body.FindAllInChildren<WheelController>())
            EXPECT_NEAR(wheel->WheelPosition().y, wheel->Radius(), 0.01f);
    };
    EXPECT_TRUE(IsShown("Bonnet/Lid"));
    expectOnTheFloor();
    const float height = body.Position().y;
    EXPECT_NEAR(height, 0.07f, 0.01f);

    // A new category lifts the truck and lets it drop onto its springs. From a rest height of 0.07
    // it jumps to about 0.19, dips to about 0.04 and returns to 0.07.
    The<UIGarageCategories>().SelectCategory(Wheels, false);
    Frames();
    EXPECT_NEAR(body.Position().y, height + 0.12f, 0.01f);
    // Starts from the rest height, so only a dip below it can change the value. The 180 frames are
    // three seconds at sixty a second.
    float lowest = height;
    for (int frame = 0; frame < 180; ++frame, Frames())
        lowest = std::min(lowest, body.Position().y);
    EXPECT_NEAR(lowest, height - 0.03f, 0.01f);
    EXPECT_NEAR(body.Position().y, height, 1e-4f);
    EXPECT_FALSE(IsShown("Bonnet/Lid"));
    EXPECT_FLOAT_EQ(The<GarageCamera>().CameraDistance(), 10.2f);
    EXPECT_EQ(*worn("FrontLeft/Visual/Tyre").at(0)->properties.Find<float>("_Stencil"), 8);
    // While another category is in focus the body wears a second material, which goes when its
    // paint is chosen.
    EXPECT_EQ(worn("Model/Body").size(), 2u);

    Select("COL_Yellow");
    EXPECT_EQ(GarageManager::Instance()->GetSourceMaterial(worn("Model/Body").at(0))->Name(), "Paint/Yellow");
    EXPECT_EQ(worn("Model/Body").size(), 1u); // in its full colour
    // Yellow was only tried and never accepted, so on going to another category the body turns red
    // again.
    Select("SUS_Armchair");
    GarageManager::Instance()->SettleCar(false);
    Seconds(2);
    // The softer suspension carries the body higher, while the wheels have to stay on the floor.
    EXPECT_GT(body.Position().y, height + 0.01f);
    EXPECT_EQ(GarageManager::Instance()->GetSourceMaterial(worn("Model/Body").at(0))->Name(), "Paint/Red");
    expectOnTheFloor();
}

TEST_F(Garage, TheStickTurnsTheViewSoFarAndNoFurtherAndLetsItGoAgain) {
    Enter();
    const Object& eye = *The<GarageCamera>().GetObject().FindChild("Pivot/Camera");
    const Vec3 rest = eye.Forward();
    VirtualPlayer::SetAxis("GarageInput/CameraLookAround", {1, 0});
    Seconds(1);
    // The angle between two unit vectors, from radians to degrees. A full second of full stick
    // turns the view by 15 degrees and no more.
    EXPECT_NEAR(std::acos(Dot(eye.Forward(), rest)) * k_RadiansToDegrees, 15, 0.5f);
    VirtualPlayer::SetAxis("GarageInput/CameraLookAround", {0, 0});
    // With the stick released, the view is back where it was within 0.3 s.
    Seconds(0.3f);
    EXPECT_LT(Distance(eye.Forward(), rest), 0.001f);
    Leave();
}

TEST_F(Garage, AnotherBedTakesTheLoadOrLeavesItInTheDropZone) {
    Truck().GainMoney(680);
    Unlock({"BED_Big"});
    TestLoad::Pack("PKG_Coal", 3);
    Enter();
    Buy("BED_Big");
    Leave();
    // The three packages have moved over to the new bed.
    EXPECT_EQ(GeneralCargoController::GetPackagesOnTruck().size(), 3u);

    TestLoad::Pack("PKG_Eggs", 14);
    const Ref<Object> zone = Spawn(R"({"name": "Zone", "position": [0, 4.6, 22]})");
    Enter();
    GarageManager::Instance()->DroppedCargoZone = zone;
    // The fourteen packages do not go onto this bed. None stays on the truck: the whole load is
    // put down in the zone, not only what is too much.
    Select("BED_Small");
    Press("GarageInput/Accept");
    Press("PopupInput/Accept");
    Leave();
    Seconds(4);
    EXPECT_THAT(GeneralCargoController::GetPackagesOnTruck(), testing::IsEmpty());
    // Asserted because the loop below would check nothing if the list were empty.
    ASSERT_EQ(GeneralCargoController::GetAllDroppedPackages().size(), 14u);
    for (const auto& package : GeneralCargoController::GetAllDroppedPackages()) {
        // Putting the load down must not damage it, and it has to lie near the zone even after
        // four seconds.
        EXPECT_EQ(package->Health, 100);
        EXPECT_LT(Distance(package->RealPosition, zone->Position()), 3);
    }
}

TEST_F(Garage, AVisitThatIsEndedFromOutsideStillGivesTheTruckItsParts) {
    Truck().GainMoney(40);
    Enter();
    Buy("COL_Cream");
    // Leaves without the garage's own way out. No frame passes before the checks, so the truck
    // must get its parts and the stage go dark within this call.
    UIManager::SwitchCanvas(UIViewType::Gameplay);
    EXPECT_EQ(Truck().Configuration.BodyColor->Name(), "COL_Cream");
    EXPECT_FALSE(GarageManager::Instance()->GetObject().IsActive());
}

TEST_F(Garage, AnUnlockedPartIsAnnouncedWithItsPictureUnlessItWasBoughtMeanwhile) {
    Truck().UnlockCarPart("COL_Teal", true);
    Seconds(0.5f);
    EXPECT_EQ(TextOf("Default/Content/Plate/Message"), "Now in the garage - Cold Water Teal!");
    Press("PopupInput/Accept");
    AwaitDriving();

    // The part is bought first and its unlocking reported afterwards. By then it is no news, so no
    // message may open.
    Truck().GainMoney(900);
    EXPECT_TRUE(Truck().TryBuyCarPart(*CarPartsDatabase::GetCarPart("COL_Teal")));
    GeneralMediator::UpdateCarPartUnlocked("COL_Teal");
    EXPECT_FALSE(PopupManager::IsShowing());
}

TEST_F(Garage, AGiftThatFindsNoFreeSlotIsAnnouncedAndWaitsToBeFitted) {
    Unlock({"SKL_Boost", "SKL_Winch", "SKL_Radio"});
    // Fills all three slots, so the gift has nowhere to go by itself.
    Truck().ApplySkill(SkillSlot::Primary, "SKL_Boost");
    Truck().ApplySkill(SkillSlot::Secondary, "SKL_Winch");
    Truck().ApplySkill(SkillSlot::Tertiary, "SKL_Radio");
    Truck().UnlockCarPart("SKL_Duck", true);
    Seconds(0.5f);
    EXPECT_EQ(TextOf("Default/Content/Plate/Message"), "Now in the garage - The Duck!");
    Press("PopupInput/Accept");
    Enter();
    Select("SKL_Duck");
    // One comparison for two facts: the list stands on the gift, and the only label is Fit, so it
    // is owned but not fitted.
    EXPECT_EQ(The<UIGarageParts>().CurrentPartName() + Labels(), "SKL_DuckFit");
    Leave();
}

TEST(GarageBar, WarnsFromTheBordersOfItsRiskyRangesOn) {
    TestGame game;
    const Ref<Object> bar = game.Spawn(R"({"components": {"UIGarageParametersSlider": {
        "m_LowWarningIcon": "Low", "m_HighWarningIcon": "High", "m_HasLowRiskyRange": true, "m_HasHighRiskyRange": true}},
        "children": [{"name": "Low"}, {"name": "High"}]})");
    // One value on each side of both borders: 25 still warns and 26 does not, 75 does not yet and
    // 76 does.
    for (const float value : {25.0f, 26.0f, 75.0f, 76.0f}) {
        bar->Get<UIGarageParametersSlider>()->UpdateWarningIcons(value);
        EXPECT_EQ(bar->FindChild("Low")->IsActive(), value == 25) << value;
        EXPECT_EQ(bar->FindChild("High")->IsActive(), value == 76) << value;
    }
}

TEST_F(Garage, ItsSparePopUpsBuyAndGiveTheInputBack) {
    const auto spawn = [&](const char* popup, const char* buttons) {
        // Raw text for Format: doubled braces come out as single ones, and {0} puts the same name
        // on the object and on its action.
        constexpr const char* k_Button = R"({{"name": "{0}", "template": "interface/garage/Slot", "components": {{
            "UISkillSlotButton": null, "Button": null, "UIBuyCarPartButton": {{"m_TargetAction": "{0}",
            "m_TextLabel": "./Label", "m_BackgroundImage": "./Idle", "m_SelectedBackgroundImage": "./Chosen"}}}}}})";
        // All three buttons are made each time, but the pop-up uses only those named in its own
        // list.
        return Spawn(Format(
            R"({{"components": {{"{}": {{"m_ContentRect": ".", "m_Buttons": [{}]}}}}, "children": [{}, {}, {}]}})",
            popup, buttons, Format(k_Button, "BuyAndInstall"), Format(k_Button, "Buy"), Format(k_Button, "Back")));
    };
    Truck().GainMoney(80);
    Enter();
    const auto shop = spawn("UIBuyCarPartPopup", R"("BuyAndInstall", "Buy", "Back")")->Get<UIBuyCarPartPopup>();
    shop->Init(&Shown());
    // Yellow is bought and fitted by the choice already marked. For Cream one step down picks Buy
    // alone, so Yellow stays on the truck. Rust is not bought: the coins went on the first two,
    // and a message is left open.
    for (const char* paint : {"COL_Yellow", "COL_Cream", "COL_Rust"}) {
        shop->Show(paint);
        Seconds(0.5f);
        // Compared as a string, because two plain character pointers would be compared by address.
        if (paint == std::string("COL_Cream"))
            Press("PopupInput/SelectSouth");
        Press("PopupInput/Accept");
    }
    EXPECT_THAT(Stored().ReadyParts, testing::ElementsAre("COL_Yellow", "COL_Cream"));
    EXPECT_EQ(Stored().BodyColor, "COL_Yellow");
    EXPECT_TRUE(PopupManager::IsShowing());
    Press("PopupInput/Accept");

    const auto notice = spawn("UICargoExistPopup", R"("Back")")->Get<UICargoExistPopup>();
    notice->Init();
    notice->Show();
    Seconds(0.5f);
    Press("PopupInput/BackToGame");
    EXPECT_FALSE(notice->IsOpened());
    // Works only if the closed pop-ups have given the input back to the garage.
    Leave();
}

} // namespace
} // namespace test
