/*
 * Sets vans, a train, mines and beams on a truck in an empty yard and checks how they arrive,
 * chase, attack and leave. The fixture adds one spawner for vans and one for trains. A test either
 * enters a spawner's trigger, which puts its conditions to the test, or calls SpawnNow through a
 * helper, and then runs time until the pursuer reaches the state it wants. The active boss is
 * static state shared by the spawners, so tests despawn one before they ask for the next. The last
 * test stands apart and checks the content of a real valley.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/SceneFile.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/skills/boss/RatioBossSkill.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/world/enemies/AriadneDispenser.h"
#include "game/world/enemies/BossSpawner.h"
#include "game/world/enemies/hazards/AntitruckMineController.h"
#include "game/world/enemies/train/AITrainController.h"
#include "game/world/enemies/train/ZombieTrainAudioController.h"
#include "game/world/enemies/truck/AICarController.h"
#include "game/world/enemies/truck/ZombietruckAnimatorAudioEvents.h"
#include "game/world/splines/SplineFollower.h"
#include "tests/support/TestYard.h"

namespace test {

namespace {

// The truck stands at the origin. Pose 0 of the vans lies 40 m behind it; the rails run along z, 5 m to its left.
class Bosses : public testing::Test, public TestYard {
protected:
    // The text starts with a comma because it is appended to the objects of the yard's own scene.
    // The order of the two spawners matters, as they are found by index below.
    Bosses()
        : TestYard(R"(, {"name": "World", "components": {"CommonObjectReferences": {}}},
        {"name": "Rails", "position": [-5, 0.1, 0],
         "components": {"SplineContainer": {"splines": [{"knots": [[0, 0, -100], [0, 0, 0], [0, 0, 100]]}]}}},
        {"name": "Vans", "components": {"BossSpawner": {"BossPrefab": "@enemies/Reminder", "BossSpawnPercentage": 100,
            "Locations": [{"LocalPosition": [0, 0.1, -40]}, {"LocalPosition": [0, 0.1, 40], "LocalEuler": [0, 180, 0]}]}}},
        {"name": "Trains", "components": {"BossSpawner": {"BossPrefab": "@enemies/FinalNotice", "BossType": "Train",
            "BossSpawnPercentage": 100, "TrainSplineContainer": ["Rails"], "SpeedInKMH": 92, "ForcedSpawnDirection": "Backward",
            "Locations": [{"LocalPosition": [-5, 0, 60]}, {"LocalPosition": [-5, 0, -60]}]}}})") {}

    // Hands the truck's collider straight to the trigger, so no test has to drive into it.
    void Enter(BossSpawner& spawner) const { spawner.OnTriggerEnter(*Named("MAINCollider").Get<Collider>()); }
    Object& Named(std::string_view name) const { return *car->GetObject().FindChild(name); }
    // Forward forces pose 0, and its place is overwritten first. The spawner sits at the origin,
    // so the local place is also the place in the world. The newest controller is the last one
    // found.
    Ref<AICarController> SpawnVan(const Vec3& place) {
        vans.ForcedSpawnDirection = BossSpawner::DirectionPreference::Forward;
        vans.Locations[0].LocalPosition = place;
        vans.SpawnNow();
        return World::FindAll<AICarController>().back();
    }
    Ref<AITrainController> SpawnTrain() {
        trains.SpawnNow();
        return World::FindAll<AITrainController>().back();
    }

    // These point into the scene loaded by the constructor. After a reload they must not be used,
    // and the spawner has to be looked up again.
    BossSpawner& vans = *World::FindAll<BossSpawner>()[0];
    BossSpawner& trains = *World::FindAll<BossSpawner>()[1];
};

} // namespace

// Without the amulet 75 percent lets about 750 of 1000 through, and 50 either way is more than
// three standard deviations. With the multiplier at 0.5 nothing is rolled: two entries are
// blocked, the third brings a boss, and the fourth is blocked as the count begins anew.
TEST_F(Bosses, TheAmuletTurnsTheRollIntoEveryThirdEntry) {
    vans.BossSpawnPercentage = 75;
    int passed = 0;
    for (int i = 0; i < 1000; ++i)
        passed += vans.PassesSpawnChance();
    EXPECT_NEAR(passed, 750, 50);
    EXPECT_FALSE(BossSpawner::WasSpawnBlockedByAmuletWithin(2));

    RatioBossSkill::BossSpawnChanceMultiplier = 0.5f;
    for (const bool comes : {false, false, true, false}) {
        Enter(vans);
        EXPECT_EQ(BossSpawner::HasActiveBoss(), comes);
        // A boss that is still there would stand in the way of the next entry.
        BossSpawner::DespawnActiveBoss(true);
    }
    EXPECT_TRUE(BossSpawner::WasSpawnBlockedByAmuletWithin(2));
}

// At 29 m, with a limit of 30, neither spawner may replace the van; at 31 m its own does. The
// events count the chase and not the van, so bringing it forward raises neither of them.
TEST_F(Bosses, OnlyAVanThatIsFarBehindIsBroughtForwardAndItsSoundFades) {
    int spawned = 0, gone = 0;
    vans.OnBossSpawned.Subscribe([&] { ++spawned; });
    vans.OnBossGone.Subscribe([&] { ++gone; });
    const Ref<AICarController> first = SpawnVan({0, 0.1f, -29});
    first->DistanceFromPlayerToReposition = 30;
    Frames(3);
    Enter(vans);
    Enter(trains);
    ASSERT_FALSE(first->IsDestroyed());

    first->GetObject().SetPosition({0, 0.1f, -31});
    // Both are kept now because the van is about to be destroyed, while its engine sound has to
    // outlive it and fade through the copied mixer.
    const Ref<Object> engine = first->Sounds().engineSourceGO;
    const Ref<SoundMixer> copy = first->fadeoutMixerCopy;
    Enter(vans);
    Seconds(0.3f);
    EXPECT_FALSE(first);
    EXPECT_EQ(engine->Get<SoundSource>()->bus.mixer, copy);
    // Down to -80 dB after 0.3 s, and the object that carries the sound is gone 0.3 s later.
    EXPECT_NEAR(*copy->Parameter("attenuation"), -80, 0.1f);
    Seconds(0.3f);
    EXPECT_FALSE(engine);
    EXPECT_EQ(std::pair(spawned, gone), std::pair(1, 0));

    BossSpawner::DespawnActiveBoss(true);
    Frames(2);
    EXPECT_EQ(gone, 1);
}

// Switching the spawner off has to end the chase within that call, before any frame runs.
// Switching it on again must neither bring the van back nor report a second end.
TEST_F(Bosses, ACalledOffChaseEndsAtOnceAndDoesNotComeBackWithItsSpawner) {
    int gone = 0;
    vans.OnBossGone.Subscribe([&] { ++gone; });
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -29});
    Frames(3);
    vans.GetObject().SetActive(false);
    EXPECT_EQ(gone, 1);
    vans.GetObject().SetActive(true);
    Frames(3);
    EXPECT_FALSE(van);
    EXPECT_FALSE(BossSpawner::HasActiveBoss());
    EXPECT_EQ(gone, 1);

    SpawnVan({0, 0.1f, -29}); // and leaves with its valley without a word
    // Unloading the scene takes the van along without raising OnBossGone. The fixture's spawners
    // are gone after this.
    Scenes::Load("Menu");
    Frames(2);
    EXPECT_EQ(gone, 1);
}

// Behind and ahead are judged by the truck's velocity and not by where it faces. Driving backwards
// at -5, the pose behind it is the one at z 40, and a truck at rest counts as going forwards.
// Random also chooses the pose behind.
TEST_F(Bosses, ThePoseFollowsTheWayThatTheTruckGoes) {
    using enum BossSpawner::DirectionPreference;
    const std::tuple<BossSpawner::DirectionPreference, float, float> cases[] = {
        {Random, 5, -40}, {Random, -5, 40}, {BehindPlayer, -5, 40}, {BehindPlayer, 0, -40}, {TowardsPlayer, 5, 40}};
    for (const auto& [preference, speed, z] : cases) {
        vans.ForcedSpawnDirection = preference;
        car->CarRigidbody->SetVelocity({0, 0, speed});
        Enter(vans);
        EXPECT_EQ(World::FindAll<AICarController>().back()->GetObject().Position().z, z) << ToText(preference) << speed;
        BossSpawner::DespawnActiveBoss(true);
    }
}

// A horn used 4 s ago still keeps the train away. After another 1.1 s it is 5.1 s old and no
// longer does, so the second entry gets as far as the rails and logs that they are lacking.
// Neither reason holds back a van.
TEST_F(Bosses, NoTrainComesAfterTheBigHornOrWithoutRails) {
    PlayerCar::LastBigHornUseTime = Clock::GameTime() - 4;
    Enter(trains);
    Seconds(1.1f);
    trains.TrainSplineContainer.clear();
    Enter(trains);
    EXPECT_THAT(log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("has no rails")));
    EXPECT_THAT(World::FindAll<AITrainController>(), testing::IsEmpty());
    Enter(vans);
    EXPECT_TRUE(BossSpawner::HasActiveBoss());
}

TEST_F(Bosses, AFarVanGoesButNotInItsFirstSecond) {
    SpawnVan({0, 0.1f, -260});
    Seconds(0.9f);
    EXPECT_TRUE(BossSpawner::HasActiveBoss());
    Seconds(0.3f);
    EXPECT_FALSE(BossSpawner::HasActiveBoss());
}

// The truck is moved far ahead, so the van has every reason to drive on and only the cooldown
// holds it.
TEST_F(Bosses, ACooldownEndsTheChargeAndHoldsTheVanWithoutBackingIt) {
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -40});
    ASSERT_TRUE(RunUntil([&] { return van->InChargingSequence(); }));
    int ended = 0, recovered = 0;
    van->OnChargeEnded.Subscribe([&] { ++ended; });
    van->OnChargeCooldownEnded.Subscribe([&] { ++recovered; });
    car->TeleportTo({0, 0.1f, 50}, {1, 0, 0, 0});
    van->EnterChargeCooldown(6);
    EXPECT_FALSE(van->InChargingSequence());
    // Leaves the van time to roll to a stop before its place is noted. The next reading is at 5.9
    // s, just short of the 6 s, and the last at 7.9 s.
    Seconds(3.5f);
    const Vec3 stood = van->GetObject().Position();
    Seconds(2.4f);
    EXPECT_LT(Distance(van->GetObject().Position(), stood), 0.3f);
    EXPECT_EQ(std::pair(ended, recovered), std::pair(1, 0));
    Seconds(2);
    EXPECT_EQ(recovered, 1);
    EXPECT_GT(Distance(van->GetObject().Position(), stood), 3);
}

// Using the skill has to turn a charge into a cooldown within three frames.
TEST_F(Bosses, TheFormsStopAVanInItsChargeAndTheClockSlowsBothPursuers) {
    Fit({"SKL_Form27"});
    TakeControls();
    vehicle->powertrain->engine.FlyingStart();
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -40});
    ASSERT_TRUE(RunUntil([&] { return van->InChargingSequence(); }));
    controls.primarySkill = true;
    Frames(3);
    EXPECT_FALSE(van->InChargingSequence());
    EXPECT_TRUE(van->InCooldown());

    const float usual = van->EffectiveDesiredSpeedKMH();
    // Takes the place of the skill fitted before and applies to the van already on the road, at
    // three quarters of its speed. The train, spawned afterwards, gets 0.75 * 92 = 69 km/h.
    Fit({"SKL_PayLater"});
    EXPECT_FLOAT_EQ(van->EffectiveDesiredSpeedKMH(), 0.75f * usual);
    BossSpawner::DespawnActiveBoss(true);
    EXPECT_NEAR(SpawnTrain()->DesiredSpeedKmh(), 0.75f * 92, 0.01f);
}

// Moving the truck 20 m aside makes the charge miss.
TEST_F(Bosses, AChargeThatMissesEndsInTheRocketBrake) {
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -40});
    ASSERT_TRUE(RunUntil([&] { return van->InChargingSequence(); }));
    car->TeleportTo({20, 0.1f, 0}, {1, 0, 0, 0});
    const Ref<RigidBody> body = van->Get<RigidBody>();
    float before = 0;
    ASSERT_TRUE(RunUntil([&] {
        // Updated only while the charge lasts, so it keeps the last speed before the brake. A
        // charge at 20 m/s has to come out at about 5.
        before = van->InChargingSequence() ? Length(body->Velocity()) : before;
        return van->InCooldown();
    }));
    Frames(2);
    EXPECT_NEAR(Length(body->Velocity()) / before, 0.25f, 0.05f);
}

// After 0.9 s the clip has to stand at 0.9 s and at full volume, so it was neither started over
// nor faded by what the van did since.
TEST_F(Bosses, TheHornThatWarnsOfAChargeIsHeardOut) {
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -40});
    ASSERT_TRUE(RunUntil([&] { return van->InChargingSequence(); }));
    const ChargeComponent& horn = van->Get<VehicleController>()->soundManager->chargeComponent;
    Seconds(0.9f);
    EXPECT_NEAR(horn.source->Time(), 0.9f, 0.1f);
    EXPECT_EQ(horn.Volume(), horn.newVolume);
}

// The wall is on the Ground layer, which the van's sight passes over. Its near face is at z -25.5,
// so the van first comes within 3.5 m of it and then has to back off beyond -32.
TEST_F(Bosses, AVanBacksAwayFromAWallThatItCannotSee) {
    Spawn(R"({"layer": "Ground", "position": [0, 0, -25], "components": {"BoxCollider": {"size": [80, 8, 1]}}})");
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -40});
    EXPECT_TRUE(RunUntil([&] { return van->GetObject().Position().z > -29; }));
    EXPECT_TRUE(RunUntil([&] { return van->GetObject().Position().z < -32; }, 5));
}

// The box is 4 m wide, and the way round may lead past either side, hence the absolute value. If
// no way is found, the fallback of 0 fails the check.
TEST_F(Bosses, AVanFindsAWayRoundWhatItSees) {
    Spawn(R"({"position": [0, 0, -20], "components": {"BoxCollider": {"size": [4, 8, 2]}}})");
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -40});
    EXPECT_FALSE(van->NoObstaclesInSight({0, 0, -40}, {0, 0, 0}));
    EXPECT_NEAR(std::abs(van->FindIntermediateTarget({0, 0, 0}, 12).value_or(Vec3(0)).x), 12.5f, 0.5f);
}

// Steps of 1.5 m up to 60 lay 41 points, of which the newest 30 stay: 60 - 29 * 1.5 = 16.5 is the
// oldest.
TEST_F(Bosses, TheTrailGivesItsNewestPointInSightAndForgetsTheOlder) {
    const Ref<Object> walker = Spawn(R"({"components": {"AriadneDispenser": {}}})");
    for (float z = 0; z <= 60; z += 1.5f) {
        walker->SetPosition({0, 0, z});
        Frames();
    }
    AriadneDispenser& trail = *walker->Get<AriadneDispenser>();
    // Nothing lies within 20 m of -50, so the oldest point is given. From 20 the newest within
    // reach is 39, as 40.5 is too far, and all older ones are dropped. From 0 nothing is in reach
    // any more and 39 is now the oldest. The queries change the trail, so their order matters.
    EXPECT_EQ(trail.GetClosestNodeForAI({0, 0, -50}, 20).z, 16.5f); // thirty points are kept
    EXPECT_EQ(trail.GetClosestNodeForAI({0, 0, 20}, 20).z, 39);
    EXPECT_EQ(trail.GetClosestNodeForAI({0, 0, 0}, 20).z, 39);
}

// Each side starts from a reloaded yard because the first run ends with a kill pending. Backward
// brings the train from z -60, so it pushes the truck towards positive z; Forward brings it from
// 60 and reverses the sign.
TEST_F(Bosses, TheTrainChargesOnItsRailsAndKillsFromEitherSide) {
    for (const auto pose : {BossSpawner::DirectionPreference::Backward, BossSpawner::DirectionPreference::Forward}) {
        Reload();
        BossSpawner& spawner = *World::FindAll<BossSpawner>()[1];
        spawner.ForcedSpawnDirection = pose;
        car->TeleportTo({-5, 0.1f, 0}, {1, 0, 0, 0});
        spawner.SpawnNow();
        bool charged = false;
        World::FindAll<AITrainController>().back()->OnRailsAttackStarted.Subscribe([&] { charged = true; });
        EXPECT_TRUE(RunUntil(CommonObjectReferences::IsKillPending, 5)) << ToText(pose);
        EXPECT_TRUE(charged);
        EXPECT_GT(car->CarRigidbody->Velocity().z * (pose == BossSpawner::DirectionPreference::Backward ? 1 : -1), 8);
    }
}

// The truck stands 11 m from the rails, further than the train may jump, so beside it the engine
// is just FlightMaxSplineOffset off its line.
TEST_F(Bosses, TheTrainJumpsNoFurtherThanItMayAndBackAndDiesAtTheEndOfItsRails) {
    car->TeleportTo({6, 0.1f, 0}, {1, 0, 0, 0});
    const Ref<AITrainController> train = SpawnTrain();
    const Object& engine = train->ChassisSplineFollowers[0]->GetObject();
    ASSERT_TRUE(RunUntil([&] { return engine.Position().z > 0; }));
    EXPECT_NEAR(engine.Position().x, -5 + train->FlightMaxSplineOffset, 0.1f);
    ASSERT_TRUE(RunUntil([&] { return !train->IsAttackActive(); }));
    // An attack still counts as recent for about a second after it ended: at 0.9 s it does, at 1.1
    // s no longer.
    Seconds(0.9f);
    EXPECT_TRUE(train->IsAttackingOrJustAttacked());
    EXPECT_NEAR(engine.Position().x, -5, 0.01f);
    Seconds(0.2f);
    EXPECT_FALSE(train->IsAttackingOrJustAttacked());

    ASSERT_TRUE(RunUntil([] { return !BossSpawner::HasActiveBoss(); }));
    // The boss is already off the books at the end of the rails, but the train itself stands there
    // for about 2 s more. The truck it missed must not be dying.
    Seconds(1.9f);
    EXPECT_NEAR(engine.Position().z, 100, 0.1f);
    Seconds(0.2f);
    EXPECT_FALSE(train);
    EXPECT_FALSE(CommonObjectReferences::IsKillPending());
}

// The rock fills x 0 to 8 and z 50 to 70, right where the jump would carry the train.
TEST_F(Bosses, TheTrainIsBackOnItsRailsBeforeItMeetsRockBesideThem) {
    Spawn(R"({"layer": "Ground", "position": [4, 2, 60], "components": {"BoxCollider": {"size": [8, 4, 20]}}})");
    car->TeleportTo({6, 0.1f, 0}, {1, 0, 0, 0});
    const Ref<AITrainController> train = SpawnTrain();
    const Object& engine = train->ChassisSplineFollowers[0]->GetObject();
    ASSERT_TRUE(RunUntil([&] { return train->IsAttackActive(); }));
    // Keeps the truck ahead, so passing it can't be what sends the train back. The rock alone must
    // do that, with the engine almost on its rails at -5 by 4 m before the rock.
    car->TeleportTo({6, 0.1f, 95}, {1, 0, 0, 0}); // it hasn't passed the truck
    ASSERT_TRUE(RunUntil([&] { return engine.Position().x > 0; }));
    ASSERT_TRUE(RunUntil([&] { return engine.Position().z > 46; }));
    EXPECT_LT(engine.Position().x, -4);
}

// The trigger encloses the truck at the origin. At 92 km/h the train covers some 128 m in 5 s,
// enough to come from -60 and go past.
TEST_F(Bosses, TheTrainLeavesATruckInASafeZoneAlone) {
    Spawn(R"({"layer": "HidesTruck", "components": {"BoxCollider": {"isTrigger": true, "size": [3, 4, 6]}}})");
    const Ref<AITrainController> train = SpawnTrain();
    EXPECT_FALSE(RunUntil([&] { return train->IsAttackActive(); }, 5));
}

// The long cooldown holds the van still, so that the sound sets out from z -15. It travels 34 m
// over the length of its clip, which puts it at about 10.5 after three quarters, beyond the truck.
TEST_F(Bosses, TheSoundOfTheFogTravelsFromTheSlamPastTheTruck) {
    const Ref<AICarController> van = SpawnVan({0, 0.1f, -15});
    van->EnterChargeCooldown(10);
    Frames(3);
    const auto events = van->Get<ZombietruckAnimatorAudioEvents>();
    events->ResetSpikeCount();
    events->PlayKillzoneExpansion();
    const Ref<SoundSource> wave = World::FindAll<SoundSource>().back();
    ASSERT_EQ(wave->Clip()->Name(), "Sound/ReminderKillzoneExpansion");
    Seconds(wave->Clip()->Length() * 0.75f);
    EXPECT_NEAR(wave->GetObject().Position().z, -15 + 0.75f * 34, 4);
    EXPECT_TRUE(RunUntil([&] { return !wave; }, 2));
}

// The change of layer has to pass through the low clip before it reaches the high one. Stopping
// the surface sound early must also call off the loop that was still to follow.
TEST_F(Bosses, TheTrainsSoundsFollowItsEventsAndFadeOutWhileTimeStands) {
    const auto voice = SpawnTrain()->GetObject().FindInChildren<ZombieTrainAudioController>();
    Frames(2);
    voice->ChangeEngineLayer(2);
    voice->PlayOffRail();
    EXPECT_EQ(voice->engineAudioSource->Clip(), voice->engineLowRpmClip);
    Seconds(0.2f);
    EXPECT_EQ(voice->engineAudioSource->Clip(), voice->engineHighRpmClip);
    voice->StopSurface(1); // before the gravel's loop has begun
    Seconds(0.6f);
    EXPECT_EQ(voice->surfaceAudioSource->Time(), 0);

    const Ref<SoundMixer> copy = voice->outputMixerCopy;
    BossSpawner::DespawnActiveBoss(true);
    // The fade has to go by real time. After 0.95 s with the clock stopped it is at about -6 dB,
    // half the amplitude, and in the end the object still gets destroyed.
    Clock::SetTimeScale(0);
    Seconds(0.95f);
    EXPECT_EQ(voice->engineAudioSource->bus.mixer, copy);
    EXPECT_NEAR(*copy->Parameter("attenuation"), -6, 1);
    Seconds(1.5f);
    EXPECT_FALSE(voice);
}

// At 3 m/s the fuse is 3 s, at 5 m/s half of that. The second call must neither restart nor
// shorten it, so the mine is looked at 0.1 s before and 0.1 s after its time.
TEST_F(Bosses, AMineRingsTwiceAsLongForASlowTruckAndOnlyOnce) {
    for (const auto& [speed, fuse] : {std::pair(3.0f, 3.0f), {5.0f, 1.5f}}) {
        const auto mine = Spawn(R"({"position": [0, 0, 500], "components": {"AntitruckMineController": {}}})")
                              ->Get<AntitruckMineController>();
        car->CarRigidbody->SetVelocity({0, 0, speed});
        Frames(2);
        mine->Explode();
        mine->Explode();
        Seconds(fuse - 0.1f);
        EXPECT_TRUE(mine);
        Seconds(0.2f);
        EXPECT_FALSE(mine);
    }
}

// The emission adds 1 to x at 0, 0.5 and 1 s, which makes 3 by 1.2 s.
TEST_F(Bosses, BeamsAddToAVelocityOrSetIt) {
    const Ref<Object> beams = Spawn(R"({"position": [50, 5, 0], "components": {"RigidBody": {"useGravity": false},
        "BeamHit": {"targetRigidbody": ".", "forceY": 2, "enabled": false},
        "BeamEmission": {"targetRigidbody": ".", "forceX": 1, "interval": 0.5}}})");
    Seconds(1.2f);
    EXPECT_EQ(beams->Get<RigidBody>()->Velocity(), Vec3(3, 0, 0));
    // Components come in the order written, with the rigid body at 0. The hit then replaces the
    // velocity: x 3 is gone, and y stays at 2 for the whole second instead of growing.
    beams->GetAll<Component>()[2]->SetEnabled(false);
    beams->GetAll<Component>()[1]->SetEnabled(true);
    Seconds(1);
    EXPECT_EQ(beams->Get<RigidBody>()->Velocity(), Vec3(0, 2, 0));
}

TEST(BossContent, TheCheckNamesWhatASpawnerOrAMineLacks) {
    const auto spawnerOf = [](Object& scene) { return scene.FindInChildren<BossSpawner>(Search::IncludeInactive); };
    const auto minesOf = [](Object& scene) {
        return scene.FindAllInChildren<AntitruckMineController>(Search::IncludeInactive);
    };
    const std::pair<std::function<void(Object&)>, std::string> cases[] = {
        {[&](Object& scene) { spawnerOf(scene)->TrainSplineContainer.clear(); }, "needs rails"},
        {[&](Object& scene) { spawnerOf(scene)->Locations.pop_back(); }, "needs 2 poses"},
        {[&](Object& scene) { spawnerOf(scene)->BossType = BossSpawner::BasicBossType::Car; }, "that is a Car"},
        {[&](Object& scene) { spawnerOf(scene)->GetObject().SetLocalScale(Vec3(2)); }, "must not be scaled"},
        {[&](Object& scene) { minesOf(scene)[0]->StoredId.clear(); }, "StoredId of its own"},
        {[&](Object& scene) { minesOf(scene)[1]->StoredId = minesOf(scene)[0]->StoredId; }, "StoredId of its own"},
    };
    TestGame game;
    // One game serves all cases, since the damages touch only the scene that is built anew for
    // each.
    SceneFile file("ColdWater");
    for (const auto& [damage, complaint] : cases) {
        const Ref<Object> scene = file.Build();
        damage(*scene);
        ContentCheck::CheckTree(*scene, file.Name(), file.Source());
        World::FreeAsleep(*scene);
        EXPECT_THAT(game.log.TakeErrors(),
                    testing::ElementsAre(testing::ContainsRegex("^content/.*\\.json:[0-9]+: .*" + complaint)));
    }
    // The name of a call is already checked when the object is spawned, without a run of the
    // content check.
    game.Spawn(R"({"components": {"GeneralVolumeTrigger": {"TriggerEnter": [{"target": ".", "call": "Despawn"}]}}})");
    EXPECT_THAT(game.log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Despawn")));
}

} // namespace test
