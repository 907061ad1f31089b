/*
 * Synthesises sounds from recipe text and measures the samples instead of comparing them with
 * stored ones. Make covers recipes given in a test, while EngineRecipes reads the project's own,
 * so a change to that content can fail here too. LevelNear measures the energy around a pitch and
 * Likeness how well a band repeats after a given time. The other tests cover scores, shifted MIDI
 * notes, loop seams and the wording of errors.
 */
#include "tools/cook/synth/Synthesiser.h"
#include "engine/maths/Filter.h"
#include "engine/platform/Folders.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/cook/synth/Players.h"

#include <gmock/gmock.h>

#include <complex>
#include <numeric>

namespace engine::synth {
namespace {

std::vector<SoundRecipe> EngineRecipes() {
    return ParseSoundRecipes(ReadFile(Folders::Project() / "content/recipes/sounds/engine.txt").value());
}

Signal Make(std::string_view recipe) {
    return Synthesise(ParseSoundRecipes(recipe).at(0));
}

// The energy of a loop within 2 % of a frequency, in decibels.
float LevelNear(const Signal& loop, float hertz) {
    // A bin is the number of whole cycles in the loop. In a loop of two seconds, 440 Hz is bin
    // 880, and bins 862 to 898 are added up.
    const float bin = hertz * SecondsAt(loop.size());
    double energy = 0;
    for (float k = std::floor(0.98f * bin); k <= std::ceil(1.02f * bin); ++k) {
        const auto turn = std::polar(1.0, 2 * std::numbers::pi * k / static_cast<double>(loop.size()));
        std::complex<double> sum = 0;
        // Evaluates one bin of the Fourier transform by Horner's rule. The order of powers is
        // reversed, which changes only the phase, and std::norm drops that. Nothing is divided by
        // the length, so compare levels only within one loop.
        for (const float sample : loop)
            sum = sum * turn + static_cast<double>(sample);
        energy += std::norm(sum);
    }
    return static_cast<float>(10 * std::log10(energy));
}

// How much a band of a loop is like itself a little later, at the best lag within 1 %.
float Likeness(Signal loop, float lowest, float highest, float seconds) {
    // The filters start afresh in each pass. The second pass filters the result of the first,
    // which makes the edges of the band steeper.
    for (int pass = 0; pass < 2; ++pass) {
        Filter highPass, lowPass;
        highPass.Tune(lowest, k_SampleRate);
        lowPass.Tune(highest, k_SampleRate);
        for (float& sample : loop)
            sample = lowPass.Step(highPass.Step(sample).high).low;
    }
    // The mean over the overlap, so that a longer lag, with fewer pairs, isn't marked down. The
    // lag must be shorter than the loop.
    const auto product = [&](size_t lag) {
        return std::inner_product(loop.begin() + static_cast<ptrdiff_t>(lag), loop.end(), loop.begin(), 0.0) /
               static_cast<double>(loop.size() - lag);
    };
    double best = 0;
    for (size_t lag = size_t(0.99f * seconds * k_SampleRate); lag < size_t(1.01f * seconds * k_SampleRate); ++lag)
        best = std::max(best, product(lag));
    return static_cast<float>(best / product(0));
}

TEST(Synthesiser, LoudnessIsThatOfTheStandardsTestTone) {
    // A sine of 997 Hz at full scale reads -3.01 LUFS.
    const Signal tone = Make("clip Tone loop=1 lufs=-23.01\n+ 0 tone f=997");
    EXPECT_NEAR(std::ranges::max(tone), 0.1f, 0.002f);
}

TEST(Synthesiser, AScoreIsPlayedUnlessABarHasTheWrongLength) {
    const test::TemporaryFolder folder;
    SoundRecipe recipe = ParseSoundRecipes("clip Tune len=2 lufs=-20\n+ 0 score file=tune tune=1").at(0);
    recipe.folder = folder.path;
    // At 240 quarters a minute a bar of four lasts one second, so two bars fill len=2. The head
    // has seven lines, the first bar included.
    const std::string head = "X:1\nT:Tune\nM:4/4\nL:1/4\nQ:1/4=240\nK:C\nAAAA|\n";
    WriteFile(recipe.folder / "tune.abc", head + "AAAA|\n");
    const Signal played = Synthesise(recipe);
    // The note A is 440 Hz, and its neighbour B at 494 Hz isn't in the tune.
    EXPECT_GT(LevelNear(played, 440), LevelNear(played, 494) + 15);

    WriteFile(recipe.folder / "tune.abc", head + "AAA|\nAAAA|\n");
    EXPECT_THAT([&] { Synthesise(recipe); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("tune.abc, line 8: ")));
}

TEST(Synthesiser, NobodyPlaysExactlyOnTheBeat) {
    // 480 ticks a quarter, half a second each: two notes a quarter apart, with a running status.
    using namespace std::string_view_literals;
    const auto head = "MThd\0\0\0\6\0\0\0\1\1\xE0"sv;
    // The track holds 0x14 = 20 bytes. Its first delta, 83 60, is 3 * 128 + 96 = 480 ticks. The
    // note ends 464 ticks later, and 16 more lead to the second, which leaves out its status byte.
    const auto track = "MTrk\0\0\0\x14\x83\x60\x90\x40\x40\x83\x50\x40\0\x10\x43\x40\x83\x50\x43\0\0\xFF\x2F\0"sv;
    const std::string midi = std::string(head) + std::string(track);
    const std::string played = Humanise(midi);
    EXPECT_NE(played, midi);
    // The shifts must be repeatable, or each build would give other music.
    EXPECT_EQ(played, Humanise(midi));
    EXPECT_TRUE(played.ends_with("\xFF\x2F\0"sv));
    // The header takes 14 bytes and the track's name and length 8, so the first delta is at 22. It
    // stays two bytes long for anything from 128 to 16383 ticks. The 13 ticks allowed are about 14
    // ms.
    const int first = (played[22] & 0x7F) << 7 | played[23]; // ticks
    EXPECT_NEAR(first, 480, 13);
    EXPECT_THROW(Humanise("MThd"), std::runtime_error);
    // The cut leaves 8 of the 20 bytes that the track announces.
    EXPECT_THROW(Humanise(midi.substr(0, 30)), std::runtime_error);
}

TEST(Synthesiser, LoopsHaveNoSeam) {
    // These are awkward on purpose: 101.3 Hz makes 50.65 cycles in half a second, and the hit at
    // .49 has to ring on at the start of the loop.
    for (const char* layers :
         {"+ 0 tone f=101.3 h=2 sway=.02", "+ 0 noise | band 30 200 | band 30 200 | sway db=6 rate=3",
          "beat f=7.7 cyl=1,.8 jitter=.2 sway=.02\n+ 0 pulse w=3 | ring 60:20:0 | drive 2",
          "beat at=.49\n+ 0 hit lo=70 hi=90 t=400 a=5"}) {
        const Signal loop = Make(std::string("clip Loop loop=.5 lufs=-20\n") + layers);
        const size_t n = loop.size();
        // The second difference, with neighbours taken around the end. Adding n before subtracting
        // 1 keeps the unsigned index from wrapping at 0. Only the bends at 0 and n - 1 span the
        // seam.
        const auto bend = [&](size_t i) { return std::abs(loop[(i + n - 1) % n] - 2 * loop[i] + loop[(i + 1) % n]); };
        float inside = 0;
        for (size_t i = 1; i + 1 < n; ++i)
            inside = std::max(inside, bend(i));
        EXPECT_LE(std::max(bend(0), bend(n - 1)), 1.01f * inside) << layers;
    }
}

TEST(Synthesiser, TheEngineFiresSteadilyBelowAndRoughlyAbove) {
    const std::map<std::string, float> rpm{
        {"EngineLow", 1786}, {"EngineRunning", 2773}, {"EngineHigh", 3760}, {"EngineTop", 4465}};
    size_t checked = 0;
    for (const SoundRecipe& recipe : EngineRecipes()) {
        if (!rpm.contains(recipe.name))
            continue;
        SCOPED_TRACE(recipe.name);
        ++checked;
        const Signal loop = Synthesise(recipe);
        const float cycleHertz = rpm.at(recipe.name) / 120; // four strokes take two turns

        // Order 4 is the firing rate, four per cycle: 1786 rpm gives 14.9 cycles and 59.5 firings
        // a second.
        const float firing = LevelNear(loop, 4 * cycleHertz);
        EXPECT_LT(LevelNear(loop, 8 * cycleHertz), firing + 2);
        // The mean of the levels in decibels, not of the energies, over orders that aren't
        // multiples of the firing rate.
        float between = 0;
        for (const float order : {2, 3, 5, 6, 7})
            between += LevelNear(loop, order * cycleHertz) / 5;
        EXPECT_NEAR(firing - between, 26, 10);

        // Pulses that are all alike sound like a toy.
        EXPECT_GT(Likeness(loop, 50, 300, 1 / cycleHertz), 0.93f);
        // One cycle later the low band must nearly repeat, while the high band must differ.
        EXPECT_LT(Likeness(loop, 1000, 3000, 1 / cycleHertz), 0.7f);
    }
    // Recipes without an entry are skipped, so a renamed one would otherwise go unnoticed.
    EXPECT_EQ(checked, rpm.size());
}

TEST(Synthesiser, MistakesAreNamed) {
    // Messages are compared whole. Remarks count as lines, and the last case is refused because
    // its times run from 1 back to 0.
    const std::pair<const char*, const char*> cases[] = {
        {"+ 0 noise", "line 1: a recipe begins with 'clip'"},
        {"# remark\nclip A len=1", "line 2: 'clip' lacks lufs="},
        {"clip A len=1 lufs=loud", "line 1: 'loud' is no number"},
        {"clip A len=.1 lufs=-20", "the clip has no layer"},
        {"clip A len=.1 lufs=-20\n+ 0 noise | echo", "'echo' is no block"},
        {"clip A len=.1 lufs=-20\n+ 0 pulse w=1", "the layer of 'pulse' is silent"},
        {"clip A len=.1 lufs=-20\n+ 0 noise | env 1:0,0:-6", "'1:0,0:-6' is no list of values in the order of time"},
    };
    for (const auto& [recipe, message] : cases) {
        try {
            Make(recipe);
            ADD_FAILURE() << recipe;
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

} // namespace
} // namespace engine::synth
