/*
 * Exercises engine, clutch, transmission, differentials and handbrake, mostly by driving a whole
 * truck and in two tests by calling one component's arithmetic directly. Driving tests change
 * settings on a fresh TestTrack, hold pedals through Controls() and wait with Seconds or RunUntil
 * for a state such as a running engine or a gear. FlyingStart spares a test the starter when the
 * start isn't its subject. Tables of cases hold inputs beside the expected results, and a new
 * track for each driving case keeps one from affecting the next.
 */
#include "engine/scene/Validation.h"
#include "game/vehicle/Brakes.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

TEST(Engine, StartsOnlyWhenTheThrottleIsHeld) {
    TestTrack track;
    // Long enough to release the throttle in the middle: at 0.5 s the attempt is pending, and
    // after the release it has to lapse instead of cranking later.
    track.Engine().starterDelay = 1;
    track.Controls().throttle = 1;
    track.Seconds(0.5f);
    EXPECT_TRUE(track.Engine().IsStartAttempt);
    track.Controls().throttle = 0;
    track.Seconds(2);
    EXPECT_FALSE(track.Engine().IsStartAttempt);
    EXPECT_FALSE(track.Engine().IsRunning());

    track.Controls().throttle = 1;
    // The delay counts from zero again after the aborted attempt, so the starter is due about 1 s
    // from here.
    EXPECT_TRUE(track.RunUntil([&] { return track.Engine().starterActive; }, 1.5f));
    EXPECT_TRUE(track.RunUntil([&] { return track.Engine().IsRunning(); }, 1));
}

TEST(Engine, StartsAfterATeleportInMidStart) {
    // Pointers to members let the same test interrupt both phases, the wait before cranking and
    // the cranking itself.
    for (bool EngineComponent::* phase : {&EngineComponent::IsStartAttempt, &EngineComponent::starterActive}) {
        TestTrack track;
        track.Controls().throttle = 1;
        ASSERT_TRUE(track.RunUntil([&] { return track.Engine().*phase; }));
        // Switching the truck off and on stands for the teleport; a phase flag left set here could
        // block the next start.
        track.truck->SetActive(false);
        track.truck->SetActive(true);
        track.Controls().throttle = 1;
        EXPECT_TRUE(track.RunUntil([&] { return track.vehicle->SpeedKmh() > 10; }, 4));
    }
}

TEST(Engine, StartsAfterATeleportCutOffTheStarterOfADisabledEngine) {
    TestTrack track;
    track.vehicle->DisableEngine();
    // Sets the starter going on an engine that is disabled, which the deactivation below then has
    // to cut off.
    track.Engine().StartEngine();
    track.truck->SetActive(false);
    track.truck->SetActive(true);
    EXPECT_FALSE(track.Engine().starterActive);
    track.Controls().throttle = 1;
    EXPECT_TRUE(track.RunUntil([&] { return track.vehicle->SpeedKmh() > 10; }, 4));
}

TEST(Engine, StopsOnceWhenWreckedAndRunsAgainWhenRepaired) {
    // Declared before the track so that it outlives the engine whose callback writes to it.
    int stops = 0;
    TestTrack track;
    track.Engine().onStop.Subscribe([&] { ++stops; });
    track.Engine().FlyingStart();
    track.Engine().SetDamage(1);
    track.Controls().throttle = 1;
    // The throttle is held for three seconds to show that a wrecked engine doesn't start again,
    // which would also add further stops to the count.
    track.Seconds(3);
    EXPECT_FALSE(track.Engine().IsRunning());
    EXPECT_EQ(stops, 1);

    track.vehicle->powertrain->Repair();
    // The throttle is still down from before, so the repair alone has to be enough for a new
    // start.
    EXPECT_TRUE(track.RunUntil([&] { return track.Engine().IsRunning(); }, 3));
}

TEST(Engine, TheRevLimiterCutsTheFuelForAWhile) {
    TestTrack track;
    // A manual gearbox stays in neutral until asked, so the engine revs up to the limiter without
    // having to move the truck.
    track.Gearbox().transmissionType = TransmissionShiftType::Manual;
    track.Engine().revLimiterCutoffDuration = 0.1f;
    track.Engine().FlyingStart();
    track.Controls().throttle = 1;
    ASSERT_TRUE(track.RunUntil([&] { return track.Engine().revLimiterActive; }, 2));
    // Allows the engine to overshoot the limit by about 5 percent in the step in which the limiter
    // cuts in.
    EXPECT_LE(track.Engine().OutputRPM(), 1.051f * track.Engine().revLimiterRPM);
    EXPECT_TRUE(track.RunUntil([&] { return !track.Engine().revLimiterActive; }, 0.5f));

    ASSERT_TRUE(track.RunUntil([&] { return track.Engine().revLimiterActive; }, 2));
    // Deactivated in the middle of a cut-off. The flag has to clear at once, or the fuel could
    // stay cut after the truck returns.
    track.truck->SetActive(false);
    EXPECT_FALSE(track.Engine().revLimiterActive);
}

