/*
 * Drives the music player and the AudioManager calls that steer it, and judges both by the samples
 * that come out. Each test calls Start(), which spawns the player and opens the recording at one
 * moment, then moves the clock with RunTo() and compares levels through LevelAt() and
 * ExpectStep(). Times are seconds of the recording and the clock only goes forward, so the steps
 * of a test have to stay in order. At 120 bpm a beat lasts 0.5 s and a sequence of four beats 2 s:
 * with the start at 0.1 s, beats fall at 0.6, 1.1 and 1.6 s, and repeats at 2.1, 4.1 and 6.1 s.
 */
#include "game/audio/music/Music.h"
#include "engine/physics/BoxCollider.h"
#include "game/audio/music/MusicTrigger.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestAudio.h"

namespace test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The stems are flat, so the recording is a staircase whose steps tell what plays.
class MusicTest : public testing::Test {
protected:
    // The levels add up when clips overlap. Loop is heard as 0.2 - 0.1 = 0.1; with one of its
    // stems missing or late the level would be 0.2 or -0.1 instead.
    static constexpr float k_Up = 0.2f, k_Down = -0.1f, k_Other = 0.4f, k_Bridge = 0.05f;
    static constexpr float k_Both = k_Up + k_Down;

    MusicTest() {
        // Four beats and a tail of one make 5 * 0.5 = 2.5 s, the length of both stems of Loop, so
        // each repeat overlaps the one before by 0.5 s.
        game.AddFlatClip("Up", 2.5f, k_Up);
        game.AddFlatClip("Down", 2.5f, k_Down);
        game.AddFlatClip("Other", 2, k_Other);
        game.AddFlatClip("Bridge", 2, k_Bridge);
        game.AddAssets(R"({"Piece": {"type": "MusicSequence", "bpm": 120, "StemsSequences": [
            {"sequenceName": "Loop", "SequenceClips": ["Up", "Down"], "beats": 4, "beatsTail": 1},
            {"sequenceName": "Other", "SequenceClips": ["Other"], "TransitionClips": ["Bridge"], "beats": 4},
            {"sequenceName": "Lead", "SequenceClips": ["Bridge"], "beats": 4, "autoSkipToNextSequence": true},
            {"sequenceName": "End", "SequenceClips": ["Other"], "beats": 4, "endMusic": true}]}})");
    }

    // The first sequence begins at 0.1 s of the recording.
    void Start() {
        music = game.Spawn(R"({"template": "audio/Music", "components": {"Music": {"MusicSequence": "Piece"}}})")
                    ->Get<Music>();
        // The recording and m_Start have to begin together, because LevelAt() uses seconds since
        // m_Start as a position in the recording.
        recording.emplace();
        m_Start = Sound::Now();
    }
    void RunTo(double seconds) {
        // The microsecond keeps a rounding error from costing a whole extra frame once the time is
        // reached.
        while (Sound::Now() - m_Start < seconds - 1e-6)
            game.Frames();
    }
    // Whatever Take() hands over is appended to m_Heard, so positions keep counting from the start
    // of the recording and a moment already passed can still be read. The clock first runs 50 ms
    // past the wanted sample, since at() throws if it isn't there yet.
    float LevelAt(double seconds, int framesLater = 0) {
        RunTo(seconds + 0.05);
        std::ranges::copy(recording->Take(), std::back_inserter(m_Heard));
        return m_Heard.at((std::llround(seconds * k_MixRate) + framesLater) * k_MixChannels);
    }
    // What begins does so on the sample; what is cut has faded 50 ms later.
    void ExpectStep(double seconds, float before, float begun, float after) {
        EXPECT_NEAR(LevelAt(seconds, -2), before, 0.01f) << seconds;
        // Neighbouring samples differ only by what begins, as a sound being cut is still near its
        // old level. Other over Loop goes from 0.1 to 0.5, which gives 0.4.
        EXPECT_NEAR(LevelAt(seconds, 0) - LevelAt(seconds, -1), begun, 0.01f) << seconds;
        EXPECT_NEAR(LevelAt(seconds + 0.05), after, 0.001f) << seconds;
    }

    TestAudio game;
    Ref<Music> music;
    std::optional<SoundRecording> recording;

private:
    double m_Start = 0;
    std::vector<float> m_Heard;
};

