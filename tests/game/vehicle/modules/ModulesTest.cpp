/*
 * Drives a simulated truck with modules fitted through its JSON description and measures what they
 * do to speed, slip, brake torque, rotation or body constraints. A test builds a Fitted track,
 * sets Controls() or the body's velocity, lets time pass with Frames, Seconds or RunUntil, and
 * then reads the result. Modules act while time passes, so inputs have to be set before the clock
 * is advanced. Where an effect has no exact figure, as with slip or arcade yaw, the same manoeuvre
 * is run on a second track without the module and the two are compared.
 */
#include "game/vehicle/Brakes.h"
#include "game/vehicle/modules/ABSModule.h"
#include "game/vehicle/modules/AerodynamicsModule.h"
#include "game/vehicle/modules/ArcadeModule.h"
#include "game/vehicle/modules/CruiseControlModule.h"
#include "game/vehicle/modules/FlipOverModule.h"
#include "game/vehicle/modules/FuelModule.h"
#include "game/vehicle/modules/MetricsModule.h"
#include "game/vehicle/modules/NOSModule.h"
#include "game/vehicle/modules/SpeedLimiterModule.h"
#include "game/vehicle/modules/TCSModule.h"
#include "tests/support/TestTrack.h"

namespace test {

namespace {

struct Fitted : TestTrack {
    // Both arguments are pasted into JSON as text. The first becomes the members of the
    // "components" object; the second follows its closing brace, so it has to begin with a comma,
    // as in `, "children": [...]`.
    explicit Fitted(const std::string& components, const std::string& more = "")
        : TestTrack({.changes = R"("components": {)" + components + "}" + more}) {}

