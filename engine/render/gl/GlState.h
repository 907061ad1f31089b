// Sets OpenGL to a render state, with as few calls as the last one allows.
#pragma once

#include "engine/render/shaders/RenderState.h"

namespace engine {

class GlState {
public:
    // The default state is also the one in which clearing reaches everything.
    void Set(const RenderState& state);
    // Somebody else may have changed it.
    void Forget() { m_Last.reset(); }

private:
    std::optional<RenderState> m_Last;
};

} // namespace engine
