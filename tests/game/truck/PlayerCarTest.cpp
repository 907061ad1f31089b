/*
 * Tests the player's truck, mostly on a yard that provides the car, the vehicle beneath it and a
 * set of controls. A typical test fits parts, brings the truck to a speed, changes the controls
 * and then runs until a condition holds or time is up. Covered are the numbers that parts produce,
 * braking and gears, skills, behaviour in the air and in mud, sticky tyres and teleporting.
 * Controls stay as set until they are replaced, so a test that wants the truck to coast must empty
 * them after driving off.
 */
#include "game/foundation/GameplayMediator.h"
#include "game/foundation/GeneralMediator.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/driving/CarBrain.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/vehicle/wheel/WheelController.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestTrack.h"
#include "tests/support/TestYard.h"

namespace test {

namespace {

WheelController& FrontLeft(const TestYard& yard) {
    return *yard.vehicle->powertrain->wheels[0]->wheelInterface.As<WheelController>();
}

void DriveOff(TestYard& yard, float kmh) {
    // Leaves the throttle fully down for the caller. If the speed isn't reached, the assertion
    // leaves only this function, and the test goes on.
    yard.TakeControls();
    yard.vehicle->powertrain->engine.FlyingStart();
    yard.controls.throttle = 1;
    ASSERT_TRUE(yard.RunUntil([&] { return yard.vehicle->SpeedKmh() > kmh; }));
}

// An effect whose strength, damping and pull the tests set directly, while its scales are fixed.
// Strength 0 also makes it inactive, though it stays equipped.
struct Glue : Entity, IStickyTiresEffect {
    float EffectFactor() const override { return factor; }
    bool IsEffectActive() const override { return factor > 0; }
    bool IsEquipped() const override { return true; }
    float SkyhookDamping() const override { return damping; }
    float ReachTravelScale() const override { return 3; }
    float ReachExtensionSpeedScale() const override { return 0.5f; }
    float ReachPullStiffness() const override { return pull; }
    float SteerAngleScale() const override { return -1; }
    float factor = 0, damping = 4000, pull = 15000;
};

} // namespace

TEST(CarParameters, CombineByTheirRules) {
    BaseCarSettings a, b;
    const std::array<Ref<BaseCarSettings>, 3> parts{&a, nullptr, &b};
    a.CargoProtection = b.CargoProtection = 0.8f;
    // High protection on two parts stops at 0.1 and doesn't reach zero, and the negative values
    // below stop at 4. The empty slot between the parts must be skipped.
    EXPECT_NEAR(CarParametersSetup(parts).CargoImpactMultiplier(), 0.1f, 1e-6f);
    a.CargoProtection = b.CargoProtection = -2;
    EXPECT_EQ(CarParametersSetup(parts).CargoImpactMultiplier(), 4);

    a.PowerReductionSpeedStart = 10;
    a.EngineSpeedPowerReduction = 0.5f;
    const struct {
        // In the range from 10 to 20 with a reduction of 0.5, speed 15 is halfway and loses 0.25.
        // Where start and end are both 10 there is no range to divide by, and the share drops at
        // once past 10.
        float end, speed, share;
    } fades[] = {{20, 10, 1}, {20, 15, 0.75f}, {20, 30, 0.5f}, {10, 10, 1}, {10, 10.1f, 0.5f}};
    for (const auto& [end, speed, share] : fades) {
        b.PowerReductionSpeedEnd = end;
        EXPECT_EQ(CarParametersSetup(parts).PowerShareAt(speed), share) << end << " " << speed;
    }
}

TEST(PlayerCar, TakesItsNumbersFromThePartsHoweverOftenTheyAreFitted) {
    TestYard yard;
    yard.Fit({"BOD_Square"});
    // The body comes from the first call and has to last through the second. The 650 / 7 below is
    // a mean over all seven parts.
    yard.Fit({"ENG_Ferry", "SUS_Armchair", "WHE_Mud", "BRA_Drum", "STE_Exact", "BED_Big"});
    EXPECT_FLOAT_EQ(yard.vehicle->powertrain->engine.maxPower, 152 * 1.36f);
    EXPECT_FLOAT_EQ(yard.car->CarRigidbody->Mass(), 1980);
    EXPECT_FLOAT_EQ(FrontLeft(yard).SpringMaxForce(), 16000 * 1.05f);
    EXPECT_FLOAT_EQ(FrontLeft(yard).SpringMaxLength(), 0.33f);
    EXPECT_FLOAT_EQ(FrontLeft(yard).DamperBumpRate(), 5760 / 1.25f);
    EXPECT_FLOAT_EQ(FrontLeft(yard).LateralFrictionGrip(), 1.15f * 0.977f);
    EXPECT_FLOAT_EQ(yard.vehicle->steering->maximumSteerAngle, 52.5f);
    EXPECT_FLOAT_EQ(yard.vehicle->brakes->maxTorque, 20000);
    EXPECT_FLOAT_EQ(yard.vehicle->brakes->actuationTime, 0.18f);
    EXPECT_FLOAT_EQ(yard.vehicle->OverallUpgradeLevel, 650 / 7.0f);
}

TEST(PlayerCar, WithoutPartsDrivesLikeTheBareVehicle) {
    const float bareSeconds = TestTrack().AccelerateTo(60);

    TestYard yard;
    // The saved set names only a cargo space, so the truck loads without the other parts.
    Prefs::SetString("PlayerDataLoader", R"({"CargoSpace": "BED_Small"})");
    yard.Reload();
    yard.Seconds(2);
    EXPECT_NEAR(yard.car->GetObject().Position().y, 0.07f, 0.005f);
    const float start = Clock::GameTime();
    DriveOff(yard, 60);
    EXPECT_NEAR(Clock::GameTime() - start, bareSeconds, 0.15f);
}

TEST(PlayerCar, AllocatesNothingWhileItCruises) {
    TestYard yard;
    DriveOff(yard, 60);
    yard.Seconds(45); // until the first tracks have faded, and every noise has been heard
    const AllocationCount allocations;
    yard.Seconds(10);
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST(PlayerCar, ABrainDrivesIt) {
    struct FlatOut : CarBrain {
        void SimulateInput(VehicleController& controller) override { controller.input->SetThrottle(1); }
    };
    TestYard yard;
    yard.vehicle->input->autoSetInput = false;
    yard.car->AutoBrain = yard.car->GetObject().Add<FlatOut>();
    EXPECT_TRUE(yard.RunUntil([&] { return yard.vehicle->SpeedKmh() > 30; }));
}

TEST(PlayerCar, LatchesTheHandbrakeAndCountsForcedBraking) {
    TestYard yard;
    DriveOff(yard, 20);
    EXPECT_FALSE(yard.car->HandbrakeActive());
    yard.controls = {.handbrake = 1};
    EXPECT_TRUE(yard.RunUntil([&] { return yard.car->HandbrakeLocked(); }));
    yard.controls = {};
    yard.Seconds(1);
    EXPECT_TRUE(yard.car->HandbrakeActive());

    yard.controls.throttle = 1;
    // Two requests need two releases. After the first release the truck still stands with the
    // throttle down, though the throttle has already undone the handbrake's latch.
    yard.car->ForceBraking();
    yard.car->ForceBraking();
    yard.car->ReleaseForcedBraking();
    yard.Seconds(2);
    EXPECT_FALSE(yard.car->HandbrakeLocked());
    EXPECT_LT(yard.vehicle->Speed(), 0.5f);
    yard.car->ReleaseForcedBraking();
    yard.Seconds(3);
    EXPECT_GT(yard.vehicle->SpeedKmh(), 10);
}

TEST(PlayerCar, StandsWhileTheBrakeStaysDownAndReversesWhenItIsPressedAnew) {
    TestYard yard;
    DriveOff(yard, 20);
    yard.controls = {.brakes = 1};
    ASSERT_TRUE(yard.RunUntil([&] { return yard.vehicle->Speed() < 0.1f; }));
    // The brake is still held. The same pedal reverses only after it has been let go and pressed
    // again, as the next lines do.
    EXPECT_FALSE(yard.RunUntil([&] { return yard.vehicle->Speed() > 0.3f; }, 5));
    yard.controls = {};
    yard.Seconds(0.2f);
    yard.controls = {.brakes = 1};
    EXPECT_TRUE(yard.RunUntil([&] { return yard.vehicle->SpeedSigned() < -1; }, 3));
}

TEST(PlayerCar, OnAHillOnlyItsHandbrakeHoldsIt) {
    // The box's centre is 1 below the object and its height is 2, so its upper face runs through
    // the object's position.
    TestYard yard(R"(, {"name": "Hill", "rotation": [12, 0, 0], "position": [0, 0, 500],
                       "components": {"BoxCollider": {"center": [0, -1, 0], "size": [100, 2, 400]}}})");
    const Quat downhill = AngleAxis(12, k_Right);
    for (const bool pullsHandbrake : {true, false}) {
        DriveOff(yard, 10);
        // Facing down the slope, 100 up from its middle and 0.1 above the surface, so there is
        // room to roll.
        yard.car->TeleportTo(Vec3(0, 0, 500) + downhill * Vec3(0, 0.1f, -100), downhill);
        // Pulled for 0.3 s only, so what holds afterwards is the latch. The second round starts
        // with that latch on, and the throttle in DriveOff undoes it.
        yard.controls = {.handbrake = pullsHandbrake ? 1.0f : 0.0f};
        yard.Seconds(0.3f);
        yard.controls = {};
        const Vec3 start = yard.car->GetObject().Position();
        yard.Seconds(10);
        EXPECT_EQ(Distance(yard.car->GetObject().Position(), start) < 0.3f, pullsHandbrake);
    }
}

TEST(PlayerCar, ForcedBrakingEndsInNeutralAndStaysThere) {
    // The longer frame makes whatever runs once a frame react up to four times as late.
    for (const double frameLength : {1 / 60.0, 1 / 15.0}) {
        TestYard yard;
        yard.options.headlessFrameLength = frameLength;
        yard.Restart();
        yard.Reload();
        DriveOff(yard, 20);
        yard.car->ForceBraking();
        yard.Seconds(2);
        // The throttle is still down, yet for 3 s the truck may neither leave gear 0 nor move.
        EXPECT_FALSE(yard.RunUntil([&] { return yard.car->GearNumber != 0 || yard.vehicle->Speed() > 0.1f; }, 3));
    }
}

TEST(PlayerCar, KeepsItsTailLightsOverATeleport) {
    TestYard yard;
    const LightsMananger& lights = yard.vehicle->effectsManager->lightsManager;
    CarTeleporter::TeleportToWithOffset(*yard.car, {0, 0, 10}, {}, true);
    EXPECT_TRUE(lights.tailLights.On());
    CarTeleporter::TeleportToWithOffset(*yard.car, {0, 0, 20}, {}, false);
    EXPECT_TRUE(lights.tailLights.On());
}

TEST(PlayerCar, KeepsAPressThatBeganAsAnInteractionFromTheSkills) {
    TestYard yard;
    yard.TakeControls();
    std::optional<bool> request;
    GameplayMediator::SkillInputDetected.Subscribe(yard.car.Get(), [&](SkillSlot slot, bool isActive) {
        if (slot == SkillSlot::Primary)
            request = isActive;
    });
    const auto requestWhen = [&](bool isPressed, bool isClaimed) {
        yard.controls.primarySkill = isPressed;
        // Copies the flag, because the function is kept after this call has returned.
        PlayerCar::PrimarySkillSuppressor = [=] { return isClaimed; };
        yard.Frames(3);
        return request;
    };
    EXPECT_EQ(requestWhen(true, false), std::nullopt); // the engine is off
    yard.vehicle->powertrain->engine.FlyingStart();
    EXPECT_EQ(requestWhen(true, true), false);
    // The claim is gone, but the button has been down since it was made, so this press stays lost
    // to the skill. Only letting go and pressing again, as the next two lines do, gives true.
    EXPECT_EQ(requestWhen(true, false), false);
    EXPECT_EQ(requestWhen(false, false), false);
    EXPECT_EQ(requestWhen(true, false), true);
    PlayerCar::SkillInputSuppressed = true;
    EXPECT_EQ(requestWhen(true, false), false);
}

TEST(PlayerCar, ShowsTheArrowsOfTheWayItWillGo) {
    TestYard yard;
    yard.TakeControls();
    const auto shown = [&] {
        yard.Frames(4);
        std::string names;
        for (const Ref<Object>& group : yard.car->GetObject().FindChild("Arrows")->Children())
            names += group->FindChild("Shape")->IsActive() ? group->Name() : "";
        return names;
    };
    yard.controls.steering = -1;
    EXPECT_EQ(shown(), "");
    GeneralMediator::UpdateDrivingAssist(true);
    EXPECT_EQ(shown(), "FL");
    // Braking while the truck stands means reverse, hence the arrow at the back right.
    yard.controls = {.steering = 1, .brakes = 1};
    EXPECT_EQ(shown(), "BR");
    GeneralMediator::UpdateDrivingAssist(false);
    EXPECT_EQ(shown(), "");
}

TEST(PlayerCar, LevelsItselfInTheAirOnlyWhileItTravels) {
    for (const float speed : {0.0f, 10.0f}) {
        TestYard yard;
        yard.Fit({"SUS_Armchair"}); // which doesn't sway
        // High enough for the whole 2 s: free fall covers about 20 of the 60 in that time.
        yard.car->TeleportTo({0, 60, 0}, FromEuler(0, 0, 30));
        yard.car->CarRigidbody->SetVelocity({0, 0, speed});
        yard.Seconds(2);
        EXPECT_NEAR(Angle(yard.car->GetObject().Up(), k_Up), speed > 0 ? 0 : 30, 4) << speed;
    }
}

TEST(PlayerCar, SwaysAtSpeedUnlessItsSuspensionIsGood) {
    const struct {
        std::string suspension;
        float kmh;
        bool sways;
    } cases[] = {{"SUS_Cart", 70, true}, {"SUS_Cart", 15, false}, {"SUS_Armchair", 70, false}};
    for (const auto& [suspension, kmh, sways] : cases) {
        TestYard yard;
        yard.Fit({"ENG_Ferry", suspension});
        DriveOff(yard, kmh);
        yard.controls = {};
        float roll = 0;
        // Takes the strongest roll rate in 120 frames, because a swaying body passes through zero
        // again and again.
        for (int frame = 0; frame < 120; ++frame) {
            yard.Frames();
            roll = std::max(roll, std::abs(yard.car->CarRigidbody->AngularVelocity().z));
        }
        EXPECT_EQ(roll > 0.03f, sways) << suspension << " at " << kmh << ": " << roll;
    }
}

TEST(PlayerCar, SqueaksWhenItsNoseDivesUnderBraking) {
    for (const float brakes : {0.0f, 1.0f}) {
        TestYard yard;
        DriveOff(yard, 25);
        const SqueakComponent& squeak = yard.vehicle->soundManager->squeakComponent;
        yard.controls = {.throttle = 0.3f};
        // A squeak left over from driving off would be taken for one caused by the brake.
        ASSERT_TRUE(yard.RunUntil([&] { return !squeak.IsPlaying(); }));
        yard.controls = {.brakes = brakes};
        EXPECT_EQ(yard.RunUntil([&] { return squeak.IsPlaying(); }, 0.6f), brakes > 0);
    }
}

TEST(PlayerCar, GetsUpFromItsRoofOrSideAndDrivesOn) {
    for (const float roll : {180.0f, 110.0f}) {
        TestYard yard;
        yard.car->TeleportTo({5, 0.07f, 0}, FromEuler(0, 0, 0)); // it ends all of the truck's routines
        yard.Frames(2);
        // Dropped from a height of 2 with this roll, it gets 1.5 s to come down. The assertion
        // then makes sure that it really lies on its roof or side, so that getting up is its own
        // doing.
        yard.car->GetObject().SetPose({0, 2, 0}, FromEuler(0, 0, roll));
        yard.Seconds(1.5f);
        ASSERT_GT(Angle(yard.car->GetObject().Up(), k_Up), 70);
        EXPECT_TRUE(yard.RunUntil([&] { return yard.vehicle->IsFullyGrounded(); }, 7)) << roll;
        DriveOff(yard, 20);
    }
}

TEST(PlayerCar, RollsFurtherInMudThatLimitsItsDeceleration) {
    const auto rolledWith = [](float minMudSpeed) {
        TestYard yard(R"(, {"name": "Mud", "position": [0, 0.5, 0], "components": {"WheelPhysicsModifier":
            {"MinDepth": -1, "MaxDepth": -0.5, "MaxSlippage": 0.5, "MudDecelLimit": 3}}})");
        DriveOff(yard, 9);
        yard.controls = {};
        // Set only after driving off, so that both runs start to roll at the same speed. They
        // differ in MinMudSpeed alone.
        WheelPhysicsModifier::AreaLiquidSettings = World::FindFirst<WheelPhysicsModifier>();
        WheelPhysicsModifier::AreaLiquidSettings->MinMudSpeed = minMudSpeed;
        WheelPhysicsModifier::AreaLiquidLevel = 0.5f;
        const float start = yard.car->GetObject().Position().z;
        yard.Seconds(1.5f);
        return yard.car->GetObject().Position().z - start;
    };
    EXPECT_GT(rolledWith(10), rolledWith(0) * 1.2f);
}