    template <class M>
    M& Module() const {
        // Neither the wrapper nor the module is checked here, so M has to be among the components
        // given to the constructor. The reference points into the truck and is good only as long
        // as the track lives.
        return *truck->Get<ModuleWrapperOf<M>>()->module;
    }
    void OnSnow() const {
        // The loop counts on four wheels, so it doesn't suit a truck rebuilt with two.
        for (int wheel = 0; wheel < 4; ++wheel)
            WheelAt(wheel).SetForcedTerrainIndex(6);
    }
    // Sliding sideways at this angle, with its nose to the right of where it goes.
    void Skid(float degrees) {
        // The surface comes first so that the run-up and the slide happen on the same grip. The
        // velocity is turned last, while the body keeps its heading: at 20 degrees, 60 km/h
        // becomes about 20.5 km/h sideways and 56.4 km/h forwards.
        OnSnow();
        AccelerateTo(60);
        body->SetVelocity(AngleAxis(-degrees, k_Up) * body->Velocity());
    }
    void LayOnRoof() {
        // The roll of 180 puts it upside down. The heading of 30 is there to be recognised later,
        // when a recovery has to bring the truck back without turning it.
        truck->SetPose({0, 2.1f, 0}, FromEuler(0, 30, 180));
        // Gives it time to drop and come to rest on the roof.
        Seconds(2);
    }
};

} // namespace

TEST(VehicleModules, PowerFactorsMultiplyAndLeaveWithTheirModules) {
    Fitted track(R"("SpeedLimiterModuleWrapper": {"module": {"speedLimit": 40, "speedUnits": "kmh"}},
                    "NOSModuleWrapper": {"module": {"nosSoundComponent": {"clips": ["Sound/Nitro"]}}})");
    NOSModule& nitrous = track.Module<NOSModule>();
    // Enabling it again must not register its power factor twice: a factor of 2 counted twice
    // would make the sum below 4.
    nitrous.VC_Enable(false); // a second time
    track.Controls().primarySkill = true;
    track.AccelerateTo(20);
    EXPECT_EQ(track.Engine().SumPowerModifiers(), 2);
    EXPECT_TRUE(nitrous.nosSoundComponent.IsPlaying());

    track.Controls().throttle = 1;
    const float charge = nitrous.charge;
    track.Seconds(5);
    // The limiter has to win over the nitrous: five seconds of full throttle still end at the
    // limit of 40.
    EXPECT_NEAR(track.vehicle->SpeedKmh(), 40, 2);
    // Half the charge in five seconds is 0.1 per second. The charge of 0.05 set further down
    // therefore lasts about half a second, well within the two seconds that follow it.
    EXPECT_NEAR(charge - nitrous.charge, 0.5f, 0.1f);

    // With the limiter gone its factor has to go too, or the truck would stay near 40 and miss the
    // 50 expected below.
    track.truck->Get<SpeedLimiterModuleWrapper>()->Destroy();
    nitrous.charge = 0.05f;
    track.Seconds(2);
    EXPECT_GT(track.vehicle->SpeedKmh(), 50);
    EXPECT_EQ(track.Engine().SumPowerModifiers(), 1);
    EXPECT_FALSE(nitrous.nosSoundComponent.IsPlaying());
}

TEST(VehicleModules, TractionControlAndAntiLockBrakesKeepTheSlipDown) {
    // Returns two means from a fresh track, x for the wheel spinning under throttle and y for it
    // braking, so that the runs share no state.
    const auto meanSlips = [](const std::string& components) {
        Fitted track(components);
        track.OnSnow();
        const auto meanSlip = [&] {
            float sum = 0;
            // The comma expression advances one frame after each sample, which spreads the 90
            // samples over 90 frames.
            for (int frame = 0; frame < 90; ++frame, track.Frames())
                sum += std::abs(track.WheelAt(0).LongitudinalSlip());
            return sum / 90;
        };
        track.AccelerateTo(5);
        track.Controls().throttle = 1;
        // Stored before the next run-up because meanSlip moves time on and measures whatever the
        // controls ask for at that moment.
        const float spinning = meanSlip();
        track.AccelerateTo(60);
        track.Controls().brakes = 1;
        return Vec2(spinning, meanSlip());
    };
    const Vec2 plain = meanSlips(""), aided = meanSlips(R"("TCSModuleWrapper": {}, "ABSModuleWrapper": {})");
    // The aids have to remove at least 30 percent: a plain mean of 0.5 would call for less than
    // 0.35.
    EXPECT_LT(aided.x, 0.7f * plain.x);
    EXPECT_LT(aided.y, 0.7f * plain.y);
}

TEST(VehicleModules, StabilityControlBrakesTheOuterSide) {
    Fitted track(R"("ESCModuleWrapper": {})");
    track.Skid(20);
    // A single frame, so that the slide is still close to its initial 20 degrees when the torque
    // is read.
    track.Frames();
    const float share = track.vehicle->powertrain->wheelGroups[0].brakeCoefficient;
    // Dividing by the group's brakeCoefficient undoes the axle's share of the braking. The first
    // 20 is the skid angle, and the product is 400, so 370 to 430 passes.
    EXPECT_NEAR(track.WheelAt(0).BrakeTorque() / share, 20 * 50 * 0.4f, 30);
    EXPECT_EQ(track.WheelAt(1).BrakeTorque(), 0);
}

TEST(VehicleModules, CruiseControlHoldsASpeedButNotAStandstill) {
    Fitted track(R"("CruiseControlModuleWrapper": {})");
    track.vehicle->input->autoSetInput = true;
    // Rolling backwards at 1 m/s, the truck has no forward speed to hold, so the request must not
    // leave cruise control active.
    track.body->SetVelocity({0, 0, -1});
    track.Controls().cruiseControl = true;
    track.Frames(3);
    EXPECT_FALSE(track.Module<CruiseControlModule>().cruiseControlActive);

    // Switched off for the run-up and on again before cruise control takes over, so that the
    // module may set the input itself.
    track.vehicle->input->autoSetInput = false;
    track.AccelerateTo(45);
    track.vehicle->input->autoSetInput = true;
    track.Controls().cruiseControl = true;
    track.OnSnow();
    track.Seconds(10);
    EXPECT_NEAR(track.vehicle->SpeedKmh(), 45, 4);
}

TEST(VehicleModules, ArcadeAssistsTurnInAndCatchADrift) {
    // Yields the yaw rate in rad/s, positive to the right, after six frames. Steering is applied
    // only after the skid is set up, so that it doesn't bend the run-up.
    const auto yawRate = [](const std::string& components, float steering, float skid) {
        Fitted track(components);
        track.Skid(skid);
        track.Controls().steering = steering;
        track.Frames(6);
        return track.body->AngularVelocity().y;
    };
    const std::string arcade = R"("ArcadeModuleWrapper": {})";
    EXPECT_GT(yawRate(arcade, 1, 0), yawRate("", 1, 0) + 0.03f);
    // The nose points 60 degrees to the right of the travel, so catching the drift means yawing
    // left, which makes the rate smaller than the plain truck's.
    EXPECT_LT(yawRate(arcade, 0, 60), yawRate("", 0, 60) - 0.1f);
}

TEST(VehicleModules, InTheAirControlsTurnAndTheAirPushes) {
    Fitted track(R"("AirSteerModuleWrapper": {}, "AerodynamicsModuleWrapper": {"module": {"simulateDownforce": true,
                    "maxDownforceSpeed": 20, "downforcePoints": [{"maxForce": 900, "position": [0, 0.73, 0.06]}]}})");
    track.truck->SetPosition({0, 100, 0});
    // Without gravity, vertical speed can come only from the downforce, and at this height no
    // wheel touches the ground.
    track.body->SetUsesGravity(false);
    track.Frames(10);
    track.body->SetVelocity({0, 0, 40});
    track.Seconds(0.5f);
    // Force times time over mass: 40 m/s is twice maxDownforceSpeed and the factor is its square,
    // 4, so the force isn't capped at maxForce. 4 * 900 * 0.5 / 1800 gives 1 m/s downwards.
    EXPECT_NEAR(track.body->Velocity().y, -4 * 900 * 0.5f / 1800, 0.06f);
    // The 1600 is 40 squared. The drag comes to about 875 N, which takes 0.24 m/s off in half a
    // second; so small a loss lets the sum treat the speed as constant.
    EXPECT_NEAR(track.body->Velocity().z, 40 - 0.6125f * 2.55f * 0.35f * 1600 * 0.5f / 1800, 0.02f);

    track.Controls().steering = track.Controls().brakes = 1;
    track.Seconds(0.1f);
    // Braking pitches the nose up, which is negative about x, and steering yaws it to the right,
    // which is positive about y.
    EXPECT_NEAR(track.body->AngularVelocity().x, -0.33f, 0.08f);
    EXPECT_NEAR(track.body->AngularVelocity().y, 0.31f, 0.08f);
}

