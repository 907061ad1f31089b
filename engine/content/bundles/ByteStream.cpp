#include "engine/content/bundles/ByteStream.h"

namespace engine {

FileStream::FileStream(const Path& path) {
    if (!m_File.open(path, std::ios::in | std::ios::binary))
        throw std::runtime_error("can't open " + path.string());
    m_Length = m_File.pubseekoff(0, std::ios::end);
}

int64_t FileStream::Seek(int64_t offset, SeekOrigin origin) {
    return m_Position = SeekTarget(offset, origin, m_Position, m_Length);
}

size_t FileStream::Read(std::span<char> buffer) {
    m_File.pubseekpos(m_Position);
    const size_t count = m_File.sgetn(buffer.data(), std::ssize(buffer));
    m_Position += count;
    return count;
}

} // namespace engine
