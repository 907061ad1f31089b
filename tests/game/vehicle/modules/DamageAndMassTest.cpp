/*
 * Checks crash damage and the way loads change the body's mass. The fixture places a wall ahead of
 * the truck, and Crash drives into it; the tests then look at the damage values and at whether the
 * renderer still holds its original mesh. The mass test works on a truck with VariableCenterOfMass
 * and compares the body with sums worked out by hand.
 */
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "game/vehicle/modules/DamageHandler.h"
#include "game/vehicle/modules/VariableCenterOfMass.h"
#include "tests/support/TestTrack.h"

namespace test {

class VehicleDamage : public testing::Test {
protected:
    // Starts from the same pose and speed each time, so crashes can be compared. The wall's near
    // face is at 3.5 - 0.5 = 3 m.
    void Crash() {
        track.truck->SetPose({0, 0.07f, 0}, Quat());
        track.body->SetVelocity({0, 0, 12});
        track.Seconds(0.3f);
    }

    TestTrack track{{.changes = R"("components": {"DamageHandler": {}}, "children": [
        {"name": "Glow", "components": {"MeshRenderer": {"mesh": "Meshes/Square"}}}])"}};
    Ref<Object> wall = track.Spawn(R"({"position": [0, 1, 3.5], "components": {"BoxCollider": {"size": [9, 4, 1]}}})");
    DamageHandler& handler = *track.truck->Get<DamageHandler>();
    MeshRenderer& shell = *track.truck->FindChild("Model/Body")->Get<MeshRenderer>();
    // Kept from before any crash. Denting gives the renderer another mesh, so comparing the two
    // references tells whether it is dented.
    const Ref<Mesh> original = shell.mesh;
};

TEST_F(VehicleDamage, ACrashHarmsAndDentsTheFrontUntilRepaired) {
    // A copy of the data, not a reference, so that the loop below can prove the shared original
    // was left alone.
    const MeshData undented = original->Data();
    Crash();
    const float damage = handler.Damage;
    // 0.99 * 12 / 0.2 * 0.005 is 0.297, and the tolerance of 0.08 allows for how the contact turns
    // out.
    EXPECT_NEAR(damage, 0.99f * 12 / 0.2f * 0.005f, 0.08f);
    EXPECT_EQ(track.Engine().Damage(), damage);
    EXPECT_EQ(track.Gearbox().Damage(), 0);

    int dents = 0;
    for (size_t i = 0; i < undented.vertices.size(); ++i) {
        const Vec3 before = undented.vertices[i].position, after = shell.mesh->Data().vertices[i].position;
        ASSERT_EQ(original->Data().vertices[i].position, before);
        if (after != before) {
            ++dents;
            // A dent may only push vertices back from the wall, and only in the front part beyond
            // z = 1.5.
            EXPECT_THAT(after.z, testing::AllOf(testing::Lt(before.z), testing::Gt(1.5f)));
        }
    }
    EXPECT_GT(dents, 0);

    const Mesh& glow = *track.truck->FindChild("Glow")->Get<MeshRenderer>()->mesh;
    // Blends run parallel to the vertices, so the mesh must still have one for each after the
    // crash.
    EXPECT_EQ(glow.Blends().size(), glow.Data().vertices.size());

    Crash(); // within the time-out
    EXPECT_EQ(handler.Damage, damage);
    handler.Repair();
    EXPECT_EQ(shell.mesh, original);
    EXPECT_EQ(handler.Damage + track.Engine().Damage(), 0);
}

TEST_F(VehicleDamage, TheDentsGoWithTheHandlerButTheBodyStays) {
    Crash();
    ASSERT_NE(shell.mesh, original);
    // Only the component goes. The frame lets this take effect, and the body must get its undented
    // mesh back.
    handler.Destroy();
    track.Frames();
    EXPECT_EQ(shell.mesh, original);
}

TEST_F(VehicleDamage, IgnoredTagsDoNothingAndVisualOnlyOnlyDents) {
    // With this tag the wall is ignored and the crash leaves no trace. Once it is cleared the same
    // crash dents again, but visualOnly keeps the damage at 0.
    wall->SetTag("Wheel");
    Crash();
    EXPECT_EQ(shell.mesh, original);
    wall->SetTag("");
    handler.visualOnly = true;
    Crash();
    EXPECT_NE(shell.mesh, original);
    EXPECT_EQ(handler.Damage, 0);
}

TEST(VehicleMass, LoadsShiftTheBodyUnlessItKeepsItsDefaults) {
    TestTrack track({.changes = R"(
        "components": {"VariableCenterOfMass": {"useMassAffectors": true, "useDefaultMass": false, "baseMass": 900,
                                                "useDefaultCenterOfMass": false, "useDefaultInertia": false}},
        "children": [{"name": "Load", "position": [0, 0, -0.5], "components": {"MassAffector": {}}},
                     {"name": "Absent", "position": [1, 0, 0], "active": false, "components": {"MassAffector": {}}}])"});
    track.Frames(2);
    // The active load adds 100 to the base of 900, and the inactive one adds no mass. A tenth of
    // the total at z = -0.5 moves the centre to -0.05.
    EXPECT_EQ(track.body->Mass(), 1000);
    EXPECT_NEAR(Distance(track.body->CenterOfMass(), Vec3(0.1f, 0, -0.05f)), 0, 1e-4f);
    EXPECT_NEAR(Distance(track.body->InertiaTensor(), Vec3(3500, 3500, 1000)), 0, 0.5f);

    // From here the component must leave the mass alone. Otherwise it would put its own 1000 back
    // over the 1234 within these frames.
    track.truck->Get<VariableCenterOfMass>()->useDefaultMass = true;
    track.body->SetMass(1234);
    track.Frames(2);
    EXPECT_EQ(track.body->Mass(), 1234);
}

} // namespace test