TEST(VehicleModules, AnEmptyTankStopsTheEngineOnce) {
    // So small an amount that full throttle can empty the tank within the 30 seconds allowed
    // below.
    Fitted track(R"("FuelModuleWrapper": {"module": {"amount": 0.01}})");
    FuelModule& fuel = track.Module<FuelModule>();
    int warnings = 0;
    fuel.onOutOfFuel.Subscribe([&] { ++warnings; });
    track.Engine().FlyingStart();
    track.Seconds(1);
    // Litres per second times 3600 gives litres per hour; an idling engine should burn a tenth of
    // the hourly maximum.
    EXPECT_NEAR(fuel.ConsumptionLitersPerSecond() * 3600, 0.1f * fuel.maxConsumptionPerHour, 0.05f);

    track.AccelerateTo(30);
    EXPECT_THAT(fuel.ConsumptionLitersPer100Kilometers(), testing::AllOf(testing::Gt(2), testing::Lt(99.9f)));
    track.Controls().throttle = 1;
    EXPECT_TRUE(track.RunUntil([&] { return !fuel.HasFuel(); }, 30));
    track.Controls().throttle = 0;
    // The extra second with an empty tank is what would show the event being raised again in later
    // steps.
    track.Seconds(1);
    EXPECT_FALSE(track.Engine().IsRunning());
    EXPECT_EQ(warnings, 1);
}

