/*
 * Calls a trigger's enter, stay and exit handlers by hand, twice for each set of filters, and
 * compares the events it passes on. No frames run between the calls, so the visitor's speed and
 * angle stay as set.
 */
#include "game/world/scripting/GeneralVolumeTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(GeneralVolumeTrigger, TellsOfTwoVisitsAsItsFiltersSay) {
    // told has a letter for each event: e for enter, s for stay, x for exit. A speed of 7 passes
    // the velocity limit and 7.3 doesn't. A kinematic visitor is ignored by default; once let in,
    // it brings enter and stay but no exit.
    const struct {
        std::string fields, told;
        float speed = 0, yaw = 0;
        bool isKinematic = false;
    } cases[] = {
        {"", "esxesx"},
        {R"("InvokeStayOnEnter": true)", "ssxssx"},
        {R"("InvokeOnceOnly": true)", "ex"},
        {R"("InvokeOnceOnly": true, "ResetAfterExit": true)", "exex"},
        {R"("LimitedToMainCollider": true)", ""},
        {R"("RequireVelocityLimit": true)", "esxesx", 7},
        {R"("RequireVelocityLimit": true)", "", 7.3f},
        {R"("RequireSimilarAngle": true)", "", 0, 31},
        {"", "", 0, 0, true},
        {R"("IgnoreKinematicBodies": false)", "eses", 0, 0, true},
    };
    TestGame game;
    const Ref<Object> visitor = game.Spawn(R"({"components": {"RigidBody": {}, "SphereCollider": {}}})");
    Collider& collider = *visitor->Get<Collider>();
    for (const auto& it : cases) {
        GeneralVolumeTrigger& trigger = *game.Spawn(R"({"components": {"GeneralVolumeTrigger": {)" + it.fields + "}}}")
                                             ->Get<GeneralVolumeTrigger>();
        std::string told;
        trigger.TriggerEnter.Subscribe([&] { told += 'e'; });
        trigger.TriggerStay.Subscribe([&] { told += 's'; });
        trigger.TriggerExit.Subscribe([&] { told += 'x'; });
        // One visitor serves all the cases, so each sets all three values again.
        visitor->SetLocalEuler({0, it.yaw, 0});
        collider.Body()->SetKinematic(it.isKinematic);
        collider.Body()->SetVelocity({it.speed, 0, 0});
        for (int visit = 0; visit < 2; ++visit) {
            trigger.OnTriggerEnter(collider);
            trigger.OnTriggerStay(collider);
            trigger.OnTriggerExit(collider);
        }
        EXPECT_EQ(told, it.told) << it.fields;
    }
}

} // namespace test
