/*
 * Checks that starting the kill procedure slows a fast truck to 60 km/h once and marks a kill as
 * pending, and that it does nothing while the scene is being left.
 */
#include "game/session/CommonObjectReferences.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/TestYard.h"

namespace test {

constexpr auto k_References = R"(, {"name": "World", "components": {"CommonObjectReferences": {}}})";

TEST(KillProcedure, CapsTheSpeedOnce) {
    // 100 is cut to 60, while 40 is below the cap and must stay as it is.
    for (const auto& [kmh, after] : {std::pair(100.0f, 60.0f), {40, 40}}) {
        TestYard yard(k_References);
        RigidBody& body = *yard.car->CarRigidbody;
        // A unit direction scaled so that multiplying it by km/h gives metres per second.
        const Vec3 way = Normalized(Vec3(1, 0, 2)) / k_KmhPerMetrePerSecond;
        body.SetVelocity(way * kmh);
        CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::Fall);
        EXPECT_LT(Distance(body.Velocity(), way * after), 0.001f);
        EXPECT_TRUE(CommonObjectReferences::IsKillPending());

        // With a kill already pending, a second start must not touch the speed, even at 100.
        body.SetVelocity(way * 100.0f);
        CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::TooDeep);
        EXPECT_LT(Distance(body.Velocity(), way * 100.0f), 0.001f);
    }
}

TEST(KillProcedure, IsIgnoredWhileTheSceneIsLeft) {
    TestYard yard(k_References);
    QuorinSceneManager::LeaveScene([] {});
    CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::Fall);
    EXPECT_FALSE(CommonObjectReferences::IsKillPending());
}

} // namespace test
