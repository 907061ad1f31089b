// The small targets that the warm-up draws into, one like each that the game draws into.
#pragma once

#include "engine/render/RenderTexture.h"
#include "game/Game.h"

#include <map>

namespace game::Core {

enum class WarmupTarget { Backbuffer, MainCamera, Reflection, Shadowmap, DepthTexture };
DESCRIBE_ENUM(WarmupTarget, Backbuffer, MainCamera, Reflection, Shadowmap, DepthTexture)

class WarmupTargets {
public:
    static constexpr int TargetSize = 32;

    // Null for the back buffer.
    const RenderTexture* GetTarget(WarmupTarget target);
    void ReleaseTargets() { m_Targets.clear(); }

    TargetFormat reflectionColor = k_ColorFormat, reflectionDepth = k_DepthFormat;
    int samples = 1; // of the main camera

private:
    TargetShape ShapeOf(WarmupTarget target) const;

    std::map<WarmupTarget, RenderTexture> m_Targets;
};

} // namespace game::Core
