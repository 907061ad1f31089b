// A fragment's frames in their order, read only as far ahead as is asked. What can't be read is its end.
#pragma once

#include "game/session/replay/format/FragmentReader.h"

#include <deque>

namespace game::Autoplay {

class FrameStream {
public:
    explicit FrameStream(const Path& path) : m_Reader(path) {}
    const FragmentReader& Reader() const { return m_Reader; }

    const ReplayFrame* Peek(); // null at the end
    ReplayFrame Dequeue();     // what Peek has shown
    std::optional<float> NextPhysicsTime();

private:
    bool ReadAhead();

    FragmentReader m_Reader;
    std::deque<ReplayFrame> m_Lookahead; // a physics frame is only ever the last
    bool m_HasFailed = false;
};

} // namespace game::Autoplay
