// A piece of music, cut into named sequences of stems that start together.
#pragma once

#include "engine/sound/SoundClip.h"
#include "game/Game.h"

namespace game {

class MusicSequence : public Asset {
    DESCRIBED(MusicSequence)

    // One sequence. It lasts as long as its clips less their tail; without a clip it takes no time.
    struct ListWrapper {
        DESCRIBED(ListWrapper)

        std::string sequenceName;
        SoundClips SequenceClips;
        SoundClips TransitionClips; // laid over a switch away from it
        int beats = 0;              // without the tail
        int beatsTail = 0;          // the end of the clips, which rings into the next sequence

        // It repeats unless one of these is set.
        bool autoSkipToNextSequence = false;
        bool endMusic = false;
        std::string nextSequenceName; // empty: the next in the list

        bool newTiming = false; // these two count, not the piece's
        int bpm = 0, beatCount = 0;

        bool manipulateGates = false; // scheduling it switches the player's gates on or off
        bool activeDisableGates = false;
    };

    std::optional<int> IndexOf(std::string_view sequenceName) const;
    bool Has(int index) const { return index >= 0 && index < std::ssize(StemsSequences); }
    int Successor(int index) const;
    double BeatLength(int index) const; // s

    void Validate(Validation& validation) override;

    float bpm = 0;
    int beatCount = 0; // in a bar
    std::vector<ListWrapper> StemsSequences;
};

} // namespace game
