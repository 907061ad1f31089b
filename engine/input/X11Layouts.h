// X11 keeps all the layouts that a player has set up, and SDL doesn't notice when they go on to the next. This has it
// read the keys again, so that it reports SDL_KEYMAPCHANGED as elsewhere.
#pragma once

struct SDL_Window;
union SDL_Event;

namespace engine {

class X11Layouts {
public:
    // Does nothing for a window of another kind.
    static void Watch(SDL_Window* window);
    static void Handle(const SDL_Event& event);
};

} // namespace engine
