/*
 * Opens an OpenGL ES context on Mesa's surfaceless platform. Create gets the shared display, makes
 * the context and makes it current on the calling thread; the destructor undoes the last two steps
 * and leaves the display initialized.
 */
#include "engine/render/gl/OffscreenContext.h"

#define EGL_NO_X11
#include <epoxy/egl.h>

namespace engine {
namespace {

// Never terminated: that would unload the driver, and a leak check could no longer name what the driver holds.
EGLDisplay Display() {
    // Found out once; a failure is remembered too.
    static const EGLDisplay s_Display = []() -> EGLDisplay {
        if (!epoxy_has_egl() || !epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless"))
            return EGL_NO_DISPLAY;
        return eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);
    }();
    return s_Display;
}

} // namespace

std::unique_ptr<OffscreenContext> OffscreenContext::Create() {
    if (Display() == EGL_NO_DISPLAY || !eglInitialize(Display(), nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API))
        return nullptr;
    const EGLint attributes[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    const EGLContext context = eglCreateContext(Display(), EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, attributes);
    if (context == EGL_NO_CONTEXT)
        return nullptr;
    // Owned before it is made current, so that a failure there destroys it.
    auto made = std::make_unique<OffscreenContext>(context);
    if (!eglMakeCurrent(Display(), EGL_NO_SURFACE, EGL_NO_SURFACE, context))
        return nullptr;
    return made;
}

OffscreenContext::~OffscreenContext() {
    // EGL puts off destroying a context that is still current.
    eglMakeCurrent(Display(), EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(Display(), m_Context);
}

} // namespace engine
