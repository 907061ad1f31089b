// What a Validate callback is given: a way to complain with file and line, and the scene being checked.
#pragma once

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/Object.h"

namespace engine {

class Validation {
public:
    // At the place of the component or asset being checked.
    template <class... Args>
    void Error(std::string_view pattern, const Args&... arguments) {
        ErrorAt(place, pattern, arguments...);
    }
    template <class... Args>
    void ErrorAt(const SourcePlace& at, std::string_view pattern, const Args&... arguments) {
        Log::Error("{}: {}", at, Format(pattern, arguments...));
    }

    SourcePlace place;
    std::string sceneName; // empty for assets
    Ref<Object> scene;     // holds the scene's objects as its children
};

} // namespace engine
