/*
 * Writes the header once and then frame after frame, always in the current version. Output is the
 * counterpart of the reader's Source: TransferFrame calls the same operations on both, so a change
 * to one must be matched in the other.
 */
#include "game/session/replay/format/FragmentWriter.h"

#include "game/session/replay/format/FrameLayout.h"

namespace game::Autoplay {

namespace {

struct Output {
    void operator()(const auto&... values) { (Write(values), ...); }
    void LowByte(uint16_t value) { Write(uint8_t(value)); }
    template <class T>
    void Count(const auto& list) {
        // A cut length would make the reader take the remaining elements for other data. As a
        // uint8_t, 255 still fits and 256 throws.
        if (list.size() > std::numeric_limits<T>::max())
            throw std::length_error("a list or text is too long for a fragment");
        Write(T(list.size()));
    }

    void Write(const auto& plain) { file.Bytes(&plain, sizeof plain); }
    // Written by component, so the file's order doesn't depend on how Quat lies in memory.
    void Write(const Quat& rotation) { (*this)(rotation.x, rotation.y, rotation.z, rotation.w); }
    void Write(const std::string& text) {
        Count<uint16_t>(text);
        file.Bytes(text.data(), text.size());
    }

    BinaryWriter& file;
};

} // namespace

FragmentWriter::FragmentWriter(const Path& path, const FragmentHeader& header) : m_File(path) {
    const std::string text = WriteRecord(header);
    Output{m_File}.Count<uint32_t>(text);
    m_File.Bytes(text.data(), text.size());
}

void FragmentWriter::WriteFrame(const ReplayFrame& frame) {
    Output output{m_File};
    TransferFrame(output, frame, FragmentHeader::CurrentFormatVersion);
}

} // namespace game::Autoplay
