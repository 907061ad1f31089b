/*
 * Listens for changes of the XKB layout group and answers each with a made-up `MappingNotify`.
 * `Watch` must succeed first, since it finds the event type that `Handle` compares with.
 */
#include "engine/input/X11Layouts.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/XKBlib.h>

namespace engine {

namespace {
int s_LayoutEvent = 0;
}

void X11Layouts::Watch(SDL_Window* window) {
    SDL_SysWMinfo info;
    // SDL needs the version filled in before the call, or it refuses.
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11)
        return;
    Display* display = info.info.x11.display;
    int ignored = 0, major = XkbMajorVersion, minor = XkbMinorVersion;
    if (!XkbQueryExtension(display, &ignored, &s_LayoutEvent, &ignored, &major, &minor))
        return;
    XkbSelectEventDetails(display, XkbUseCoreKbd, XkbStateNotify, XkbGroupStateMask, XkbGroupStateMask);
    // SDL leaves these events off by default.
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

void X11Layouts::Handle(const SDL_Event& event) {
    const XEvent& told = event.syswm.msg->msg.x11.event;
    if (told.type != s_LayoutEvent)
        return;
    // X11 keycodes run from 8 to 255, so this covers them all.
    constexpr int firstKey = 8, keyCount = 248;
    XEvent changed{.xmapping = {.type = MappingNotify,
                                .display = told.xany.display,
                                .request = MappingKeyboard,
                                .first_keycode = firstKey,
                                .count = keyCount}};
    XPutBackEvent(told.xany.display, &changed);
}

} // namespace engine
