/*
 * Checks which lamps light up for the driver's requests, for braking and reversing, and when the
 * vehicle is switched off. Requests go in through the track's controls, and the outcome is read in
 * two ways: as the bit mask of the lights manager, and as the emission colour or Light component
 * of single lamps.
 */
#include "engine/render/MeshRenderer.h"
#include "engine/render/lighting/Light.h"
#include "game/vehicle/effects/EffectManager.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

// The bits of GetIntState and SetStateFromInt, so low beam, high beam and tail together read 8 +
// 16 + 2 = 26.
enum Lit { Brake = 1, Tail = 2, Reverse = 4, Low = 8, High = 16, Left = 32, Right = 64, Extra = 128 };

struct Lights : testing::Test {
    // Raises one request, runs a frame and expects the request to be used up by it, so that it
    // cannot toggle again. The brake bit is masked out because these steps are not about braking.
    int LitAfter(bool VehicleInputStates::* request) {
        track.Controls().*request = true;
        track.Frames();
        EXPECT_FALSE(track.Controls().*request);
        return lights.GetIntState() & ~Brake;
    }
    bool Glares(const std::string& lamp) {
        const auto renderer = track.truck->FindChild("Lamps/" + lamp)->Get<MeshRenderer>();
        const Color* emission = renderer->Properties(0).Find<Color>("_EmissionColor");
        return emission && *emission != k_Black;
    }

    TestTrack track;
    LightsMananger& lights = track.vehicle->effectsManager->lightsManager;
};

TEST_F(Lights, FollowTheDriversRequests) {
    using In = VehicleInputStates;
    // Each step starts from what the one before it left lit, so the order matters. The low beam
    // request puts out the high beam too, a blinker replaces the opposite one, and while the
    // hazard lights are on a blinker request changes nothing.
    const std::pair<bool In::*, int> steps[] = {
        {&In::highBeamLights, Low | High | Tail},
        {&In::highBeamLights, Low | Tail},
        {&In::highBeamLights, Low | High | Tail},
        {&In::lowBeamLights, 0},
        {&In::rightBlinker, Right},
        {&In::leftBlinker, Left},
        {&In::leftBlinker, 0},
        {&In::hazardLights, Left | Right},
        {&In::leftBlinker, Left | Right},
        {&In::hazardLights, 0},
        {&In::extraLights, Extra},
    };
    for (const auto& step : steps)
        EXPECT_EQ(LitAfter(step.first), step.second) << "step " << &step - steps;
}

TEST_F(Lights, BlinkOnceASecondStartingLit) {
    LitAfter(&VehicleInputStates::leftBlinker);
    // Samples about 0.25, 0.75 and 1.25 s after the request fall in the middle of half-second
    // phases, so a frame more or less does not matter.
    for (const bool isLit : {true, false, true}) {
        track.Seconds(0.25f);
        EXPECT_EQ(Glares("RearBlinkerLeft"), isLit);
        EXPECT_FALSE(Glares("RearBlinkerRight")) << "it shares the material";
        track.Seconds(0.25f);
    }
}

TEST_F(Lights, ShowBrakingAndReversingAndALampSharedWithTheTailStaysLit) {
    // One lamp now belongs to two groups. When the brake lights go out it must stay lit, because
    // the tail lights still want it.
    lights.brakeLights.lightSources.push_back(lights.tailLights.lightSources[0]);
    LitAfter(&VehicleInputStates::lowBeamLights);
    track.AccelerateTo(30);
    track.Controls().brakes = 1;
    track.Seconds(0.3f);
    EXPECT_EQ(lights.GetIntState(), Brake | Tail | Low);

    // The brake input stays at 1 throughout. Once the truck rolls backwards the same input drives
    // it, so the reverse light replaces the brake light.
    ASSERT_TRUE(track.RunUntil([&] { return track.vehicle->SpeedKmh() < -5; }));
    EXPECT_EQ(lights.GetIntState(), Reverse | Tail | Low);
    EXPECT_TRUE(Glares("TailLeft"));
    EXPECT_FALSE(Glares("BrakeLeft"));
}

TEST_F(Lights, GoOutWithTheVehicle) {
    const auto beam = track.truck->FindChild("Lamps/LowBeam")->Get<Light>();
    int turnedOn = 0;
    lights.lowBeamLights.lightSources[0].onLightTurnedOn.Subscribe([&] { ++turnedOn; });
    lights.SetStateFromInt(Low | Tail);
    // Already on through SetStateFromInt, so a second TurnOn must not raise the event again.
    lights.lowBeamLights.TurnOn();
    EXPECT_EQ(turnedOn, 1);
    EXPECT_TRUE(beam->IsEnabled());
    track.vehicle->SetEnabled(false);
    EXPECT_EQ(lights.GetIntState(), 0);
    EXPECT_FALSE(beam->IsEnabled());
}

} // namespace
} // namespace test
