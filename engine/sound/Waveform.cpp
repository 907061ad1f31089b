/*
 * Decodes a sound file held in memory into 16-bit samples. Decode hands libsndfile a set of
 * callbacks, and each gets the same MemoryFile back through an untyped pointer, whose position
 * moves with reads and seeks. A file that cannot be opened, is not mono or is empty ends in an
 * exception.
 */
#include "engine/sound/Waveform.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

// Lets the sound file library read from memory.
struct MemoryFile {
    std::span<const std::byte> bytes;
    sf_count_t position = 0;

    static MemoryFile& From(void* self) { return *static_cast<MemoryFile*>(self); }
    static sf_count_t Length(void* self) { return std::ssize(From(self).bytes); }
    static sf_count_t Tell(void* self) { return From(self).position; }

    static sf_count_t Seek(sf_count_t offset, int origin, void* self) {
        // Whatever is neither SEEK_SET nor SEEK_CUR counts from the end.
        const sf_count_t base = origin == SEEK_SET ? 0 : origin == SEEK_CUR ? Tell(self) : Length(self);
        return From(self).position = std::clamp<sf_count_t>(base + offset, 0, Length(self));
    }

    static sf_count_t Read(void* to, sf_count_t count, void* self) {
        // Near the end fewer bytes are copied: with 10 left, a request for 64 returns 10 and the
        // next one 0.
        count = std::min(count, Length(self) - Tell(self));
        std::memcpy(to, From(self).bytes.data() + Tell(self), static_cast<size_t>(count));
        From(self).position += count;
        return count;
    }
};

} // namespace

Waveform Waveform::Decode(std::span<const std::byte> file) {
    MemoryFile memory{file};
    // The write callback may be null because the file is opened only for reading. `memory` is
    // declared before `sound`, so it still exists when sf_close runs.
    SF_VIRTUAL_IO access{MemoryFile::Length, MemoryFile::Seek, MemoryFile::Read, nullptr, MemoryFile::Tell};
    SF_INFO format{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound(sf_open_virtual(&access, SFM_READ, &format, &memory),
                                                            sf_close);
    if (!sound)
        throw std::runtime_error(sf_strerror(nullptr));
    if (format.channels != 1 || format.frames <= 0)
        throw std::runtime_error("A clip needs exactly one channel and at least one sample.");

    Waveform waveform{std::vector<int16_t>(static_cast<size_t>(format.frames)), format.samplerate};
    sf_read_short(sound.get(), waveform.samples.data(), format.frames);
    return waveform;
}

} // namespace engine
