// The stems of a music player that sound or wait for their time, by sequence. Times are those of the sound clock.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

// One stem. Its source holds a clip for as long as it is here, and is free when it holds none.
struct AudioSourceData {
    Ref<SoundSource> _audioSource;
    double startTime = 0;
    double stopTime = 0; // after the tail
};

struct SequenceData {
    int index = 0;
    double startTime = 0;
    double truncatedTime = 0; // where in the clips it starts
    double stemLength = 0;    // from there to the tail
    std::vector<AudioSourceData> audioSourcesData;
};

class StemSchedule {
public:
    const std::vector<SequenceData>& Sequences() const { return m_Sequences; }
    bool IsEmpty() const { return m_Sequences.empty(); }

    // Seconds into the first playing stem of a sequence, or -1. A stem that waits counts as playing.
    double PlaybackPosition(int index) const;
    const SequenceData* EarliestUpcoming() const;
    bool HasStarted(int index) const;

    // Stems join the sequence that was added last.
    void Add(SequenceData sequence) { m_Sequences.push_back(std::move(sequence)); }
    void AddStem(SoundSource& source, Ref<SoundClip> clip, double stopTime);

    void DropFinished();
    void DropStartingAfter(double time);
    void EndAllAt(double time);
    void StopAll();

    void Pause();
    void Resume(double pauseLength);

private:
    template <class Predicate>
    void DropStems(Predicate shallGo);

    std::vector<SequenceData> m_Sequences;
};

} // namespace game
