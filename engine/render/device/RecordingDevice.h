// The device of headless frames. It draws nothing; once asked to, it keeps the last frame's picture to be looked into.
#pragma once

#include "engine/render/device/Device.h"
#include "engine/render/device/Picture.h"

namespace engine {

class RecordingDevice : public Device {
public:
    void SetRecording(bool recording) { m_Recording = recording; }
    const Picture& LastPicture() const { return m_Last; }

    bool WantsPictures() const override { return m_Recording; }
    void Render(const Picture& picture) override { m_Last = picture; }

private:
    bool m_Recording = false;
    Picture m_Last;
};

} // namespace engine
