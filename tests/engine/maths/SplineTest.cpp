/*
 * Checks that a spline's t measures distance along it, whatever the spacing of its knots, and what
 * it does at its ends, across its seam and without length.
 */
#include "engine/maths/Spline.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Spline, RunsEvenlyAlongUnevenKnots) {
    const std::vector<Vec3> knots{{0, 0, 0}, {0, 0, 1}, {0, 0, 9}, {0, 0, 10}};
    const Spline line(knots);
    EXPECT_NEAR(line.Length(), 10, 1e-3);
    for (const float t : {0.0f, 0.05f, 0.3f, 0.77f, 1.0f}) {
        EXPECT_NEAR(line.Point(t).z, 10 * t, 1e-3);
        EXPECT_NEAR(line.NearestT({3, 1, 10 * t}), t, 1e-3);
    }
    // 3 of 10 metres is 0.3 of t, and an open line stops at 1.
    EXPECT_NEAR(line.Advance(0.2f, 3), 0.5f, 1e-4);
    EXPECT_EQ(line.Advance(0.9f, 3), 1);
}

TEST(Spline, AClosedOneGoesRoundAndRound) {
    std::vector<Vec3> knots;
    for (int i = 0; i < 12; ++i)
        knots.push_back(AngleAxis(30.0f * float(i), k_Up) * Vec3(0, 0, 10));
    const Spline circle(knots, true);
    EXPECT_NEAR(circle.Length(), 20 * k_Pi, 0.1);
    // 1.25 wraps to a quarter turn, from forward to right.
    EXPECT_LT(Distance(circle.Point(1.25f), Vec3(10, 0, 0)), 0.01f);
    EXPECT_LT(Distance(circle.Tangent(0), k_Right), 0.01f);
    EXPECT_LT(Distance(circle.Up(0.4f), k_Up), 0.01f);
    // 0.1 - 0.25 is -0.15, which wraps to 0.85.
    EXPECT_NEAR(circle.Advance(0.1f, -circle.Length() / 4), 0.85f, 1e-4);
}

TEST(Spline, WithoutALengthItStillAnswers) {
    // No knots, one, and three in one place all give a length of zero, which can be neither
    // divided by nor normalized.
    for (const size_t count : {0, 1, 3}) {
        const Spline spot(std::vector(count, Vec3(1, 2, 3)));
        EXPECT_EQ(spot.Length(), 0);
        EXPECT_EQ(spot.Point(0.5f), count > 0 ? Vec3(1, 2, 3) : Vec3(0));
        EXPECT_EQ(spot.Tangent(0.5f), k_Forward);
        EXPECT_EQ(spot.NearestT({}), 0);
    }
}
