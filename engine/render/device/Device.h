// What stands behind the renderer: it is handed whole pictures, and draws or only keeps them.
#pragma once

namespace engine {

struct Picture;

class Device {
public:
    virtual ~Device() = default;

    // While this is false, no picture is put together for it.
    virtual bool WantsPictures() const { return true; }
    virtual void Render(const Picture& picture) = 0;
};

} // namespace engine