TEST(StickyTyres, StretchTheSpringsAndGiveThemBack) {
    TestYard yard;
    WheelController& wheel = FrontLeft(yard);
    const Curve authored = wheel.spring.forceCurve;
    const float height = yard.car->GetObject().Position().y;
    Glue glue;
    yard.car->StickyTiresEffect = &glue;

    glue.factor = 0.5f;
    yard.Seconds(2);
    // Half strength goes half of the way from a scale of 1 to 3, so the travel doubles from 0.3 to
    // 0.6.
    EXPECT_FLOAT_EQ(wheel.SpringMaxLength(), 0.6f);
    EXPECT_FLOAT_EQ(wheel.ForceApplicationPointDistance(), 0.4f);
    EXPECT_FLOAT_EQ(wheel.suspensionExtensionSpeedCoeff, 6);
    EXPECT_FLOAT_EQ(yard.vehicle->steering->maximumSteerAngle, 20);
    ASSERT_EQ(wheel.spring.forceCurve.keys.size(), 9u);
    // 0.75 of the 0.6 travel is 0.45. The first 0.3 are new and bear nothing, so 0.15 of the old
    // 0.3 is left, which is the old curve at 0.5.
    EXPECT_NEAR(wheel.spring.forceCurve.Evaluate(0.75f), authored.Evaluate(0.5f), 1e-5f);
    EXPECT_NEAR(yard.car->GetObject().Position().y, height, 0.02f); // the new travel carries no weight

    glue.factor = 0;
    yard.Frames(3);
    EXPECT_FLOAT_EQ(wheel.SpringMaxLength(), 0.3f);
    EXPECT_EQ(wheel.spring.forceCurve, authored);
    EXPECT_EQ(wheel.VisualMaxSpringLength, -1);
}

