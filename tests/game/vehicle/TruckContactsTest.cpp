/*
 * Puts the truck against bodies it must neither pass through nor shake loose. Each test arranges
 * the scene first, lets the TestTrack run, then judges where the bodies ended up.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "tests/support/TestTrack.h"

namespace test {

TEST(TruckContacts, AWallWithoutThicknessStopsItAtTopSpeed) {
    for (const float halfWidth : {9.0f, 0.1f}) {
        TestTrack track;
        // At 30 m/s a sixtieth of a second covers half a metre, so a wall without depth could fall
        // between two steps. The second pass is only 0.2 m wide.
        const Vec3 a(-halfWidth, 0, 9), b(-halfWidth, 4, 9), c(halfWidth, 4, 9), d(halfWidth, 0, 9);
        Object::Create("Wall")->Add<MeshCollider>()->SetPoints({a, b, c, a, c, d});
        track.body->SetVelocity({0, 0, 30});
        track.Seconds(3);
        EXPECT_LT(track.body->Position().z, 6.8f) << halfWidth;
        EXPECT_GT(track.body->Position().z, 2) << "it was thrown back";
        EXPECT_TRUE(track.vehicle->IsFullyGrounded());
    }
}

TEST(TruckContacts, LooseCratesRideOnTheBed) {
    TestTrack track;
    track.Seconds(1);
    track.truck->FindChild("MAINCollider")->Get<Collider>()->SetMaterial({.friction = 1});
    std::vector<std::pair<Ref<RigidBody>, Vec3>> crates;
    for (int i = 0; i < 18; ++i) {
        // Three columns, three rows, two layers: i = 13 gives column 1, layer 1 and row 1, thus
        // (0, 1.345, -1.35). Neighbours stand 1 cm apart, while the layers touch.
        const Vec3 place(0.5f * float(i % 3 - 1), 0.855f + 0.49f * float(i / 9), -0.85f - 0.5f * float(i / 3 % 3));
        const Ref<Object> crate = Object::Create("Crate");
        crate->SetLayer(Layer::Packages);
        crate->SetPosition(track.truck->PointToWorld(place));
        crate->Add<BoxCollider>()->SetSize(Vec3(0.49f));
        crates.emplace_back(crate->Add<RigidBody>([](RigidBody& body) { body.SetMass(20); }), place);
    }
    track.Engine().FlyingStart();
    track.Seconds(1);
    for (int frame = 0; frame < 1200; ++frame, track.Frames()) {
        track.Controls().throttle = track.vehicle->SpeedKmh() < 35 ? 0.4f : 0;
        track.Controls().steering = 0.25f * std::sin(float(frame) / 60);
    }
    EXPECT_GT(track.vehicle->SpeedKmh(), 20);
    // The offset is turned into the truck's own frame, so driving and steering cancel out and only
    // slipping counts.
    for (const auto& [crate, place] : crates)
        EXPECT_LT(Distance(Inverse(track.body->Rotation()) * (crate->Position() - track.body->Position()), place),
                  0.005f);
}

} // namespace test
