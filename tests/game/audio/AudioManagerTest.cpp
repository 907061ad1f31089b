/*
 * Drives the audio hub and reads back mixer parameters and playing clips, so nothing has to be
 * listened to. Levels are in decibels: a slider at a half gives -6.02, and one at zero gives -80.
 * Mute requests, the pause, a dialogue, the echo and the saved volumes all outlast the call that
 * sets them, so the order of calls inside a test matters. LoadHub stands for entering the next
 * scene, and Restart for starting the game again with its saved settings.
 */
#include "engine/platform/Prefs.h"
#include "game/audio/AudioMixerControl.h"
#include "game/audio/space/EchoSettings.h"
#include "game/foundation/GeneralMediator.h"
#include "tests/support/TestAudio.h"

namespace test {
namespace {

using testing::ElementsAre;

class AudioManagerTest : public testing::Test {
protected:
    static float Attenuation() { return TestAudio::Parameter("attenuation", "Sound/VehicleAudioMixer"); }

    // Members are built in this order, so the game stands before the hub is asked for.
    TestAudio game;
    Ref<AudioManager> hub = AudioManager::Instance();
};

TEST_F(AudioManagerTest, SlidersAndThePauseSetTheFaders) {
    // A slider of 3 counts as 1, and one that is not a number counts as silence. Dialogue tops out
    // at -2 dB. A pause only lowers these three, while the truck goes silent altogether.
    const struct {
        float slider;
        bool isPaused;
        float music, effects, dialogue;
    } cases[] = {
        {1, false, 0, 0, -2}, {0.5f, false, -6.02f, -6.02f, -7.87f}, {0, false, -80, -80, -80},
        {3, false, 0, 0, -2}, {1, true, -4.44f, -3.10f, -6.33f},     {std::nanf(""), false, -80, -80, -80},
    };
    for (const auto& it : cases) {
        GeneralMediator::UpdateMusicVolume(it.slider);
        GeneralMediator::UpdateSFXVolume(it.slider);
        GeneralMediator::UpdateDialogueVolume(it.slider);
        AudioManager::GamePaused(it.isPaused);
        EXPECT_NEAR(game.Parameter("MusicVolume"), it.music, 0.01f) << it.slider;
        EXPECT_NEAR(game.Parameter("SFXVolume"), it.effects, 0.01f) << it.slider;
        EXPECT_NEAR(game.Parameter("DialogueVolume"), it.dialogue, 0.01f) << it.slider;
        EXPECT_EQ(game.Parameter("CarVolume"), it.isPaused ? -80 : 0);
    }
    GeneralMediator::UpdateMusicVolume(0.5f);
    // Written straight to the settings, so only the restart can bring it to the mixer. The music
    // volume must come back as well.
    Prefs::SetFloat("MasterVolume", 0);
    game.Restart();
    game.LoadHub();
    EXPECT_NEAR(game.Parameter("MusicVolume"), -6.02f, 0.01f);
    EXPECT_EQ(game.Parameter("MasterVolume"), -80);
}

TEST_F(AudioManagerTest, TheTruckIsMuteWhileAnyRequestIsOpenAndUntilTheNextScene) {
    for (int i = 0; i < 3; ++i)
        AudioManager::MuteCarSounds();
    // Three requests are open, so the first two calls change nothing and the third lets the truck
    // be heard. The fourth has nothing to close and must not be saved up: the single mute below
    // works at once.
    for (const float expected : {-80, -80, 10, 10}) {
        AudioManager::UnmuteCarSounds();
        EXPECT_EQ(Attenuation(), expected);
    }
    AudioManager::MuteCarSounds();
    EXPECT_EQ(Attenuation(), -80);

    AudioManager::DialogStart();
    AudioManager::GamePaused(true); // as when a kill screen opens over the journal
    // The mute, the dialogue and the pause are all still open here. The new scene must clear each
    // of them and yet keep the same hub.
    game.LoadHub();
    EXPECT_EQ(game.Parameter("WorldMusicVolume"), 0);
    EXPECT_EQ(game.Parameter("CarVolume"), 0);
    EXPECT_EQ(Attenuation(), 10);
    EXPECT_THAT(World::FindAll<AudioManager>(), ElementsAre(hub));
}

TEST_F(AudioManagerTest, FadesRunWhileTimeIsFrozen) {
    Clock::SetTimeScale(0);
    AudioManager::UISceneTransition(false, 0.3f);
    // Enough frames to finish the fade of 0.3 seconds, which ends at half volume and not in
    // silence. The music slider's own parameter stays untouched.
    game.Frames(20);
    EXPECT_NEAR(game.Parameter("WorldVolume"), -6.02f, 0.01f);
    EXPECT_NEAR(game.Parameter("WorldMusicVolume"), -6.02f, 0.01f);
    EXPECT_EQ(game.Parameter("MusicVolume"), 0);

    AudioManager::CutsceneTransition(false);
    // The fade is even in amplitude and not in decibels: halfway is -6.02, where an even slide in
    // decibels would be at -40.
    game.Frames(9);
    EXPECT_NEAR(game.Parameter("MusicVolume"), -6.02f, 0.01f);
    game.Frames(11);
    // Moving the slider after the cut must not bring the music back.
    GeneralMediator::UpdateMusicVolume(1);
    EXPECT_EQ(game.Parameter("WorldVolume"), -80);
    EXPECT_EQ(game.Parameter("MusicVolume"), -80);
}

TEST_F(AudioManagerTest, ClipsPlayInTurnAndWithinTheirLimits) {
    const AudioClipsWithVolume sound{.Clips = {game.AddFlatClip("A", 0.5f), game.AddFlatClip("B", 0.25f)}};
    // A copy shares its turn with the original: the first call plays A, and the scroll then plays
    // B, which is 0.25 long.
    const AudioClipsWithVolume twin = sound;
    float length = 0;
    hub->PlaySound(sound);
    hub->PlayScroll(twin, length);
    EXPECT_EQ(length, 0.25f);
    // Adds no third clip, because the sound was played less than a second ago.
    hub->PlaySoundLimitedByTime(sound, 1);
    EXPECT_THAT(game.PlayingClips(), ElementsAre("A", "B"));

    // Outlasts both clips and the limit of one second, so the list below holds only what is played
    // from here on.
    game.Seconds(1.1f);
    hub->PlayScroll({}, length);
    EXPECT_EQ(length, -1);
    hub->PlaySoundLimitedByTime(sound, 1);
    hub->PlaySound(sound, 1, true);
    hub->PlaySound(sound, 1, true); // the voice is busy
    hub->SetSoundEnabled(false);
    hub->PlaySound(sound);
    EXPECT_THAT(game.PlayingClips(), ElementsAre("A", "B"));
}

TEST_F(AudioManagerTest, TheFirstEchoHoldsUntilItIsDisabled) {
    EchoSettings cave, pass;
    cave.delay = 100;
    pass.delay = 400;
    AudioManager::ActivateEcho(cave);
    // Ignored while the cave's echo is active, so the delay stays at 100.
    AudioManager::ActivateEcho(pass);
    AudioManager::SetEchoSendVolume(0.5f);
    EXPECT_EQ(game.Parameter("EchoDelay"), 100);
    EXPECT_NEAR(game.Parameter("EchoSend"), -6.02f, 0.01f);
    AudioManager::DisableEcho();
    AudioManager::ActivateEcho(pass);
    // Disabling also dropped the send level, and activating an echo doesn't raise it again.
    EXPECT_EQ(game.Parameter("EchoSend"), -80);
    EXPECT_EQ(game.Parameter("EchoDelay"), 400);
}

TEST_F(AudioManagerTest, AMixerControlPutsBackWhatItFound) {
    // Lowers the parameter to -20 first, to show that the control returns to what it found and not
    // to 0.
    AudioManager::DialogStart();
    const auto control = game.Spawn(R"({"components": {"AudioMixerControl": {
        "m_Mixer": "Sound/GameMixer", "m_ExposedParam": "WorldMusicVolume"}}})");
    EXPECT_EQ(game.Parameter("WorldMusicVolume"), -15);
    control->SetActive(false);
    EXPECT_EQ(game.Parameter("WorldMusicVolume"), -20);
}

TEST(AudioScale, AnEmptyRangeIsAStep) {
    EXPECT_EQ(AudioManager::scale(0, 10, 2, 4, 5), 3);
    EXPECT_EQ(AudioManager::scale(0, 10, 2, 4, 50), 4);
    // With both ends at 5 there is no slope to divide by: 5 itself gives the lower result and
    // anything above it the upper one.
    EXPECT_EQ(AudioManager::scale(5, 5, 2, 4, 5), 2);
    EXPECT_EQ(AudioManager::scale(5, 5, 2, 4, 5.1f), 4);
    // The results must not run downwards, here from 1 to 0.
    EXPECT_THROW(AudioManager::scale(0, 1, 1, 0, 0), std::invalid_argument);
}

} // namespace
} // namespace test
