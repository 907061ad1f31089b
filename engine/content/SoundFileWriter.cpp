/*
 * Hands float samples to libsndfile, which converts them to 16 bits; the file is closed when its
 * pointer is destroyed.
 */
#include "engine/content/SoundFileWriter.h"

#include <sndfile.h>

#include <stdexcept>

namespace engine {

SoundFileWriter::SoundFileWriter(const std::filesystem::path& file, int sampleRate, int channels)
    : m_File(nullptr, sf_close) {
    SF_INFO format{};
    format.samplerate = sampleRate;
    format.channels = channels;
    format.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    m_File.reset(sf_open(file.c_str(), SFM_WRITE, &format));
    // Without a handle, the error is asked for with null.
    if (!m_File)
        throw std::runtime_error("Can't write " + file.string() + ": " + sf_strerror(nullptr));
    // Samples beyond full scale are clipped instead of wrapping round.
    sf_command(m_File.get(), SFC_SET_CLIPPING, nullptr, SF_TRUE);
}

void SoundFileWriter::Write(std::span<const float> interleavedSamples) {
    // Counts single samples, not frames, so it must be a multiple of the channels.
    const auto count = static_cast<sf_count_t>(interleavedSamples.size());
    if (sf_write_float(m_File.get(), interleavedSamples.data(), count) != count)
        throw std::runtime_error(std::string("Can't write a sound file: ") + sf_strerror(m_File.get()));
}

} // namespace engine
