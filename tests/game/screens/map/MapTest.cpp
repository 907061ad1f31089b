/*
 * Runs a game and checks the in-game map, its markers and the list of stops against the state of
 * the story and the truck. The Map fixture sends console commands or virtual input, lets time pass
 * and then reads the built MapInstance, so a test has to bring up a map before it asks where a
 * marker lies. Marker collection is compared as text and needs no open map. The plain tests at the
 * end start a game of their own for the phone list, the authoring components and the drag log.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/console/Console.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Sound.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/progression/content/ContentCollection.h"
#include "game/screens/map/EditorMapImage.h"
#include "game/screens/map/MapForBuild.h"
#include "game/screens/map/MapInstance.h"
#include "game/screens/map/MapMarkerCollector.h"
#include "game/screens/map/UIJournal_MapView.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/TestInterface.h"
#include "tests/support/TestJournal.h"
#include "tools/cook/Cookbook.h"

namespace test {
namespace {

using Marker = MapMarkerKind;
using testing::ElementsAre;

// GoogleTest constructs the fixture anew for each test, and with it the TestJournal base and an
// empty answer.
class Map : public testing::Test, public TestJournal {
protected:
    static Ref<ContentCollection> Content() { return ContentManager::ActiveInstance()->Content(); }
    static MapInstance& Built() { return *World::FindFirst<MapInstance>(); }
    // The marker has to exist, because the result of FindMarker is dereferenced at once. Where
    // absence is possible, the tests call FindMarker themselves.
    static Vec2 PlaceOf(MapMarkerKind kind, const char* id = "") {
        return Built().FindMarker(kind, id)->Rect()->CanvasPosition();
    }
    // Each entry ends in a space, the last one too, so expected strings must do the same. The
    // truck has no POI id and therefore reads "PlayerCar: ".
    static std::string Listed(const MapMarkerCollector::Markers& markers) {
        std::string text;
        for (const MapMarker& marker : markers)
            text += Format("{}{}:{} ", marker.SideMission ? "side " : "", marker.Kind, marker.PoiId);
        return text;
    }
    static std::string Collected() {
        return Listed(MapMarkerCollector::CollectForPreview(Content(), Logic().ActiveMission(), true));
    }

    // A command may still be working when Console::Run returns, so this waits for the console to
    // be idle and then 0.3 seconds more for the game to react.
    void Run(const std::string& command) {
        Console::Run(command);
        RunUntil([] { return !Console::IsBusy(); });
        Seconds(0.3f);
    }
    void TravelTo(const std::string& scene) {
        Run("scene " + scene);
        AwaitDriving();
    }
    void Close() {
        Press("MenuInput/BackToGame");
        AwaitDriving();
    }
    // Clearing the answer first keeps a row chosen in an earlier list from passing for the new
    // one. The callback holds this, so the fixture must outlive the popup.
    void ShowStops(std::vector<PopupListEntry> entries, int selected = -1) {
        answer.reset();
        PopupManager::ShowList(
            PopupLayout::FastTravelList, "Stops", std::move(entries), "Back", [this](int row) { answer = row; },
            selected);
        Seconds(0.5f);
    }

    // Stays empty until the list calls back. Backing out delivers -1, which is different from no
    // answer at all.
    std::optional<int> answer;
};

TEST_F(Map, MarkersAreTheRunningJobOrElseTheJobsToTakeAndTheServicesThatAreKnown) {
    const std::string garages = "Garage:Garage_Amber Garage:Garage_Harbour ";
    EXPECT_EQ(Collected(), "MissionFrom:POI_Teresa " + garages + "PlayerCar: ");
    StoryWalker::Take("POI_Teresa");
    EXPECT_EQ(Collected(), "MissionTo:Contractor_Ada " + garages + "PlayerCar: ");

    // Completing the chain up to this mission swaps the running job's MissionTo marker for the
    // MissionFrom markers of the jobs now on offer.
    Logic().ForceCompleteRevealChain(Mission("MISSION_01-003"));
    Logic().DiscoverFastTravel("Fast_travel_Mill");
    EXPECT_EQ(Collected(), "side MissionFrom:Windmill MissionFrom:Contractor_Ada FastTravel:Fast_travel_Mill " +
                               garages + "PlayerCar: ");
    // The collection for fast travel leaves out jobs and garages, though both are still in the
    // preview's text above.
    EXPECT_EQ(Listed(MapMarkerCollector::CollectForFastTravel(Content())), "FastTravel:Fast_travel_Mill PlayerCar: ");

    Logic().ForceCompleteRevealChain(Mission("MISSION_02-004"));
    Logic().GetMission("MISSION_02-004")->ForceComplete();
    Logic().RefreshLogic(false);
    // Splitting yields two pieces only if the separator occurs exactly once, so a second marker
    // for the same person would make three.
    EXPECT_EQ(Split(Collected(), "side MissionFrom:Contractor_Ada").size(), 2u)
        << "one for a talk that opens a job: " << Collected();

    DroppedPackagesController::SpawnAbandonedPackagesAtCar({GeneralCargoController::GetPackagesOnTruck()[0]}, nullptr);
    EXPECT_THAT(Collected(), testing::HasSubstr("DroppedPackage:PKG_Eggs"));
}

TEST_F(Map, FogHidesAValleyAndItsServicesButNotItsJobs) {
    Logic().ForceCompleteRevealChain(Mission("MISSION_03-001"));
    Open(UIJournalViewType::Map);
    EXPECT_TRUE(Built().FindMarker(Marker::MissionFrom, "Contractor_Bo"));
    EXPECT_FALSE(Built().FindMarker(Marker::Garage, "Garage_Harbour"));
    // ElementsAre compares order as well as names, so this pins the sequence of the active
    // children: the valley pictures first, then the fog, then the other markers.
    std::vector<std::string> layers;
    for (const Ref<Object>& child : Built().GetObject().Children())
        if (child->IsActive())
            layers.push_back(child->Name());
    EXPECT_THAT(layers, ElementsAre("AmberValley", "ColdWater", "Cave", "Fog_Markers", "Garage_Markers",
                                    "Scrapyard_Markers", "MissionFrom_Markers", "PlayerCar_Markers"));
    const Rect fog = World::FindObject("Fog_Markers/Fog")->Get<Rectangle>()->CanvasRect();
    const Rect valley = Built().GetObject().FindChild("ColdWater")->Get<Rectangle>()->CanvasRect();
    // Adding the distances of both corners checks position and size in one number: the fog has to
    // cover the valley's picture to within one canvas unit.
    EXPECT_LT(Distance(fog.min, valley.min) + Distance(fog.max, valley.max), 1);
}

// Read back through the recipe's own "map" line, and by the colour of the cooked picture.
TEST_F(Map, TheTruckIsMarkedWhereItStandsInEveryScene) {
    for (const LandRecipe& land : Cookbook(Folders::Project() / "content").ReadLands()) {
        if (!land.map)
            continue; // a road that nobody drives himself
        const LandRecipe::Map& frame = *land.map;
        TravelTo(frame.name);
        // Samples the road between 12% and 90% of its length. On a land reaching from 0 to 1000
        // the truck would be placed at 120, 300, 500, 700 and 900.
        for (const float share : {0.12f, 0.3f, 0.5f, 0.7f, 0.9f}) {
            Run(Format("Place Road {}", RoundToInt(Lerp(land.bounds.from, land.bounds.to, share))));
            Open(UIJournalViewType::Map);
            // The picture is the sheet if the map has one, otherwise the child named after the
            // scene. Both must carry the same sprite name.
            const Ref<Object> picture =
                Built().SheetRect() ? &Built().SheetRect()->GetObject() : Built().GetObject().FindChild(frame.name);
            EXPECT_EQ(picture->Get<Image>()->sprite->Name(), "Maps/" + frame.name);
            const Rect area = picture->Get<Rectangle>()->CanvasRect();
            // Turns the marker's place into shares of the picture, 0 at its minimum corner and 1
            // at its maximum, which makes the check independent of zoom and scroll.
            const Vec2 at = (PlaceOf(Marker::PlayerCar) - area.min) / area.Size();
            const Vec3 truck = PlayerCar::ActiveInstance()->GetObject().Position();
            // The picture's horizontal axis is world z. With a stretch from 0 to 400, a share of
            // 0.25 would mean z = 100.
            EXPECT_NEAR(Lerp(frame.stretch.from, frame.stretch.to, at.x), truck.z, 0.5f);
            // The vertical axis is world x and runs backwards: share 0 is xs.to and share 1 is
            // xs.from, hence the swapped arguments.
            EXPECT_NEAR(Lerp(frame.xs.to, frame.xs.from, at.y), truck.x, 0.5f);

            const Texture& texture = *picture->Get<Image>()->sprite->OwnTexture(k_Infinity);
            const Vec2i pixel = at * Vec2(texture.Width(), texture.Height());
            // Pixels take four bytes each and lie row by row, so this reads the first byte of the
            // pixel under the marker.
            EXPECT_GT(texture.Pixels()[4 * (pixel.y * texture.Width() + pixel.x)], 220) << frame.name << truck.z;
            Close();
        }
    }
}

TEST_F(Map, TheCaveLetsTheTruckInAfterTheFirstReminderAndOutAgain) {
    // Sets the truck down 10 units from the gate on the x axis, facing it, and drives for at most
    // 6 seconds. The result tells whether the scene began to be left. The throttle is let go in
    // either case, and the 3 seconds after it give a scene change time to finish before the caller
    // asks for the scene's name.
    const auto driveIn = [this] {
        const Vec3 mouth = World::FindObject("Land/Places/Gate_into_the_cave")->Position();
        CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), mouth + Vec3(10, 0.5f, 0),
                                            LookRotation({-1, 0, 0}), false);
        Press("Throttle", 1); // starts the engine
        VirtualPlayer::SetAxis("Throttle", {0.6f, 0});
        const bool leaves = RunUntil([]() -> bool { return QuorinSceneManager::IsLeavingScene; }, 6);
        VirtualPlayer::SetAxis("Throttle", {0, 0});
        Seconds(3);
        return leaves;
    };
    EXPECT_FALSE(driveIn());
    Logic().ForceCompleteRevealChain(Mission("MISSION_02-001"));
    // Enters the valley again after the story has moved on, so that the second attempt starts from
    // a newly loaded scene.
    TravelTo("AmberValley");
    ASSERT_TRUE(driveIn());
    EXPECT_EQ(Scenes::CurrentName(), "DeadLetters");
    // Uses Console::Run directly, since the fixture's Run would first wait for the console to fall
    // idle; here RunUntil watches for the scene change meanwhile.
    Console::Run("follow Road -30");
    EXPECT_TRUE(RunUntil([] { return Scenes::CurrentName() == "AmberValley"; }, 60));
    Seconds(1);
    EXPECT_NEAR(PlayerCar::ActiveInstance()->GetObject().Position().z, 408, 20);
}

TEST_F(Map, ZoomingClosesInOnTheTruckAndMovingEndsAtTheEdge) {
    Run("Place Road 700");
    Open(UIJournalViewType::Map);
    const Slider& zoom = *World::FindObject("Zoom/Slider")->Get<Slider>();
    const Rect view = World::FindObject("Content/Area")->Get<Rectangle>()->CanvasRect();
    EXPECT_EQ(zoom.Value(), 0);
    // Holding the key moves the slider by half its range per second: 1.5 seconds give 0.75. The
    // wait is 0.1 seconds longer, so that the press has ended.
    VirtualPlayer::Press("MenuInput/ZoomIn", 1.5f);
    Seconds(1.6f);
    EXPECT_NEAR(zoom.Value(), 0.75f, 0.02f);
    Run("click Zoom/In");
    EXPECT_EQ(zoom.Value(), 1);
    EXPECT_LT(Distance(PlaceOf(Marker::PlayerCar), view.Center()), 1);
    EXPECT_NEAR(Built().FindMarker(Marker::PlayerCar)->Rect()->CanvasRect().Size().x, 68, 0.01f);

    // Half a second moves the truck's marker about 475 units to the left, which is some 950 per
    // second.
    VirtualPlayer::SetAxis("MenuInput/AxisHorizontal", {1, 0});
    Seconds(0.5f);
    EXPECT_NEAR(PlaceOf(Marker::PlayerCar).x, view.Center().x - 475, 20);
    // Five more seconds at that speed would be about 4750 units, so the map must have stopped with
    // its right edge at the right edge of the view.
    Seconds(5);
    VirtualPlayer::SetAxis("MenuInput/AxisHorizontal", {0, 0});
    EXPECT_NEAR(Built().Get<Rectangle>()->CanvasRect().max.x, view.max.x, 20);
    const float before = PlaceOf(Marker::PlayerCar).x;
    // The pointer has to be over the map before the drag, which names only a distance. The marker
    // must follow for more than 250 of the 300 units.
    Run("point Content/Area");
    Run("drag 300 0");
    EXPECT_GT(PlaceOf(Marker::PlayerCar).x, before + 250);
    // One notch of the wheel takes a tenth off the full zoom.
    Run("wheel -1");
    EXPECT_FLOAT_EQ(zoom.Value(), 0.9f);

    VirtualPlayer::Press("MenuInput/BackToGame");
    Seconds(0.1f);
    VirtualPlayer::SetAxis("MenuInput/ZoomOut", {1, 0}); // the brake, for the road ahead
    Seconds(0.2f);
    EXPECT_FLOAT_EQ(zoom.Value(), 0.9f);
}

TEST_F(Map, MovingItTicksAsOftenAtEveryFrameRate) {
    for (const int frameRate : {30, 144}) {
        // The frame length is set before Restart so that the new run starts with it; the bubbles
        // then have to be read again before driving is possible.
        options.headlessFrameLength = 1.0 / frameRate;
        Restart();
        ReadAllBubbles();
        AwaitDriving();
        Open(UIJournalViewType::Map);
        VirtualPlayer::Press("MenuInput/ZoomIn", 2);
        Seconds(2.1f);
        // Created after the zooming has ended, so that only sounds from the moving are counted.
        SoundRecording recording;
        // Swings to and fro for four half seconds, which keeps the map from resting at an edge.
        // Ten ticks in these 2 seconds are five per second, whether a second has 30 frames or 144.
        for (const float side : {1, -1, 1, -1}) {
            VirtualPlayer::SetAxis("MenuInput/AxisHorizontal", {side, 0});
            Seconds(0.5f);
        }
        const auto isTick = [](const SoundStart& start) { return start.clip == "Sound/UIJournalNavigation"; };
        EXPECT_NEAR(std::ranges::count_if(recording.TakeStarts(), isTick), 10, 1) << frameRate;
    }
}

TEST_F(Map, TheListOfStopsSkipsWhatIsDisabledAndAnswersOnce) {
    const PopupListEntry on{"on"}, off{"off", false};
    // Traced: with no preference the first enabled row is taken, and a disabled preference of 3
    // falls back to row 2. SelectSouth from row 3 wraps and skips row 0 to reach 1; SelectNorth
    // from row 0 of eight wraps to 7. A list with nothing enabled ignores Accept and can only be
    // left, with -1.
    const struct {
        std::vector<PopupListEntry> entries;
        int preferred;
        std::vector<const char*> presses;
        int expected;
    } cases[] = {{{off, on, on}, -1, {"Accept"}, 1},
                 {{on, off, on, off}, 3, {"Accept"}, 2},
                 {{off, on, off, on}, 3, {"SelectSouth", "Accept"}, 1},
                 {{off, on}, 0, {"SelectNorth", "Accept"}, 1},
                 {{off}, 0, {"SelectNorth", "Accept", "ChooseEast"}, -1},
                 {std::vector(8, on), 0, {"SelectNorth", "Accept"}, 7}};
    for (const auto& it : cases) {
        ShowStops(it.entries, it.preferred);
        for (const char* action : it.presses)
            Press(Format("PopupInput/{}", action), 0.4f);
        EXPECT_EQ(answer, it.expected);
        AwaitDriving();
    }
    EXPECT_EQ(log.Take("cloned the last one"), 2);
    // None of these entries names a map POI, so no map may have been built for them, not even an
    // inactive one.
    EXPECT_FALSE(World::FindFirst<MapInstance>(Search::IncludeInactive));
}

TEST_F(Map, AStopIsPickedByItsPin) {
    const std::vector<PopupListEntry> stops{{"Mill", true, "Fast_travel_Mill"},
                                            {"Harbour", true, "Fast_travel_Harbour"}};
    // The stops are discovered before the list opens, so that its map has pins for them.
    for (const PopupListEntry& stop : stops)
        Logic().DiscoverFastTravel(stop.MapPoiId);
    ShowStops(stops);
    const Vec2 pin = PlaceOf(Marker::FastTravel, "Fast_travel_Harbour");
    Run("click FastTravelList/Content/Plate/Message");
    // Points 50 units beside the pin's own position, which must still count as the pin. Rows are
    // named from 1 but answered from 0, so ListRow-2 gives the answer 1.
    Run(Format("point {} {}", pin.x, pin.y + 50));
    EXPECT_TRUE(IsShown("ListRow-2/Chosen"));
    // Corners 0 and 1 form one end of the line and 2 and 3 the other. Their midpoints have to meet
    // the truck and the pin.
    const std::array<Vec2, 4> line = Built().GetObject().FindChild("Route")->Get<Rectangle>()->Corners();
    EXPECT_LT(Distance((line[0] + line[1]) / 2.0f, PlaceOf(Marker::PlayerCar)) +
                  Distance((line[2] + line[3]) / 2.0f, pin),
              1);
    // Without a target, the click lands where the pointer was left, on the pin.
    Run("click");
    EXPECT_EQ(answer, 1);
}

TEST(StopList, AFingerTapsTwice) {
    TestInterface game(Profile::Phone);
    std::optional<int> answer;
    PopupManager::ShowList(PopupLayout::FastTravelList, "Stops", {{"Mill"}, {"Harbour"}}, "Back",
                           [&](int row) { answer = row; });
    game.Seconds(0.5f);
    game.Do("tap ListRow-2");
    // The first tap only chooses the row; the callback has to wait for the second tap on the same
    // row.
    EXPECT_FALSE(answer);
    game.Do("tap ListRow-2");
    EXPECT_EQ(answer, 1);
}

TEST(MapAuthoring, PointsArePlottedAndWhatIsHiddenIsStripped) {
    TestGame game;
    const Ref<Object> map =
        game.Spawn(R"({"components": {"Image": {}, "EditorMapImage": {"Image": "."}, "MapForBuild": {}},
        "children": [{"name": "Kept", "children": [{"name": "Hidden", "active": false}]}]})");
    // The expected pixels fit a picture of 1000 units around (100, 0). The first coordinate runs
    // down the rows from 600 to -400 and the second along the columns from -500 to 500. So (600,
    // 0) lands in row 0, column 256, while (100, 1000) falls outside and is dropped.
    const EditorMapImage::PointLayer layers[] = {{{{600, 0}, {100, 1000}}, EditorMapImage::GetLayerColor(0)}};
    const EditorMapImage::Marker markers[] = {{{-400, 500}, EditorMapImage::GetLayerColor(8)}};
    map->Get<EditorMapImage>()->RenderToImage({100, 0}, layers, markers);
    const std::span<const uint8_t> pixels = map->Get<Image>()->texture->Pixels();
    // Each unpainted pixel has one byte of 51. Eight are painted: the point, and in the corner the
    // centre of the cross with two arms of 3.
    EXPECT_EQ(std::ranges::count(pixels, 51), 512 * 512 - 1 - 7) << "a point, and the quarter of a cross in a corner";
    EXPECT_EQ(pixels[4 * 256], 255);
    // Column 511, row 508 is the tip of the upward arm, three rows from the cross's centre in row
    // 511.
    EXPECT_EQ(pixels[4 * (511 + 512 * 508)], 255);

    // The inactive object is a grandchild, so the stripping has to go below the direct children.
    map->Get<MapForBuild>()->RemoveInactive();
    EXPECT_THAT(map->FindChild("Kept")->Children(), testing::IsEmpty());
}

TEST(MapAuthoring, ADragThatReachesTheMapCanBeLogged) {
    TestGame game;
    game.Spawn(R"({"components": {"UIJournal_MapView_MapController": {}}})");
    for (const char* moment : {"OnDragBegin", "OnDragEnd"}) {
        // Calls the handler by component and method name, so a renamed method would make this
        // fail.
        Console::Run(Format("call UIJournal_MapView_MapController.{}", moment));
        EXPECT_GE(game.log.Take(moment), 1);
    }
}

} // namespace
} // namespace test
