// A read-only, seekable stream of bytes.
#pragma once

#include "engine/core/Files.h"

#include <cstdint>
#include <fstream>
#include <span>

namespace engine {

enum class SeekOrigin { Begin, Current, End };

class ByteStream {
public:
    virtual ~ByteStream() = default;

    virtual int64_t Length() const = 0;
    virtual int64_t Position() const = 0;
    // Returns the new position, which is never below 0 but may lie past the end.
    virtual int64_t Seek(int64_t offset, SeekOrigin origin) = 0;
    // Returns the number of bytes read: 0 at the end and after a failure.
    virtual size_t Read(std::span<char> buffer) = 0;

protected:
    static int64_t SeekTarget(int64_t offset, SeekOrigin origin, int64_t position, int64_t length) {
        const int64_t from = origin == SeekOrigin::Begin ? 0 : origin == SeekOrigin::Current ? position : length;
        return std::max<int64_t>(from + offset, 0);
    }
};

class FileStream final : public ByteStream {
public:
    explicit FileStream(const Path& path); // throws if the file can't be opened

    int64_t Length() const override { return m_Length; }
    int64_t Position() const override { return m_Position; }
    int64_t Seek(int64_t offset, SeekOrigin origin) override;
    size_t Read(std::span<char> buffer) override;

private:
    std::filebuf m_File;
    int64_t m_Length;
    int64_t m_Position = 0;
};

} // namespace engine
