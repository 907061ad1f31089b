/*
 * Builds two convex half-cylinders on a child object of the wheel and moves them along with it.
 * Create has to come before Place and SetBumpStop; the shapes get their points from the first
 * Resize after it. Later calls with the same size cost next to nothing.
 */
#include "game/vehicle/wheel/WheelColliders.h"

#include "engine/physics/MeshCollider.h"

namespace game {

namespace {

// `side` is 1 for the upper half, -1 for the lower.
std::vector<Vec3> HalfCylinder(float radius, float width, float side) {
    // Nine angles with two points each make 18 points, from the front edge over the rim to the
    // rear.
    constexpr int k_Segments = 8;
    std::vector<Vec3> points;
    for (int i = 0; i <= k_Segments; ++i) {
        const float angle = k_Pi * static_cast<float>(i) / k_Segments;
        for (const float x : {-0.5f * width, 0.5f * width})
            points.emplace_back(x, side * radius * std::sin(angle), radius * std::cos(angle));
    }
    return points;
}

Ref<MeshCollider> AddHalf(Object& holder) {
    const Ref<MeshCollider> half = holder.Add<MeshCollider>();
    half->SetConvex(true);
    // The minimum of both materials counts, so friction is 0 whatever the tyre touches. Grip is
    // left to the tyre model.
    half->SetMaterial({.friction = 0, .bounciness = 0, .combineByMinimum = true});
    half->SetLayerExceptions({}, LayerMask::Of(Layer::Packages)); // a tyre reaches up through the floor of the bed
    return half;
}

} // namespace

void WheelColliders::Create(Object& controller, Layer layer) {
    m_Holder = Object::Create("Colliders", &controller);
    m_Holder->SetLayer(layer);
    m_Top = AddHalf(*m_Holder);
    m_Bottom = AddHalf(*m_Holder);
    SetBumpStop(false);
}

void WheelColliders::Resize(float radius, float width) {
    // Before Create no size is recorded, or the first real call would take the shapes for
    // finished.
    if (!m_Holder || HasSize(radius, width))
        return;
    m_Radius = radius;
    m_Width = width;
    // The upper half is larger than the tyre and the lower one smaller: a radius of 0.35 becomes
    // 0.385 above and 0.3325 below.
    const float margin = std::min(0.1f * radius, 0.1f);
    const auto shrunk = [](float size) { return size - std::min(0.05f * size, 0.025f); };
    m_Top->SetPoints(HalfCylinder(radius + margin, width + margin, 1));
    m_Bottom->SetPoints(HalfCylinder(shrunk(radius), shrunk(width), -1));
}

void WheelColliders::Place(const Vec3& localPosition, const Quat& localRotation) {
    m_Holder->SetLocalPose(localPosition, localRotation);
}

void WheelColliders::SetBumpStop(bool isSolid) {
    m_Bottom->SetEnabled(isSolid);
}

} // namespace game
