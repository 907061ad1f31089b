#include "engine/platform/WebBrowser.h"

#include "engine/core/Log.h"
#include "engine/platform/Window.h"

#include <SDL.h>

namespace engine {

void WebBrowser::Open(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        return Log::Warning("\"{}\" is no web page", address);
    Log::Info("Opening {}", address);
    if (Window::IsOpen() && SDL_OpenURL(address.c_str()) != 0)
        Log::Warning("The page could not be opened: {}", SDL_GetError());
}

} // namespace engine
