/*
 * Checks the marks that the rear left wheel leaves: their shape, the ground that takes them, and
 * how old sections fade and are used again. The truck is brought up to speed and then rolled at a
 * fixed velocity, after which the sections are looked up in the world and their meshes inspected.
 * Limits of the SkidmarkManager are changed in some tests to bring on fading sooner or to rule out
 * another cause for it.
 */
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Assets.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/effects/SkidmarkDestroy.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

struct Skidmarks : testing::Test {
    // Those of the rear left wheel that hold anything, oldest first.
    std::vector<Ref<SkidmarkDestroy>> Sections() const {
        auto sections = World::FindAll<SkidmarkDestroy>();
        std::erase_if(sections, [&](const auto& section) {
            // A section without blends has nothing laid in it yet, so it would upset the counts
            // below.
            return section->targetTransform != &track.WheelAt(2).GetObject() || section->mesh.Blends().empty();
        });
        // Position stands in for age: the truck drives towards +z, so a smaller z was laid
        // earlier. This holds only while it does not turn back and no old section has been laid
        // anew.
        std::ranges::sort(sections, {}, [](const auto& section) { return section->GetObject().Position().z; });
        return sections;
    }
    void SetSurface(int index) const {
        for (int wheel = 0; wheel < 4; ++wheel)
            track.WheelAt(wheel).SetForcedTerrainIndex(index);
    }
    // Sets 8 m/s straight ahead anew in each frame, so the wheels neither speed up nor slide
    // sideways. The vertical speed is kept, which leaves gravity and the springs their effect.
    // Roll(1.5f) is 90 frames, or 12 m.
    void Roll(float seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            track.body->SetVelocity({0, track.body->Velocity().y, 8});
            track.Frames();
        }
    }

    static constexpr int k_Grass = 2, k_Cobble = 7;
    TestTrack track;
    SkidmarkManager& marks = track.vehicle->effectsManager->skidmarkManager;
};

TEST_F(Skidmarks, SoftGroundTakesATrackThatStartsClearAndFacesUp) {
    track.AccelerateTo(30);
    Roll(1);
    const Mesh& mesh = Sections().at(0)->mesh;
    // The mark starts fully clear and reaches its full strength later. The 0.6 matches the
    // globalSkidmarkIntensity that the next test sets.
    EXPECT_EQ(mesh.Blends().front().color.a, 0);
    EXPECT_NEAR(mesh.Blends().back().color.a, 0.6f * Assets::Load<SurfacePreset>("Road")->skidmarkBaseIntensity, 1e-3);

    // Counts back from the end of the index list, so corners 3, 2 and 1 are the last triangle in
    // winding order. Their cross product points up only if the mark faces up.
    const auto corner = [&](int fromEnd) {
        return Sections()[0]->GetObject().PointToWorld(
            mesh.Data().vertices[mesh.Data().indices.end()[-fromEnd]].position);
    };
    EXPECT_GT(Cross(corner(2) - corner(3), corner(1) - corner(3)).y, 0);
    EXPECT_NEAR(Distance(corner(3), corner(2)), 1.2f * track.WheelAt(2).Width(), 1e-3);
    EXPECT_NEAR(corner(2).y, marks.groundOffset, 0.01);

    SetSurface(k_Grass);
    Roll(0.5f);
    ASSERT_EQ(Sections().size(), 2u);
    EXPECT_EQ(Sections()[1]->Get<MeshRenderer>()->materials[0]->Name(), "Marks/Grass");
}

TEST_F(Skidmarks, HardGroundShowsOnlySkids) {
    SetSurface(k_Cobble);
    // Wheelspin while speeding up would count as a skid. With the intensity at 0 it leaves
    // nothing, so whatever Roll finds afterwards comes from rolling alone.
    marks.globalSkidmarkIntensity = 0;
    track.AccelerateTo(30);
    Roll(0.5f);
    marks.globalSkidmarkIntensity = 0.6f;
    Roll(1);
    EXPECT_THAT(Sections(), testing::IsEmpty());
    track.body->SetVelocity({8, 0, 8});
    track.Seconds(0.5f);
    EXPECT_EQ(Sections().size(), 1u);
}

