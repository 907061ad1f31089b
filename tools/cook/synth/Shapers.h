// What a layer passes through after its source: band, ring, env, gate, sway or drive.
#pragma once

#include "tools/cook/synth/Tape.h"

namespace engine::synth {

void Shape(const Block& block, Tape& tape, Signal& signal);

} // namespace engine::synth
