// What a layer of a clip begins with: noise, pulse, tone or hit.
#pragma once

#include "tools/cook/synth/Tape.h"

namespace engine::synth {

Signal MakeSource(const Block& block, Tape& tape);

} // namespace engine::synth
