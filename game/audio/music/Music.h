// Plays a piece of music. Not built yet: it plays nothing.
#pragma once

#include "game/Game.h"

namespace game {

class Music : public Component {
public:
    void PrepareSequence(int sequenceIndex, bool immediate, bool instant, bool playTransition) {}
    void ForceSequence(std::string_view sequenceName, bool immediate, bool instant, bool playTransition) {}
    void PlaySequence(int StemSequenceIndex, bool atRandomTime, int startOnBeat) {}
    void ClearAllUpcomingSequences(bool immediate, bool instant) {}
    bool HasNextSequenceScheduled() const { return false; }
    void Pause() {}
    void Resume() {}
    void FadeIn2dAll(float forSeconds) {}
    void FadeOut2dAll(float forSeconds) {}

    bool isDiagetic = false;
};

} // namespace game
