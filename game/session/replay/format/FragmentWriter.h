// Writes a fragment: the length of its header, the header as JSON, then frames to the file's end. Failures throw.
#pragma once

#include "engine/platform/BinaryFile.h"
#include "game/session/replay/format/FragmentHeader.h"
#include "game/session/replay/format/ReplayFrame.h"

namespace game::Autoplay {

class FragmentWriter {
public:
    FragmentWriter(const Path& path, const FragmentHeader& header);

    void WriteFrame(const ReplayFrame& frame);
    void Close() { m_File.Close(); }

private:
    BinaryWriter m_File;
};

} // namespace game::Autoplay
