// Little-endian files that are written and read a few bytes at a time. Whatever fails throws.
#pragma once

#include "engine/core/Files.h"

#include <bit>
#include <cstdio>
#include <memory>

namespace engine {

static_assert(std::endian::native == std::endian::little);

using FileHandle = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

class BinaryWriter {
public:
    explicit BinaryWriter(const Path& path); // replaces a file of that name

    void Bytes(const void* data, size_t count);
    void Flush();
    void Close(); // syncs, and lets go of the file also if that fails; harmless a second time

private:
    FileHandle m_File;
};

class BinaryReader {
public:
    explicit BinaryReader(const Path& path);

    void Bytes(void* data, size_t count);
    size_t Remaining() const { return m_Remaining; }

private:
    FileHandle m_File;
    size_t m_Remaining;
};

} // namespace engine
