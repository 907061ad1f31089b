#include "engine/render/scaling/ResolutionScaler.h"

#include "engine/render/Rendering.h"

namespace engine {

DESCRIBE(ResolutionScaler) {
    BASE(PerformanceScaler);
}

// Where buffers are scalable, the game resizes them itself.
void ResolutionScaler::OnLevel() {
    if (!Rendering::Gpu().HasScalableBuffers())
        Rendering::SetRenderScale(scale);
}

} // namespace engine