TEST(StickyTyres, DampAJoltAndPullTheBodyBack) {
    const auto riseWith = [](float damping, float pull) {
        TestYard yard;
        Glue glue;
        glue.factor = 1;
        glue.damping = damping;
        glue.pull = pull;
        yard.car->StickyTiresEffect = &glue;
        yard.Seconds(1);
        const float rest = yard.car->GetObject().Position().y;
        yard.car->CarRigidbody->SetVelocity({0, 3, 0});
        yard.RunUntil([&] { return yard.car->CarRigidbody->Velocity().y < 0; });
        return yard.car->GetObject().Position().y - rest;
    };
    // Both are zero here. Damping and pull are then tried one at a time, so that neither can hide
    // a failure of the other.
    const float loose = riseWith(0, 0);
    EXPECT_LT(riseWith(4000, 0), loose * 0.9f);
    EXPECT_LT(riseWith(0, 15000), loose * 0.9f);
}

TEST(Teleport, SetsTheTruckDownAtRestWithEngineAndLightsAsTheyWere) {
    TestYard yard;
    LightsMananger& lights = yard.vehicle->effectsManager->lightsManager;
    // Engine and lights are off here, and moving the truck must not switch them on.
    CarTeleporter::TeleportToWithOffset(*yard.car, {5, 0, 5}, FromEuler(0, 90, 0), false);
    EXPECT_FALSE(yard.vehicle->powertrain->engine.IsRunning());
    EXPECT_FALSE(lights.lowBeamLights.On());

    yard.controls.steering = 0.5f;
    DriveOff(yard, 30);
    yard.controls = {};
    lights.highBeamLights.TurnOn();
    const Vec3 before = yard.car->GetObject().Position();
    // The call returns the shift, not the target. Added to the old position it gives the target,
    // at the height where the truck rests.
    const Vec3 moved = CarTeleporter::TeleportToWithOffset(*yard.car, {100, 0, -50}, FromEuler(0, 200, 0), true);
    EXPECT_LT(Distance(before + moved, Vec3(100, 0.0675f, -50)), 0.001f);
    EXPECT_LT(Angle(yard.car->GetObject().Rotation(), FromEuler(0, 200, 0)), 0.1f);
    EXPECT_TRUE(yard.vehicle->powertrain->engine.IsRunning());
    EXPECT_TRUE(lights.highBeamLights.On() && lights.lowBeamLights.On());
    // Checked without a frame in between, so the teleport itself has to set the truck on its
    // wheels.
    EXPECT_TRUE(yard.vehicle->IsFullyGrounded());

    // At the 30 km/h from before it would roll about 4 m in this time.
    yard.Seconds(0.5f);
    EXPECT_LT(Distance(yard.car->GetObject().Position(), before + moved), 0.2f);
}

} // namespace test
