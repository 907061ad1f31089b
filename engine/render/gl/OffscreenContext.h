// An OpenGL ES context that needs neither window nor display; current for as long as it lives.
#pragma once

#include <memory>

namespace engine {

class OffscreenContext {
public:
    // None if the machine has no driver for it.
    static std::unique_ptr<OffscreenContext> Create();

    explicit OffscreenContext(void* context) : m_Context(context) {}
    OffscreenContext(const OffscreenContext&) = delete;
    OffscreenContext& operator=(const OffscreenContext&) = delete;
    ~OffscreenContext();

private:
    void* m_Context;
};

} // namespace engine