TEST_F(Skidmarks, TheOldestSectionFadesAloneOnceTheBudgetIsSpent) {
    // Far beyond the distance driven here, so that only the triangle budget can make a section
    // fade.
    marks.skidmarkDestroyDistance = 1000;
    track.AccelerateTo(30);
    for (int second = 0; second < 60 && Sections().size() < 5; ++second)
        Roll(1);
    Roll(1.5f);
    const auto sections = Sections();
    // 298 triangles of three indices each make 894, which is 149 quads.
    EXPECT_EQ(sections[0]->mesh.Data().indices.size(), 298u * 3);
    // The fading belongs to this section's own properties. The shared material has to keep its
    // alpha of 1, or all marks on earth would fade together.
    EXPECT_LT(sections[0]->Get<MeshRenderer>()->Properties().Find<Color>("_Color")->a, 1);
    EXPECT_EQ(Assets::Load<Material>("Marks/Earth")->properties.Find<Color>("_Color")->a, 1);
    Roll(4);
    EXPECT_TRUE(sections[0]->IsSpare());
    EXPECT_FALSE(sections[1]->IsSpare());

    // It is laid again, as good as new.
    const size_t made = World::FindAll<SkidmarkDestroy>().size();
    // Another surface calls for a new section. The spare one is taken for it, so the number of
    // objects stays the same while its material and alpha are set afresh.
    SetSurface(k_Grass);
    Roll(1.5f);
    EXPECT_EQ(World::FindAll<SkidmarkDestroy>().size(), made);
    EXPECT_FALSE(sections[0]->IsSpare());
    const Ref<MeshRenderer> renderer = sections[0]->Get<MeshRenderer>();
    EXPECT_EQ(renderer->materials[0]->Name(), "Marks/Grass");
    EXPECT_EQ(renderer->Properties().Find<Color>("_Color")->a, 1);

    track.truck->Destroy();
    track.Seconds(1.1f);
    EXPECT_THAT(World::FindAll<SkidmarkDestroy>(), testing::IsEmpty());
}

TEST_F(Skidmarks, SectionsFromBeforeARestartFadeToo) {
    track.AccelerateTo(20);
    // Held across the restart, since Sections() might then find others. The truck starts again 300
    // m away with a new count, and must still see to the section it left behind.
    const auto old = Sections().at(0);
    marks.maxTotalTris = 100;
    track.truck->SetActive(false);
    track.truck->SetPosition({300, 0.07f, 0});
    track.truck->SetActive(true);
    EXPECT_EQ(track.log.Take("MaxTotalTris must be at least double"), 1);
    // 100 is too small a budget, so it is raised to 601 with a message instead of being used as
    // given.
    EXPECT_EQ(marks.maxTotalTris, 601);
    track.Seconds(6);
    EXPECT_TRUE(old->IsSpare());
}

// As at each visit to a garage.
TEST_F(Skidmarks, AVehicleThatStandsLeavesNothingWhenItIsSwitchedOffAndOn) {
    const size_t made = World::FindAll<SkidmarkDestroy>().size();
    for (int visit = 0; visit < 3; ++visit) {
        track.truck->SetActive(false);
        track.truck->SetActive(true);
        track.Seconds(0.2f);
    }
    EXPECT_EQ(World::FindAll<SkidmarkDestroy>().size(), made);
}

TEST_F(Skidmarks, NoStripeLeadsToWhereTheVehicleWasPut) {
    track.AccelerateTo(30);
    // If the mark simply went on, one quad would stretch over the 50 m jump. Each quad has four
    // vertices, and at 8 m/s a frame adds only about 0.13 m.
    track.truck->SetPosition(track.truck->Position() + Vec3(0, 0, 50));
    Roll(0.5f);
    const auto& vertices = Sections().at(0)->mesh.Data().vertices;
    for (size_t quad = 0; quad < vertices.size(); quad += 4)
        EXPECT_LT(Distance(vertices[quad].position, vertices[quad + 2].position), 1);
}

} // namespace
} // namespace test
