// Bends renderers whose material has the shader "Surface/Deformed". What lies in a box moves as a handle has moved away
// from that box; outside of it the movement fades. The meshes themselves stay as they are.
#pragma once

#include "engine/maths/Bounds.h"
#include "game/Game.h"

namespace engine {
class BoxCollider;
class MeshRenderer;
} // namespace engine

namespace game {

class DynamicDeformer final : public Component {
    DESCRIBED(DynamicDeformer)

    // To values that move nothing.
    static void ResetDeformGlobals();
    void UpdateDeformMatrices();

    static Bounds DeformedBounds(const Mat4& deformMatrix, const Bounds& originalBounds);
    // What the shader works out. The extents are half the box's size, and one over the distance of the fading.
    static float DistanceFromBox(const Vec3& worldPoint, const Mat4& worldToLocalMatrix, const Vec3& boxExtents);
    static Vec3 DeformWorldVertex(const Vec3& posInWorld, const Mat4& deformMatrix, const Mat4& boxAxes,
                                  const Vec4& boxExtents);

    // For authors.
    void RefreshAffectedRenderers();
    void ClearAffectedRenderers();
    void TurnOnRenderers() const { SetRenderersActive(true); }
    void TurnOffRenderers() const { SetRenderersActive(false); }
    void ResetTransform() const;

    void OnFirstFrame() override { UpdateDeformMatrices(); }

    Ref<Object> RootMeshTransform;
    Ref<Object> DeformerTarget;      // the handle
    Ref<BoxCollider> SourceCollider; // around its object's origin, whatever its centre; it may be disabled
    float DeformationDistance = 1;   // in the box's units
    std::vector<Ref<MeshRenderer>> AffectedRenderers;

private:
    void OnLateFrame() override;
    Mat4 HandleToWorld() const;
    void SetRenderersActive(bool active) const;

    Mat4 m_BoxToWorld{1}, m_HandleToWorld{1}; // at the last refresh
};

} // namespace game
