/*
 * Turns recipe files into clips on disk. Synthesise goes through the stages in order: a beat
 * replaces the one on the tape and holds for the layers after it, while a layer is levelled and
 * added to the mix. The finished mix loses its offset, gets faded ends unless it loops, and is
 * then brought to its loudness. Files are read one after another, but the clips of one file are
 * rendered in parallel, each on a Tape of its own, so timing between threads can't change a sound.
 */
#include "tools/cook/synth/Synthesiser.h"

#include "engine/content/SoundFileWriter.h"
#include "engine/core/Files.h"
#include "engine/core/Jobs.h"
#include "engine/core/Text.h"
#include "engine/maths/Filter.h"
#include "tools/cook/synth/Beats.h"
#include "tools/cook/synth/Shapers.h"
#include "tools/cook/synth/Sources.h"

#include <set>
#include <stdexcept>

namespace engine::synth {
namespace {

void AddLayer(const Stage& layer, Tape& tape, Signal& mix) {
    Signal signal = MakeSource(layer.blocks.front(), tape);
    // The first block was the source; the others work on the same signal in the order written, so
    // swapping two of them can change the sound.
    for (const Block& block : std::span(layer.blocks).subspan(1))
        Shape(block, tape, signal);

    // Dividing by the measured level makes `decibels` independent of how loud a source happens to
    // be: a layer at -6 ends up at about half the level of one at 0. The negated comparison also
    // catches a NaN.
    const float level = LoudestRms(signal, 0.05f);
    if (!(level > 1e-9f))
        throw std::runtime_error("the layer of '" + layer.blocks.front().kind + "' is silent");
    tape.Add(mix, 0, signal, DecibelsToGain(layer.decibels) / level);
}

// Overdriven pulses are lopsided; their offset would thump whenever the clip starts or stops.
void RemoveOffset(const Tape& tape, Signal& signal) {
    Filter filter;
    filter.Tune(15, k_SampleRate);
    // The filter is held by reference, so the state it reaches in the first pass over a loop
    // carries into the second.
    tape.Process(signal, [&](float sample, size_t) { return filter.Step(sample).high; });
}

void FadeEnds(Signal& signal) {
    constexpr float k_RiseSamples = 0.0005f * k_SampleRate;
    constexpr float k_FallSamples = 0.008f * k_SampleRate;
    for (size_t i = 0; i < signal.size(); ++i) {
        const float remaining = static_cast<float>(signal.size() - 1 - i);
        // The first and last samples become exactly 0. The ramps take 0.5 ms and 8 ms; where they
        // overlap in a very short clip, the lower one counts.
        signal[i] *= std::min({static_cast<float>(i) / k_RiseSamples, remaining / k_FallSamples, 1.0f});
    }
}

// Leaves all below the knee as it is and bends the rest softly towards 1.
float BendPeak(float sample) {
    constexpr float k_Knee = 0.6f;
    const float excess = std::abs(sample) - k_Knee;
    // A sample of 1.0 has an excess of 0.4 and becomes 0.6 + 0.4 * tanh(1), about 0.905. The slope
    // at the knee is 1, so the curve has no corner there.
    return excess <= 0 ? sample : std::copysign(k_Knee + (1 - k_Knee) * std::tanh(excess / (1 - k_Knee)), sample);
}

// The clip's length goes with the other assets, its samples into a bundle of their own.
void WriteClip(const Path& cooked, const std::string& name, const Signal& signal) {
    WriteFile(cooked / "shared/sounds/Sound" / (name + ".clip"), Format("{}", double(signal.size()) / k_SampleRate));
    std::filesystem::create_directories(cooked / "samples/Sound");
    SoundFileWriter(cooked / "samples/Sound" / (name + ".wav"), k_SampleRate, 1).Write(signal);
}

void CookFile(const Path& file, const Path& cooked, std::set<std::string>& names) {
    std::vector<SoundRecipe> recipes = ParseSoundRecipes(ReadFile(file).value());
    std::vector<std::string> complaints(recipes.size());
    for (size_t i = 0; i < recipes.size(); ++i) {
        recipes[i].folder = file.parent_path();
        // The name becomes the file name, so it must be unique across all files of the folder.
        // This runs before the parallel part because the set is shared.
        if (!names.insert(recipes[i].name).second)
            complaints[i] = "another clip has this name";
    }
    // Each job writes only to its own complaint, so no lock is needed, and an error is kept until
    // all jobs are done.
    Jobs::ParallelFor(int(recipes.size()), 1, [&](int i) {
        try {
            if (complaints[i].empty())
                WriteClip(cooked, recipes[i].name, Synthesise(recipes[i]));
        } catch (const std::runtime_error& error) {
            complaints[i] = error.what();
        }
    });
    // The first complaint in the order of the file is thrown, whichever thread met its error
    // first.
    for (size_t i = 0; i < recipes.size(); ++i)
        if (!complaints[i].empty())
            throw std::runtime_error("line " + std::to_string(recipes[i].line) + ": " + recipes[i].name + ": " +
                                     complaints[i]);
}

void CookFolder(const Path& recipes, const Path& cooked) {
    std::set<std::string> names;
    for (const Path& file : FilesBelow(recipes)) {
        try {
            if (file.extension() == ".txt")
                CookFile(file, cooked, names);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(file.string() + ", " + error.what());
        }
    }
}

} // namespace

Signal Synthesise(const SoundRecipe& recipe) {
    // Also true of a recipe without any stages.
    if (std::ranges::all_of(recipe.stages, &Stage::IsBeat))
        throw std::runtime_error("the clip has no layer");

    Tape tape(recipe);
    Signal mix = tape.Silence();
    for (const Stage& stage : recipe.stages) {
        if (stage.IsBeat())
            tape.beat = MakeBeat(stage.blocks.front(), tape);
        else
            AddLayer(stage, tape, mix);
    }

    RemoveOffset(tape, mix);
    if (!recipe.loops)
        FadeEnds(mix);
    // Measured after the fades, so that they count. A target of -20 against a measured -26 gives 6
    // dB, about twice the amplitude. Bending comes last because only the final gain shows which
    // peaks pass the knee.
    const float gain = DecibelsToGain(recipe.loudness - Loudness(mix));
    for (float& sample : mix)
        sample = BendPeak(gain * sample);
    return mix;
}

void CookSounds(const Path& content, const Path& cooked) {
    CookFolder(content / "recipes/sounds", cooked);
}

void CookMusic(const Path& content, const Path& cooked) {
    CookFolder(content / "recipes/music", cooked);
}

} // namespace engine::synth
