/*
 * Buffers frames between the reader and whoever plays them, so that the next physics time can be
 * known before the inputs ahead of it are used up.
 */
#include "game/session/replay/format/FrameStream.h"

namespace game::Autoplay {

const ReplayFrame* FrameStream::Peek() {
    return !m_Lookahead.empty() || ReadAhead() ? &m_Lookahead.front() : nullptr;
}

// The queue must not be empty: call this only after Peek has given a frame.
ReplayFrame FrameStream::Dequeue() {
    ReplayFrame frame = std::move(m_Lookahead.front());
    m_Lookahead.pop_front();
    return frame;
}

std::optional<float> FrameStream::NextPhysicsTime() {
    // Reading stops at the first physics frame, so looking at the last one is enough.
    while (m_Lookahead.empty() || m_Lookahead.back().Kind != FrameKind::Physics)
        if (!ReadAhead())
            return std::nullopt;
    return m_Lookahead.back().Time;
}

bool FrameStream::ReadAhead() try {
    std::optional<ReplayFrame> frame = m_HasFailed ? std::nullopt : m_Reader.TryReadFrame();
    if (frame)
        m_Lookahead.push_back(std::move(*frame));
    return frame.has_value();
} catch (const std::exception& error) {
    Log::Warning("[PLAY] Fragment {} can't be read to its end: {}", m_Reader.FilePath().filename(), error.what());
    // The reader may now stand in the middle of a frame, so it isn't asked again.
    m_HasFailed = true;
    return false;
}

} // namespace game::Autoplay
