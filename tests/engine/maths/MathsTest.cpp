/*
 * Pins down the conventions of the rotation helpers, and how smoothing and curves behave at their
 * limits.
 */
#include "engine/maths/Maths.h"
#include "engine/maths/Curve.h"

#include <gmock/gmock.h>

namespace engine {

TEST(Maths, TurnsAsTheAxesPromise) {
    EXPECT_TRUE(Near(FromEuler(0, 90, 0) * k_Right, -k_Forward));
    EXPECT_TRUE(Near(FromEuler(0, 0, 90) * k_Right, k_Up));
    // Traced: z takes right to up, x takes up to forward, and y takes forward back to right.
    EXPECT_TRUE(Near(FromEuler(90, 90, 90) * k_Right, k_Right)); // z, then x, then y
    EXPECT_TRUE(Near(LookRotation(k_Right), FromEuler(0, 90, 0)));
    EXPECT_TRUE(Near(FromToRotation(k_Up, -k_Up) * k_Up, -k_Up));
    EXPECT_FLOAT_EQ(SignedAngle(k_Forward, k_Right, k_Up), 90);
}

TEST(Maths, EulerAnglesReadBackInOneForm) {
    // At x = 90, y and z turn about the same line, so only 50 - 20 = 30 remains, read as y.
    const std::pair<Vec3, Vec3> cases[] = {
        {{20, -30, 40}, {20, 330, 40}}, {{0, 180, 0}, {0, 180, 0}},   {{180, 0, 180}, {0, 180, 0}},
        {{90, 50, 20}, {90, 30, 0}},    {{-90, 10, 0}, {270, 10, 0}},
    };
    for (const auto& [given, read] : cases)
        EXPECT_LT(Distance(ToEuler(FromEuler(given)), read), 0.01f) << ToText(ToEuler(FromEuler(given)));
}

TEST(Maths, SmoothingArrivesWithoutOvershoot) {
    // At speed 50 the target is 0.02 s away, so unchecked smoothing would run past it.
    float value = 0, velocity = 50;
    for (int frame = 0; frame < 120; ++frame)
        ASSERT_LE(value = SmoothDamp(value, 1, velocity, 0.2f, 1 / 60.0f), 1);
    EXPECT_NEAR(value, 1, 1e-4f);
}

TEST(Curve, FollowsItsTangentsAndIsConstantOutside) {
    // A key holds time, value, tangent in and tangent out.
    const Curve curve{{0, 0, 0, 0}, {2, 4, 4, -1}, {3, 3, -1, 0}}; // t², then a line
    const std::pair<float, float> cases[] = {{-1, 0}, {0.5f, 0.25f}, {1.5f, 2.25f}, {2.5f, 3.5f}, {9, 3}};
    for (const auto& [time, value] : cases)
        EXPECT_FLOAT_EQ(curve.Evaluate(time), value);
}

} // namespace engine