TEST(Powertrain, OtherBuildsDriveToo) {
    for (const char* build : {R"("engine": {"engineType": "Electric"})",
                              R"("engine": {"forcedInduction": {"forcedInductionType": "Supercharger"}})",
                              R"("transmission": {"transmissionType": "CVT", "gears": [-5, 0, 0.3]})",
                              R"("transmission": {"allowUpshiftGearSkipping": true})"}) {
        SCOPED_TRACE(build);
        TestTrack track(
            {.changes = std::string(R"("components": {"VehicleController": {"powertrain": {)") + build + "}}}"});
        EXPECT_LT(track.AccelerateTo(40), 8);
    }
}

TEST(Powertrain, ALinkThatLeadsBackIsNamedAndRefused) {
    // Both parts lie upstream of the transmission, so linking its output to either would close a
    // loop in the chain.
    for (const std::string part : {"Engine", "Clutch"}) {
        TestTrack track({.changes = R"("components": {"VehicleController": {"powertrain": {"transmission": {
            "outputName": ")" + part +
                                    R"("}}}})"});
        track.Engine().FlyingStart();
        // Many steps pass here, yet each message is expected once. Refusing the link leaves the
        // output empty, which brings the second message.
        track.Seconds(0.2f);
        const std::string complaint = "\"Transmission\" can't drive \"" + part;
        EXPECT_EQ(track.log.Take(complaint), 1);
        EXPECT_EQ(track.log.Take("Transmission output is null."), 1);

        Validation validation;
        // Validation has to find the same loop from the settings; the log was emptied of it by
        // Take, so this one is new.
        track.vehicle->Validate(validation);
        EXPECT_THAT(track.log.TakeErrors(), testing::Contains(testing::HasSubstr(complaint)));
    }
}

TEST(Powertrain, SettingsOfZeroKeepTheNumbersFinite) {
    const std::function<void(TestTrack&)> neglects[] = {
        [](TestTrack& track) { track.Engine().revLimiterRPM = 0; },
        [](TestTrack& track) { track.Engine().maxPower = track.Engine().idleRPM = 0; },
        [](TestTrack& track) { track.Gearbox().finalGearRatio = track.Gearbox().shiftDuration = 0; },
        [](TestTrack& track) { track.vehicle->powertrain->clutch.engagementRange = 0; },
        [](TestTrack& track) { track.WheelAt(0).SetRadius(0); },
        [](TestTrack& track) { track.WheelAt(0).SetWidth(0); },
        [](TestTrack& track) { track.WheelAt(0).SetMaxLoad(0); },
        [](TestTrack& track) { track.WheelAt(0).SetSpringMaxLength(0); },
        [](TestTrack& track) {
            // Locks the differential and takes the mass from both wheels, so that any share worked
            // out from their inertia would meet a sum of zero.
            track.vehicle->powertrain->differentials[1]->DifferentialType = DifferentialComponent::Type::Locked;
            track.WheelAt(0).SetMass(0);
            track.WheelAt(1).SetMass(0);
        },
    };
    for (const auto& neglect : neglects) {
        // The position in the array names the failing case, as lambdas have no name to print.
        SCOPED_TRACE(&neglect - neglects);
        TestTrack track;
        track.Engine().FlyingStart();
        // Applied to a running engine, so that the zero arrives in the middle of the simulation
        // and not just at its start.
        neglect(track);
        track.Controls().throttle = track.Controls().steering = 1;
        track.Seconds(1);
        // A position that isn't a number fails here as well, since every comparison with NaN is
        // false.
        EXPECT_LT(Length(track.body->Position()), 20);
        // One sum checks both numbers: an infinity or NaN in either leaves it not finite.
        EXPECT_TRUE(std::isfinite(track.Engine().RPMPercent() + track.WheelAt(0).AngularVelocity()));
    }
}

