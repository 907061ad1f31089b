/*
 * Couples a pickup to a second one through the hitch and trailer modules and checks what passes
 * between them. A request goes in through the towing truck's controls and, after a few frames, the
 * hitch either makes a joint between the two attachment points or lets go. While coupled, the
 * trailer follows the truck's steering, gear and enabled state. The tests then part them by
 * request, by force and by teleport, and watch the joint, the attached flag and the gap.
 */
#include "engine/physics/Joint.h"
#include "game/vehicle/modules/TrailerHitchModule.h"
#include "game/vehicle/modules/TrailerModule.h"
#include "tests/support/TestTrack.h"

namespace test {

// A second pickup stands behind the first as its trailer, the coupling points 0.3 m apart.
class TrailerTest : public testing::Test {
protected:
    // Runs after all members below are initialised, so both vehicles get half a second to settle
    // on their wheels before a test begins.
    TrailerTest() { track.Seconds(0.5f); }

    void Request() {
        // One request serves both ways: it couples a free trailer in reach and releases a coupled
        // one.
        track.Controls().trailerAttachDetach = true;
        track.Frames(4);
    }
    float Gap() const { return Distance(hitch.attachmentPoint->Position(), towed->attachmentPoint->Position()); }

    TestTrack track{{.changes = R"(
        "components": {"TrailerHitchModuleWrapper": {"module": {"attachmentPoint": "./Hitch", "noTrailerPowerCoefficient": 0.5}}},
        "children": [{"name": "Hitch", "position": [0, 0.5, -2.8]}])"}};
    // The eye ends up at z = -6.5 + 3.4 = -3.1, against -2.8 for the hitch. Members are
    // initialised in the order declared, so the trailer must stay below the track and above towed.
    Ref<Object> trailer = track.Spawn(R"({"template": "vehicle/Pickup", "position": [0, 0.07, -6.5],
        "components": {"VehicleController": {"isPlayerControllable": false, "powertrain": {"engine": {"autoStartOnThrottle": false}},
                                             "brakes": {"brakeWhileIdle": false}},
                       "TrailerModuleWrapper": {"module": {"attachmentPoint": "./Eye", "trailerStand": "./Stand"}}},
        "children": [{"name": "Eye", "position": [0, 0.5, 3.4]}, {"name": "Stand"}]})");
    TrailerHitchModule& hitch = *track.truck->Get<TrailerHitchModuleWrapper>()->module;
    Ref<TrailerModule> towed = trailer->Get<TrailerModuleWrapper>()->module.get();
};

TEST_F(TrailerTest, IsCoupledTowedAndLeftBehind) {
    // With nothing attached, noTrailerPowerCoefficient halves the power; coupling brings the sum
    // back to 1.
    EXPECT_EQ(track.Engine().SumPowerModifiers(), 0.5f);
    Request();
    ASSERT_TRUE(hitch.attached);
    EXPECT_FALSE(towed->trailerStand->IsActive());
    EXPECT_EQ(track.Engine().SumPowerModifiers(), 1);

    track.Controls().steering = 0.3f;
    track.AccelerateTo(25);
    track.Seconds(0.5f);
    const VehicleController& follower = *towed->vehicleController;
    EXPECT_LT(Gap(), 0.03f);
    EXPECT_EQ(follower.input->Steering(), 0.3f);
    EXPECT_EQ(follower.powertrain->transmission.Gear(), track.Gearbox().Gear());
    // Off first and on second, so that both vehicles are running again for the uncoupling below.
    for (const bool isOn : {false, true}) {
        track.vehicle->SetEnabled(isOn);
        EXPECT_EQ(follower.IsEnabled(), isOn);
    }

    Request();
    track.AccelerateTo(40);
    EXPECT_GT(Gap(), 3);
    EXPECT_FALSE(follower.IsEnabled());
    EXPECT_TRUE(towed->trailerStand->IsActive());
}

TEST_F(TrailerTest, ARequestOutOfRangeIsForgotten) {
    // One metre further back puts the eye 1.3 m behind the hitch, out of reach. Returning it later
    // must not revive the old request.
    trailer->SetPosition({0, 0.07f, -7.5f});
    track.Frames(3);
    Request();
    trailer->SetPosition({0, 0.07f, -6.5f});
    track.Frames(5);
    EXPECT_FALSE(hitch.attached);
}

TEST_F(TrailerTest, ABrokenJointUncouplesOnlyWhatIsDetachable) {
    hitch.breakForce = 20000;
    hitch.detachable = false;
    Request();
    // Only the truck gets this speed, so the jerk on the standing trailer exceeds the 20000 the
    // joint can bear.
    track.body->SetVelocity({0, 0, 10});
    track.Frames(5);
    EXPECT_FALSE(trailer->Get<Joint>());
    // The joint is gone, yet a hitch that isn't detachable keeps counting the trailer as attached.
    // Once detachable is set, the next frames let it go.
    EXPECT_TRUE(hitch.attached);
    hitch.detachable = true;
    track.Frames(2);
    EXPECT_FALSE(hitch.attached);
}

TEST_F(TrailerTest, WhoeverBacksOntoItBrisklyKeepsIt) {
    hitch.breakForce = 400000;
    // At 5 m/s the gap of 0.3 m closes in 0.06 s, so the coupling is made on the move and the
    // joint must survive the impact.
    track.body->SetVelocity({0, 0, -5});
    Request();
    track.Seconds(0.5f);
    EXPECT_TRUE(hitch.attached);
}

TEST_F(TrailerTest, ATeleportOrWhoeverCarriesTheTruckLeavesItBehind) {
    for (const bool isCarried : {false, true}) {
        Request();
        // Also shows that the previous round had uncoupled, since a request to a coupled hitch
        // would have released it.
        ASSERT_TRUE(hitch.attached);
        const Vec3 place = track.truck->Position();
        track.body->SetKinematic(isCarried);
        track.truck->SetPosition(place + 300.0f * k_Right);
        track.Seconds(1);
        EXPECT_FALSE(hitch.attached);
        // A joint still in place would drag the trailer along the 300 m, or pull the truck back
        // and show in its velocity.
        EXPECT_LT(std::abs(trailer->Position().x), 1);
        EXPECT_LT(Length(track.body->Velocity()), 1);
        // Back to where the trailer still stands, within reach for the second round.
        track.truck->SetPosition(place);
        track.Seconds(0.5f);
    }
}

TEST_F(TrailerTest, AMissingCouplingPointIsNamed) {
    track.Spawn(
        R"({"name": "Cart", "template": "vehicle/Pickup", "position": [9, 1, 0], "components": {"TrailerModuleWrapper": {}}})");
    EXPECT_EQ(track.log.Take("Cart: TrailerModule attachmentPoint is null."), 1);
}

} // namespace test
