// Plays scores in ABC notation on sampled instruments, with the programs that tools/build.sh installs.
#pragma once

#include "tools/cook/synth/Tape.h"

namespace engine::synth {

// "score file=NAME tune=N [voices=1,2]": NAME.abc lies beside the recipe.
// Whatever the programs warn of is thrown as a std::runtime_error, with the score's line if they name one.
Signal PlayScore(const Block& block, const Tape& tape);

} // namespace engine::synth
