/*
 * Turns a block's settings into events, each with a position in samples, which may be fractional,
 * and a strength. MakeBeat picks the way: f= follows the cycles of the tape, rate= scatters events
 * at random, and otherwise at= must list them. An f= wins over a rate=.
 */
#include "tools/cook/synth/Beats.h"

#include "engine/maths/Filter.h"

#include <stdexcept>

namespace engine::synth {
namespace {

std::vector<BeatEvent> CycleBeat(const Block& block, Tape& tape) {
    const std::vector<float> strengths = ToNumbers(block.Text("cyl"), ',');
    std::vector<float> late = block.Has("late") ? ToNumbers(block.Text("late"), ',') : std::vector<float>();
    // Cylinders without a delay get 0, and surplus delays are dropped. Delays count in cycles, not
    // seconds.
    late.resize(strengths.size());
    if (strengths.empty())
        throw std::runtime_error("cyl= lists no strength");
    const float jitter = block.Number("jitter", 0);
    const std::vector<double> cycles = tape.Cycles(block);

    std::vector<BeatEvent> events;
    const double perCycle = static_cast<double>(strengths.size());
    const size_t count = static_cast<size_t>(std::max(0L, std::lround(cycles.back() * perCycle)));
    for (size_t n = 0; n < count; ++n) {
        const size_t cylinder = n % strengths.size();
        const double due =
            std::max(0.0, static_cast<double>(n) / perCycle + late[cylinder] + 0.01 * jitter * tape.Normal());
        const auto after = std::ranges::upper_bound(cycles, due);
        if (after == cycles.end())
            break;
        // Finds the moment between two samples: if the cycles stand at 0.2 on sample 10 and at 0.3
        // on sample 11, an event due at 0.25 falls on 10.5. This reads the sample before, so the
        // cycles must not start above 0.
        const double sample = static_cast<double>(after - cycles.begin()) - (*after - due) / (*after - *(after - 1));
        events.push_back({sample, std::max(0.0f, strengths[cylinder] * (1 + jitter * tape.Normal()))});
    }
    return events;
}

std::vector<BeatEvent> RandomBeat(const Block& block, Tape& tape) {
    const Track rate(block.Text("rate"));
    const float spread = block.Number("spread", 0);

    std::vector<BeatEvent> events;
    // One draw for each sample: a rate of 100 a second gives a chance of 1 in 320, and no sample
    // gets two events.
    for (size_t i = 0; i < tape.Length(); ++i)
        if (tape.Uniform() < rate.At(SecondsAt(i)) / k_SampleRate)
            events.push_back({static_cast<double>(i), DecibelsToGain(spread * tape.Normal())});
    return events;
}

std::vector<BeatEvent> WrittenBeat(const Block& block) {
    std::vector<BeatEvent> events;
    for (const std::string_view event : Pieces(block.Text("at"), ',')) {
        std::vector<float> timeAndLevel = ToNumbers(event, ':');
        // A missing level becomes 0 dB, so "0.5" is an event of full strength at sample 16000.
        timeAndLevel.resize(2);
        events.push_back({std::max(0.0f, timeAndLevel[0]) * k_SampleRate, DecibelsToGain(timeAndLevel[1])});
    }
    return events;
}

} // namespace

std::vector<BeatEvent> MakeBeat(const Block& block, Tape& tape) {
    if (block.Has("f"))
        return CycleBeat(block, tape);
    return block.Has("rate") ? RandomBeat(block, tape) : WrittenBeat(block);
}

} // namespace engine::synth
