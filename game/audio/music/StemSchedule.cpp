/*
 * Keeps sequences of stems and passes their times on to the sound sources that play them. A
 * sequence is added first, then its stems, which take their start and offset from it and are cued
 * on the sound clock at once. The drop methods and StopAll go through DropStems, which frees the
 * sources and forgets sequences left without stems. The times kept here must match those given to
 * the sources, since dropping and resuming rely on them.
 */
#include "game/audio/music/StemSchedule.h"

#include "engine/sound/Sound.h"

namespace game {

namespace {

void Cue(const AudioSourceData& stem, double offset) {
    stem._audioSource->SetTime(offset);
    stem._audioSource->PlayAt(stem.startTime);
    stem._audioSource->StopAt(stem.stopTime);
}

} // namespace

double StemSchedule::PlaybackPosition(int index) const {
    for (const SequenceData& sequence : m_Sequences)
        for (const AudioSourceData& stem : sequence.audioSourcesData)
            if (sequence.index == index && stem._audioSource->IsPlaying())
                return stem._audioSource->ExactTime();
    // No clip position is negative, so -1 cannot be mistaken for one.
    return -1;
}

// Gives null if nothing is still to come; of equal starts the one added first wins. The pointer
// goes into the vector, so adding or dropping sequences may invalidate it.
const SequenceData* StemSchedule::EarliestUpcoming() const {
    const SequenceData* earliest = nullptr;
    for (const SequenceData& sequence : m_Sequences)
        if (sequence.startTime >= Sound::Now() && (!earliest || sequence.startTime < earliest->startTime))
            earliest = &sequence;
    return earliest;
}

// A sequence that starts exactly now has not started yet, and EarliestUpcoming still counts it.
bool StemSchedule::HasStarted(int index) const {
    return std::ranges::any_of(m_Sequences, [index](const SequenceData& sequence) {
        return sequence.index == index && sequence.startTime < Sound::Now();
    });
}

// There must be a sequence already, as back() on an empty vector is undefined. The clip is set
// before the cue, whose offset is a place in that clip.
void StemSchedule::AddStem(SoundSource& source, Ref<SoundClip> clip, double stopTime) {
    SequenceData& sequence = m_Sequences.back();
    source.SetClip(clip);
    Cue(sequence.audioSourcesData.emplace_back(&source, sequence.startTime, stopTime), sequence.truncatedTime);
}

// A sequence goes with its last stem.
template <class Predicate>
void StemSchedule::DropStems(Predicate shallGo) {
    for (SequenceData& sequence : m_Sequences)
        std::erase_if(sequence.audioSourcesData, [&](const AudioSourceData& stem) {
            // Taking the clip away frees the source for another stem, and marks this one for
            // removal below.
            if (stem._audioSource && shallGo(stem))
                stem._audioSource->SetClip(nullptr);
            // A stem also goes if its source has vanished or has lost its clip elsewhere.
            return !stem._audioSource || !stem._audioSource->Clip();
        });
    std::erase_if(m_Sequences, [](const SequenceData& sequence) { return sequence.audioSourcesData.empty(); });
}

void StemSchedule::DropFinished() {
    DropStems([](const AudioSourceData& stem) { return stem.stopTime <= Sound::Now(); });
}

void StemSchedule::DropStartingAfter(double time) {
    DropStems([time](const AudioSourceData& stem) { return stem.startTime > time; });
}

void StemSchedule::StopAll() {
    DropStems([](const AudioSourceData&) { return true; });
}

void StemSchedule::EndAllAt(double time) {
    // The new time is stored as well as sent, so that DropFinished and Resume work with it. Stems
    // stay listed until they are dropped.
    for (SequenceData& sequence : m_Sequences)
        for (AudioSourceData& stem : sequence.audioSourcesData)
            stem._audioSource->StopAt(stem.stopTime = time);
}

void StemSchedule::Pause() {
    for (const SequenceData& sequence : m_Sequences)
        for (const AudioSourceData& stem : sequence.audioSourcesData)
            stem._audioSource->Pause();
}

// Moves the whole schedule by the length of the pause. A sequence that started at 10, paused at 14
// and resumes at 19 gets the start 15: 4 s ago, just as much as had been played.
void StemSchedule::Resume(double pauseLength) {
    for (SequenceData& sequence : m_Sequences) {
        sequence.startTime += pauseLength;
        for (AudioSourceData& stem : sequence.audioSourcesData) {
            stem.startTime += pauseLength;
            stem.stopTime += pauseLength;
            Cue(stem, sequence.truncatedTime); // a start that lies in the past is caught up with
        }
    }
}

} // namespace game
