// The events that pulses, hits and gates follow: an engine's cycle, random grains, or a written rhythm.
#pragma once

#include "tools/cook/synth/Tape.h"

namespace engine::synth {

std::vector<BeatEvent> MakeBeat(const Block& block, Tape& tape);

} // namespace engine::synth
