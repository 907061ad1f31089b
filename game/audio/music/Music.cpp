/*
 * Schedules sequences of stems on the sound clock, one after another. PlaySequence books one at
 * nextStartTime and moves that time on by its length; OnFrame books the successor when less than a
 * second is left, and reads from the sources which sequence is heard. PrepareSequence first clears
 * what can still be dropped, which also moves nextStartTime to the point of the switch, and then
 * books the new sequence there. While the music is paused such changes go through
 * ChangeWhilePaused, since Resume is what corrects the booked times.
 */
#include "game/audio/music/Music.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/sound/Sound.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/performance/GpuBenchmark.h"
#include "game/performance/warmup/ShaderWarmupController.h"

namespace game {

namespace {

// Also the horizon of ClearAllUpcomingSequences: what starts within it is no longer dropped.
constexpr double k_LookAhead = 1; // s, as are the next
constexpr double k_StartMargin = 0.1;
constexpr float k_FadeStep = 0.1f;

bool MustWaitToStart() {
    return Core::ShaderWarmupController::IsWarmingUp() || Core::GpuBenchmark::IsPending() ||
           AudioManager::HoldMusicAutoPlay;
}

} // namespace

DESCRIBE(Music) {
    BASE(Component);
    FIELD_AS("MusicSequence", m_Piece);
    FIELD(MusicGates);
    FIELD(isDiagetic);
    FIELD(isAutoPlay);
    FIELD(isPlayOnCondition);
    FIELD(baseVolume);
    STATE(running);
    STATE(isPaused);
    STATE(sequenceIndex);
    STATE(currentSequenceIndex);
    STATE(nextStartTime);
    OPERATION(ForceSequence);
    OPERATION(PlaySequence);
    OPERATION(Pause);
    OPERATION(Resume);
    OPERATION(StopMusic);
    OPERATION(FadeIn2dAll);
    OPERATION(FadeOut2dAll);
    OPERATION(SetBaseVolume);
    OPERATION(CurrentSequenceName);
    OPERATION(FindSequenceStartTime);
    OPERATION(CheckForAbsoleteSequences);
}

// Starting, and going on

void Music::OnCreate() {
    for (const Ref<SoundSource>& source : GetObject().GetAll<SoundSource>())
        musicAudioSources.push_back({source});
    SetBaseVolume();
    if (m_Piece)
        beatLength = 60 / m_Piece->bpm;
}

// Once PlaySequence has run, isPlayedFirstTime is false, and the start time it has moved on must
// not be overwritten.
void Music::OnFirstFrame() {
    if (!isPlayedFirstTime)
        return;
    SetStartTime();
    if (isAutoPlay && !isPlayOnCondition)
        StartRoutine(AutoPlay());
    else
        SetEnabled(false);
}

Routine Music::AutoPlay() {
    co_await While{MustWaitToStart};
    if (!isPlayedFirstTime)
        co_return; // a trigger has started it meanwhile
    // The time set in OnFirstFrame may have passed during the wait. The sources are enabled before
    // PlaySequence, so it does not set the time again.
    SetStartTime();
    AudioManager::SetMusicObject(&GetObject());
    SetSourcesEnabled(true);
    PlaySequence(0, false, 0);
}

void Music::OnFrame() {
    if (!running || !m_Piece || !m_Piece->Has(sequenceIndex))
        return;
    const bool isEnding = SequenceAt(sequenceIndex).endMusic;
    // Nothing is booked after a sequence that ends the piece, so the schedules run empty. Waiting
    // for both lets its tail and its transitions ring out.
    if (isEnding && sequencesData.IsEmpty() && transitionSequencesData.IsEmpty()) {
        StopMusic();
        return;
    }
    FollowPlayback(sequencesData);
    FollowPlayback(transitionSequencesData);
    // At most one sequence is added in a frame. With nextStartTime at 20.0 the successor is booked
    // just after 19.0.
    if (!isEnding && nextStartTime < Sound::Now() + k_LookAhead)
        PlaySequence(m_Piece->Successor(sequenceIndex), false, 0);
}

void Music::FollowPlayback(StemSchedule& schedule) {
    schedule.DropFinished();
    for (const SequenceData& sequence : schedule.Sequences())
        for (const AudioSourceData& stem : sequence.audioSourcesData)
            if (stem.startTime <= Sound::Now() &&
                stem._audioSource->ExactTime() < beatLength * SequenceAt(sequence.index).beats)
                currentSequenceIndex = sequence.index;
}

// Scheduling

void Music::SetStartTime() {
    nextStartTime = Sound::Now() + k_StartMargin;
}

// Without a piece any index passes: PlaySequence then enables the sources and sets running, but
// schedules nothing.
bool Music::CanPlay(int index) const {
    if (m_Piece && !m_Piece->Has(index))
        Log::Warning("Forced index too high");
    return !m_Piece || m_Piece->Has(index);
}

void Music::PlaySequence(int StemSequenceIndex, bool atRandomTime, int startOnBeat) {
    if (!CanPlay(StemSequenceIndex))
        return;
    if (isPaused)
        return ChangeWhilePaused([&] { PlaySequence(StemSequenceIndex, atRandomTime, startOnBeat); });
    // After a stop nextStartTime is out of date, so a new start needs a new time.
    if (!isSourcesEnabled) {
        SetStartTime();
        SetSourcesEnabled(true);
    }
    // Keeps OnFirstFrame and AutoPlay from starting the piece a second time.
    isPlayedFirstTime = false;
    SetRunning(true);
    if (!m_Piece)
        return;

    sequenceIndex = StemSequenceIndex;
    const MusicSequence::ListWrapper& sequence = SequenceAt(sequenceIndex);
    if (sequence.manipulateGates && MusicGates)
        MusicGates->SetActive(sequence.activeDisableGates);
    beatLength = m_Piece->BeatLength(sequenceIndex);

    // One offset for all stems, or they would not be together.
    SequenceData record{.index = sequenceIndex, .startTime = nextStartTime};
    auto stems = sequence.SequenceClips | std::views::filter([](const Ref<SoundClip>& clip) { return bool(clip); });
    if (!stems.empty()) {
        // The last clip sets the length for all stems. At 120 bpm a beat takes 0.5 s, so a clip of
        // 9 s with 2 beats of tail has 8 s playable. Started on beat 4 it skips 2 s, and
        // stemLength is 6 s.
        const double playable = stems.back()->ExactLength() - beatLength * std::max(sequence.beatsTail, 0);
        record.truncatedTime = atRandomTime ? Random::Range(0.0f, float(playable)) : beatLength * startOnBeat;
        record.stemLength = playable - record.truncatedTime;
    }
    sequencesData.Add(record);
    // A stem stops at the end of its clip, tail included: in that example 7 s after the start, so
    // it overlaps the next sequence by 1 s.
    for (const Ref<SoundClip>& clip : stems)
        ScheduleStem(sequencesData, clip, record.startTime + clip->ExactLength() - record.truncatedTime);

    if (sequence.autoSkipToNextSequence)
        PlayTransition(sequenceIndex, true, &record);
    nextStartTime += record.stemLength;
}

// A source is free while it holds no clip. If none is left the stem goes unheard, but its record
// is already made with the full length, so what follows still starts on time.
Music::musicAudioSource* Music::ScheduleStem(StemSchedule& schedule, Ref<SoundClip> clip, double stopTime) {
    for (musicAudioSource& entry : musicAudioSources) {
        if (!entry.audioSource->Clip()) {
            schedule.AddStem(*entry.audioSource, clip, stopTime);
            return &entry;
        }
    }
    Log::Warning("no free audiosource");
    return nullptr;
}

// The transition clips run beside their sequence, and join it where it is now or on its next beat.
void Music::PlayTransition(int index, bool immediate, const SequenceData* owner) {
    const MusicSequence::ListWrapper& sequence = SequenceAt(index);
    if (sequence.TransitionClips.empty() || !sequence.TransitionClips.front() || !owner)
        return;
    const double position = sequencesData.PlaybackPosition(index);
    const double delay = immediate ? 0 : TimeToNextBeat(index, position);
    if (delay < 0 || position >= beatLength * sequence.beats)
        return;

    SequenceData layer{.index = index, .startTime = nextStartTime};
    // At 3.2 s with beats of 0.5 s the delay is 0.3 s, and the layer enters 3.5 s into its clip.
    // An owner that began at 10.0 with 2.0 s skipped has the zero of its clip at 8.0, so the layer
    // starts at 11.5. If the next beat is already the end of the sequence, the layer plays from
    // its beginning at nextStartTime instead.
    if ((immediate ? 0 : std::round((position + delay) / beatLength)) < sequence.beats) {
        layer.truncatedTime = position + delay;
        layer.startTime = owner->startTime - owner->truncatedTime + layer.truncatedTime;
    }
    const double remaining = sequence.TransitionClips.front()->ExactLength() - layer.truncatedTime;
    layer.stemLength = remaining - beatLength * std::max(sequence.beatsTail, 0);
    transitionSequencesData.Add(layer);
    for (const Ref<SoundClip>& clip : sequence.TransitionClips)
        if (musicAudioSource* entry = ScheduleStem(transitionSequencesData, clip, layer.startTime + remaining))
            StartRoutine(FadeInAuxVolume(entry, float(delay)));
}

// The entry points into musicAudioSources, so that vector must not be resized while this runs.
Routine Music::FadeInAuxVolume(musicAudioSource* entry, float delay) {
    constexpr float k_FadeTime = 2;
    co_await UnscaledSeconds{delay};
    entry->auxVolume = 0;
    for (float left = k_FadeTime; left > 0; left -= k_FadeStep) {
        co_await UnscaledSeconds{k_FadeStep};
        entry->auxVolume += k_FadeTime / 0.3f; // far beyond 1: its reader clamps it
    }
}

// Forcing

void Music::ForceSequence(std::string_view sequenceName, bool immediate, bool instant, bool playTransition) {
    const std::optional<int> index = m_Piece ? m_Piece->IndexOf(sequenceName) : std::nullopt;
    PrepareSequence(index.value_or(currentSequenceIndex), immediate, instant, playTransition);
}

// The order matters: clearing sets nextStartTime, which both the transition and PlaySequence then
// read. A switch that is immediate and instant leaves no time for a transition, and one that has
// already started for this sequence is not laid over it again.
void Music::PrepareSequence(int index, bool immediate, bool instant, bool playTransition) {
    if (!CanPlay(index))
        return;
    if (isPaused)
        return ChangeWhilePaused([&] { PrepareSequence(index, immediate, instant, playTransition); });
    ClearAllUpcomingSequences(immediate, instant);
    if (m_Piece && playTransition && !(immediate && instant) && running &&
        !transitionSequencesData.HasStarted(currentSequenceIndex))
        PlayTransition(currentSequenceIndex, false, CurrentRecord());
    PlaySequence(index, false, 0);
}

void Music::ClearAllUpcomingSequences(bool immediate, bool instant) {
    if (isPaused)
        return ChangeWhilePaused([&] { ClearAllUpcomingSequences(immediate, instant); });
    const double horizon = Sound::Now() + k_LookAhead;
    if (immediate) {
        nextStartTime = instant ? Sound::Now() : NextSwitchTime();
    } else {
        const SequenceData* upcoming = sequencesData.EarliestUpcoming();
        if (sequencesData.Sequences().size() < 2 || !upcoming)
            return;
        // A sequence that starts within the horizon stays, and the new one follows it. At 10.0 an
        // upcoming one at 10.6 that lasts 8 s gives 18.6; one at 12.0 is dropped below, and the
        // new one takes its place at 12.0. If nothing is upcoming, nextStartTime is already the
        // end of the present sequence.
        nextStartTime = upcoming->startTime + (upcoming->startTime < horizon ? upcoming->stemLength : 0);
    }
    for (StemSchedule* schedule : {&sequencesData, &transitionSequencesData}) {
        schedule->DropStartingAfter(horizon);
        // Dropping alone would leave what is playing, or starts within the horizon, to sound on
        // over the new sequence.
        if (immediate)
            schedule->EndAllAt(nextStartTime);
    }
}

// Before the first beat or in the tail there is no beat to wait for, so the switch is made now.
double Music::NextSwitchTime() const {
    const double position = sequencesData.PlaybackPosition(currentSequenceIndex);
    if (position < 0 || position >= beatLength * SequenceAt(currentSequenceIndex).beats)
        return Sound::Now();
    return Sound::Now() + TimeToNextBeat(currentSequenceIndex, position);
}

// At 3.2 s with beats of 0.5 s this is 0.3 s, and exactly on a beat it is 0. The cast to float
// rounds off tiny errors: a beat of 7.0000000001 becomes 7 and not 8, which would cost a whole
// beat. The difference can then fall just below zero, hence the max.
double Music::TimeToNextBeat(int index, double position) const {
    const double beat = position / beatLength;
    return beat > SequenceAt(index).beats ? -1 : std::max(beatLength * std::ceil(float(beat)) - position, 0.0);
}

// A repeating sequence can be in the schedule more than once under the same index. The position
// counts from the start of the clip, so the skipped part is added to the length. The pointer is
// into sequencesData and is meant for use before that changes.
const SequenceData* Music::CurrentRecord() const {
    const double position = sequencesData.PlaybackPosition(currentSequenceIndex);
    for (const SequenceData& sequence : sequencesData.Sequences())
        if (sequence.index == currentSequenceIndex && position < sequence.stemLength + sequence.truncatedTime)
            return &sequence;
    return nullptr;
}

// Pausing, stopping and fading

void Music::Pause() {
    if (!running)
        return; // or resuming would start what was stopped
    isPaused = true;
    playbackGameStopTime = Sound::Now();
    sequencesData.Pause();
    transitionSequencesData.Pause();
    SetRunning(false);
}

// Moves the booked times on by the length of the pause: paused at 30 and resumed at 45, a start
// due at 32 becomes 47. Without a pause it does nothing, so it can't start stopped music.
void Music::Resume() {
    if (!std::exchange(isPaused, false))
        return;
    const double pauseLength = Sound::Now() - playbackGameStopTime;
    sequencesData.Resume(pauseLength);
    transitionSequencesData.Resume(pauseLength);
    nextStartTime += pauseLength;
    SetRunning(true);
}

// The schedule's times are stale while it is paused. The sound clock stands still meanwhile, so nothing is heard.
void Music::ChangeWhilePaused(const std::function<void()>& change) {
    // Resume clears isPaused, so the change, which calls its own method again, takes the normal
    // path and does not come back here.
    Resume();
    change();
    Pause();
}

// With isPaused cleared, a later Resume has no effect. Disabling the sources makes the next
// PlaySequence choose a new start time.
void Music::StopMusic() {
    isPaused = false;
    StopStems();
    SetSourcesEnabled(false);
    SetRunning(false);
}

void Music::StopStems() {
    for (StemSchedule* schedule : {&sequencesData, &transitionSequencesData}) {
        for (const SequenceData& sequence : schedule->Sequences())
            sequenceIndexes.insert(sequenceIndexes.end(), sequence.audioSourcesData.size(), sequence.index);
        schedule->StopAll();
    }
}

void Music::RestartSequence() {
    AudioManager::SetMusicObject(&GetObject());
    // The sources are enabled before the loop, so PlaySequence keeps this time and does not
    // replace it.
    nextStartTime = Sound::Now();
    SetSourcesEnabled(true);
    isPlayedFirstTime = true;
    // The first PlaySequence clears isPlayedFirstTime, so just the first sequence starts at a
    // random place and the others from their beginning. With nothing remembered, OnFrame goes on
    // from sequenceIndex.
    for (const int index : std::exchange(sequenceIndexes, {}))
        PlaySequence(index, isPlayedFirstTime, 0);
    SetRunning(true);
}

// Pause clears running too, so isPaused is what tells paused music from stopped music. A paused
// piece waits for Resume even if the truck drives in.
void Music::OnTriggerEnter(Collider& other) {
    if (IsPlayer(other) && !running && !isPaused)
        RestartSequence();
}

void Music::OnTriggerExit(Collider& other) {
    if (IsPlayer(other) && running)
        StopStems();
}

// The component is enabled exactly while it runs, so the two must be changed together, through
// here.
void Music::SetRunning(bool isRunning) {
    SetEnabled(running = isRunning);
}

void Music::SetSourcesEnabled(bool isEnabled) {
    isSourcesEnabled = isEnabled;
    for (const musicAudioSource& entry : musicAudioSources)
        entry.audioSource->SetEnabled(isEnabled);
}

void Music::SetBaseVolume() {
    for (const musicAudioSource& entry : musicAudioSources)
        entry.audioSource->volume = baseVolume;
}

void Music::FadeIn2dAll(float forSeconds) {
    FadeAllTo(baseVolume, forSeconds);
    if (forSeconds <= 0)
        SetBaseVolume();
}

void Music::FadeOut2dAll(float forSeconds) {
    FadeAllTo(0, forSeconds).OnComplete([this] { StopMusic(); });
}

// While a fade-out is still under way the sources are enabled, and replacing the fade is enough.
// After it has ended the piece must be scheduled anew: Successor gives the same sequence again, or
// the next if it was to be skipped from.
void Music::PlayAgain(float fadeSeconds) {
    FadeIn2dAll(fadeSeconds);
    if (!isSourcesEnabled && m_Piece && !SequenceAt(currentSequenceIndex).endMusic)
        PlaySequence(m_Piece->Successor(currentSequenceIndex), false, 0);
}

// It replaces the fade before it, and the stop that that one would have ended in.
Tween& Music::FadeAllTo(float volume, float seconds) {
    // Killing the old fade comes first, or its tracks would pull at the same volumes as the new
    // ones.
    if (m_Fade)
        m_Fade->Kill();
    m_Fade = Tween::Start(*this, TweenClock::Unscaled);
    for (const musicAudioSource& entry : musicAudioSources)
        m_Fade->At(0).To(entry.audioSource->volume, volume, seconds);
    return *m_Fade;
}

Routine Music::FadeIn2d(int index, float delay, float seconds) {
    co_await UnscaledSeconds{delay};
    musicAudioSources.at(index).audioSource->volume = 0;
    co_await StepVolume(index, baseVolume, seconds);
}

Routine Music::FadeOut2d(int index, float delay, float seconds) {
    co_await UnscaledSeconds{delay};
    co_await StepVolume(index, -baseVolume, seconds);
}

// With a change of 0.8 over 2 s each step adds 0.04, and a negative change lowers the volume. If
// seconds is 0 the loop is not entered, so nothing is divided by it.
Routine Music::StepVolume(int index, float change, float seconds) {
    for (float left = seconds; left > 0; left -= k_FadeStep) {
        float& volume = musicAudioSources.at(index).audioSource->volume;
        volume = Clamp01(volume + change * k_FadeStep / seconds);
        co_await UnscaledSeconds{k_FadeStep};
    }
}

// Questions

bool Music::HasNextSequenceScheduled() const {
    // Transitions don't count. Since OnFrame books a second ahead, a plain loop has a next
    // sequence only in about its last second, unless one was added earlier.
    return std::ranges::any_of(sequencesData.Sequences(),
                               [](const SequenceData& sequence) { return sequence.startTime > Sound::Now(); });
}

std::string Music::GetSequenceName(int index) const {
    return m_Piece && m_Piece->Has(index) ? SequenceAt(index).sequenceName : "";
}

double Music::FindSequenceStartTime() const {
    // The next round of a repeating sequence may be booked under the same index, so those yet to
    // start are passed over.
    for (const SequenceData& sequence : sequencesData.Sequences())
        if (sequence.index == currentSequenceIndex && sequence.startTime <= Sound::Now())
            return sequence.startTime;
    return -1;
}

void Music::CheckForAbsoleteSequences() const {
    Log::Info("Sequence Debug: count: {}", sequencesData.Sequences().size());
    for (const SequenceData& sequence : sequencesData.Sequences())
        for (const AudioSourceData& stem : sequence.audioSourcesData)
            if (const Ref<SoundClip> clip = stem._audioSource->Clip())
                Log::Info("source data: {} start time {} clip {}", sequence.index, stem.startTime, clip->Name());
}

} // namespace game
