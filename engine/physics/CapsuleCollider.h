// A capsule along its object's up axis.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class CapsuleCollider final : public Collider {
    DESCRIBED(CapsuleCollider)
public:
    const Vec3& Center() const { return m_Center; }
    void SetCenter(const Vec3& center) { SetForm(m_Center, center); }
    float Radius() const { return m_Radius; }
    void SetRadius(float radius) { SetForm(m_Radius, radius); }
    float Height() const { return m_Height; } // from tip to tip

private:
    Vec3 ShapeCenter() const override { return m_Center; }
    // Makes a new shape each time instead of resizing the old one.
    void BuildShape(const Vec3& scale, std::unique_ptr<physics::Shape>& shape) const override;

    Vec3 m_Center{0};
    // Grows with the larger of the object's x and z scales.
    float m_Radius = 0.5f;
    // Includes both round ends, so the defaults leave a straight middle of 1.
    float m_Height = 2;
};

} // namespace engine
