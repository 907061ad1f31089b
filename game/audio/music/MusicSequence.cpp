/*
 * Describes a piece as data and answers the player's questions about it: which sequence has a
 * name, which comes next and how long a beat is. Successor leans on IndexOf for named followers,
 * and falls back to repeating where there is none. Validate uses the same lookups, so it finds in
 * the content what would go wrong in playing.
 */
#include "game/audio/music/MusicSequence.h"

#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(MusicSequence::ListWrapper) {
    FIELD(sequenceName);
    FIELD(SequenceClips);
    FIELD(TransitionClips);
    FIELD(beats);
    FIELD(beatsTail);
    FIELD(autoSkipToNextSequence);
    FIELD(endMusic);
    FIELD(nextSequenceName);
    FIELD(newTiming);
    FIELD(bpm);
    FIELD(beatCount);
    FIELD(manipulateGates);
    FIELD(activeDisableGates);
}

DESCRIBE(MusicSequence) {
    BASE(Asset);
    FIELD(bpm);
    FIELD(beatCount);
    FIELD(StemsSequences);
}

// If two sequences share a name, the first is found.
std::optional<int> MusicSequence::IndexOf(std::string_view sequenceName) const {
    const auto found = std::ranges::find(StemsSequences, sequenceName, &ListWrapper::sequenceName);
    return found == StemsSequences.end() ? std::nullopt : std::optional(int(found - StemsSequences.begin()));
}

// Without autoSkipToNextSequence a sequence follows itself, and nextSequenceName is not looked at.
// The last in the list and one with an unknown follower repeat as well.
int MusicSequence::Successor(int index) const {
    const ListWrapper& sequence = StemsSequences.at(index);
    if (!sequence.autoSkipToNextSequence)
        return index;
    if (sequence.nextSequenceName.empty())
        return Has(index + 1) ? index + 1 : index;
    return IndexOf(sequence.nextSequenceName).value_or(index);
}

// 120 bpm gives 0.5 s.
double MusicSequence::BeatLength(int index) const {
    const ListWrapper& sequence = StemsSequences.at(index);
    return 60 / (sequence.newTiming ? float(sequence.bpm) : bpm);
}

// The player keeps time by the clips: one of another length would take the rest of the piece off the beat.
void MusicSequence::Validate(Validation& validation) {
    for (int index = 0; Has(index); ++index) {
        const ListWrapper& sequence = StemsSequences[index];
        if (!sequence.nextSequenceName.empty() && !IndexOf(sequence.nextSequenceName))
            validation.Error("No sequence \"{}\" follows \"{}\".", sequence.nextSequenceName, sequence.sequenceName);
        const double length = (sequence.beats + sequence.beatsTail) * BeatLength(index);
        // At 120 bpm, 16 beats and 2 of tail need a clip of 9 s, to within 0.1 ms. The negated
        // comparison also reports a length that is not a number. Transition clips are not checked.
        for (const Ref<SoundClip>& clip : sequence.SequenceClips)
            if (clip && !(std::abs(clip->ExactLength() - length) < 1e-4))
                validation.Error("\"{}\" lasts {:F3} s, but the beats of \"{}\" take {:F3} s.", clip->Name(),
                                 clip->ExactLength(), sequence.sequenceName, length);
    }
}

} // namespace game