TEST(VehicleModules, AVehicleOnItsRoofIsTurnedBackWhenAsked) {
    for (const std::string type : {"Instant", "Gradual"}) {
        // The raw string ends inside the quotes of flipOverType, so that each type can be spliced
        // in and the quote and braces closed after it.
        Fitted track(R"("FlipOverModuleWrapper": {"module": {"flipOverDuration": 2, "flipOverType": ")" + type +
                     "\"}}");
        track.LayOnRoof();
        track.Seconds(1);
        ASSERT_TRUE(track.Module<FlipOverModule>().flippedOver);
        track.Controls().flipOver = true;
        track.Seconds(6);
        EXPECT_TRUE(track.vehicle->IsFullyGrounded()) << type;
        // The recovery may roll the truck over but has to keep the heading of 30 it was laid down
        // with.
        EXPECT_NEAR(track.truck->Euler().y, 30, 5) << type;
        // A recovery may hold the body by its constraints; any left behind would keep the truck
        // from driving off.
        EXPECT_EQ(track.body->Constraints(), Freeze::None);
    }
}

TEST(VehicleModules, ARecoveryThatIsCutShortFreesTheBody) {
    for (const bool isDrivenInto : {false, true}) {
        Fitted track(
            R"("FlipOverModuleWrapper": {"module": {"flipOverType": "Gradual", "flipOverActivation": "Automatic"}})");
        track.LayOnRoof();
        // Constraints other than None are the sign that the recovery has begun and holds the body,
        // which is the moment to interrupt it.
        ASSERT_TRUE(track.RunUntil([&] { return track.body->Constraints() != Freeze::None; }));
        if (isDrivenInto) {
            track.truck->SetPosition(track.truck->Position() + 0.5f * k_Forward);
            track.Frames(2);
        } else {
            // No frame passes in this branch, so deactivating has to release the body at once,
            // whereas the shove above gets two frames to be noticed.
            track.truck->SetActive(false);
        }
        EXPECT_EQ(track.body->Constraints(), Freeze::None);
        EXPECT_LT(track.body->LinearDamping(), 1);
    }
}

TEST(VehicleModules, ARecoveryGoesOnWhileTheVehicleSlides) {
    Fitted track(R"("FlipOverModuleWrapper": {"module": {"flipOverType": "Gradual", "flipOverActivation": "Automatic",
        "flipOverDuration": 1, "holdsPosition": false}})");
    track.truck->SetPose({0, 1.6f, 0}, FromEuler(0, 0, 180));
    track.body->SetVelocity(30.0f * k_Right);
    EXPECT_TRUE(track.RunUntil(
        [&] {
            // This runs each time RunUntil asks, so the damping is wiped again and again and the
            // recovery can't depend on it to bring the body to rest.
            track.body->SetLinearDamping(0); // as the ground does
            // An upward component of 0.9 is a tilt of about 26 degrees, close enough to upright to
            // count as turned back.
            return track.truck->Up().y > 0.9f;
        },
        2.5f));
}

TEST(VehicleModules, MetricsCountTrueMetresAndEndADrift) {
    Fitted track(R"("MetricsModuleWrapper": {})");
    const MetricsModule& metrics = track.Module<MetricsModule>();
    track.Skid(0);
    // The run is straight along z, so the position itself is the distance in metres.
    EXPECT_NEAR(metrics.odometer.value, track.body->Position().z, 0.5f);
    EXPECT_NEAR(metrics.topSpeed.value, 60 / 3.6f, 0.3f);
    EXPECT_EQ(metrics.continousDriftTime.value, 0);

    // Mostly sideways: 12 across and 5 forwards is an angle of about 67 degrees, which has to
    // count as drifting.
    track.body->SetVelocity({12, 0, 5});
    track.Seconds(0.5f);
    EXPECT_NEAR(metrics.continousDriftTime.value, 0.5f, 0.05f);
    track.Seconds(4);
    // By now the slide has ended: the running time falls back to zero while the total keeps the
    // half second.
    EXPECT_EQ(metrics.continousDriftTime.value, 0);
    EXPECT_GT(metrics.totalDriftTime.value, 0.45f);
}

