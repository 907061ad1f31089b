/*
 * Creates each off-screen target when it is first asked for and reuses it until ReleaseTargets.
 * The wanted shape is worked out anew on every request, so a change to the sample count or
 * reflection formats takes effect at the next one.
 */
#include "game/performance/warmup/WarmupTargets.h"

namespace game::Core {

const RenderTexture* WarmupTargets::GetTarget(WarmupTarget target) {
    if (target == WarmupTarget::Backbuffer)
        return nullptr;
    const TargetShape shape = ShapeOf(target);
    // Map entries don't move when others are added, so pointers handed out earlier stay valid
    // until ReleaseTargets.
    const auto [entry, isNew] = m_Targets.try_emplace(target);
    RenderTexture& texture = entry->second;
    if (isNew || texture.Shape() != shape) {
        texture.Reshape(shape);
        texture.SetName("ShaderWarmup_" + ToText(target));
        Log::Info("Shader warmup target {}: {} + {}, msaa {}", target, shape.color, shape.depth, shape.samples);
    }
    return &texture;
}

TargetShape WarmupTargets::ShapeOf(WarmupTarget target) const {
    switch (target) {
    case WarmupTarget::Shadowmap:
        return {TargetSize, TargetSize, 1, TargetFormat::None, k_ShadowFormat, true};
    case WarmupTarget::DepthTexture:
        return {TargetSize, TargetSize, 1, TargetFormat::None, k_DepthFormat};
    case WarmupTarget::Reflection:
        return {TargetSize, TargetSize, 1, reflectionColor, reflectionDepth};
    default:
        // A sample count of 0 becomes 1, while 4 stays 4.
        return {TargetSize, TargetSize, std::max(samples, 1)};
    }
}

} // namespace game::Core
