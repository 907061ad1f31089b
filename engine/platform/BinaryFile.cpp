/*
 * Wraps stdio streams so that failed calls and short reads become exceptions. Closing a writer
 * empties its handle, after which its methods do nothing.
 */
#include "engine/platform/BinaryFile.h"

#include <system_error>
#include <unistd.h>

namespace engine {

namespace {

void Require(bool done) {
    if (!done)
        throw std::system_error(errno, std::generic_category());
}

FileHandle Open(const Path& path, const char* mode) {
    FileHandle file(std::fopen(path.c_str(), mode), std::fclose);
    Require(file != nullptr);
    return file;
}

} // namespace

// The e asks for close-on-exec, so programs started later do not inherit the file.
BinaryWriter::BinaryWriter(const Path& path) : m_File(Open(path, "wbe")) {}

void BinaryWriter::Bytes(const void* data, size_t count) {
    Require(!m_File || std::fwrite(data, 1, count, m_File.get()) == count);
}

void BinaryWriter::Flush() {
    Require(!m_File || std::fflush(m_File.get()) == 0);
}

void BinaryWriter::Close() {
    // Flushing must come first, since fdatasync reaches only what has left the stdio buffer.
    if (const FileHandle file = std::move(m_File))
        Require(std::fflush(file.get()) == 0 && ::fdatasync(fileno(file.get())) == 0);
}

BinaryReader::BinaryReader(const Path& path) : m_File(Open(path, "rbe")), m_Remaining(file_size(path)) {}

void BinaryReader::Bytes(void* data, size_t count) {
    // A count beyond the remaining bytes is refused before anything is read.
    if (count > m_Remaining || std::fread(data, 1, count, m_File.get()) != count)
        throw std::runtime_error("the file ends too early");
    m_Remaining -= count;
}

} // namespace engine
