// Creatures that answer the horn or flee, and the guard that keeps the truck off them.
#include "engine/animation/Animator.h"
#include "game/world/creatures/EscapeFlight.h"
#include "game/world/creatures/NPCController.h"
#include "game/world/creatures/NPCHornReceiver.h"
#include "game/world/creatures/SimpleSplineAnimal.h"
#include "game/world/creatures/SplineAnimal.h"
#include "tests/game/truck/skills/SkillYard.h"

namespace test {
namespace {

class Creatures : public testing::Test {
protected:
    // The two frames after the release let the creatures see the horn go silent, so that a second
    // call counts as a new press.
    void Honk(float seconds = 0.1f) {
        yard.controls.horn = true;
        yard.Seconds(seconds);
        yard.controls.horn = false;
        yard.Frames(2);
    }
    // The action lists are spliced into the controller's fields as raw JSON. The zero
    // StartWithinBox keeps the sheep exactly where it is put, which the tests rely on when they
    // compare places. With a herd given, the sheep becomes its child.
    Ref<Object> Sheep(Vec3 at, std::string_view lists, Ref<Object> herd = {}) {
        return yard.Spawn(Format(R"({{"template": "life/Sheep", "position": [{}, {}, {}],
            "components": {{"NPCController": {{"StartWithinBox": [0, 0, 0], {}}}}}}})",
                                 at.x, at.y, at.z, lists),
                          herd);
    }

    SkillYard yard;
};

// Targets are offsets from where the sheep started: 5 m to the right here, 3 m to the left for the
// jump.
constexpr std::string_view k_StepsAside = R"("ActionsForSmallHorn": [{"Action": "RunTo", "Targets": [[5, 0, 0]]}])";
constexpr std::string_view k_JumpsAside = R"("ActionsForBigHorn": [{"Action": "JumpTo", "Targets": [[-3, 0, 0]]}])";

// Reach ends between z 19 and z 21. The straggler is further off than the sheep that stays put, so
// it can have heard the horn only through its herd. The deaf one is near enough but has no list
// for the small horn.
TEST_F(Creatures, TheHornReachesThoseInRangeAndAllOfAHerdThatIs) {
    const Ref<Object> herd = yard.Spawn(R"({"position": [0, 0, 19], "components": {"NPCHornReceiver": {}}})");
    int firstHorns = 0;
    herd->Get<NPCHornReceiver>()->OnFirstHorn.Subscribe([&] { ++firstHorns; });
    const auto near = Sheep({0, 0, 19}, k_StepsAside), far = Sheep({0, 0, 21}, k_StepsAside),
               straggler = Sheep({0, 0, 30}, k_StepsAside, herd), deaf = Sheep({0, 0, 15}, k_JumpsAside);
    Honk();
    // A second press must not raise OnFirstHorn again, nor send anyone further than the first one
    // did.
    Honk();
    yard.Seconds(1.5f);
    EXPECT_NEAR(near->Position().x, 5, 0.01f);
    EXPECT_GT(near->Forward().x, 0.99f);
    EXPECT_NEAR(straggler->Position().x, 5, 0.01f);
    EXPECT_EQ(far->Position().x, 0);
    EXPECT_EQ(deaf->Position().x, 0);
    EXPECT_EQ(firstHorns, 1);
}

// The big horn has to break off a run that is under way, so the first press is made with the small
// horn and checked by the gait before the other is fitted.
TEST_F(Creatures, TheBigHornCutsInAndIsAnsweredWithTheSmallListByWhoHasNoOther) {
    const auto both = Sheep({0, 0, 15}, Format("{}, {}", k_StepsAside, k_JumpsAside));
    Honk(0.4f);
    ASSERT_EQ(both->Get<Animator>()->Parameter("Gait"), 2);
    // Spawned after the small horn has sounded, so whatever moves this sheep is the big horn,
    // answered with the only list it has.
    const auto plain = Sheep({0, 0, 18}, k_StepsAside);
    yard.Fit({"SKL_BigHorn"});
    yard.Frames(2);
    Honk(0.3f);
    EXPECT_EQ(both->Get<Animator>()->Parameter("Gait"), 0);
    EXPECT_GT(both->Position().y, 1);
    yard.Seconds(2);
    // The run had already set off towards x 5, yet the jump lands at -3: its target counts from
    // the starting place and not from where it was cut in on.
    EXPECT_EQ(both->Position(), Vec3(-3, 0, 15));
    EXPECT_NEAR(plain->Position().x, 5, 0.01f);
}

// The Wait has no duration, so the run behind it never begins, however long the horn sounds.
TEST_F(Creatures, AWaitOfNothingEndsTheList) {
    const auto sheep = Sheep(
        {0, 0, 15}, R"("ActionsForSmallHorn": [{"Action": "Wait"}, {"Action": "RunTo", "Targets": [[5, 0, 0]]}])");
    Honk(1);
    EXPECT_EQ(sheep->Position().x, 0);
}

