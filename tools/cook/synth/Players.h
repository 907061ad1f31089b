// What people do to a score: nobody plays exactly on the beat, or two notes equally loud.
#pragma once

#include <string>
#include <string_view>

namespace engine::synth {

// Takes a MIDI file and gives it back with its notes moved by a few milliseconds. Each voice has a hand of its own, and
// the same one every time. Throws std::runtime_error if it is no MIDI file.
std::string Humanise(std::string_view midi);

} // namespace engine::synth
