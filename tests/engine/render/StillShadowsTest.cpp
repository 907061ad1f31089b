#include "engine/render/device/StillShadows.h"

#include "engine/render/Drawable.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using Role = StillShadows::Role;

struct Caster : Drawable {
    Bounds WorldBounds() const override { return {}; }
    void AddTo(ViewBuilder&) override {}
};

struct StillShadowsTest : testing::Test {
    // Shows all casters but the last few, one after the other, and returns the role of the first.
    Role Frame(float viewAt = 0, size_t left = 0) {
        shadows.Settle(Mat4(1), 1024, Bounds::Around({viewAt, 0, 0}, Vec3(100)));
        Role role = Role::Moving;
        for (size_t i = casters.size() - left; i-- > 0;)
            role = shadows.RoleOf(casters[i], &casters, 0, places[i]);
        shadows.Finish();
        return role;
    }
    // Frames until the first is drawn into the kept map again; 100 for never.
    int FramesToRenewal(float viewAt = 0, size_t left = 0) {
        int frames = 0;
        while (frames < 100 && Frame(viewAt, left) != Role::Renewed)
            ++frames;
        return frames;
    }

    std::array<Caster, 12> casters;
    std::array<Mat4, 12> places;
    StillShadows shadows;
};

TEST_F(StillShadowsTest, WhatStandsStillIsDrawnOnce) {
    EXPECT_EQ(Frame(), Role::Moving);
    EXPECT_LT(FramesToRenewal(), 60);
    EXPECT_EQ(FramesToRenewal(), 100);
    EXPECT_EQ(Frame(2), Role::Kept); // the map has room for a little way
}

TEST_F(StillShadowsTest, ANewMapFollowsWhatMovesAndGoesAndTheView) {
    FramesToRenewal();
    FramesToRenewal();
    places[5][3].x = 1;
    EXPECT_LT(FramesToRenewal(), 3);
    FramesToRenewal();
    EXPECT_LT(FramesToRenewal(0, 1), 3);
    FramesToRenewal(0, 1);
    EXPECT_LT(FramesToRenewal(30, 1), 3);
}

TEST_F(StillShadowsTest, WhatItsShaderMayMoveNeverCountsAsStill) {
    casters[0].Properties().Set("_Arch", 1.0f);
    EXPECT_EQ(FramesToRenewal(), 100);
    EXPECT_EQ(Frame(), Role::Moving);
}

TEST_F(StillShadowsTest, AViewThatTurnsQuicklyDoesWithoutOne) {
    FramesToRenewal();
    int renewals = 0;
    for (int i = 0; i < 60; ++i)
        renewals += Frame(float(i) * 40) == Role::Renewed;
    EXPECT_LT(renewals, 8);
}

TEST_F(StillShadowsTest, OnlyWhereSomethingMovedIsTheSunsMapCopiedAgain) {
    const auto copied = [&](float movingAt) {
        shadows.Settle(Mat4(1), 1024, Bounds::Around({}, Vec3(100)));
        shadows.AddMoving(Bounds::Around({movingAt, 0, 0}, Vec3(0.25f)));
        return shadows.Finish();
    };
    EXPECT_EQ(copied(-0.5f).width, 1024);
    const PixelRect where = copied(0.5f); // in the frame before
    EXPECT_NEAR(where.x, 192, 2);
    EXPECT_NEAR(where.y, 448, 2);
    EXPECT_NEAR(where.width, 128, 4);
    EXPECT_NEAR(copied(3).x, 704, 2);
    EXPECT_EQ(copied(0).width, 0); // it was beyond the map
}

} // namespace
} // namespace test
