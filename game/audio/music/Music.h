// Plays a piece on the sources of its object. It keeps the next sequence scheduled a second ahead on the sound clock,
// so that no slow frame shifts the beat.
#pragma once

#include "game/audio/music/MusicSequence.h"
#include "game/audio/music/StemSchedule.h"

namespace engine {
class Tween;
}

namespace game {

class Music final : public Component {
    DESCRIBED(Music)

    struct musicAudioSource {
        Ref<SoundSource> audioSource;
        float auxVolume = 1; // for an emitter on the same object: a transition fades in by it
    };

    // Switches to a sequence at the end of the present one; with `immediate` on its next beat, with both at once.
    void PrepareSequence(int sequenceIndex, bool immediate, bool instant, bool playTransition);
    // An unknown name means the sequence that is heard.
    void ForceSequence(std::string_view sequenceName, bool immediate, bool instant, bool playTransition);
    // Appends a sequence to what is scheduled.
    void PlaySequence(int StemSequenceIndex, bool atRandomTime, int startOnBeat);
    void ClearAllUpcomingSequences(bool immediate, bool instant);
    void SetStartTime(); // of the next sequence: in a moment

    void Pause(); // what is scheduled or forced meanwhile waits for Resume
    void Resume();
    void StopMusic();
    // In real time. A fade-out ends by stopping, and the sources stay silent until the next fade-in.
    void FadeIn2dAll(float forSeconds);
    void FadeOut2dAll(float forSeconds);
    void PlayAgain(float fadeSeconds); // after a fade-out: the sequence that was heard, unless that ends the piece
    // One source, in steps of a tenth of a second.
    Routine FadeIn2d(int index, float delay, float seconds);
    Routine FadeOut2d(int index, float delay, float seconds);
    void SetBaseVolume();

    bool _running() const { return running; }
    bool HasNextSequenceScheduled() const;
    std::string GetSequenceName(int sequenceIndex) const;
    std::string CurrentSequenceName() const { return GetSequenceName(currentSequenceIndex); }
    double FindSequenceStartTime() const; // of the one that is heard, or -1
    void CheckForAbsoleteSequences() const;

    void OnCreate() override;
    void OnFirstFrame() override;
    // With a trigger on its object it plays only while the truck is inside.
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    bool isDiagetic = false; // it is part of the world, and pop-ups don't pause it
    float baseVolume = 1;

    int sequenceIndex = 0;        // scheduled last
    int currentSequenceIndex = 0; // heard now
    std::vector<musicAudioSource> musicAudioSources;

private:
    const MusicSequence::ListWrapper& SequenceAt(int index) const { return m_Piece->StemsSequences.at(index); }
    bool CanPlay(int index) const;
    Routine AutoPlay();
    void OnFrame() override;
    void FollowPlayback(StemSchedule& schedule);

    void PlayTransition(int index, bool immediate, const SequenceData* owner);
    Routine FadeInAuxVolume(musicAudioSource* entry, float delay);
    musicAudioSource* ScheduleStem(StemSchedule& schedule, Ref<SoundClip> clip, double stopTime);
    const SequenceData* CurrentRecord() const;
    double TimeToNextBeat(int index, double position) const; // -1 beyond the last
    double NextSwitchTime() const;

    void ChangeWhilePaused(const std::function<void()>& change);
    void StopStems();
    void RestartSequence();
    void SetRunning(bool isRunning);
    void SetSourcesEnabled(bool isEnabled);
    Tween& FadeAllTo(float volume, float seconds);
    Routine StepVolume(int index, float change, float seconds);

    Ref<MusicSequence> m_Piece;
    Ref<Object> MusicGates;
    bool isAutoPlay = false;
    bool isPlayOnCondition = false; // overrules isAutoPlay

    StemSchedule sequencesData, transitionSequencesData;
    std::vector<int> sequenceIndexes; // of what was stopped, for a restart
    double beatLength = 0;            // of the sequence scheduled last
    double nextStartTime = 0;
    double playbackGameStopTime = 0; // when it was paused
    Ref<Tween> m_Fade;
    bool running = false, isPaused = false, isSourcesEnabled = false, isPlayedFirstTime = true;
};

} // namespace game