// Three sheep side by side block the width of the truck. The throttle stays down throughout, so
// both the stop and the later drive are the guard's doing.
TEST_F(Creatures, TheTruckStopsForWhoeverStandsInItsWayAndDrivesOnOnceTheHornHasClearedIt) {
    for (const float x : {-0.6f, 0.0f, 0.6f})
        Sheep({x, 0, 30}, R"("ActionsForSmallHorn": [{"Action": "RunTo", "Targets": [[5, 0, 0]]}])");
    const Object& truck = yard.car->GetObject();
    float least = 0;
    yard.controls.throttle = 1;
    // The condition never holds, so this runs the full 10 s and notes the lowest speed on the way.
    // That speed shows whether braking ever turned into reversing.
    yard.RunUntil(
        [&] {
            least = std::min(least, yard.car->CarRigidbody->Velocity().z);
            return false;
        },
        10);
    EXPECT_GT(least, -0.1f);
    EXPECT_GT(truck.Position().z, 22);
    // Leaves at least 2.8 m between the truck's origin and the sheep at z 30.
    EXPECT_LT(truck.Position().z, 27.2f);
    Honk();
    EXPECT_TRUE(yard.RunUntil([&] { return truck.Position().z > 40; }, 8));
}

// The sheep starts 4 m to the right of the truck. Its run ends at 4 - 4.5 = -0.5, inside the
// truck, and its jump at 4 - 8 = -4, so the way leads right through.
TEST_F(Creatures, AFleeingSheepPushesNoTruckAside) {
    const Object& truck = yard.car->GetObject();
    const Vec3 place = truck.Position();
    const auto sheep = Sheep({place.x + 4, 0, place.z},
                             R"("ActionsForSmallHorn": [{"Action": "RunTo", "Targets": [[-4.5, 0, 0]]},
                                                        {"Action": "JumpTo", "Targets": [[-8, 0, 0]]}])");
    Honk();
    yard.Seconds(3);
    EXPECT_LT(sheep->Position().x, place.x - 3);
    EXPECT_LT(Distance(truck.Position(), place), 0.1f);
}

// The hen has to stay for the whole 6 s of the horn and still be there 2.5 s after it. Only then
// may it return to where it was spawned.
TEST_F(Creatures, AHenStaysInItsRefugeForAsLongAsTheHornSounds) {
    const auto hen = yard.Spawn(R"({"template": "life/Hen", "position": [0, 0, 15],
        "children": [{"name": "Refuge", "position": [-6, 0, 0]}]})")
                         ->Get<SplineAnimal>();
    Honk(6);
    EXPECT_EQ(hen->State(), SplineAnimalState::InSafeZone);
    EXPECT_LT(hen->AnimalObject->Position().x, -4);
    yard.Seconds(2.5f);
    EXPECT_EQ(hen->State(), SplineAnimalState::InSafeZone);
    ASSERT_TRUE(yard.RunUntil([&] { return hen->State() == SplineAnimalState::Landed; }, 6));
    EXPECT_LT(Distance(hen->AnimalObject->Position(), Vec3(0, 0, 15)), 1);
}

// Startling the deer in every frame, on the way home too, must not make it jump back to the start
// of a route. At speed 10 a step may be 0.2 m. At 2000 the limit is 40 m, four times the route, so
// there it counts that the far end at 10 m is still reached and seen.
TEST_F(Creatures, ADeerComesHomeWithoutALeapHoweverItIsStartledAndHoweverShortTheWay) {
    for (const float speed : {10.0f, 2000.0f}) {
        const auto deer = yard.Spawn(R"({"template": "life/Deer", "position": [0, 0, 100], "children": [
            {"name": "Away", "components": {"SplineContainer": {"splines": [{"knots": [[0, 0, 0], [10, 0, 0]]}]}}},
            {"name": "Home", "components": {"SplineContainer": {"splines": [{"knots": [[10, 0, 0], [0, 0, 0]]}]}}}]})")
                              ->Get<SimpleSplineAnimal>();
        deer->SetBaseSpeed(speed);
        float x = 0, farthest = 0, longestStep = 0;
        do {
            deer->StartleAnimalNow();
            yard.Frames();
            // Has to come before the next line, which overwrites x with the new place.
            longestStep = std::max(longestStep, std::abs(deer->AnimalObject->Position().x - x));
            farthest = std::max(farthest, x = deer->AnimalObject->Position().x);
            // Ends the test if the deer never gets back to AtStart, as the loop has no other way
            // out.
            ASSERT_LT(Clock::GameTime(), 40) << "it is stuck";
        } while (deer->State() != RouteState::AtStart);
        EXPECT_NEAR(farthest, 10, 0.01f);
        EXPECT_NEAR(x, 0, 0.01f);
        EXPECT_LT(longestStep, speed / 50);
    }
}

// Nobody calls or honks here: the crow takes off by itself within 2 s, and has to end in the place
// and the animation that it began with.
TEST_F(Creatures, ACrowFliesOnceAndSitsDownAsItSat) {
    const auto crow = yard.Spawn(R"({"template": "life/Crow", "position": [-6, 0, 0]})")->Get<EscapeFlight>();
    yard.Seconds(2);
    EXPECT_GT(crow->movingObject->Position().y, 2.5f);
    ASSERT_TRUE(yard.RunUntil([&] { return !crow->isActivated; }, 15));
    EXPECT_TRUE(Near(crow->movingObject->Position(), Vec3(-6, 0, 0)));
    EXPECT_EQ(crow->animator->Parameter("Flight"), 0);
}

} // namespace
} // namespace test
