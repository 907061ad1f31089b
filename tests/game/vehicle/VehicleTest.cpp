/*
 * Checks how a vehicle as a whole is switched on and off, what its parts do meanwhile, and how it
 * copes with poor content. Most tests take a TestTrack, change one switch or setting and let
 * frames run before looking at the result. Defects are fed in as JSON changes to the spawned
 * truck, and the expected complaints are taken from the log.
 */
#include "engine/render/lighting/ReflectionProbe.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/SceneBrightnessProvider.h"
#include "game/vehicle/StateSettings.h"
#include "game/vehicle/Steering.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

using testing::HasSubstr;

TEST(Vehicle, TheFirstEnabledIsThePlayersAndTheLastIsActive) {
    TestTrack track;
    const Ref<Object> second = track.truck->Copy({10, 0, 0}, {});
    EXPECT_EQ(Vehicle::PlayerCar(), track.vehicle);
    // The copy was enabled later, so it is the active one but not the player's. Once it goes, the
    // role falls back to the earlier vehicle.
    EXPECT_EQ(Vehicle::ActiveVehicle(), second->Get<Vehicle>());
    second->SetActive(false);
    EXPECT_EQ(Vehicle::ActiveVehicle(), track.vehicle);
}

TEST(Vehicle, SwitchesOnAgainOnlyWhatItSwitchedOff) {
    TestTrack track({.changes = R"("children": [{"name": "Glow", "components": {"FollowVehicleState": {}}}])"});
    // Steering is switched off by hand beforehand. Enabling the vehicle must restore the engine
    // and the glow but leave this one off.
    track.vehicle->steering->ToggleState();
    track.vehicle->SetEnabled(false);
    EXPECT_FALSE(track.Engine().IsActive());
    EXPECT_FALSE(track.truck->FindChild("Glow")->IsActive());
    EXPECT_GT(track.WheelAt(0).BrakeTorque(), 1000);

    track.vehicle->SetEnabled(true);
    EXPECT_TRUE(track.Engine().IsActive());
    EXPECT_TRUE(track.truck->FindChild("Glow")->IsActive());
    EXPECT_FALSE(track.vehicle->steering->IsActive());
}

TEST(Vehicle, ItsReflectionProbeRestsWithIt) {
    TestTrack track({.changes = R"("components": {"ReflectionProbe": {}, "VehicleReflectionProbe": {}})"});
    EXPECT_EQ(track.truck->Get<ReflectionProbe>()->mode, ProbeMode::Realtime);
    track.vehicle->SetEnabled(false);
    EXPECT_EQ(track.truck->Get<ReflectionProbe>()->mode, ProbeMode::Baked);
}

TEST(Vehicle, StaysOnItsWheelsWithTheEngineDisabled) {
    TestTrack track;
    track.AccelerateTo(30);
    track.vehicle->DisableEngine();
    track.Seconds(1);
    EXPECT_TRUE(track.vehicle->IsFullyGrounded());
    EXPECT_GT(track.vehicle->SpeedKmh(), 20);
    track.vehicle->EnableEngine();
    // Enabling only permits the engine to run again, it does not start it. The 50 km/h below is
    // more than the truck had left, so the engine has to come back to reach it.
    EXPECT_FALSE(track.Engine().IsRunning());
    track.AccelerateTo(50);
}

TEST(Vehicle, HangsStillWithoutItsPhysicsAndDrivesOnWithIt) {
    TestTrack track;
    track.AccelerateTo(30);
    track.vehicle->DisableCarPhysics();
    // At 30 km/h the truck would roll on by about 8 m in the second that follows, so a millimetre
    // shows that it really hangs.
    const Vec3 place = track.body->Position();
    track.Seconds(1);
    EXPECT_LT(Distance(track.body->Position(), place), 0.001f);
    track.vehicle->EnableCarPhysics();
    track.AccelerateTo(50);
}

