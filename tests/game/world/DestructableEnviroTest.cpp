/*
 * Drives a sliding box into breakable scenery and checks what breaks, which events fire, how much
 * speed is lost and what becomes of the debris. Hitter and Put set the two on a course along z,
 * and the tests let time pass until they have met. The last test meets nothing and only runs the
 * content check over stored ids. Whether a ram is in use is static state, so it outlives a yard
 * and has to be set for each case.
 */
#include "game/world/scenery/DestructableEnviro.h"

#include "engine/canvas/Text.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/ContentCheck.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

// A tonne that glides along z, 1 m before the origin of what it is to hit.
Ref<RigidBody> Hitter(TestGame& game, float kmh, std::string_view layer = "Vehicle") {
    const auto body = game.Spawn(Format(R"({{"layer": "{}", "position": [0, 0.6, 48], "components": {{
        "BoxCollider": {{}}, "RigidBody": {{"mass": 1000, "useGravity": false}}}}}})",
                                        layer))
                          ->Get<RigidBody>();
    // Turns km/h into metres per second, so 36 becomes 10. Without gravity the box keeps this
    // speed until it hits something, and any loss is owed to the target.
    body->SetVelocity(k_Forward * kmh / k_KmhPerMetrePerSecond);
    return body;
}

Ref<DestructableEnviro> Put(TestGame& game, std::string_view kind) {
    return game.Spawn(Format(R"({{"template": "life/{}", "position": [0, 0, 50]}})", kind))->Get<DestructableEnviro>();
}

// A plain vehicle needs more than 7 km/h and less than 17 to break the crate, one with a ram more
// than 2 and at most 7, while an enemy breaks it even at 3. Breaking costs 5 km/h, as in 17 to 12
// or 90 to 85, but never turns the hitter back: 3 ends at 0. A crate that holds stops it.
TEST(DestructableEnviro, HoldsBelowItsSpeedAndTakesALittleOfAnyAbove) {
    struct Case {
        float kmh;
        bool hasRam, isEnemy, breaks;
        float kmhAfter;
    };
    for (const Case& it :
         {Case{7, false, false, false, 0}, Case{17, false, false, true, 12}, Case{90, false, false, true, 85},
          Case{2, true, false, false, 0}, Case{7, true, false, true, 2}, Case{3, false, true, true, 0}}) {
        SCOPED_TRACE(it.kmh);
        TestYard yard;
        // Set in every case, to false as well, or the ram of an earlier case would still count.
        DestructableEnviro::IsUsingRam = it.hasRam;
        const auto crate = Put(yard, "Crate");
        int weakHits = 0, hardHits = 0;
        crate->OnTooWeakHit.Subscribe([&] { ++weakHits; });
        crate->OnHardHit.Subscribe([&] { ++hardHits; });
        const auto hitter = Hitter(yard, it.kmh, it.isEnemy ? "Enemy" : "Vehicle");
        if (it.isEnemy)
            DestructableEnviro::RegisterAIController(hitter->GetObject().Id(), nullptr);
        yard.Seconds(2);
        EXPECT_EQ(crate->IsBroken(), it.breaks);
        // The bool counts as 0 or 1, so exactly one of the two events has to fire, and only once.
        EXPECT_EQ(hardHits, it.breaks);
        EXPECT_EQ(weakHits, !it.breaks);
        EXPECT_NEAR(hitter->Velocity().z * k_KmhPerMetrePerSecond, it.kmhAfter, 0.5f);
    }
}

// The text is changed before the hit, so both pieces of the debris can show "0.10" only if it is
// carried over as the sign breaks.
TEST(DestructableEnviro, DebrisFliesOnCarriesTheTextAndFreezes) {
    TestYard yard;
    const auto sign = Put(yard, "Sign");
    sign->HealthyRoot->FindInChildren<Text>()->text = "0.10";
    Hitter(yard, 40);
    yard.Seconds(1);
    EXPECT_FALSE(sign->HealthyRoot->IsActive());
    const auto texts = sign->DebrisRoot->FindAllInChildren<Text>();
    ASSERT_EQ(texts.size(), 2);
    for (const Ref<Text>& text : texts) {
        EXPECT_EQ(text->text, "0.10");
        EXPECT_GT(text->GetObject().Position().z, 51);
    }
    // With the second already spent, the debris is now past its lifetime.
    yard.Seconds(sign->DebrisLifeTime);
    EXPECT_FALSE(sign->DebrisRoot->FindInChildren<RigidBody>());
    EXPECT_FALSE(sign->DebrisRoot->FindInChildren<Collider>()->IsEnabled());
    // With its collider off nothing would hold a piece up, so it stays above the ground only
    // because its rigid body is gone too.
    EXPECT_GT(texts[0]->GetObject().Position().y, -0.2f);
}

// The body is moved 0.1 m a frame instead of by velocity, 6 m in all, which takes it from z 48
// through the crate at 50. The layer alone marks it as an enemy, as no controller is registered.
TEST(DestructableEnviro, AKinematicEnemyBreaksItToo) {
    TestYard yard;
    const auto crate = Put(yard, "Crate");
    const auto train = Hitter(yard, 0, "Enemy");
    train->SetKinematic(true);
    for (int frame = 0; frame < 60; ++frame) {
        train->MoveTo(train->Position() + k_Forward * 0.1f);
        yard.Frames();
    }
    EXPECT_TRUE(crate->IsBroken());
}

TEST(DestructableEnviro, TheContentCheckNamesAMissingAndASharedId) {
    TestGame game;
    const auto crate = [](std::string_view name, std::string_view id) {
        return Format(R"({{"name": "{}", "template": "life/Crate", "components": {{
            "DestructableEnviro": {{"StoreState": true, "StoredId": "{}"}}}}}})",
                      name, id);
    };
    // Of two crates with the same id the later one is named, so First draws no complaint. Bare is
    // named because it stores its state under an empty id.
    const auto scene = game.Spawn(
        Format(R"({{"children": [{}, {}, {}]}})", crate("First", "Crat1"), crate("Twin", "Crat1"), crate("Bare", "")));
    ContentCheck::CheckTree(*scene);
    EXPECT_THAT(game.log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Twin"), testing::HasSubstr("Bare")));
}

} // namespace
} // namespace test
