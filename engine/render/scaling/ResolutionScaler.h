// Lowers the resolution at which cameras draw.
#pragma once

#include "engine/render/scaling/PerformanceScaler.h"

namespace engine {

class ResolutionScaler : public PerformanceScaler {
    DESCRIBED(ResolutionScaler)

private:
    void OnLevel() override;
};

} // namespace engine
