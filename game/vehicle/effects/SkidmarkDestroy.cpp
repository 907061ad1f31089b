#include "game/vehicle/effects/SkidmarkDestroy.h"

#include "engine/core/Random.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"

namespace game {
namespace {

constexpr float k_CheckInterval = 1, k_FadeInterval = 0.05f; // s
constexpr float k_FadeSecondsPerAlpha = 10;

} // namespace

DESCRIBE(SkidmarkDestroy) {
    BASE(Component);
    STATE(skidmarkIsBeingUsed);
}

void SkidmarkDestroy::OnFirstFrame() {
    _meshRenderer = GetObject().Get<MeshRenderer>();
    if (const Ref<Material> material = _meshRenderer->materials.at(0))
        if (const Color* color = material->properties.Find<Color>("_Color"))
            _initMatColor = *color;
    _meshRenderer->Properties().Set("_Color", _initMatColor); // now, so that the fade allocates nothing
    // The random delay spreads the checks of all sections over the frames.
    CallRepeatedly(Random::Range(0.0f, k_CheckInterval), k_CheckInterval, {this, &SkidmarkDestroy::Check});
}

void SkidmarkDestroy::Check() {
    if (!targetTransform)
        return GetObject().Destroy();
    const bool isFar = Distance(GetObject().Position(), targetTransform->Position()) > distanceThreshold;
    const bool isOld = timeThreshold > 0 && _lifeTimer >= timeThreshold;
    // Every check adds a timer, so the fade gathers speed.
    if (!skidmarkIsBeingUsed && (isFar || isOld || destroyFlag))
        CallRepeatedly(0, k_FadeInterval, {this, &SkidmarkDestroy::Fade});
    _lifeTimer += k_CheckInterval;
}

void SkidmarkDestroy::Fade() {
    const float duration = k_FadeSecondsPerAlpha * _initMatColor.a;
    if (_fadeOutTimer >= duration)
        return GetObject().Destroy();
    const float alpha = (1 - _fadeOutTimer / duration) * _initMatColor.a;
    _meshRenderer->Properties().Set("_Color", _initMatColor.WithAlpha(alpha));
    _fadeOutTimer += k_FadeInterval;
}

} // namespace game
