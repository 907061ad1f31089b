/*
 * Shifts pitch by reading a delay line at a delay that slides from frame to frame, cross-fading
 * two such heads half a window apart.
 */
#include "engine/sound/effects/PitchShifter.h"

#include "engine/maths/Maths.h"

namespace engine {

void PitchShifter::Process(std::span<float> block, float pitch, float window) {
    window = Clamp(window, 64, k_LongestWindow);
    // The delay shrinks by pitch - 1 each frame: at pitch 2 a head moves two samples for each one
    // written, an octave up.
    const float slide = (1 - Clamp(pitch, 0.5f, 2)) / window;
    // A head is silent where it jumps.
    const auto head = [window](const DelayLine& line, float phase) {
        const float delay = 1 + phase * window;
        const auto whole = size_t(delay);
        return (1 - std::abs(2 * phase - 1)) * Lerp(line.Read(whole), line.Read(whole + 1), delay - float(whole));
    };
    for (size_t first = 0; first < block.size(); first += k_MixChannels) {
        m_Phase = Repeat(m_Phase + slide, 1);
        for (size_t channel = 0; channel < k_MixChannels; ++channel) {
            DelayLine& line = m_Lines[channel];
            line.Write(block[first + channel]);
            // The weights of the two heads add up to 1: at phase 0.1 they are 0.2 and 0.8.
            block[first + channel] = head(line, m_Phase) + head(line, Repeat(m_Phase + 0.5f, 1));
        }
    }
}

} // namespace engine
