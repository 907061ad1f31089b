// The device of headless frames. It draws nothing; once asked to, it keeps the last frame's picture to be looked into.
#pragma once

#include "engine/render/device/Picture.h"

namespace engine {

class RecordingDevice {
public:
    void SetRecording(bool recording) { m_Recording = recording; }
    // While this is false, no picture is put together for it.
    bool IsRecording() const { return m_Recording; }

    // Leaves the picture before in its place, whose memory then serves the next.
    void Render(Picture& picture) { std::swap(m_Last, picture); }
    const Picture& LastPicture() const { return m_Last; }

private:
    bool m_Recording = false;
    Picture m_Last;
};

} // namespace engine