TEST(Vehicle, StateSettingsDecideWhatRuns) {
    TestTrack track;
    StateSettings settings;
    settings.definitions = {{.fullName = "Steering", .isEnabled = false}, {.fullName = "Gone"}};
    // Reload drops the name that no component answers to. Brakes is erased afterwards, so the copy
    // meets a missing definition: it reports this once, leaves the brakes off, and the definition
    // exists from then on.
    settings.Reload();
    EXPECT_EQ(settings.GetDefinition("Gone"), nullptr);
    std::erase_if(settings.definitions, [](const StateDefinition& it) { return it.fullName == "Brakes"; });

    const Ref<VehicleController> copy = track.truck->Copy({10, 0, 0}, {})->Get<VehicleController>();
    // The settings must be in place before the next frame runs, since that is when the copy's
    // parts are expected to follow them.
    copy->stateSettings = &settings;
    track.Frames();
    EXPECT_TRUE(copy->powertrain->engine.IsActive());
    EXPECT_FALSE(copy->steering->IsActive());
    EXPECT_FALSE(copy->brakes->IsActive());
    EXPECT_EQ(track.log.Take("State definition Brakes could not be loaded."), 1);
    EXPECT_NE(settings.GetDefinition("Brakes"), nullptr);
}

// Five separate defects: two empty curves, an output that no differential answers to, gears
// without a 0 for neutral, and a wheel entry with only a name. Both tests below use them, one by
// checking and one by driving.
constexpr const char* k_Neglected = R"("components": {"VehicleController": {"powertrain": {
    "engine": {"powerCurve": []},
    "clutch": {"engagementCurve": []},
    "transmission": {"outputName": "Axle", "gears": [-5, 8, 4]},
    "differentials": [],
    "wheels": [{"name": "Spare"}]}}})";

TEST(Vehicle, TheContentCheckNamesWhatItLacks) {
    TestGame game;
    // The raw string leaves its brace open so that the defects can be joined on; the last "}"
    // closes it. The truck is spawned inactive, and Validate is called on it directly.
    const Ref<Object> truck =
        game.Spawn(std::string(R"({"template": "vehicle/Pickup", "active": false,)") + k_Neglected + "}");
    Validation validation;
    truck->Get<VehicleController>()->Validate(validation);
    EXPECT_THAT(game.log.TakeErrors(),
                testing::ElementsAre(HasSubstr("lacks its powerCurve"), HasSubstr("lacks its engagementCurve"),
                                     HasSubstr("drives \"Axle\", which the vehicle lacks"), HasSubstr("reverse, one 0"),
                                     HasSubstr("\"Spare\" lacks its wheel")));
}

TEST(Vehicle, ABrokenOneComplainsOnceAndTheGameGoesOn) {
    TestTrack track({.changes = k_Neglected});
    track.Engine().FlyingStart();
    track.Controls().throttle = 1;
    track.Seconds(2);
    // Two seconds at full throttle repeat the same failures many times over, yet each message may
    // appear only once. The height then shows that the truck still rests on its wheels.
    EXPECT_EQ(track.log.Take("Transmission output is null."), 1);
    EXPECT_EQ(track.log.Take("\"Spare\" lacks its wheel"), 1);
    EXPECT_NEAR(track.body->Position().y, 0.07f, 0.01f);
}

TEST(SceneBrightness, IsThatOfTheLastProviderWhileItExists) {
    TestGame game;
    game.Spawn(R"({"components": {"SceneBrightnessProvider": {"BrightnessLevel": "Dim"}}})");
    const auto dark = game.Spawn(R"({"components": {"SceneBrightnessProvider": {"BrightnessLevel": "Dark"}}})");
    dark->SetActive(false);
    // Being inactive does not end a provider's say, being destroyed does. After that the value is
    // Bright, not the Dim of the first provider, which still exists.
    EXPECT_EQ(SceneBrightnessProvider::CurrentBrightness(), SceneBrightnessLevel::Dark);
    dark->DestroyNow();
    EXPECT_EQ(SceneBrightnessProvider::CurrentBrightness(), SceneBrightnessLevel::Bright);
}

} // namespace
} // namespace test