TEST_F(MusicTest, StemsStartOnOneSampleAndAreStillOnTheBeatAfterTenMinutes) {
    Start();
    ExpectStep(0.1, 0, k_Both, k_Both);
    ExpectStep(2.1, k_Both, k_Both, 2 * k_Both); // the tail rings on
    EXPECT_NEAR(LevelAt(2.65), k_Both, 0.001f);

    const double start = Sound::Now();
    const double beat = music->FindSequenceStartTime();
    recording.reset();
    game.Seconds(599);
    // About 601.7 s after the start, the tail of the last repeat is over. One pair of stems is
    // sounding and the other is scheduled for the repeat at 602.1 s.
    EXPECT_THAT(game.PlayingClips(), ElementsAre("Down", "Down", "Up", "Up"));
    SoundRecording late;
    // 600 s is a whole number of 2 s loops, so a repeat is due exactly then. This is its place in
    // the new recording, about 0.4 s in.
    const auto step = size_t(std::llround((beat + 600 - Sound::Now()) * k_MixRate));
    game.Seconds(1);
    const std::vector<float> heard = late.Take();
    EXPECT_GT(Sound::Now(), start + 599.9);
    EXPECT_NEAR(heard.at((step - 1) * k_MixChannels), k_Both, 0.001f);
    EXPECT_NEAR(heard.at(step * k_MixChannels), 2 * k_Both, 0.001f);
}

TEST_F(MusicTest, AForcedSequenceComesAtOnce) {
    Start();
    RunTo(0.75);
    AudioManager::ForceSequence("Other", true, true);
    ExpectStep(0.75, k_Both, k_Other, k_Other);
    EXPECT_EQ(music->CurrentSequenceName(), "Other");
    RunTo(1);
    AudioManager::ForceSequence("Loop", true, true);
    ExpectStep(1, k_Other, k_Both, k_Both); // without a transition
}

TEST_F(MusicTest, AForcedSequenceComesOnTheNextBeatUnderTheTransition) {
    Start();
    RunTo(0.75);
    AudioManager::ForceSequence("Other", true, false);
    ExpectStep(1.1, k_Both, k_Other, k_Other);
    RunTo(1.25);
    AudioManager::ForceSequence("Loop", true, false);
    ExpectStep(1.6, k_Other, k_Both, k_Both + k_Bridge);
    // The 2 s Bridge clip would last until 3.6 s if it played out; by 3.2 s it has to be gone.
    EXPECT_NEAR(LevelAt(3.2), k_Both, 0.001f);
}

TEST_F(MusicTest, AForcedSequenceWaitsForTheEndAndForWhatIsAboutToStart) {
    Start();
    RunTo(0.5);
    AudioManager::ForceSequence("Other", false, false);
    AudioManager::ForceSequence("no such name", false, false); // the one that is heard replaces it
    ExpectStep(2.1, k_Both, k_Both, 2 * k_Both);
    RunTo(3.5);
    // At 3.5 s the repeat of 4.1 s is already scheduled and still comes, so Other has to wait for
    // 6.1 s, where the tail of Loop rings under it.
    AudioManager::ForceSequence("Other", false, false);
    ExpectStep(4.1, k_Both, k_Both, 2 * k_Both);
    ExpectStep(6.1, k_Both, k_Other, k_Both + k_Other);
}

TEST_F(MusicTest, OneSequenceLeadsToTheNextAndTheLastStopsThePlayer) {
    Start();
    RunTo(0.5);
    AudioManager::ForceSequence("Lead", true, true);
    // The piece has four sequences, so 3 is the highest index. Both this call and the -1 below are
    // logged and leave Lead playing.
    AudioManager::ForceSequence(4, true, true);
    AudioManager::AddSequence(-1);
    EXPECT_EQ(game.log.Take("Forced index too high"), 2);
    // Lead runs from 0.5 to 2.5 s, then End until 4.5 s.
    EXPECT_NEAR(LevelAt(2.4), k_Bridge, 0.001f);
    EXPECT_NEAR(LevelAt(2.6), k_Other, 0.001f);
    EXPECT_EQ(LevelAt(4.6), 0);
    EXPECT_FALSE(music->_running());
}

TEST_F(MusicTest, APauseShiftsEverythingByItsLength) {
    Start();
    RunTo(1.5); // the repeat is waiting
    AudioManager::PauseMusic();
    EXPECT_EQ(LevelAt(2.5), 0);
    RunTo(4.5);
    AudioManager::ResumeMusic();
    EXPECT_TRUE(music->HasNextSequenceScheduled());
    // Paused from 1.5 to 4.5 s, the repeat due at 2.1 s moves by 3 s to 5.1 s.
    ExpectStep(5.1, k_Both, k_Both, 2 * k_Both);
    EXPECT_NEAR(LevelAt(5.7), k_Both, 0.001f);
    ExpectStep(7.1, k_Both, k_Both, 2 * k_Both);
}

