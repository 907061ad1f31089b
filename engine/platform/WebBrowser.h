// The system's browser.
#pragma once

#include <string>

namespace engine {

class WebBrowser {
public:
    // Only an address that begins with http:// or https://. Without a window it is only logged.
    static void Open(const std::string& address);
};

} // namespace engine