TEST(VehicleModules, BonesFollowTheirTargets) {
    Fitted track(
        R"("RiggingModuleWrapper": {"module": {"bones": [
                     {"thisTransform": "./Strut", "targetTransform": "./A", "lookAtTarget": true, "stretchToTarget": true},
                     {"thisTransform": "./Axle", "targetTransform": "./A", "targetTransformB": "./B", "doubleSided": true}]}})",
        R"(, "children": [{"name": "Strut"}, {"name": "Axle"}, {"name": "A", "position": [0, 0, 1]}, {"name": "B"}])");
    // The target moves from 1 m ahead to 3 m to the side, so the strut has to turn by 90 degrees
    // and grow to three times its length for its tip to land on A.
    track.truck->FindChild("A")->SetLocalPosition({3, 0, 0});
    track.Frames();
    const Object &strut = *track.truck->FindChild("Strut"), &axle = *track.truck->FindChild("Axle");
    EXPECT_NEAR(Distance(strut.PointToWorld(k_Forward), track.truck->FindChild("A")->Position()), 0, 1e-4f);
    // Halfway between A at 3 and B at 0; being double-sided, the axle sits in the middle and
    // points at A.
    EXPECT_NEAR(axle.LocalPosition().x, 1.5f, 1e-4f);
    EXPECT_NEAR(axle.Forward().x, 1, 1e-3f);
}

TEST(VehicleModules, ATwoWheelerStaysUpAndLeansIntoABend) {
    // Turns the truck into a two-wheeler: the right wheels and the main collider are switched off,
    // the left ones move to the centre line, and the transmission drives the rear wheel without a
    // differential. The lean curve is 15 at both ends, so the expected angle doesn't depend on
    // speed.
    Fitted track(R"("MotorcycleModuleWrapper": {"module": {"maxLeanAngle": [[0, 15], [90, 15]]}},
                    "RigidBody": {"mass": 300, "centerOfMass": [0, 0.4, 0], "inertiaTensor": [200, 200, 60]},
                    "VehicleController": {"steering": {"maximumSteerAngle": 6}, "powertrain": {
                        "engine": {"maxPower": 20}, "transmission": {"outputName": "Rear"}, "differentials": [],
                        "wheels": [{"name": "Front", "wheelInterface": "./FrontLeft"},
                                   {"name": "Rear", "wheelInterface": "./RearLeft", "wheelGroupSelector": {"index": 1}}]}})",
                 R"(, "children": [{"name": "FrontRight", "active": false}, {"name": "RearRight", "active": false},
                    {"name": "MAINCollider", "active": false},
                    {"name": "FrontLeft", "position": [0, 0.5, 0.8], "components": {"WheelController": {
                        "spring": {"maxForce": 5000}, "damper": {"bumpRate": 1500, "reboundRate": 1500}}}},
                    {"name": "RearLeft", "position": [0, 0.5, -0.8], "components": {"WheelController": {
                        "spring": {"maxForce": 5000}, "damper": {"bumpRate": 1500, "reboundRate": 1500}}}}])");
    // A sideways tip of 0.5 rad/s that the module has to damp out; the 0.99 below allows a tilt of
    // about 8 degrees.
    track.body->SetAngularVelocity({0, 0, 0.5f});
    track.Seconds(3);
    track.AccelerateTo(30);
    EXPECT_GT(track.truck->Up().y, 0.99f);
    track.Controls().steering = 1;
    track.Seconds(3);
    // DeltaAngle wraps the roll, so a lean to the right gives 15 whether it is reported as -15 or
    // 345.
    EXPECT_NEAR(DeltaAngle(track.truck->Euler().z, 0), 15, 4);
}

} // namespace test
