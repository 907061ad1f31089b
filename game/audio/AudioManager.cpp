/*
 * Keeps one hub and turns the state of the game into decibel parameters on mixer buses. Stored
 * volumes pass through UpdateAudioMixers into the Master values, and ApplyVolumes multiplies these
 * by the pause and transition factors, so a changed factor is heard only after ApplyVolumes.
 * Interface sounds take another path: PlayNextClip picks the clip whose turn it is, and
 * ChooseSource the source for it. Calls about music are passed on to the current Music.
 * WorldMusicVolume is written by dialogue and by the packing fade alike, and the last write wins.
 */
#include "game/audio/AudioManager.h"

#include "engine/animation/Tween.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/SoundSource.h"
#include "game/audio/music/Music.h"
#include "game/audio/space/EchoSettings.h"
#include "game/audio/voice/PhonemeSystem.h"
#include "game/foundation/GeneralMediator.h"

namespace game {

namespace {

constexpr float PausedSFXVolumeScale = 0.7f;
constexpr float PausedMusicVolumeScale = 0.6f;
constexpr float PausedDialogueVolumeScale = 0.6f;
constexpr float k_CutsceneFadeSeconds = 0.3f;
constexpr float k_LoudestDialogue = -2; // dB, as are the next
constexpr float k_MusicUnderDialogue = -20;
constexpr float k_UnmutedCar = 10;

// Whatever is no volume is silence.
float ToDecibels(float volume) {
    // Halving a volume costs about 6 dB: 1 gives 0, 0.5 about -6 and 0.1 gives -20. The test keeps
    // zero, negative numbers and NaN away from the logarithm.
    return volume > 0 ? std::max(20 * std::log10(volume), k_SilentDecibels) : k_SilentDecibels;
}

float ToFader(float volume) {
    // The cap at 0 dB means that a volume above 1 is played as 1 and does not amplify.
    return std::min(ToDecibels(volume), 0.0f);
}

} // namespace

DESCRIBE(AudioManager) {
    BASE(Component);
    FIELD(Settings);
    FIELD(phonemeSystem);
    FIELD(AudioSourcesRoot);
    FIELD(m_SoundSources);
    FIELD(MasterMixer);
    FIELD(CarAudioMixer);
    FIELD(UIMixer);
    FIELD(SFXMixer);
    FIELD(MusicMixer);
    FIELD(WorldMusicMixer);
    FIELD(AmbientMixer);
    FIELD(DialogueMixer);
    FIELD(sfxWorldMixer);
    FIELD(echoMixer);
    FIELD(m_PreventDestructionOnLoad);
    STATE_AS("Music", m_Music);
    STATE(m_CarMuteRequests);
    STATE(m_TransitionMusicScale);
    STATE(m_IsGamePaused);
    STATE(isEchoOn);
    STATE(HoldMusicAutoPlay);
    OPERATION(Instance);
    OPERATION(GamePaused);
    OPERATION(MuteCarSounds);
    OPERATION(UnmuteCarSounds);
    OPERATION(CutsceneTransition);
    OPERATION(CutsceneEndTransition);
    OPERATION(SetMusicObject);
    OPERATION(StopMusic);
    OPERATION(FadeOutMusic);
    OPERATION(FadeInMusic);
    OPERATION(PauseMusic);
    OPERATION(ResumeMusic);
    // ForceSequence has two overloads, so the cast is needed to pick the one that takes a name.
    OPERATION_AS("ForceSequence", static_cast<void (*)(std::string_view, bool, bool)>(&ForceSequence));
    OPERATION(AddSequence);
    OPERATION(ClearUpcomingSequences);
    OPERATION(SetUIVolume);
    OPERATION(SetAmbientVolume);
}

// Life

void AudioManager::OnCreate() {
    // A second hub, as when a scene brings its own, removes its object and leaves before it
    // subscribes to anything. The first one stays, with its music and its counts.
    if (s_Instance) {
        GetObject().Destroy();
        return;
    }
    if (m_PreventDestructionOnLoad)
        GetObject().KeepAcrossScenes();
    s_Instance = this;
    // The pool is gathered once, here. A source put under the root later is not among those
    // ChooseSource looks at.
    if (AudioSourcesRoot)
        m_UISources = AudioSourcesRoot->FindAllInChildren<SoundSource>();

    // Builds a handler for each kind of volume. It has to store first, because UpdateAudioMixers
    // takes no value but reads the prefs again.
    const auto storeWith = [this](void (*store)(float)) {
        return [this, store](float volume) {
            store(volume);
            UpdateAudioMixers();
        };
    };
    GeneralMediator::MusicVolumeChanged.Subscribe(this, storeWith(SetMusicVolumePrefs));
    GeneralMediator::SFXVolumeChanged.Subscribe(this, storeWith(SetSFXVolumePrefs));
    GeneralMediator::DialogueVolumeChanged.Subscribe(this, storeWith(SetDialogueVolumePrefs));
    Scenes::Loaded.Subscribe(this, &AudioManager::OnSceneLoaded);
}

void AudioManager::OnDestroy() {
    // The handlers hold a bare this, so they must be gone before the object is.
    GeneralMediator::MusicVolumeChanged.UnsubscribeAllOf(this);
    GeneralMediator::SFXVolumeChanged.UnsubscribeAllOf(this);
    GeneralMediator::DialogueVolumeChanged.UnsubscribeAllOf(this);
    Scenes::Loaded.UnsubscribeAllOf(this);
}

// The screens that asked for these are gone, and can't take it back.
void AudioManager::OnSceneLoaded(const std::string&, SceneLoadMode) {
    // These calls also write the mixer: the car's attenuation goes back to k_UnmutedCar, CarVolume
    // and WorldMusicVolume to 0. m_TransitionMusicScale is not reset, so music that a cutscene has
    // faded out stays silent in the new scene until a transition raises it.
    SetCarMuteRequests(0);
    GamePaused(false);
    DialogEnd();
}

// The interface

void AudioManager::Play(GameAudioSettings::Slot slot, float pitch) {
    if (s_Instance && s_Instance->Settings)
        s_Instance->PlaySound(*s_Instance->Settings.*slot, pitch);
}

void AudioManager::PlaySound(const AudioClipsWithVolume& sound, float pitch, bool isDialogueSetting) {
    PlayNextClip(sound, pitch, isDialogueSetting);
}

void AudioManager::PlaySoundLimitedByTime(const AudioClipsWithVolume& sound, float minimumTimePassed, float pitch) {
    // The time is kept by the address of the sound. A copy with the same clips counts as never
    // played, and what was never played passes at once.
    const auto last = m_LastPlayedTime.find(&sound);
    if (last == m_LastPlayedTime.end() || Clock::RealTime() >= last->second + minimumTimePassed)
        PlaySound(sound, pitch);
}

void AudioManager::PlaySoundLimitedToCount(const AudioClipsWithVolume& sound, int countLimit, float pitch) {
    // Counts matches in the clip list, not sources: if a clip stands twice in the list, one source
    // playing it counts as 2 and already fills a limit of 2.
    ptrdiff_t count = 0;
    for (const Ref<SoundSource>& source : m_SoundSources)
        if (source && source->IsPlaying())
            count += std::ranges::count(sound.Clips, source->Clip());
    if (count < countLimit)
        PlaySound(sound, pitch);
}

void AudioManager::PlayScroll(const AudioClipsWithVolume& sound, float& clipLength, float pitch) {
    // The clip comes back even if sound is off or no source was found, so clipLength is then set
    // as if it had been heard.
    const Ref<SoundClip> clip = PlayNextClip(sound, pitch, false);
    clipLength = clip ? clip->Length() : -1;
}

Ref<SoundClip> AudioManager::PlayNextClip(const AudioClipsWithVolume& sound, float pitch, bool isDialogueSetting) {
    // Without this, size() - 1 would wrap round and the modulo would divide by zero.
    if (sound.Clips.empty())
        return nullptr;
    // A new list starts at its last index, so that the first step wraps to 0: three clips give 2
    // at first, then play 0, 1, 2, 0. The key is the list itself, so two sounds with equal lists
    // share one turn.
    size_t& index = m_AudioArrayToIndex.try_emplace(sound.Clips, sound.Clips.size() - 1).first->second;
    index = (index + 1) % sound.Clips.size();
    // Noted whether or not a source plays the clip, so PlaySoundLimitedByTime counts silent plays
    // too.
    m_LastPlayedTime[&sound] = Clock::RealTime();

    if (const Ref<SoundSource> source = m_SoundEnabled ? ChooseSource(isDialogueSetting) : nullptr) {
        source->SetClip(sound.Clips[index]);
        source->pitch = pitch;
        source->volume = sound.Volume;
        // The voice's source keeps the bus it has; only a source from the pool is moved to the one
        // for the interface.
        if (!isDialogueSetting && UIMixer)
            source->bus = UIMixer;
        source->Play();
    }
    return sound.Clips[index];
}

Ref<SoundSource> AudioManager::ChooseSource(bool isDialogueSetting) const {
    if (isDialogueSetting) {
        const Ref<SoundSource> voice = phonemeSystem ? phonemeSystem->FirstPhonemeSource() : nullptr;
        // A busy voice is not interrupted. The line is then dropped, though its clip has had its
        // turn.
        return voice && !voice->IsPlaying() ? voice : nullptr;
    }
    for (const Ref<SoundSource>& source : m_UISources)
        if (source->IsActiveAndEnabled() && !source->IsPlaying())
            return source;
    // With all of them busy or disabled, the first is taken anyway, and whatever it was playing
    // gives way to the new clip.
    return m_UISources.empty() ? nullptr : m_UISources.front();
}

// What the screens do to the mix

void AudioManager::GamePaused(bool isGamePaused) {
    if (!s_Instance)
        return;
    s_Instance->m_IsGamePaused = isGamePaused;
    // The truck falls silent in a pause, while ApplyVolumes merely lowers effects, music and
    // dialogue.
    s_Instance->SetCarVolume(isGamePaused ? k_SilentDecibels : 0);
    s_Instance->ApplyVolumes();
}

void AudioManager::MuteCarSounds() {
    if (s_Instance)
        s_Instance->SetCarMuteRequests(s_Instance->m_CarMuteRequests + 1);
}

void AudioManager::UnmuteCarSounds() {
    // The floor at 0 makes a surplus unmute harmless, such as one that comes after a change of
    // scene has cleared the count. Below 0 it would swallow the next mute.
    if (s_Instance)
        s_Instance->SetCarMuteRequests(std::max(s_Instance->m_CarMuteRequests - 1, 0));
}

// Mutes nest: after two mutes and one unmute the count is 1 and the truck still silent; the second
// unmute brings it back.
void AudioManager::SetCarMuteRequests(int count) {
    m_CarMuteRequests = count;
    if (CarAudioMixer)
        CarAudioMixer->SetParameter("attenuation", count > 0 ? k_SilentDecibels : k_UnmutedCar);
}

void AudioManager::OpenGarage() {
    if (s_Instance)
        s_Instance->SetCarVolume(k_SilentDecibels);
}

void AudioManager::CloseGarage() {
    if (s_Instance)
        s_Instance->SetCarVolume(0);
}

// GamePaused, OpenGarage and CloseGarage all write this one value and nothing counts them, so the
// last call decides. The mute count works on "attenuation" instead and is not touched here.
void AudioManager::SetCarVolume(float decibels) {
    if (CarAudioMixer)
        CarAudioMixer->output.SetParameter("CarVolume", decibels);
}

void AudioManager::DialogStart() {
    // -20 dB leaves the music a tenth of its amplitude.
    if (s_Instance)
        s_Instance->WorldMusicMixer.SetParameter("WorldMusicVolume", k_MusicUnderDialogue);
}

void AudioManager::DialogEnd() {
    if (s_Instance)
        s_Instance->WorldMusicMixer.SetParameter("WorldMusicVolume", 0);
}

// Fades

void AudioManager::CutsceneTransition(bool isFadeIn) {
    Fade(isFadeIn, k_CutsceneFadeSeconds, UpdateTransitionVolumes);
}

void AudioManager::UISceneTransition(bool isFadeIn, float time) {
    Fade(isFadeIn, time, UpdateWorldTransitionVolume);
}

// A fade out hands over 1 - share: after a quarter of the time, apply gets 0.75. The volume moves
// evenly but the decibels don't: -2.5 at 0.75, -6 at 0.5, -20 at 0.1. The unscaled clock keeps it
// running while game time stands still.
void AudioManager::Fade(bool isFadeIn, float seconds, void (*apply)(float)) {
    if (s_Instance)
        Tween::Start(*s_Instance, TweenClock::Unscaled)
            .Drive([=](float share) { apply(isFadeIn ? share : 1 - share); }, seconds, Ease::Linear);
}

void AudioManager::UpdateTransitionVolumes(float transitionPercentage) {
    if (!s_Instance || !s_Instance->HasWorldBus())
        return;
    // Kept in a field rather than sent straight to the bus, so that a volume changed or a pause
    // begun during the fade is multiplied with it and doesn't undo it.
    s_Instance->m_TransitionMusicScale = Clamp01(transitionPercentage);
    s_Instance->SFXMixer.SetParameter("WorldVolume", ToFader(transitionPercentage));
    s_Instance->ApplyVolumes();
}

void AudioManager::UpdateWorldTransitionVolume(float transitionPercentage) {
    if (!s_Instance || !s_Instance->HasWorldBus())
        return;
    // Even at 0 this stays at half volume, about -6 dB; at 0.5 it is 0.75, about -2.5 dB, and at 1
    // it is 0 dB.
    const float decibels = ToFader(Lerp(0.5f, 1, transitionPercentage));
    s_Instance->SFXMixer.SetParameter("WorldVolume", decibels);
    s_Instance->WorldMusicMixer.SetParameter("WorldMusicVolume", decibels);
}

// Without a bus that has "World" in its name, both transitions do nothing at all, and the music
// scale keeps its value too.
bool AudioManager::HasWorldBus() const {
    const auto isWorld = [](const SoundMixer::BusSettings& bus) { return Contains(bus.name, "World"); };
    return SFXMixer.mixer && std::ranges::any_of(SFXMixer.mixer->buses, isWorld);
}

// The music

void AudioManager::SetMusicObject(Ref<Object> musicObject) {
    // A null object leaves the current music in place; ClearMusicObject is the way to remove it.
    if (s_Instance && musicObject)
        s_Instance->m_Music = musicObject->Get<Music>();
}

void AudioManager::ClearMusicObject() {
    if (s_Instance)
        s_Instance->m_ClearedMusic = std::exchange(s_Instance->m_Music, nullptr);
}

void AudioManager::RestoreMusicObject(float fadeSeconds) {
    // Taken out before the test below, so it can come back only once, and is forgotten if other
    // music has been set meanwhile. If it isn't null there is a hub, so s_Instance needs no second
    // test.
    const Ref<Music> cleared = s_Instance ? std::exchange(s_Instance->m_ClearedMusic, nullptr) : nullptr;
    if (!cleared || _Music())
        return;
    s_Instance->m_Music = cleared;
    cleared->PlayAgain(fadeSeconds);
}

void AudioManager::FadeOutMusic(float forSeconds) {
    if (const Ref<Music> music = _Music())
        music->FadeOut2dAll(forSeconds);
}

void AudioManager::FadeInMusic(float forSeconds) {
    if (const Ref<Music> music = _Music())
        music->FadeIn2dAll(forSeconds);
}

void AudioManager::PauseMusic() {
    if (const Ref<Music> music = _Music())
        music->Pause();
}

void AudioManager::ResumeMusic() {
    if (const Ref<Music> music = _Music())
        music->Resume();
}

void AudioManager::ForceSequence(int sequenceIndex, bool immediate, bool instant) {
    if (const Ref<Music> music = _Music())
        music->PrepareSequence(sequenceIndex, immediate, instant, true);
}

void AudioManager::ForceSequence(std::string_view sequenceName, bool immediate, bool instant) {
    if (const Ref<Music> music = _Music())
        music->ForceSequence(sequenceName, immediate, instant, true);
}

void AudioManager::AddSequence(int sequenceIndex) {
    if (const Ref<Music> music = _Music())
        music->PlaySequence(sequenceIndex, false, 0);
}

void AudioManager::ClearUpcomingSequences() {
    if (const Ref<Music> music = _Music())
        music->ClearAllUpcomingSequences(false, false);
}

bool AudioManager::HasNextSequenceScheduled() {
    return _Music() && _Music()->HasNextSequenceScheduled();
}

// The echo

void AudioManager::ActivateEcho(const EchoSettings& echoSetting) {
    // Only the first call sends its settings. While the echo is on, other settings have to go
    // through SetEchoData.
    if (s_Instance && !std::exchange(s_Instance->isEchoOn, true))
        SetEchoData(echoSetting);
}

void AudioManager::SetEchoData(const EchoSettings& echoSettings) {
    if (!s_Instance)
        return;
    const SoundBus& echo = s_Instance->echoMixer;
    echo.SetParameter("EchoLowPass", echoSettings.lowPass);
    echo.SetParameter("EchoHighPass", echoSettings.highPass);
    echo.SetParameter("EchoDelay", echoSettings.delay);
    echo.SetParameter("EchoDecay", echoSettings.decay);
    echo.SetParameter("EchoWetmix", echoSettings.wetmix);
}

void AudioManager::SetEchoSendVolume(float sendLevel) {
    if (s_Instance)
        s_Instance->sfxWorldMixer.SetParameter("EchoSend", ToFader(sendLevel));
}

SoundBus AudioManager::WorldBus() {
    return s_Instance ? s_Instance->sfxWorldMixer : SoundBus();
}

void AudioManager::DisableEcho() {
    if (s_Instance && std::exchange(s_Instance->isEchoOn, false))
        SetEchoSendVolume(0);
}

// The player's volumes

float AudioManager::MusicVolumePrefs() {
    // Until something is stored, the volume is full; the same goes for the two below.
    return Prefs::GetFloat("MusicVolume", 1);
}

float AudioManager::SFXVolumePrefs() {
    return Prefs::GetFloat("SFXVolume", 1);
}

float AudioManager::DialogueVolumePrefs() {
    return Prefs::GetFloat("DialogueVolume", 1);
}

void AudioManager::SetMusicVolumePrefs(float volume) {
    Prefs::SetFloat("MusicVolume", volume);
}

void AudioManager::SetSFXVolumePrefs(float volume) {
    Prefs::SetFloat("SFXVolume", volume);
}

void AudioManager::SetDialogueVolumePrefs(float volume) {
    Prefs::SetFloat("DialogueVolume", volume);
}

void AudioManager::UpdateAudioMixers() {
    MasterVolume = Prefs::GetFloat("MasterVolume", 1);
    MasterMusicVolume = MusicVolumePrefs();
    MasterSFXVolume = SFXVolumePrefs();
    MasterDialogueVolume = DialogueVolumePrefs();
    // The master volume goes out only here. ApplyVolumes leaves it alone, since pauses and
    // transitions don't change it.
    if (MasterMixer)
        MasterMixer->SetParameter("MasterVolume", ToFader(MasterVolume));
    ApplyVolumes();
}

void AudioManager::ApplyVolumes() {
    // The factors multiply: music at 0.8, halfway through a transition and in a pause, is 0.8 *
    // 0.5 * 0.6 = 0.24, about -12.4 dB.
    const auto inPause = [this](float factor) { return m_IsGamePaused ? factor : 1; };
    SFXMixer.SetParameter("SFXVolume", ToFader(MasterSFXVolume * inPause(PausedSFXVolumeScale)));
    MusicMixer.SetParameter("MusicVolume",
                            ToFader(MasterMusicVolume * m_TransitionMusicScale * inPause(PausedMusicVolumeScale)));
    // The decibels are then squeezed into a range that ends at k_LoudestDialogue: full volume
    // comes out at -2 dB, while silence stays silence.
    const float dialogue = ToFader(MasterDialogueVolume * inPause(PausedDialogueVolumeScale));
    DialogueMixer.SetParameter("DialogueVolume",
                               scale(k_SilentDecibels, 0, k_SilentDecibels, k_LoudestDialogue, dialogue));
}

void AudioManager::SetUIVolume(float volume) {
    // Not stored in the prefs, and a pause doesn't lower it, as ApplyVolumes doesn't write this
    // bus.
    MasterUIVolume = volume;
    UIMixer.SetParameter("UIVolume", ToFader(volume));
}

void AudioManager::SetAmbientVolume(float volume) {
    MasterAmbientVolume = volume;
    // Full ambience is a fifth of the amplitude: 1 becomes 0.2, about -14 dB, and 0.5 becomes 0.1,
    // -20 dB.
    AmbientMixer.SetParameter("AmbientVolume", ToFader(scale(0, 1, 0, 0.2f, volume)));
}

void AudioManager::SetMusicEnabled(bool isEnabled) {
    Prefs::SetInt("IsMusicEnabled", m_MusicEnabled = isEnabled);
}

void AudioManager::SetSoundEnabled(bool isEnabled) {
    Prefs::SetInt("IsSoundEnabled", m_SoundEnabled = isEnabled);
}

void AudioManager::SetVibeEnabled(bool isEnabled) {
    Prefs::SetInt("IsVibeEnabled", m_VibeEnabled = isEnabled);
}

float AudioManager::scale(float OldMin, float OldMax, float NewMin, float NewMax, float OldValue) {
    if (NewMin > NewMax)
        throw std::invalid_argument(Format("there is no range from {0} up to {1}", NewMin, NewMax));
    // An old range without width would mean dividing by zero. With both ends at 1, a value of 1
    // gives NewMin and 1.5 gives NewMax.
    if (OldMin == OldMax)
        return OldValue > OldMax ? NewMax : NewMin;
    return Lerp(NewMin, NewMax, InverseLerp(OldMin, OldMax, OldValue));
}

} // namespace game
