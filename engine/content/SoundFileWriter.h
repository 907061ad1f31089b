// Writes samples to a 16-bit WAV file, which is complete when the writer is gone.
#pragma once

#include <filesystem>
#include <memory>
#include <span>

struct sf_private_tag;

namespace engine {

class SoundFileWriter {
public:
    // Both throw std::runtime_error when the file can't be written.
    SoundFileWriter(const std::filesystem::path& file, int sampleRate, int channels);
    void Write(std::span<const float> interleavedSamples);

private:
    std::unique_ptr<sf_private_tag, int (*)(sf_private_tag*)> m_File;
};

} // namespace engine