TEST(Clutch, PassesTorqueUpToWhatItsEngagementCarries) {
    TestTrack track;
    ClutchComponent& clutch = track.vehicle->powertrain->clutch;
    // Emptied first, then given two keys that make engagement equal to the input, so the torque
    // limit is simply input times 500.
    clutch.engagementCurve = {};
    clutch.engagementCurve.AddKey({0, 0});
    clutch.engagementCurve.AddKey({1, 1});
    clutch.slipTorque = 500;
    // Torque passes unchanged up to the limit and keeps its sign. At 0.5 the limit is 250, so 100
    // passes whole, 400 becomes 250 and -400 becomes -250. An input of 0 transmits nothing, so 1
    // means fully closed.
    const struct {
        float pedal, torque, passed;
    } cases[] = {{0, 300, 0}, {0.5f, 100, 100}, {0.5f, 400, 250}, {0.5f, -400, -250}, {1, 400, 400}, {1, 900, 500}};
    for (const auto& [pedal, torque, passed] : cases) {
        clutch.clutchInput = pedal;
        clutch.ForwardStep(torque, 1, 0.02f);
        EXPECT_NEAR(clutch.outputTorque, passed, 0.01f) << pedal << " " << torque;
    }
}

TEST(Clutch, OpensInTheMiddleOfAShift) {
    TestTrack track;
    track.Gearbox().shiftDuration = 0.4f;
    track.Engine().FlyingStart();
    track.Controls().throttle = 1;
    const ClutchComponent& clutch = track.vehicle->powertrain->clutch;
    // The speed rules out the change out of neutral at the start and waits for one between driving
    // gears.
    ASSERT_TRUE(track.RunUntil([&] { return track.Gearbox().isShifting && track.vehicle->Speed() > 4; }));
    // The two limits add up to more than the 0.4 s of the shift: the clutch opens on the way and
    // is fully closed again about when the change ends.
    EXPECT_TRUE(track.RunUntil([&] { return clutch.Engagement() < 0.2f; }, 0.3f));
    EXPECT_TRUE(track.RunUntil([&] { return clutch.Engagement() == 1; }, 0.4f));
}

TEST(Transmission, AChangeTakesItsTimeAtEveryStepLength) {
    for (const float stepLength : {0.01f, 0.02f}) {
        TestTrack track({.stepLength = stepLength});
        track.Gearbox().transmissionType = TransmissionShiftType::Manual;
        track.Controls().shiftUp = true;
        track.Seconds(0.05f);
        ASSERT_EQ(track.Gearbox().Gear(), 1) << "out of neutral takes no time";

        const float start = Clock::GameTime();
        track.Gearbox().ShiftInto(2);
        track.Gearbox().ShiftInto(3); // ignored in mid-change
        track.RunUntil([&] { return !track.Gearbox().isShifting; });
        // The tolerance is just over one step of 0.02 s, because the end of a change can be seen
        // only at a step.
        EXPECT_NEAR(Clock::GameTime() - start, track.Gearbox().shiftDuration, 0.021f);
        EXPECT_EQ(track.Gearbox().Gear(), 2);
    }
}

TEST(Transmission, ReverseCanNeedASecondPress) {
    TestTrack track;
    track.Gearbox().automaticTransmissionDNRShiftType = AutomaticTransmissionDNRShiftType::RepeatInput;
    track.AccelerateTo(20);
    track.Controls().brakes = 1;
    // Long enough to stop from 20 km/h and go on standing. Holding the same press ends in neutral,
    // and only releasing and pressing again selects reverse.
    track.Seconds(3);
    EXPECT_EQ(track.Gearbox().Gear(), 0);
    track.Controls().brakes = 0;
    track.Seconds(0.1f);
    track.Controls().brakes = 1;
    track.Seconds(0.1f);
    EXPECT_EQ(track.Gearbox().Gear(), -1);
}

TEST(Transmission, TheFirstPressReversesWhereTheThrottleMovedNothing) {
    const struct {
        bool isChanging;
        float throttle, brakes; // in between
    } cases[] = {{false, 0, 0}, {true, 0, 0}, {false, 1, 1}};
    // In between, the driver lets go of both pedals, does so during a change into second, or
    // presses both. None of these may cost the truck its reverse at the first press.
    for (const auto& [isChanging, throttle, brakes] : cases) {
        TestTrack track;
        track.Gearbox().automaticTransmissionDNRShiftType = AutomaticTransmissionDNRShiftType::RepeatInput;
        track.Engine().FlyingStart();
        // Pins the truck along its driving direction, so that a second of throttle selects first
        // gear without moving it.
        track.body->SetConstraints(Freeze::PositionZ);
        track.Controls().throttle = 1;
        track.Seconds(1);
        ASSERT_EQ(track.Gearbox().Gear(), 1);
        if (isChanging)
            track.Gearbox().ShiftInto(2);
        track.Controls().throttle = throttle;
        track.Controls().brakes = brakes;
        track.Seconds(0.04f);
        track.Controls().throttle = 0;
        track.Controls().brakes = 1;
        track.Seconds(0.3f);
        EXPECT_EQ(track.Gearbox().Gear(), -1) << isChanging << brakes;
    }
}

