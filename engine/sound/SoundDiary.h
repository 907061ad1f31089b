// Tells of a recording what can be told in figures: how loud it was, whether it came near clipping, and what began
// when.
#pragma once

#include "engine/maths/Ear.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundFormat.h"

#include <filesystem>
#include <string>

namespace engine {

class SoundDiary {
public:
    void Add(std::span<const float> samples, std::vector<SoundStart> starts);

    double Seconds() const { return double(m_Frames) / k_MixRate; }
    // In LUFS, of stretches of three seconds: at 0 the quietest one, at 0.5 the usual, at 1 the loudest.
    float Loudness(float rank) const;
    size_t LoudSamples() const { return m_LoudSamples; } // above -1 dB
    // How often the clip that comes most is begun within ten seconds. Loops and what is scheduled, as music is, don't
    // count.
    std::pair<int, std::string> MostRepeated() const;
    const std::vector<SoundStart>& Starts() const { return m_Starts; }

    std::string Summary() const;
    void WriteStarts(const std::filesystem::path& file) const;

private:
    static constexpr size_t k_Slice = k_MixRate / 10; // frames

    Ear m_Left{k_MixRate}, m_Right{k_MixRate};
    size_t m_Frames = 0, m_LoudSamples = 0;
    std::vector<double> m_Slices; // the energy of each
    std::vector<SoundStart> m_Starts;
};

} // namespace engine
