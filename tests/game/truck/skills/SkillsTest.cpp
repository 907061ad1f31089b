/*
 * Drives the truck's skills through their buttons, or directly, and checks the events, forces,
 * sounds and signals that come of it. SlotEvents records what the slots publish, so a test can
 * compare the order of started, used, finished and restored with the seconds that have passed.
 * Other tests read the car, the horn or static skill values instead. Most build on SkillYard,
 * whose engine already runs, because skills hear their buttons only then.
 */
#include "game/foundation/GameplayMediator.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/truck/skills/BoostSkill.h"
#include "game/truck/skills/SkillListener.h"
#include "game/truck/skills/SnorkelSkill.h"
#include "game/truck/skills/boss/SlowerBossSkill.h"
#include "game/truck/skills/horn/HornModdedSkill.h"
#include "game/truck/skills/signals/DetectorEmitter.h"
#include "game/truck/skills/signals/DetectorSkill.h"
#include "game/truck/skills/sticky/StickyTiresSkill.h"
#include "tests/game/truck/skills/SkillYard.h"

namespace test {
namespace {

using testing::ElementsAre;

// What the slots publish, as "used 0", "started 0" and so on.
class SlotEvents final : public Entity {
public:
    SlotEvents() {
        GameplayMediator::SkillUsed.Subscribe(this, [this](SkillSlot slot, bool used) {
            // The event is also raised with used as false; only real uses are noted.
            if (used)
                Note("used", slot);
        });
        GameplayMediator::SkillEffectStarted.Subscribe(this, [this](SkillSlot slot) { Note("started", slot); });
        GameplayMediator::SkillEffectFinished.Subscribe(this, [this](SkillSlot slot) { Note("finished", slot); });
        GameplayMediator::SkillRestored.Subscribe(this, [this](SkillSlot slot) { Note("restored", slot); });
    }
    // Hands over the list and leaves it empty, so each expectation covers just the time since the
    // last call.
    std::vector<std::string> Take() { return std::exchange(m_Events, {}); }

private:
    // The slot appears as its number: the primary one is 0, the secondary 1.
    void Note(const char* what, SkillSlot slot) { m_Events.push_back(Format("{} {}", what, int(slot))); }
    std::vector<std::string> m_Events;
};

TEST(Skills, AHeldButtonFiresAgainWhenEffectAndCooldownAreOverEvenAcrossATeleport) {
    SkillYard yard;
    yard.FitSkill("SKL_Form27"); // 4 s of effect, then 10 of cooldown
    // FitSkill has loaded the configuration already. Loading it once more must not bind the button
    // twice, which would show as doubled events.
    yard.setup->LoadConfiguration();
    SlotEvents events;

    yard.controls.primarySkill = true;
    yard.Seconds(3.9f);
    EXPECT_THAT(events.Take(), ElementsAre("started 0", "used 0"));
    // Comes 0.1 s before the effect ends, so both the end of the effect and the cooldown have to
    // carry on across the teleport.
    yard.car->TeleportTo({20, 0.07f, 0}, Quat(1, 0, 0, 0));
    // This leads to 13.9 s after the press: the effect ended at 4 s, but the cooldown lasts until
    // 14 s.
    yard.Seconds(10);
    EXPECT_THAT(events.Take(), ElementsAre("finished 0"));
    // At 14.2 s the slot is restored, and the button that was never released fires it again at
    // once.
    yard.Seconds(0.3f);
    EXPECT_THAT(events.Take(), ElementsAre("restored 0", "started 0", "used 0"));
}

TEST(Skills, AUseCountsAgainstTheRunningMissionButTheHornDoesNot) {
    SkillYard yard;
    yard.FitSkill("SKL_Form27");
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    const Ref<MissionKeeper> mission = story.GetMission("MISSION_01-001");
    story.ForceRevealMission(mission->Config());
    story.StartMission(mission->Config());
    // The horn sits in a skill slot too, yet sounding it must not count as a forbidden skill in
    // the mission's log.
    yard.controls.horn = true;
    yard.Seconds(0.2f);
    EXPECT_FALSE(mission->Log().ForbiddenSkillUsed());
    yard.Tap();
    EXPECT_TRUE(mission->Log().ForbiddenSkillUsed());

    ContentManager::ReloadProgressionFromPrefs();
    // Reloading builds the story's state anew. The old keeper is gone, and the reference to it
    // reads as empty instead of dangling.
    EXPECT_FALSE(mission);
}

TEST(Skills, OneThatMovesToAnotherSlotSpeaksForThatSlotAlone) {
    SkillYard yard(R"(, {"name": "Ear", "components": {"SkillListener": {"SkillType": "Boost"}}})");
    int heard = 0;
    World::FindFirst<SkillListener>()->OnSkillUsed.Subscribe([&] { ++heard; });
    yard.FitSkill("SKL_Boost", SkillSlot::Primary);
    // Moves the skill, which leaves the first slot empty. The tap on the first button below must
    // therefore raise nothing.
    yard.FitSkill("SKL_Boost", SkillSlot::Secondary);
    SlotEvents events;

    yard.Tap();
    yard.controls.secondarySkill = true;
    yard.Seconds(0.2f);
    EXPECT_THAT(events.Take(), ElementsAre("started 1", "used 1"));
    // A binding left over from the first slot would let the listener hear the skill twice.
    EXPECT_EQ(heard, 1);
}

TEST(Skills, AreBoundFromTheSavedLoadoutAndNotByCopiesOfTheTruck) {
    TestYard yard(R"(, {"template": "GarageTruck", "position": [30, 0, 0]})");
    yard.Fit({"SKL_Snorkel"});
    yard.Reload();
    yard.Spawn(R"({"template": "PackingTruck", "position": [60, 0, 0]})");
    yard.Frames();
    EXPECT_TRUE(SnorkelSkill::SnorkelIsActive);
    EXPECT_NEAR(SnorkelSkill::SnorkelIntakeHeight, 2.05f, 0.02f);
    // The ratio of the two intake heights: 1.07 / 2.07 is about 0.52, within the tolerance.
    EXPECT_NEAR(SnorkelSkill::BasicToSnorkelRatio, 0.51f, 0.02f);

    yard.Fit({"SKL_PayLater"});
    EXPECT_FALSE(SnorkelSkill::SnorkelIsActive);
    // Switches the skill off on the copies of the truck only. The multiplier is static, so a copy
    // that reset it would undo the 0.75 set by the player's own truck.
    for (const Ref<SlowerBossSkill>& skill : World::FindAll<SlowerBossSkill>())
        if (!skill->GetObject().IsInside(yard.car->GetObject()))
            skill->SetActiveInSetup(false, nullptr, nullptr);
    EXPECT_EQ(SlowerBossSkill::EnemySpeedMultiplier, 0.75f);
}

TEST(Boost, PushesOnceByTheEngineAndHarderFromAStandstill) {
    struct Case {
        const char* engine;
        float before, after; // m/s
    };
    // At 10 m/s the first engine adds 4 and the stronger one 6. From a standstill the first adds
    // 4.8, and rolling backwards at 6 ends at the same 4.8, so the backward speed is cancelled and
    // not subtracted.
    for (const Case& given :
         {Case{"ENG_Farm", 0, 4.8f}, {"ENG_Farm", 10, 14}, {"ENG_Farm", -6, 4.8f}, {"ENG_Hill", 10, 16}}) {
        SkillYard yard;
        yard.Fit({given.engine, "SKL_Boost"});
        yard.Body().SetVelocity(k_Forward * given.before);
        // Calls the skill without the button, so the result is that of a single push and no
        // cooldown plays a part.
        EXPECT_TRUE(yard.Skill<BoostSkill>().SkillUsed(&yard.Setting("SKL_Boost")));
        yard.Frames(3);
        EXPECT_NEAR(yard.Body().Velocity().z, given.after, 0.5f) << given.engine << " " << given.before;
    }
}

TEST(ModdedHorn, FadesInSlowlyWhenChargedAndOutAfterTheShortestPress) {
    SkillYard yard;
    yard.FitSkill("SKL_BigHorn");
    HornComponent& horn = yard.Sounds().hornComponent;
    // The volume is read before the button is released, while the press still sounds. The release
    // takes effect only with the frames that the caller runs next.
    const auto volumeAfterPressing = [&](float seconds) {
        yard.controls.horn = true;
        yard.Seconds(seconds);
        const float volume = horn.Volume();
        yard.controls.horn = false;
        return volume;
    };

    const float charged = volumeAfterPressing(0.3f);
    yard.Seconds(1.7f);
    EXPECT_FALSE(yard.Skill<HornModdedSkill>().IsCharged());
    // Both presses last 0.3 s. The charged one has reached only about 0.4 of the volume of the
    // uncharged one, because it fades in more slowly.
    EXPECT_NEAR(charged / volumeAfterPressing(0.3f), 0.4f, 0.1f);
    yard.Seconds(2.8f);
    EXPECT_TRUE(yard.Skill<HornModdedSkill>().IsCharged());

    // Even a press of 0.05 s is heard: the horn still sounds 0.2 s after the release and is silent
    // by 0.35 s.
    volumeAfterPressing(0.05f);
    yard.Seconds(0.2f);
    EXPECT_TRUE(horn.IsPlaying());
    yard.Seconds(0.15f);
    EXPECT_FALSE(horn.IsPlaying());
}

TEST(ModdedHorn, FallsSilentWithTheEngineAndGivesWayToTheOrdinaryOne) {
    SkillYard yard;
    yard.FitSkill("SKL_BigHorn");
    HornComponent& horn = yard.Sounds().hornComponent;
    yard.controls.primarySkill = true;
    yard.Seconds(0.5f);
    EXPECT_TRUE(horn.IsPlaying());
    // The button is still held, so the silence has to come from the engine and not from a release.
    yard.vehicle->powertrain->engine.StopEngine();
    yard.Seconds(1.5f);
    EXPECT_FALSE(horn.IsPlaying());

    yard.FitSkill("SKL_Duck");
    yard.controls.horn = true;
    yard.Seconds(0.2f);
    // With the big horn replaced in its slot, the horn button must play the ordinary clip again
    // and not the one the skill had put into the source.
    EXPECT_EQ(horn.source->Clip(), yard.Setting("SKL_Horn").HornLoop);
    yard.controls.horn = false;
    yard.Seconds(0.5f);
    EXPECT_FALSE(horn.IsPlaying());
}

// The truck stands at the origin, so the emitters are 3 m and 6 m away. Losing the nearer one
// weakens the signal without ending the effect.
TEST(Detector, FollowsTheNearestEmitterAndEndsItsEffectWithTheLast) {
    SkillYard yard(R"(,
        {"name": "Far", "position": [0, 0, 6], "components": {"DetectorEmitter": {"EmissionType": "LostThingSignal"}}},
        {"name": "Near", "position": [3, 0, 0], "components": {"DetectorEmitter": {"EmissionType": "LostThingSignal"}}})");
    SlotEvents events;
    const DetectorSkill& detector = yard.Skill<DetectorSkill>();
    EXPECT_FALSE(detector.HasSignal());

    yard.FitSkill("SKL_Finder");
    // The figures fit 1 - (distance - 1) / 9: for 3 m that takes off 2/9, or 0.222, and for 6 m
    // 5/9, or 0.556. At 11 m, as used below, nothing is left.
    EXPECT_NEAR(detector.StrongestSignalIndicator(), 1 - 0.222f, 0.01f);
    World::FindObject("Near")->Destroy();
    EXPECT_NEAR(detector.StrongestSignalIndicator(), 1 - 0.556f, 0.01f);
    // The change from one emitter to the other causes no second start and no finish in between.
    EXPECT_THAT(events.Take(), ElementsAre("started 0"));
    World::FindObject("Far")->SetPosition({0, 0, 11});
    yard.Frames();
    EXPECT_FALSE(detector.HasSignal());
    EXPECT_THAT(events.Take(), ElementsAre("finished 0"));
}

TEST(StickyTyres, RampUpOnceAndDownAfterTheLastOfOverlappingEffects) {
    SkillYard yard;
    yard.FitSkill("SKL_Gecko");
    // Without this the second tap, about 3 s after the first, would meet a cooldown and the
    // effects could not overlap.
    yard.Setting("SKL_Gecko").Cooldown = -1;
    yard.Tap();
    yard.Seconds(0.2f);
    // Half the strength after 0.2 s means that the full ramp takes about 0.4 s.
    EXPECT_NEAR(yard.car->StickyTiresFactor(), 0.5f, 0.06f);
    yard.Seconds(2.8f);
    yard.Tap();
    yard.Seconds(4.9f);
    // The first effect would have ended by now. The factor stays at 1 because the second, begun
    // 4.9 s ago, is still running; it ends at about 5 s, so 0.4 s later the ramp down is half
    // done.
    EXPECT_EQ(yard.car->StickyTiresFactor(), 1);
    yard.Seconds(0.4f);
    EXPECT_NEAR(yard.car->StickyTiresFactor(), 0.5f, 0.06f);
    yard.Seconds(0.4f);
    EXPECT_EQ(yard.car->StickyTiresFactor(), 0);
}

} // namespace
} // namespace test