TEST(Transmission, TheFirstPressReversesAWedgedVehicleButBrakesOneThatSetsOffUphillOrRollsBack) {
    const struct {
        float before, after; // m/s, until something stops it, and then
        float pause;         // s, with neither pedal pressed
        int gear;
    } cases[] = {{1.5f, 0.6f, 0, -1}, {0, 0.6f, 0, 0}, {1.5f, -0.3f, 0, 0}, {1.5f, -0.3f, 0.15f, 0}};
    // The truck is made to move at `before`, is stopped for half a second, then moves at `after`.
    // Creeping at 0.6 after an earlier 1.5 counts as wedged and reverses at once. The same 0.6
    // with no earlier movement is a start uphill, and -0.3 is rolling back; both are braked into
    // neutral first.
    for (const auto& [before, after, pause, gear] : cases) {
        TestTrack track;
        track.Gearbox().automaticTransmissionDNRShiftType = AutomaticTransmissionDNRShiftType::RepeatInput;
        track.Engine().FlyingStart();
        track.body->SetConstraints(Freeze::PositionZ);
        const auto move = [&](float speed, float seconds) {
            for (float time = 0; time < seconds; time += 0.02f) {
                // Set anew every 0.02 s because the frozen axis, the drive and the brakes would
                // otherwise change the speed between steps.
                track.body->SetVelocity(k_Forward * speed);
                track.Seconds(0.02f);
            }
        };
        track.Controls().throttle = 1;
        move(before, 0.3f);
        move(0, 0.5f);
        move(after, 0.1f);
        // Without a pause the throttle stays down until after the brake is pressed, so the pedals
        // overlap. The move that follows then has zero seconds and does nothing.
        track.Controls().throttle = pause > 0 ? 0 : 1;
        move(after, pause);
        track.Controls().brakes = 1;
        move(after, 0.1f);
        track.Controls().throttle = 0;
        track.Seconds(0.3f);
        EXPECT_EQ(track.Gearbox().Gear(), gear) << before << " " << after << " " << pause;

        track.Controls().brakes = 0;
        track.Seconds(0.1f);
        track.Controls().brakes = 1;
        track.Seconds(0.3f);
        // Whatever the first press did, releasing and pressing again must end in reverse.
        EXPECT_EQ(track.Gearbox().Gear(), -1) << "at the second press";
    }
}

TEST(Differential, SplitsTorqueByItsRule) {
    using enum DifferentialComponent::Type;
    const struct {
        DifferentialComponent::Type type;
        float speedA, speedB, torqueA, torqueB;
    } cases[] = {
        {Open, 30, 10, 75, 25},       {LimitedSlip, 11, 9, 30, 70}, {LimitedSlip, 30, 0, 0, 100},
        {LimitedSlip, -1, 9, 75, 25}, {Locked, 10, 10, 50, 50},     {Locked, 30, 10, -250, 200},
    };
    for (const auto& each : cases) {
        DifferentialComponent differential;
        differential.DifferentialType = each.type;
        differential.biasAB = 0.25f;
        const auto split = differential.SplitBetween(100, {each.speedA, 1}, {each.speedB, 1}, 0.02f);
        EXPECT_NEAR(split.torqueA, each.torqueA, 0.01f) << ToText(each.type) << " " << each.speedA;
        EXPECT_NEAR(split.torqueB, each.torqueB, 0.01f) << ToText(each.type) << " " << each.speedA;
    }
}

TEST(Brakes, ALatchingHandbrakeTogglesWithEachPull) {
    TestTrack track;
    Brakes& brakes = *track.vehicle->brakes;
    brakes.handbrakeType = HandbrakeType::Latching;
    // Otherwise the brakes would hold the standing truck by themselves and hide whether the
    // handbrake does.
    brakes.brakeWhileIdle = false;
    // The hold changes when the lever goes up and stays as it is when the lever comes down, so two
    // pulls make one full cycle.
    for (const auto [lever, isHeld] : {std::pair{0.0f, false}, {1, true}, {0, true}, {1, false}, {0, false}}) {
        track.Controls().handbrake = lever;
        track.Seconds(0.1f);
        EXPECT_EQ(track.WheelAt(2).BrakeTorque() > 0, isHeld);
        // The handbrake acts on the rear, so a front wheel has to stay free throughout.
        EXPECT_EQ(track.WheelAt(0).BrakeTorque(), 0);
    }
}

} // namespace
} // namespace test
