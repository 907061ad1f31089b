// Measures of what the running game sounds like.
#pragma once

#include "engine/maths/Ear.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundFormat.h"
#include "tests/support/TestGame.h"

#include <complex>

namespace test {

struct Heard {
    // The root mean square of one channel.
    float Level(size_t channel = 0) const {
        double energy = 0;
        for (size_t i = channel; i < samples.size(); i += k_MixChannels)
            energy += Square(samples[i]);
        return float(std::sqrt(energy / Frames()));
    }

    // The strongest frequency of the left channel within a range, to a two-hundredth of that range.
    float StrongestHertz(float lowest, float highest) const {
        std::pair<double, float> best{0, 0};
        for (int step = 0; step <= 200; ++step) {
            const float hertz = Lerp(lowest, highest, float(step) / 200);
            const auto turn = std::polar(1.0, 2.0 * k_Pi * hertz / k_MixRate);
            std::complex<double> sum = 0;
            for (size_t i = 0; i < samples.size(); i += k_MixChannels)
                sum = sum * turn + double(samples[i]);
            best = std::max(best, {std::norm(sum), hertz});
        }
        return best.second;
    }

    // In LUFS, of the mean of both channels, as the recipes measure their clips: of the loudest stretch of that length,
    // or of all.
    float Loudness(float seconds = k_Infinity) const {
        Ear ear(k_MixRate);
        std::vector<double> energy{0};
        for (size_t i = 0; i < samples.size(); i += k_MixChannels)
            energy.push_back(energy.back() + Square(ear.Step((samples[i] + samples[i + 1]) / 2)));
        const auto window = size_t(std::min(double(seconds) * k_MixRate, Frames()));
        double loudest = 1e-12;
        for (size_t end = window; end < energy.size(); ++end)
            loudest = std::max(loudest, (energy[end] - energy[end - window]) / double(window));
        return Ear::Loudness(loudest);
    }

    float Peak() const { return std::max(std::ranges::max(samples), -std::ranges::min(samples)); }
    double Frames() const { return double(samples.size() / k_MixChannels); }

    std::vector<float> samples;
};

// Runs the game for that long and listens, after a moment for the latest changes to ease in.
inline Heard Hear(TestGame& game, float seconds = 0.1f) {
    SoundRecording recording;
    game.Frames(3);
    recording.Take();
    game.Seconds(seconds);
    return {recording.Take()};
}

} // namespace test
