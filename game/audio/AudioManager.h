// The hub of all sound: the player's volumes, the sounds of the interface, and the way to the music and the voice.
// It is kept across scenes. Its static operations do nothing while there is no hub.
#pragma once

#include "engine/sound/SoundMixer.h"
#include "game/audio/GameAudioSettings.h"

#include <map>

namespace engine {
class SoundSource;
enum class SceneLoadMode;
} // namespace engine

namespace game {

class EchoSettings;
class Music;
class PhonemeSystem;

class AudioManager final : public Component {
    DESCRIBED(AudioManager)

    static Ref<AudioManager> Instance() { return s_Instance; }

    // The interface: AudioManager::Play(&GameAudioSettings::UIConfirmButton). A sound's clips play in turn.
    static void Play(GameAudioSettings::Slot slot, float pitch = 1);
    // With isDialogueSetting it comes from the voice's own source, and not while that is busy.
    void PlaySound(const AudioClipsWithVolume& sound, float pitch = 1, bool isDialogueSetting = false);
    void PlaySoundLimitedByTime(const AudioClipsWithVolume& sound, float minimumTimePassed, float pitch = 1);
    void PlaySoundLimitedToCount(const AudioClipsWithVolume& sound, int countLimit, float pitch = 1);
    void PlayScroll(const AudioClipsWithVolume& sound, float& clipLength, float pitch = 1); // -1 without clips

    // What the screens do to the mix. Every mute needs its unmute, but for a change of scene.
    static void GamePaused(bool isGamePaused);
    static void MuteCarSounds();
    static void UnmuteCarSounds();
    static void OpenGarage();
    static void CloseGarage();
    static void DialogStart();
    static void DialogEnd();

    // Fades, in real time: of world and music to silence, and of both to half for the packing view.
    static void CutsceneTransition(bool isFadeIn);
    static void CutsceneEndTransition() { UpdateTransitionVolumes(1); }
    static void UpdateTransitionVolumes(float transitionPercentage);
    static float TransitionVolume() { return s_Instance ? s_Instance->m_TransitionMusicScale : 1; }
    static void UISceneTransition(bool isFadeIn, float time);
    static void UpdateWorldTransitionVolume(float transitionPercentage);

    // The current music. Without one, these do nothing.
    static Ref<Music> _Music() { return s_Instance ? s_Instance->m_Music : nullptr; }
    static void SetMusicObject(Ref<Object> musicObject);
    static void ClearMusicObject();
    // After a fade to black that has not left the scene: what it has stopped and cleared starts again.
    static void RestoreMusicObject(float fadeSeconds);
    static void StopMusic() { FadeOutMusic(0.3f); }
    static void FadeOutMusic(float forSeconds);
    static void FadeInMusic(float forSeconds);
    static void PauseMusic();
    static void ResumeMusic();
    static void ForceSequence(int sequenceIndex, bool immediate, bool instant);
    static void ForceSequence(std::string_view sequenceName, bool immediate, bool instant);
    static void AddSequence(int sequenceIndex);
    static void ClearUpcomingSequences();
    static bool HasNextSequenceScheduled();

    static SoundBus WorldBus();

    // The echo of caves and passes.
    static void ActivateEcho(const EchoSettings& echoSetting);
    static void SetEchoData(const EchoSettings& echoSettings);
    static void SetEchoSendVolume(float sendLevel);
    static void DisableEcho();

    // The stored volumes, from 0 to 1. They are heard after UpdateAudioMixers.
    static float MusicVolumePrefs();
    static float SFXVolumePrefs();
    static float DialogueVolumePrefs();
    static void SetMusicVolumePrefs(float volume);
    static void SetSFXVolumePrefs(float volume);
    static void SetDialogueVolumePrefs(float volume);
    void UpdateAudioMixers();
    void SetUIVolume(float volume);
    void SetAmbientVolume(float volume);

    // Switches that are stored but on at every start. The one for sound silences the interface.
    bool IsMusicEnabled() const { return m_MusicEnabled; }
    bool IsSoundEnabled() const { return m_SoundEnabled; }
    bool IsVibeEnabled() const { return m_VibeEnabled; }
    void SetMusicEnabled(bool isEnabled);
    void SetSoundEnabled(bool isEnabled);
    void SetVibeEnabled(bool isEnabled);

    // Maps the old range onto the new one, clamped; an empty old range is a step. Throws if NewMin exceeds NewMax.
    static float scale(float OldMin, float OldMax, float NewMin, float NewMax, float OldValue);
    static float Expo01(float t, float exponent) { return std::pow(t, exponent); }
    static float Expo01Out(float t, float exponent) { return 1 - Expo01(1 - t, exponent); }

    int ExecutionOrder() const override { return -500; } // the settings announce their volumes as they are created
    void OnCreate() override;
    void OnFirstFrame() override { UpdateAudioMixers(); }
    void OnDestroy() override;

    Ref<GameAudioSettings> Settings;
    Ref<PhonemeSystem> phonemeSystem;

    static inline PerRun<bool> HoldMusicAutoPlay = false;
    static inline PerRun<float> MasterVolume = 1, MasterMusicVolume = 1, MasterSFXVolume = 1, MasterDialogueVolume = 1;
    static inline PerRun<float> MasterUIVolume = 1, MasterAmbientVolume = 1;

private:
    using Clips = std::vector<Ref<SoundClip>>;

    void OnSceneLoaded(const std::string&, SceneLoadMode);
    void ApplyVolumes();
    void SetCarMuteRequests(int count);
    void SetCarVolume(float decibels);
    bool HasWorldBus() const;
    static void Fade(bool isFadeIn, float seconds, void (*apply)(float));

    Ref<SoundClip> PlayNextClip(const AudioClipsWithVolume& sound, float pitch, bool isDialogueSetting);
    Ref<SoundSource> ChooseSource(bool isDialogueSetting) const;

    Ref<Object> AudioSourcesRoot;
    std::vector<Ref<SoundSource>> m_SoundSources; // those that PlaySoundLimitedToCount counts
    Ref<SoundMixer> MasterMixer, CarAudioMixer;
    SoundBus UIMixer, SFXMixer, MusicMixer, WorldMusicMixer, AmbientMixer, DialogueMixer, sfxWorldMixer, echoMixer;
    bool m_PreventDestructionOnLoad = true;

    static inline Ref<AudioManager> s_Instance;
    Ref<Music> m_Music, m_ClearedMusic;
    std::vector<Ref<SoundSource>> m_UISources;
    std::map<Clips, size_t> m_AudioArrayToIndex;                   // of the clip played last
    std::map<const AudioClipsWithVolume*, float> m_LastPlayedTime; // real time
    int m_CarMuteRequests = 0;
    float m_TransitionMusicScale = 1;
    bool m_IsGamePaused = false, isEchoOn = false;
    bool m_MusicEnabled = true, m_SoundEnabled = true, m_VibeEnabled = true;
};

} // namespace game
