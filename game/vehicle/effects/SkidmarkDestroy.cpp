/*
 * Carries one reusable section of skid marks through its life: begun, released by its wheel,
 * faded, then emptied and hidden until it is begun again. The renderer's enabled flag doubles as
 * the mark of a spare section. A check repeated every second starts the fade, and BecomeSpare ends
 * it by cancelling the delayed calls and starting a new check.
 */
#include "game/vehicle/effects/SkidmarkDestroy.h"

#include "engine/core/Random.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"

namespace game {
namespace {

constexpr float k_CheckInterval = 1, k_FadeInterval = 0.05f; // s
// A material alpha of 0.5 gives 5 s for a single fade timer; the timers added by later checks
// shorten that.
constexpr float k_FadeSecondsPerAlpha = 10;

} // namespace

DESCRIBE(SkidmarkDestroy) {
    BASE(Component);
    STATE(skidmarkIsBeingUsed);
}

Ref<SkidmarkDestroy> SkidmarkDestroy::Create(Object& container, Object& wheel, int triangles) {
    const Ref<Object> object = Object::Create("SkidmarkContainer", &container);
    const Ref<SkidmarkDestroy> section = object->Add<SkidmarkDestroy>();
    section->targetTransform = &wheel;
    // A quad has four vertices of its own for two triangles, hence two vertices for each triangle.
    section->mesh.Reserve(2 * triangles, triangles);
    MeshRenderer& renderer = *(section->_meshRenderer = object->Add<MeshRenderer>());
    renderer.mesh = &section->mesh;
    renderer.castShadows = false;
    renderer.materials.resize(1);
    renderer.Properties().Set("_Color", k_White);
    section->BecomeSpare();
    return section;
}

void SkidmarkDestroy::Begin(const Vec3& position, Ref<Material> material) {
    const Color* color = material ? material->properties.Find<Color>("_Color") : nullptr;
    _initMatColor = color ? *color : k_White;
    _meshRenderer->materials.front() = material;
    // The fade changes this override and not the material, which other sections may use too.
    _meshRenderer->Properties().Set("_Color", _initMatColor);
    _meshRenderer->SetEnabled(true);
    GetObject().SetPosition(position);
    skidmarkIsBeingUsed = true;
    destroyFlag = false;
    _lifeTimer = _fadeOutTimer = 0;
}

void SkidmarkDestroy::Release() {
    constexpr size_t k_FirstQuad = 4; // a strip begins with one that has no length
    skidmarkIsBeingUsed = false;
    if (mesh.Blends().size() <= k_FirstQuad)
        BecomeSpare();
}

bool SkidmarkDestroy::IsSpare() const {
    return !_meshRenderer->IsEnabled();
}

void SkidmarkDestroy::BecomeSpare() {
    _meshRenderer->SetEnabled(false);
    mesh.Clear();
    // This ends the running fades as well as the old check; left alone, they would fade the
    // section in its next use.
    CancelDelayedCalls();
    // The random delay spreads the checks of all sections over the frames.
    CallRepeatedly(Random::Range(0.0f, k_CheckInterval), k_CheckInterval, {this, &SkidmarkDestroy::Check});
}

void SkidmarkDestroy::Check() {
    if (!targetTransform)
        return GetObject().Destroy();
    if (IsSpare())
        return;
    const bool isFar = Distance(GetObject().Position(), targetTransform->Position()) > distanceThreshold;
    const bool isOld = timeThreshold > 0 && _lifeTimer >= timeThreshold;
    // Every check adds a timer, so the fade gathers speed.
    if (!skidmarkIsBeingUsed && (isFar || isOld || destroyFlag))
        CallRepeatedly(0, k_FadeInterval, {this, &SkidmarkDestroy::Fade});
    // The time counts from Begin, so a section can already be old when its wheel releases it.
    _lifeTimer += k_CheckInterval;
}

void SkidmarkDestroy::Fade() {
    const float duration = k_FadeSecondsPerAlpha * _initMatColor.a;
    if (_fadeOutTimer >= duration)
        return BecomeSpare();
    const float alpha = (1 - _fadeOutTimer / duration) * _initMatColor.a;
    _meshRenderer->Properties().Set("_Color", _initMatColor.WithAlpha(alpha));
    _fadeOutTimer += k_FadeInterval;
}

} // namespace game
