/*
 * Turns the poses of a box and a handle into shader values that move vertices, and widens the
 * bounds of the renderers to match. OnLateFrame compares both poses with those of the last
 * refresh, and UpdateDeformMatrices writes matrices, extents and bounds into the listed renderers.
 * RefreshAffectedRenderers fills that list from a root object, and renderers that leave it lose
 * their values. Two static functions repeat the shader's arithmetic for single points, without the
 * arch.
 */
#include "game/rendering/deformer/DynamicDeformer.h"

#include "engine/physics/BoxCollider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ShaderGlobals.h"

namespace game {

DESCRIBE(DynamicDeformer) {
    BASE(Component);
    FIELD(RootMeshTransform);
    FIELD(DeformerTarget);
    FIELD(SourceCollider);
    FIELD(DeformationDistance);
    FIELD(AffectedRenderers);
    OPERATION(UpdateDeformMatrices);
    OPERATION(RefreshAffectedRenderers);
    OPERATION(ClearAffectedRenderers);
    OPERATION(TurnOnRenderers);
    OPERATION(TurnOffRenderers);
    OPERATION(ResetTransform);
}

STARTUP_HOOK(Registration, DynamicDeformer::ResetDeformGlobals);

namespace {

constexpr float k_ShortestFade = 1e-4f;

void SetValues(PropertyBlock& block, const Mat4& deform, const Mat4& boxAxes, const Vec4& boxExtents) {
    block.Set("_DeformMatrix", deform);
    block.Set("_DeformBoxAxes", boxAxes);
    block.Set("_DeformBoxExtents", boxExtents);
}

void LetGo(MeshRenderer& renderer) {
    renderer.Properties().Clear();
    renderer.localBounds.reset();
}

} // namespace

// With extents of 0 the shader's weight is 1 everywhere, but an identity matrix makes both ends of
// its mix the same point.
void DynamicDeformer::ResetDeformGlobals() {
    SetValues(ShaderGlobals::Properties(), Mat4(1), Mat4(1), Vec4(0));
}

// Without a handle it is as if that lay on the box.
Mat4 DynamicDeformer::HandleToWorld() const {
    return (DeformerTarget ? *DeformerTarget : SourceCollider->GetObject()).WorldMatrix();
}

// A change of only the fade, the box's size or the list isn't noticed here; it needs a call of
// UpdateDeformMatrices.
void DynamicDeformer::OnLateFrame() {
    if (SourceCollider &&
        (SourceCollider->GetObject().WorldMatrix() != m_BoxToWorld || HandleToWorld() != m_HandleToWorld))
        UpdateDeformMatrices();
}

void DynamicDeformer::UpdateDeformMatrices() {
    if (!SourceCollider)
        return;
    m_BoxToWorld = SourceCollider->GetObject().WorldMatrix();
    m_HandleToWorld = HandleToWorld();
    // Goes into the box's space and out through the handle's: with the box at height 0 and the
    // handle at -0.2, both unturned and unscaled, a point sinks by 0.2.
    const Mat4 boxAxes = glm::inverse(m_BoxToWorld), deform = DeformerTarget ? m_HandleToWorld * boxAxes : Mat4(1);
    const Vec4 extents(SourceCollider->Size() / 2.0f, 1 / std::max(DeformationDistance, k_ShortestFade));
    for (const Ref<MeshRenderer>& renderer : AffectedRenderers) {
        if (!renderer)
            continue;
        // Drops the widened bounds of the last refresh first, or they would be widened again and
        // grow with each one.
        renderer->localBounds.reset();
        renderer->localBounds = DeformedBounds(deform, renderer->WorldBounds())
                                    .Transformed(glm::inverse(renderer->GetObject().WorldMatrix()));
        SetValues(renderer->Properties(), deform, boxAxes, extents);
    }
}

// A vertex in the fade lands between its resting place and its fully moved one, so bounds around
// both hold it.
Bounds DynamicDeformer::DeformedBounds(const Mat4& deformMatrix, const Bounds& originalBounds) {
    Bounds bounds = originalBounds.Transformed(deformMatrix);
    bounds.Include(originalBounds);
    return bounds;
}

// Clamping finds the nearest point of the box, so the distance inside is 0; with extents of 1, the
// point (3, 0, 0) is 2 away.
float DynamicDeformer::DistanceFromBox(const Vec3& worldPoint, const Mat4& worldToLocalMatrix, const Vec3& boxExtents) {
    const Vec3 inBox = worldToLocalMatrix * Vec4(worldPoint, 1);
    return Distance(inBox, glm::clamp(inBox, -boxExtents, boxExtents));
}

Vec3 DynamicDeformer::DeformWorldVertex(const Vec3& posInWorld, const Mat4& deformMatrix, const Mat4& boxAxes,
                                        const Vec4& boxExtents) {
    return Lerp(posInWorld, Vec3(deformMatrix * Vec4(posInWorld, 1)),
                1 - DistanceFromBox(posInWorld, boxAxes, boxExtents) * boxExtents.w);
}

void DynamicDeformer::RefreshAffectedRenderers() {
    if (!RootMeshTransform)
        return Log::Error("Root Mesh Transform cannot be null!");
    const auto found = RootMeshTransform->FindAllInChildren<MeshRenderer>();
    for (const Ref<MeshRenderer>& renderer : std::exchange(AffectedRenderers, found))
        if (renderer && std::ranges::count(found, renderer) == 0)
            LetGo(*renderer);
    UpdateDeformMatrices();
}

void DynamicDeformer::ClearAffectedRenderers() {
    for (const Ref<MeshRenderer>& renderer : std::exchange(AffectedRenderers, {}))
        if (renderer)
            LetGo(*renderer);
}

void DynamicDeformer::SetRenderersActive(bool active) const {
    for (const Ref<MeshRenderer>& renderer : AffectedRenderers)
        if (renderer)
            renderer->GetObject().SetActive(active);
}

void DynamicDeformer::ResetTransform() const {
    if (!DeformerTarget)
        return Log::Warning("DeformerTarget is null, cannot reset transform.");
    DeformerTarget->SetLocalPose({}, {});
    DeformerTarget->SetLocalScale(Vec3(1));
}

} // namespace game
