/*
 * Gathers figures about a recording while it is fed in block by block. Add passes both channels
 * through the two ears, sums the squares into slices of a tenth of a second and keeps the list of
 * starts. The other methods change nothing: they work out their answers from what has gathered so
 * far, and Summary puts them into one line.
 */
#include "engine/sound/SoundDiary.h"

#include "engine/core/Files.h"
#include "engine/core/Text.h"

#include <map>

namespace engine {

void SoundDiary::Add(std::span<const float> samples, std::vector<SoundStart> starts) {
    constexpr float k_Loud = 0.891f;
    // Written as i + 1 < size, so an empty span ends at once and an odd last sample is left alone.
    for (size_t i = 0; i + 1 < samples.size(); i += k_MixChannels) {
        const float left = samples[i], right = samples[i + 1];
        m_LoudSamples += std::max(std::abs(left), std::abs(right)) > k_Loud;
        // The count of frames runs on across calls, so a slice may be filled by several blocks.
        // Frame 0 opens the first slice, frame 4800 the second.
        if (m_Frames++ % k_Slice == 0)
            m_Slices.push_back(0);
        for (const float heard : {m_Left.Step(left), m_Right.Step(right)})
            m_Slices.back() += double(heard) * double(heard);
    }
    std::ranges::move(starts, std::back_inserter(m_Starts));
}

float SoundDiary::Loudness(float rank) const {
    constexpr size_t k_Stretch = 30; // slices
    std::vector<double> stretches;
    // It takes 31 slices, a little over three seconds, to yield the first stretch.
    for (size_t first = 0; first + k_Stretch < m_Slices.size(); ++first) { // the last slice may be short
        double energy = 0;
        for (size_t i = 0; i < k_Stretch; ++i)
            energy += m_Slices[first + i];
        stretches.push_back(energy / double(k_Stretch * k_Slice));
    }
    if (stretches.empty())
        return Ear::Loudness(0);
    std::ranges::sort(stretches);
    // The rank must lie from 0 to 1. The index is rounded down: of 101 stretches, 0.5 picks number
    // 50.
    return Ear::Loudness(stretches[size_t(rank * float(stretches.size() - 1))]);
}

std::pair<int, std::string> SoundDiary::MostRepeated() const {
    constexpr double k_Span = 10; // s
    std::pair<int, std::string> most;
    for (const SoundStart& last : m_Starts) {
        // Looks back from each start and counts that start too. With starts at 0, 4 and 10 s, the
        // last finds two, as exactly ten seconds ago is already outside.
        const auto isSame = [&](const SoundStart& start) {
            return start.isSingle && start.clip == last.clip && start.seconds <= last.seconds &&
                   start.seconds > last.seconds - k_Span;
        };
        // Pairs compare by count first, then by name, so a tie goes to the name that sorts last.
        if (last.isSingle)
            most = std::max(most, {int(std::ranges::count_if(m_Starts, isSame)), last.clip});
    }
    return most;
}

std::string SoundDiary::Summary() const {
    const auto [count, clip] = MostRepeated();
    return Format(
        "{:F1} s; {:F0} LUFS at the quietest, {:F0} as a rule, {:F0} at the loudest; {} samples above -1 dB; {} "
        "times within 10 s: {}",
        Seconds(), Loudness(0), Loudness(0.5f), Loudness(1), m_LoudSamples, count, clip);
}

void SoundDiary::WriteStarts(const std::filesystem::path& file) const {
    std::string list;
    for (const SoundStart& start : m_Starts)
        list += Format("{:F2}\t{}\t{:F2}\n", start.seconds, start.clip, start.volume);
    WriteFile(file, list);
}

} // namespace engine
