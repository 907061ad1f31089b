/*
 * Checks emission by time and by distance, counting the particles of a system spawned from JSON.
 */
#include "engine/render/particles/ParticleSystem.h"

#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(ParticleSystem, EmitsByTheSecondAndLetsParticlesFinishAfterAStop) {
    TestGame game;
    const auto system = game.Spawn(R"({"components": {"ParticleSystem":
        {"rateOverTime": 10, "startLifetime": [2, 3], "startColor": ["ff0000", "0000ff"]}}})")
                            ->Get<ParticleSystem>();
    game.Frames(2);
    const AllocationCount allocations;
    // With the two before, 63 frames at 60 a second make 1.05 s, which is ten particles at 10 a
    // second.
    game.Frames(61);
    EXPECT_EQ(allocations.Get(), 0u);
    EXPECT_EQ(system->ParticleCount(), 10);
    EXPECT_NE(system->Particles()[0].color, system->Particles()[1].color);

    system->Stop();
    // The oldest is still under the shortest lifetime of 2 s. After 3.1 s in all, even the
    // youngest is past the longest of 3 s.
    game.Seconds(0.9f);
    EXPECT_EQ(system->ParticleCount(), 10);
    game.Seconds(2.2f);
    EXPECT_EQ(system->ParticleCount(), 0);
}

TEST(ParticleSystem, EmitsEvenlyByTheMetreButLeavesNoTrailBehindATeleport) {
    TestGame game;
    const auto object = game.Spawn(R"({"components": {"ParticleSystem":
        {"rateOverDistance": 4, "radius": 0, "startSpeed": 0}}})");
    for (const float z : {0.0f, 1.0f, 2.0f, 500.0f}) {
        object->SetPosition({0, 0, z});
        game.Frames();
    }
    const auto particles = object->Get<ParticleSystem>()->Particles();
    // Two metres at 4 each give 8; the jump of 498 adds none.
    ASSERT_EQ(particles.size(), 8u);
    for (size_t i = 0; i < particles.size(); ++i)
        EXPECT_NEAR(particles[i].position.z, 0.25 * (i + 1), 1e-4);
}

} // namespace
} // namespace test