TEST_F(MusicTest, APauseJustBeforeASwitchLeavesNoHole) {
    Start();
    RunTo(0.25);
    music->PlaySequence(0, false, 0);
    music->PrepareSequence(2, true, false, false);
    AudioManager::PauseMusic();
    RunTo(1.25);
    AudioManager::ResumeMusic();
    // The switch due on the beat at 0.6 s moves by the 1 s of the pause. Loop has to sound right
    // up to it.
    ExpectStep(1.6, k_Both, k_Bridge, k_Bridge);
    EXPECT_NEAR(LevelAt(3.65), k_Other, 0.001f);
}

TEST_F(MusicTest, WhatIsForcedDuringAPauseComesOnTheFirstBeatAfterIt) {
    Start();
    RunTo(0.25);
    AudioManager::PauseMusic();
    RunTo(3.25);
    AudioManager::ForceSequence("Other", true, false);
    EXPECT_EQ(LevelAt(4), 0);
    RunTo(4.25);
    AudioManager::ResumeMusic();
    ExpectStep(4.6, k_Both, k_Other, k_Other);
}

TEST_F(MusicTest, AStopEndsAPauseAndResumingDoesntUndoIt) {
    Start();
    RunTo(0.25);
    AudioManager::PauseMusic();
    music->StopMusic();
    AudioManager::ResumeMusic();
    AudioManager::PauseMusic();
    AudioManager::ResumeMusic();
    EXPECT_FALSE(music->_running());

    RunTo(1.25);
    music->PlayAgain(0);
    ExpectStep(1.35, 0, k_Both, k_Both);
}

TEST_F(MusicTest, OnlyAnotherFadeCancelsTheStopOfAFadeOut) {
    Start();
    RunTo(0.25);
    AudioManager::FadeOutMusic(0.3f);
    RunTo(0.4);
    // The first fade would stop the player at 0.55 s and this one at 1.4 s. Music at 1.6 s shows
    // that neither stop came.
    AudioManager::FadeOutMusic(1);
    RunTo(0.8);
    AudioManager::FadeInMusic(0);
    EXPECT_NEAR(LevelAt(1.6), k_Both, 0.001f);

    AudioManager::StopMusic();
    AudioManager::ForceSequence("Other", true, true);
    RunTo(2.1);
    EXPECT_FALSE(music->_running());
    EXPECT_THAT(game.PlayingClips(), IsEmpty());
}

TEST_F(MusicTest, ItWaitsForTheBrightnessScreenAndThenAllocatesOnlyToSchedule) {
    AudioManager::HoldMusicAutoPlay = true;
    Start();
    RunTo(1);
    EXPECT_FALSE(AudioManager::_Music());
    AudioManager::HoldMusicAutoPlay = false;
    ExpectStep(1.1, 0, k_Both, k_Both);

    recording.reset();
    const AllocationCount allocations;
    // These frames have to end before the next repeat is scheduled, which may allocate.
    game.Frames(20);
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST_F(MusicTest, ATriggerActsForTheFirstColliderInAndTheLastOut) {
    Start();
    const auto trigger = game.Spawn(R"({"components": {"MusicTrigger": {
        "ActionOnEnter": true, "ActionOnLeave": true,
        "TriggerEnterAction": {"sequenceType": "Force", "sequenceName": "Other", "immediate": true, "instant": true,
                               "conditional": true, "condition": "CurrentSequence", "conditionSequenceIndex": 0},
        "TriggerExitAction": {"sequenceType": "FadeInOut", "fadeType": "Out", "fireOnce": true}}}})")
                             ->Get<MusicTrigger>();
    Collider& truck = *game.Spawn(R"({"tag": "Player", "components": {"BoxCollider": {}}})")->Get<BoxCollider>();
    Collider& stone = *game.Spawn(R"({"components": {"BoxCollider": {}}})")->Get<BoxCollider>();
    RunTo(0.25);
    trigger->OnTriggerEnter(stone);
    EXPECT_NEAR(LevelAt(0.4), k_Both, 0.001f);
    music->FadeOut2dAll(5);
    trigger->OnTriggerEnter(truck);
    trigger->OnTriggerEnter(truck);
    trigger->OnTriggerExit(truck);
    // Two entries and one exit leave one collider inside, so the exit action hasn't fired. Other
    // is at full level although a fade of 5 s had begun.
    EXPECT_NEAR(LevelAt(0.6), k_Other, 0.001f);
    trigger->OnTriggerExit(truck);
    EXPECT_EQ(LevelAt(0.8), 0);

    trigger->OnTriggerEnter(truck); // the condition no longer holds
    EXPECT_FALSE(music->_running());
    music->OnTriggerEnter(truck);
    music->FadeIn2dAll(0);
    // The exit action has fireOnce and is spent, so the music goes on.
    trigger->OnTriggerExit(truck);
    EXPECT_GT(LevelAt(1), k_Other / 2);
}

} // namespace
} // namespace test
